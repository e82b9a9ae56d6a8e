// The pane that floats beside a car before the start: who drives it, what it is, and its tier and index.
#pragma once

#include "cars/physics/e_car_tier.h"
#include "engine/object/component.h"

class CarStatsElem;
class TextSprite;

class RaceStartInfoPane : public Component {
 public:
  void Populate(const std::string& name, const std::string& carName, eCarTier tier, int ppIndex);
  void SetAlpha(float alpha);
  void SetScale(float scale) { Owner()->SetLocalScale(scale); }

 private:
  Ref<SceneObject> Background;  // its children are the pieces
  Ref<TextSprite> Name, Car;
  Ref<CarStatsElem> CarStats;

  FIELDS(Component, Background, Name, Car, CarStats)
};
