// What the device can do, and so how finely the game is drawn.
#pragma once

class BaseDevice {
 public:
  static BaseDevice* ActiveDevice() {
    static BaseDevice device;
    return &device;
  }
  bool IsLowMemoryDevice() const { return false; }
};
