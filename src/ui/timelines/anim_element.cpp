/*
 * Keeps the time of one piece and passes it on, as a ratio from 0 to 1, to the variables
 * registered with it, which write to the target. SetPosition settles state and position first and
 * drives the variables after that. The target is looked up by name when first needed and kept
 * until the name changes; an override goes before both.
 */
#include "ui/timelines/anim_element.h"

#include "ui/timelines/anim_progression.h"

COMPONENT(AnimElement)
COMPONENT(ComponentElement)
COMPONENT(SpriteElement)

Ref<SceneObject> AnimElement::GetTarget() {
  if (mTargetOverride) return mTargetOverride;
  if (!mTarget || mUsingTargetName != TargetName) {
    mTarget = FindInHost(TargetName);
    mUsingTargetName = TargetName;
  }
  return mTarget;
}

// ---- Its time

void AnimElement::Reset() {
  // The position goes first: with a length of 0 it makes the piece Finished, which the next line
  // turns into Idle, and the idle values have to be written last to stay.
  SetPosition(0);
  Playable::Reset();
  ResetVariables();
}

void AnimElement::Play() {
  Reset();
  SetState(GetTarget() ? PlayableState::Playing : PlayableState::Paused);
  UpdateVariables();
}

// One whose turn hasn't come, or is over, isn't set going by the end of a pause.
void AnimElement::Pause() {
  if (State() == PlayableState::Playing) SetState(PlayableState::Paused);
}

void AnimElement::Unpause() {
  if (State() == PlayableState::Paused && GetTarget()) SetState(PlayableState::Playing);
}

void AnimElement::SetPosition(float position) {
  Playable::SetPosition(position);
  UpdateVariables();
}

// ---- Its variables

void AnimElement::RegisterVariable(AnimProgression* variable) {
  mVariables.emplace_back(variable);
}

void AnimElement::ResetVariables() {
  for (AnimProgression* variable : mVariables)
    if (variable) variable->Reset();
}

void AnimElement::DriveVariables(const Playable& clock, float length) {
  // A seek to before the start makes the clock idle, and then the target is left as it is.
  if (clock.State() == PlayableState::Idle) return;
  // At 0.1 of a length of 0.4 the ratio is 0.25. A piece without length is at its end at once, and
  // nothing is divided by 0.
  const float ratio = length > 0 ? Clamp01(clock.Position() / length) : 1;
  for (AnimProgression* variable : mVariables)
    if (variable) variable->SetRatio(ratio);
}
