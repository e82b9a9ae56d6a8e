// Takes its object out of the scene where the device's profile allows less detail than it asks for.
#pragma once

#include "engine/object/component.h"
#include "platform/car_quality_settings.h"

class KillMeOnWeakHardware : public Component {
 public:
  EnvShaderLOD MinLodAllowed = EnvShaderLOD::High;

 private:
  void OnCreate() override;

  FIELDS(Component, MinLodAllowed)
};
