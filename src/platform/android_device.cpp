/*
 * Gathers the facts about the machine once, and chooses the picture quality from that copy; only
 * the screen's size is asked for afresh. InitialiseDeviceQuality goes from the general to the
 * particular: defaults, then a profile, then limits for the memory. The two routines at the end
 * run beside it, once in each frame, and never return.
 */
#include "platform/android_device.h"

#include <SDL_cpuinfo.h>

#include "engine/app/app.h"
#include "engine/app/screen.h"
#include "engine/base/text.h"
#include "engine/draw/draw.h"
#include "platform/android_specific.h"
#include "platform/base_platform.h"
#include "platform/device_quality_database.h"

DeviceFacts DeviceFacts::OfThisMachine() {
  // Runs without a display are there to be looked at afterwards, however long the drawing takes.
  const bool wantsBest = App::WantedQuality().empty() && (App::IsHeadless() || !Draw::IsRunning());
  return {.Model = AndroidSpecific::GetModel(),
          .Manufacturer = AndroidSpecific::GetManufacturer(),
          .OSCodename = AndroidSpecific::GetDeviceOSCodename(),
          .OSVersion = BasePlatform::ActivePlatform().GetDeviceOSVersion(),
          .GPUName = Draw::GetCard().Name,
          .MemoryMB = SDL_GetSystemRAM(),
          .WantedProfile = wantsBest ? "high" : App::WantedQuality()};
}

// The longer side counts as the width however the window is shaped: 1080 by 1920 gives 1920 here
// and 1080 as the height.
int AndroidDevice::GetScreenWidth() const {
  return std::max(Screen::Width(), Screen::Height());
}

int AndroidDevice::GetScreenHeight() const {
  return std::min(Screen::Width(), Screen::Height());
}

void AndroidDevice::SetupShaderKeywords() {
  if (mFacts.GPUName.find("Adreno") == std::string::npos) return;
  Draw::SetGlobalFeature("NOCLIP", true);
  Draw::SetGlobalFeature("USECLIP", false);
}

void AndroidDevice::InitialiseDeviceQuality() {
  DeviceBaseName = "Android";
  DeviceQualityDatabase::SetDefaultQuality(*this);
  DeviceQualityDatabase::Instance().Initialise();
  // Low memory overrules even a chosen profile, while the 2GB settings only fill in for a missing
  // one. Without a profile, 1000 MB is forced down, 1500 MB keeps the defaults and 2048 MB takes
  // the 2GB settings.
  const bool hasProfile = ChooseProfile();
  if (IsLowMemoryDevice())
    DeviceQualityDatabase::ForceSettingsForLowMemory(*this);
  else if (!hasProfile && Is2GBDevice())
    DeviceQualityDatabase::DefaultSettingsFor2GBMemory(*this);
}

bool AndroidDevice::ChooseProfile() const {
  const DeviceQualityDatabase& database = DeviceQualityDatabase::Instance();
  // Two tablets go by the same name.
  const bool isOlderTablet = mFacts.Model == "Nexus 7" && mFacts.GPUName == "NVIDIA Tegra 3";
  // The first name that is found wins, and the later ones aren't tried: the wanted profile, the
  // graphics card, the model.
  return database.SetDeviceQualityFromProfileName(mFacts.WantedProfile) ||
         database.SetQualityFromGPU(mFacts.GPUName) ||
         database.SetQualityFromDevice(isOlderTablet ? "Nexus 7 (2012)" : mFacts.Model);
}

bool AndroidDevice::IsAmazonDevice() const {
  return ToLower(mFacts.Manufacturer) == "amazon";
}

bool AndroidDevice::IsAndroid_L() const {
  // Only a release ("REL") has a numbered version. "5.0.1" gives 5 and is true, "4.4" gives 4 and
  // is false, and what can't be read counts as 4.
  if (mFacts.OSCodename != "REL") return mFacts.OSVersion == "L";
  return ParseInt(mFacts.OSVersion.substr(0, mFacts.OSVersion.find('.'))).value_or(4) > 4;
}

bool AndroidDevice::HasHardwareBackButton() const {
  return !Screen::IsFullScreen();
}

Routine AndroidDevice::FlickerOnQuitFix() {
  constexpr int kBlackFrames = 15;
  for (int black = 0;;) {
    co_await EndOfFrame();
    if (!AndroidSpecific::IsQuitting) continue;
    Draw::Clear(Colours::Black);
    // The count never goes back, so Quit is called again on each frame after the fifteenth until
    // the game has ended.
    if (++black >= kBlackFrames) App::Quit();
  }
}

Routine AndroidDevice::FramebufferAlphaFix() {
  const Asset<Material> opaque = Material::Make("Flat");
  while (true) {
    co_await EndOfFrame();
    if (!Draw::IsRunning()) continue;
    // The picture goes out to a copy and back through the opaque material, as a target can't be
    // read while it is drawn to. Borrowing in each frame follows a changed window size.
    const Asset<RenderTarget> copy = RenderTarget::Borrow(Screen::DrawnWidth(), Screen::DrawnHeight());
    Draw::Blit(Draw::ScreenTarget(), copy.Get());
    Draw::Blit(copy, nullptr, opaque.Get());
  }
}
