/*
 * Counts time, moves and shakes the camera, and fades the screen. The timed behaviours need their
 * base's OnUpdate in every frame, or their clock stands still; the shake keeps its own spring
 * state and adds its offset to the position that earlier behaviours have set.
 */
#include "race_scene/cameras/camera_behaviours.h"

#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/object/time.h"
#include "widgets/loading/fade_quad.h"

COMPONENT(Timer)
COMPONENT(DefaultPosition)
COMPONENT(DefaultRotation)
COMPONENT(DefaultFoV)
COMPONENT(LookAtTransform)
COMPONENT(DollyZoom)
COMPONENT(CameraShake)
COMPONENT(CameraFade)

void TimedBehaviour::OnUpdate(CameraState&) {
  CurrentTime += Time::Delta();
}

void DollyZoom::OnUpdate(CameraState& state) {
  TimedBehaviour::OnUpdate(state);
  state.position += state.rotation * Vector3(0, 0, Interpolator.At(CurrentTime) * ZoomAmount);
}

// ---- CameraShake

void CameraShake::OnActivate() {
  mPosition = mVelocity = Vector2(0);
  mTimeSinceLastPush = 0;
}

void CameraShake::OnUpdate(CameraState& state) {
  const float delta = Time::Delta();
  mTimeSinceLastPush += delta;
  if (mTimeSinceLastPush > TimeBetweenPushes) {
    // Subtracting instead of clearing keeps the remainder, so the average rate of pushes holds.
    mTimeSinceLastPush -= TimeBetweenPushes;
    Push();
  }
  // The constant has to be negative for the spring to pull back to the centre.
  mVelocity += HookeConstant * mPosition * delta;
  mPosition += mVelocity * delta;
  state.position += state.rotation * Vector3(mPosition, 0);
  // Scaled to 1/60 s: a frame of 1/30 s takes Drag twice, 0.97 squared or about 0.94.
  mVelocity *= std::pow(Drag, delta * 60);
}

void CameraShake::Push() {
  const Vector2 direction{GameRandom().Value() - 0.5f, GameRandom().Value() - 0.5f};
  // A zero vector has no direction and can't be normalized.
  if (direction != Vector2(0)) mVelocity += glm::normalize(direction) * PushForce;
}

// ---- CameraFade

void CameraFade::OnActivate() {
  mTimer = Get<Timer>();
  if (!mTimer)
    LogError("Ehrmm.. this shot has a camera fade behaviour but no timer attached. Attach a timer yo!");
  mDoingFadeOut = false;
  FadeQuad::Instance()->FadeTo(0, 0, 0, 0, FadeInDuration);
}

void CameraFade::OnUpdate(CameraState& state) {
  // With 3 s on the timer and a fade of 0.3 s, it starts once, after 2.7 s.
  if (mDoingFadeOut || !mTimer || FadeOutDuration <= mTimer->TimeToEnd(state)) return;
  mDoingFadeOut = true;
  FadeQuad::Instance()->FadeTo(0, 0, 0, 1, FadeOutDuration);
}
