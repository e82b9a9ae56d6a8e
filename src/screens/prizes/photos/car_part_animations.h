// The sparks and the flare beside a prize car's photo, for its clips to call.
#pragma once

#include "engine/base/curve.h"
#include "engine/object/component.h"

class FlareManager;
class ParticleSystem;

class CarPartAnimations : public Component {
 public:
  void Anim_StartSparks();
  void Anim_StopSparks();
  void Anim_StartSparks2();
  void Anim_StartLensFlare();

 private:
  // Called by the tween with a share from 0 to 1. It doesn't test lensFlare itself, but relies on
  // Anim_StartLensFlare having done so.
  void MoveFlare(float share);

  Ref<ParticleSystem> SparkEmitter, SparkEmitter2;
  Ref<FlareManager> lensFlare;
  Vector2 lensFlareStartPosition{0};
  float lensFlareEndX = 0, LensFlareDuration = 1;
  // Both are read at the tween's share. By default the flare moves evenly while its alpha falls
  // from 1 to 0.
  Curve lensFlareCurve = Curve::Linear(0, 0, 1, 1), lensFlareAlpha = Curve::EaseInOut(0, 1, 1, 0);

  FIELDS(Component, SparkEmitter, SparkEmitter2, lensFlare, lensFlareStartPosition, lensFlareEndX,
         LensFlareDuration, lensFlareCurve, lensFlareAlpha)
  METHODS(Component, Anim_StartSparks, Anim_StopSparks, Anim_StartSparks2, Anim_StartLensFlare)
};
