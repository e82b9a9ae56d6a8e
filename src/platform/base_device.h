// What the device can do, and so how finely the game is drawn. It is described once, at the start.
#pragma once

#include <memory>
#include <string>

#include "platform/asset_quality.h"

class BaseDevice {
 public:
  static constexpr float DefaultWidth = 960, DefaultHeight = 640;

  virtual ~BaseDevice() = default;

  // Until one is created it is this machine, with all settings at their highest.
  static BaseDevice* ActiveDevice();
  static void CreateActiveDevice();
  static void CreateActiveDevice(std::unique_ptr<BaseDevice> device);  // tests bring their own

  void Initialise() { SetupShaderKeywords(); }

  virtual int GetScreenWidth() const;
  virtual int GetScreenHeight() const;
  virtual void InitialiseDeviceQuality() = 0;
  virtual void SetupShaderKeywords();
  virtual bool IsLowMemoryDevice() const = 0;
  virtual bool IsAmazonDevice() const { return false; }
  virtual bool IsAndroid_L() const { return false; }
  virtual bool HasHardwareBackButton() const { return false; }
  virtual bool SupportsVideoCapture() const { return false; }

  std::string DeviceBaseName;
  AssetQuality DeviceQuality = AssetQuality::High;  // of the bundles that it loads
  float WidthMultiplier = 1, HeightMultiplier = 1;  // the screen over the default size
};
