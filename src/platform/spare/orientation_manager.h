// Turns the picture the right way round on tablets that report their two landscapes the wrong way round. A scene
// that is shown on them would have one.
#pragma once

#include <functional>
#include <string>

#include "engine/object/component.h"

class OrientationManager : public Component {
 public:
  // "LandscapeLeft" and so on: as the device is held, and as the picture then stands.
  static inline std::function<std::string()> GetDeviceOrientation = [] { return "Unknown"; };
  static inline std::function<void(std::string)> SetScreenOrientation = [](auto&&) {};

 private:
  void OnStart() override;
  void OnFrame() override;

  bool isNewAmazonDevice = false;
};
