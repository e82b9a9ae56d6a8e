/*
 * Moves two kinds of light by the frame's time. The frame lights turn one shared round into three
 * tints of a single material, a third of a round apart, while each ray eases between two angles
 * and turns back when its timer runs out.
 */
#include "screens/prizes/cards/table_lights.h"

#include "engine/base/easing.h"
#include "engine/base/random.h"
#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "visuals/flares/chase_light.h"

COMPONENT(DerevADuradFrameLights)
COMPONENT(DerevADuradLightRay)

void DerevADuradFrameLights::OnFrame() {
  constexpr float kRoundsPerSecond = 1.5f;
  mRound = std::fmod(mRound + Time::Delta() * kRoundsPerSecond, 1.0f);
  Material& bulbs = *Lights->OwnMaterial();
  bulbs.SetVector("_RedTint", LightColor1.ToVector() * Intensity(0));
  bulbs.SetVector("_GreenTint", LightColor2.ToVector() * Intensity(0.333f));
  bulbs.SetVector("_BlueTint", LightColor3.ToVector() * Intensity(0.666f));
}

float DerevADuradFrameLights::Intensity(float position) const {
  return ChaseLight(position, mRound, LightDecaySpeed);
}

void DerevADuradLightRay::OnStart() {
  mIsOnWayBack = GameRandom().Value() < 0.5f;
  mDuration = GameRandom().Range(RotationDurationMin, RotationDurationMax);
  // A random start within the swing keeps several rays out of step.
  mTimer = GameRandom().Range(0.0f, mDuration);
}

void DerevADuradLightRay::OnFrame() {
  mTimer += Time::Delta();
  const float way = Easing::SineInOut(Clamp01(mTimer / mDuration));
  Owner()->SetLocalEuler({0, 0, Lerp(RotationStart, RotationEnd, mIsOnWayBack ? 1 - way : way)});
  if (mTimer < mDuration) return;
  // The rest is carried over: 3.02 seconds of a 3 second swing begin the way back at 0.02.
  mTimer -= mDuration;
  mIsOnWayBack = !mIsOnWayBack;
}
