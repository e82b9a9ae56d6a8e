// A pip of fuel that drops out of the gauge, and is gone.
#pragma once

#include "engine/object/component.h"

class Animation;

class FuelPipAnim : public Component {
 public:
  void Prepare(Vector3 localPosition);
  void Play();
  bool CanTriggerNext();  // true once, shortly after it has begun to fall
  void Deactivate();

 private:
  void OnFrame() override;

  Ref<Animation> SelfAnim;

  float mTimeAnimating = 0;
  bool mIsFalling = false, mHasTriggered = false;

  FIELDS(Component, SelfAnim)
};
