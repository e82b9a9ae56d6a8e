// Celebrates a new tier: two halves of a bar in its colour slide together, meet in a flash, and its number drops into
// place and glows.
#pragma once

#include "cars/physics/e_car_tier.h"
#include "engine/base/curve.h"
#include "engine/object/component.h"
#include "ui/cameras/own_camera_shake.h"

class FlareManager;
class ParticleSystem;
class Sprite;
class TextSprite;

class TierBar : public Component {
 public:
  void SetTier(eCarTier tier);  // its colour, number and points
  void PlayAnimation();
  void StopAnimation();  // as it was before
  bool AnimationFinished() const { return mIsFinished; }

 private:
  void OnCreate() override;
  void OnFrame() override;
  void OnDestroy() override;

  Routine Celebrate();
  Routine Collide();
  Routine DropNumber();
  void PlaceHalves(float share);
  void Flash(float time);
  void ShowLight(bool show);

  Ref<SceneObject> LeftPart, RightPart;
  Vector3 LeftStartingPosition{0}, RightStartingPosition{0}, LeftEndingPosition{0}, RightEndingPosition{0};
  Curve BarMovementCurve;
  std::vector<Ref<Sprite>> ColouredSprites;
  Ref<TextSprite> TierNumber, TierPP;

  // ---- The light runs from one point to the other while the flash lasts.
  Ref<Sprite> LightGlow;
  Ref<ParticleSystem> Sparkles;
  Ref<SceneObject> FlareStartingPoint, FlareEndingPoint, FlareCenter;
  Vector3 FlareOffset{0}, GlowBiggerScale{1};
  Curve FlashCurve, FlareFlickerCurve, LigthAlphaCurve, ShakeCameraCurve;

  float NumberFallHeight = 0.5f, DurationNumberFalling = 0.2f;
  Ref<Sprite> NumberGlow;
  Curve NumberGlowAlphaCurve;

  Ref<FlareManager> mFlare;
  OwnCameraShake mShake;
  Vector3 mGlowScale{1}, mNumberPosition{0};
  bool mIsFinished = false;

  FIELDS(Component, LeftPart, RightPart, LeftStartingPosition, RightStartingPosition, LeftEndingPosition,
         RightEndingPosition, BarMovementCurve, ColouredSprites, TierNumber, TierPP, LightGlow, Sparkles,
         FlareStartingPoint, FlareEndingPoint, FlareCenter, FlareOffset, GlowBiggerScale, FlashCurve,
         FlareFlickerCurve, LigthAlphaCurve, ShakeCameraCurve, NumberFallHeight, DurationNumberFalling,
         NumberGlow, NumberGlowAlphaCurve)
};
