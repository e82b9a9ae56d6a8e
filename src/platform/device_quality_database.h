// The quality profiles, and which graphics card or model gets which one:
// content/settings/DeviceQuality/DeviceQuality.json. Letter case matters in none of the names.
#pragma once

#include <map>
#include <string_view>
#include <vector>

#include "engine/object/event.h"
#include "platform/asset_quality.h"
#include "platform/car_quality_settings.h"
#include "platform/device_quality_asset_loader.h"

class BaseDevice;

struct QualityProfile {
  std::string Device;  // a model, or a graphics card
  std::string Profile, CommonName;

  RECORD(Device, Profile, CommonName)
};

struct DeviceProfileEntry {
  std::string Profile;
  AssetQuality DeviceQuality = AssetQuality::Low;
  EnvShaderLOD GlobalMaxLOD = EnvShaderLOD::Low;
  CarShaderLod CarRaceQuality{}, CarShowroomQuality{}, CarGarageQuality{};
  int AntiAliasing = 0;    // samples
  int FrameRateLimit = 0;  // 0 leaves it to the display

  RECORD(Profile, DeviceQuality, GlobalMaxLOD, CarRaceQuality, CarShowroomQuality, CarGarageQuality,
         AntiAliasing, FrameRateLimit)
};

struct DeviceQuality {
  std::vector<QualityProfile> AndroidDeviceQuality, AndroidGPUQuality;
  std::vector<DeviceProfileEntry> DeviceQualityProfile;

  RECORD(AndroidDeviceQuality, AndroidGPUQuality, DeviceQualityProfile)
};

class DeviceQualityDatabase : public DeviceQualityAssetLoader {
 public:
  static DeviceQualityDatabase& Instance();
  static inline Event<> DeviceQualitySetupEvent;  // the profiles were read

  void ProcessEventAssetDataString(const std::string& text) override;

  // True when there is such a profile; the active device has it then. Drivers add their versions to a card's
  // name, so a listed name also counts when it is a part of this one.
  bool SetQualityFromGPU(std::string_view gpu) const;
  bool SetQualityFromDevice(std::string_view device) const;
  bool SetDeviceQualityFromProfileName(std::string_view profile) const;

  static void SetDefaultQuality(BaseDevice& device);
  static void DefaultSettingsFor2GBMemory(BaseDevice& device);
  static void ForceSettingsForLowMemory(BaseDevice& device);

 private:
  DeviceQualityDatabase() : DeviceQualityAssetLoader("DeviceQuality/DeviceQuality") {}
  void OnShutdown() override;

  // All names are in lower case.
  std::map<std::string, DeviceProfileEntry> mQualityProfile;
  std::map<std::string, std::string> mProfileOfDevice, mProfileOfGPU;
};
