// Mixes the lighting processors of its object into a car's main light. A clip on the object may set their weights:
// it follows the car down the strip, a second for each 100 metres.
#pragma once

#include <vector>

#include "engine/base/colour.h"
#include "engine/object/component.h"

class Animation;
class CarVisuals;
class RaceCarLightingProcessor;

class RaceCarLightingCrossFade : public Component {
 public:
  const Ref<CarVisuals>& TargetCar() const { return mTargetCar; }
  void SetTargetCar(CarVisuals* car);  // it and its processors are switched on while it has one
  // The others make up for the change, each by its share.
  void UpdateWeight(RaceCarLightingProcessor& processor, float weight);

  bool PlayFromAnimation = true;
  Colour AmbientLightColor;
  std::vector<Ref<RaceCarLightingProcessor>> LightingProcessors;

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnLateFrame() override;

  Ref<CarVisuals> mTargetCar;
  Ref<Animation> mAnimation;

  FIELDS(Component, PlayFromAnimation, AmbientLightColor, LightingProcessors)
};
