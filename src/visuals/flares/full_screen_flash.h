// The whole screen turns white for a moment. It switches itself off, and can be started again. Template:
// "Flares/FullScreenFlash".
#pragma once

#include "engine/base/curve.h"
#include "engine/object/component.h"

class Sprite;

class FullScreenFlash : public Component {
 public:
  CLASS_ENUM(CurveState, ProgressBar, Explosion)

  void StartFlashAnimation();
  void StopFlashAnimation();
  void SwitchToProgressBarState() { CurrentState = CurveState::ProgressBar; }
  void SwitchToExplosionState() { CurrentState = CurveState::Explosion; }
  void SetExplosionCurve(Curve curve) { ExplosionCurve = std::move(curve); }
  void SetSpritePosition(float x, float y, float z);
  bool AnimationStopped() const { return mStopped; }

 private:
  void OnFrame() override;

  Ref<Sprite> WhiteSprite;
  Curve ProgressBarCurve, ExplosionCurve;  // alpha over seconds; an explosion ends with its curve
  float DurationOfProgressBarFlash = 0.5f;
  CurveState CurrentState = CurveState::ProgressBar;

  float mTime = 0;
  bool mStopped = true;

  FIELDS(Component, WhiteSprite, ProgressBarCurve, ExplosionCurve, DurationOfProgressBarFlash, CurrentState)
};
