// What the device can do, and so how finely the game is drawn.
//
// STAND-IN: always the highest quality, and never short of memory; there are no quality profiles.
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
