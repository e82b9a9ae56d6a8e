/*
 * Finds the quality profile for a graphics card or a model and applies it to the device, the
 * shaders, the cars and the screen. Reading the text fills three maps; a lookup goes from the card
 * or model to a profile's name, and from there to the profile. The static presets use none of
 * these maps, so they work before the text is read.
 */
#include "platform/device_quality_database.h"

#include <algorithm>

#include "engine/app/screen.h"
#include "engine/base/json_record.h"
#include "engine/base/text.h"
#include "engine/draw/draw.h"
#include "platform/base_device.h"

namespace {

constexpr int kEverySecondFrame = 30;  // a second

void SetLevels(BaseDevice& device, AssetQuality assets, EnvShaderLOD ceiling, int samples) {
  device.DeviceQuality = assets;
  Shader::SetGlobalDetailCeiling(static_cast<int>(ceiling));
  Draw::SetSamples(samples);
}

}  // namespace

DeviceQualityDatabase& DeviceQualityDatabase::Instance() {
  static DeviceQualityDatabase database;
  return database;
}

void DeviceQualityDatabase::ProcessEventAssetDataString(const std::string& text) {
  JsonDict json;
  if (!json.Read(text)) throw JsonError("this must be an object");
  // Filled apart from the maps, so that an error while reading leaves the former profiles in
  // place.
  DeviceQuality quality;
  ReadRecord(json, quality);

  // Without this, names that the new text no longer lists would stay. Of entries with the same
  // name, the last one counts.
  OnShutdown();
  for (const DeviceProfileEntry& entry : quality.DeviceQualityProfile)
    mQualityProfile[ToLower(entry.Profile)] = entry;
  for (const QualityProfile& model : quality.AndroidDeviceQuality)
    mProfileOfDevice[ToLower(model.Device)] = model.Profile;
  for (const QualityProfile& card : quality.AndroidGPUQuality)
    mProfileOfGPU[ToLower(card.Device)] = card.Profile;
  // Comes last, so that listeners can already look up the new profiles.
  DeviceQualitySetupEvent();
}

void DeviceQualityDatabase::OnShutdown() {
  mQualityProfile.clear();
  mProfileOfDevice.clear();
  mProfileOfGPU.clear();
}

bool DeviceQualityDatabase::SetQualityFromGPU(std::string_view gpu) const {
  const std::string name = ToLower(gpu);
  auto found = mProfileOfGPU.find(name);
  // Without an exact match, the first fitting name in the map's order wins, not the longest: with
  // "card 6" and "card 63" listed, "card 630 v2" gets the profile of "card 6".
  if (found == mProfileOfGPU.end())
    found = std::ranges::find_if(mProfileOfGPU,
                                 [&](const auto& listed) { return name.find(listed.first) != name.npos; });
  return found != mProfileOfGPU.end() && SetDeviceQualityFromProfileName(found->second);
}

bool DeviceQualityDatabase::SetQualityFromDevice(std::string_view device) const {
  const auto found = mProfileOfDevice.find(ToLower(device));
  return found != mProfileOfDevice.end() && SetDeviceQualityFromProfileName(found->second);
}

bool DeviceQualityDatabase::SetDeviceQualityFromProfileName(std::string_view profile) const {
  const auto found = mQualityProfile.find(ToLower(profile));
  if (found == mQualityProfile.end()) return false;
  const DeviceProfileEntry& entry = found->second;
  // An active device must exist by now.
  SetLevels(*BaseDevice::ActiveDevice(), entry.DeviceQuality, entry.GlobalMaxLOD, entry.AntiAliasing);
  CarQualitySettings::SetQuality(entry.CarGarageQuality, entry.CarShowroomQuality, entry.CarRaceQuality);
  Screen::SetFrameRate(entry.FrameRateLimit);
  return true;
}

void DeviceQualityDatabase::SetDefaultQuality(BaseDevice& device) {
  SetLevels(device, AssetQuality::Low, EnvShaderLOD::Low, 0);
  CarQualitySettings::LowQuality();
  Screen::SetFrameRate(kEverySecondFrame);
}

void DeviceQualityDatabase::DefaultSettingsFor2GBMemory(BaseDevice& device) {
  SetLevels(device, AssetQuality::Low, EnvShaderLOD::Med, 0);
  CarQualitySettings::MedQuality();
}

// Leaves the cars' quality and the frame rate as they were, unlike SetDefaultQuality.
void DeviceQualityDatabase::ForceSettingsForLowMemory(BaseDevice& device) {
  SetLevels(device, AssetQuality::Low, EnvShaderLOD::Low, 0);
}
