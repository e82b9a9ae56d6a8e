// What the device can do, and so how finely the game is drawn.
#pragma once

#include "assets/asset_quality.h"

class BaseDevice {
 public:
  static BaseDevice* ActiveDevice() {
    static BaseDevice device;
    return &device;
  }
  AssetQuality DeviceQuality = AssetQuality::High;
  bool IsLowMemoryDevice() const { return false; }
};
