// Makes a car one that stands at the dealer's: in the showroom's light, without a driver. Undoes that when it goes.
#pragma once

#include "engine/object/component.h"

class CarInfo;
class CarVisuals;
class Collider;
class Light;

// What the showroom gives a car.
class ShowroomCarVisualsSettings : public Component {
 public:
  Ref<Light> directionalLight, ambientLight, midLight, specLight;
  std::vector<Ref<Collider>> flareColliders;  // what hides the glare of its lamps

  FIELDS(Component, directionalLight, ambientLight, midLight, specLight, flareColliders)
};

class ShowroomCarVisuals : public Component {
 public:
  void Setup(CarVisuals* visuals, const CarInfo& info, const ShowroomCarVisualsSettings& room);

 private:
  void OnDestroy() override;
  void SetupLighting(const ShowroomCarVisualsSettings& room);
  void ShowGroundFlares(bool show);

  Ref<CarVisuals> mCarVisuals;

  FIELDS(Component)
};
