// The device that the game runs on: it finds its quality profile by its graphics card, or else by its model.
#pragma once

#include "engine/object/routine.h"
#include "platform/base_device.h"

struct DeviceFacts {
  std::string Model, Manufacturer, OSCodename, OSVersion, GPUName;
  int MemoryMB = 0;
  std::string WantedProfile;  // comes before whatever the lists say

  static DeviceFacts OfThisMachine();
};

class AndroidDevice : public BaseDevice {
 public:
  explicit AndroidDevice(DeviceFacts facts) : mFacts(std::move(facts)) {}

  int GetScreenWidth() const override;
  int GetScreenHeight() const override;
  void InitialiseDeviceQuality() override;
  void SetupShaderKeywords() override;
  bool IsLowMemoryDevice() const override { return mFacts.MemoryMB < 1025; }
  bool Is2GBDevice() const { return mFacts.MemoryMB > 1700; }
  bool IsAmazonDevice() const override;
  bool IsAndroid_L() const override;
  bool HasHardwareBackButton() const override;

  // Once the player has chosen to leave, the screen stays black for a moment, and then the game ends.
  static Routine FlickerOnQuitFix();
  // Makes every finished frame opaque, for displays that would let something through.
  static Routine FramebufferAlphaFix();

 private:
  bool ChooseProfile() const;

  DeviceFacts mFacts;
};
