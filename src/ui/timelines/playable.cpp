/*
 * Hands a piece to the nearest timeline above it, then moves its position on in each frame while
 * it plays, at that timeline's speed.
 */
#include "ui/timelines/playable.h"

#include "engine/base/log.h"
#include "engine/object/time.h"
#include "ui/timelines/anim_controller.h"

COMPONENT(Playable)

void Playable::OnCreate() {
  if (Owner()->Parent()) mController = Owner()->Parent()->GetAbove<AnimController>();
  if (mController)
    mController->RegisterPlayable(this);
  else
    LogError("Can't find an AnimController component on any of my ancestor SceneObjects");
}

// Between the two bounds the state stays what it was, so a seek to the middle neither starts nor
// stops the piece. With a length of 1, -0.1 gives Idle at 0 and 1.2 gives Finished at 1. With a
// length of 0, position 0 is already Finished.
void Playable::SetPosition(float position) {
  const float length = GetLength();
  if (position < 0)
    SetState(PlayableState::Idle);
  else if (position >= length)
    SetState(PlayableState::Finished);
  mPosition = Clamp(position, 0.0f, length);
}

void Playable::OnFrame() {
  // The call is virtual, so the override in AnimElement drives its variables from here as well.
  if (mState == PlayableState::Playing && mController)
    SetPosition(mPosition + Time::Delta() * mController->SpeedMultiplier);
}

Ref<SceneObject> Playable::FindInHost(std::string_view name) const {
  return mController && !name.empty() ? mController->FindSceneObject(name) : nullptr;
}
