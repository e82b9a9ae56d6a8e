// Makes a car one that stands in the garage: in its place and light, without a driver. Undoes that when it goes.
#pragma once

#include "engine/object/component.h"

class CarInfo;
class CarVisuals;

class GarageCarVisuals : public Component {
 public:
  void Setup(CarVisuals* visuals, const CarInfo& info);
  void SetupLighting();  // again, when the garage has changed its look

 private:
  void OnEnable() override;
  void OnDestroy() override;
  void Park();
  void HideFlaresBehindBody();

  Ref<CarVisuals> mCarVisuals;

  FIELDS(Component)
};
