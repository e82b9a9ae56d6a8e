/*
 * Holds the one active device and prepares it for drawing. CreateActiveDevice() installs a device,
 * then measures the screen, sets the shader features and has the device choose its quality.
 */
#include "platform/base_device.h"

#include "engine/app/screen.h"
#include "engine/draw/draw.h"
#include "platform/android_device.h"

namespace {
std::unique_ptr<BaseDevice> gActive;
}

BaseDevice* BaseDevice::ActiveDevice() {
  // This fallback skips the steps of CreateActiveDevice(), so both multipliers stay 1.
  if (!gActive) gActive = std::make_unique<AndroidDevice>(DeviceFacts::OfThisMachine());
  return gActive.get();
}

void BaseDevice::CreateActiveDevice() {
  CreateActiveDevice(std::make_unique<AndroidDevice>(DeviceFacts::OfThisMachine()));
}

void BaseDevice::CreateActiveDevice(std::unique_ptr<BaseDevice> device) {
  // The former device is destroyed here, so pointers that ActiveDevice() gave out before are dead.
  gActive = std::move(device);
  // A screen 1920 wide gives 1920 / 960 = 2.
  gActive->WidthMultiplier = static_cast<float>(gActive->GetScreenWidth()) / DefaultWidth;
  gActive->HeightMultiplier = static_cast<float>(gActive->GetScreenHeight()) / DefaultHeight;
  gActive->SetupShaderKeywords();
  gActive->InitialiseDeviceQuality();
}

int BaseDevice::GetScreenWidth() const {
  return Screen::Width();
}

int BaseDevice::GetScreenHeight() const {
  return Screen::Height();
}

void BaseDevice::SetupShaderKeywords() {
  Draw::SetGlobalFeature("USECLIP", true);
  Draw::SetGlobalFeature("NOCLIP", false);
}
