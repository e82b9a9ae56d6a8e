/*
 * Plays the pieces of its triggers along one timeline. The triggers are timed as a chain and
 * sorted by start, and mNextTrigger marks the first that hasn't been started. Moving forwards
 * starts pieces and advances that mark; moving backwards resets or seeks them and takes it back.
 */
#include "ui/timelines/anim_controller.h"

#include <algorithm>

#include "ui/timelines/anim_loader.h"
#include "ui/timelines/anim_parameter.h"
#include "ui/timelines/chainable_trigger.h"

COMPONENT(AnimController)

void AnimController::OnCreate() {
  mController = this;
  CalculateTriggerTimes();
}

void AnimController::CalculateTriggerTimes() {
  mOrderedTriggers.clear();
  mLength = 0;
  mNextTrigger = 0;
  const ChainableTrigger* previous = nullptr;
  for (ChainableTrigger* trigger : Owner()->GetAll<ChainableTrigger>()) {
    // Each time may build on the trigger before it, so this runs in the owner's order and sorting
    // waits until the chain is done.
    trigger->CalculateTriggerTime(previous);
    mLength = std::max(mLength, trigger->EndTime());
    mOrderedTriggers.emplace_back(trigger);
    previous = trigger;
  }
  std::ranges::stable_sort(mOrderedTriggers, {}, [](const auto& trigger) { return trigger->StartTime(); });
}

// ---- Playing

void AnimController::Play() {
  // Resetting puts mNextTrigger back to 0. The state must be Playing before the position is set,
  // or triggers at time 0 would be paused instead of played.
  Reset();
  SetState(PlayableState::Playing);
  SetPosition(0);
}

void AnimController::Play(Callback<> finished) {
  // The callback is kept, so a later Play() without one calls it again.
  mFinished = std::move(finished);
  Play();
}

void AnimController::Reset() {
  Playable::Reset();
  ForEachPiece(&Playable::Reset);
  CalculateTriggerTimes();
}

void AnimController::Pause() {
  if (State() != PlayableState::Playing) return;
  SetState(PlayableState::Paused);
  ForEachPiece(&Playable::Pause);
}

void AnimController::Unpause() {
  if (State() != PlayableState::Paused) return;
  SetState(PlayableState::Playing);
  ForEachPiece(&Playable::Unpause);
}

void AnimController::ForEachPiece(void (Playable::*action)()) {
  for (Playable* piece : mPieces)
    if (piece) (piece->*action)();
}

// ---- Seeking

void AnimController::SetPosition(float position) {
  const float before = Position();
  const bool wasPlaying = State() == PlayableState::Playing;
  Playable::SetPosition(position);
  if (Position() < before) return Backwards();
  Forwards(wasPlaying);
  if (wasPlaying && position >= mLength) ReachEnd(position);
}

void AnimController::Backwards() {
  std::vector<ChainableTrigger*> triggers = Owner()->GetAll<ChainableTrigger>();
  std::ranges::reverse(triggers);
  for (const ChainableTrigger* trigger : triggers) {
    Playable* piece = trigger->Piece();
    if (!piece) continue;
    // At position 2, a piece from 3 to 4 is reset, one from 1 to 3 is paused at its own 1, and one
    // from 0 to 1 is left alone.
    if (trigger->StartTime() > Position()) {
      if (piece->State() != PlayableState::Idle) piece->Reset();
    } else if (trigger->EndTime() > Position()) {
      piece->SetState(PlayableState::Paused);
      piece->SetPosition(Position() - trigger->StartTime());
    }
  }
  while (mNextTrigger > 0 && mOrderedTriggers[mNextTrigger - 1]->StartTime() > Position()) --mNextTrigger;
}

void AnimController::Forwards(bool playing) {
  // One long step can start several pieces, but the mark keeps any from starting twice.
  while (mNextTrigger < mOrderedTriggers.size() &&
         mOrderedTriggers[mNextTrigger]->StartTime() <= Position()) {
    Playable* piece = mOrderedTriggers[mNextTrigger++]->Piece();
    if (piece) playing ? piece->Play() : piece->SetState(PlayableState::Paused);
  }
  if (playing) return;
  for (const ChainableTrigger* trigger : mOrderedTriggers)
    if (Playable* piece = trigger->Piece()) piece->SetPosition(Position() - trigger->StartTime());
}

void AnimController::ReachEnd(float position) {
  // When looping, this is called at the end of every round.
  mFinished();
  if (!Loop || mLength <= 0) return;
  SetState(PlayableState::Playing);
  SetPosition(std::fmod(position, mLength));
  // Going backwards leaves the mark behind triggers that start before the new position. With a
  // length of 2, position 2.3 becomes 0.3, and a trigger at 0 would not play again without this.
  mNextTrigger = 0;
  Forwards(true);
}

// ---- Names

void AnimController::SetParameter(std::string_view key, const std::string& value) {
  // When several parameters share the name, only the last one gets the value.
  AnimParameter* last = nullptr;
  for (AnimParameter* parameter : Owner()->GetAll<AnimParameter>())
    if (parameter->Name == key) last = parameter;
  if (last) last->SetValue(value);
}

Ref<SceneObject> AnimController::FindSceneObject(std::string_view name) const {
  const Ref<AnimLoader> loader = Owner()->Parent() ? Owner()->Parent()->GetAbove<AnimLoader>() : nullptr;
  if (!loader) return nullptr;
  SceneObject* host = loader->Owner();
  return host->Name() == name ? Ref(host) : host->FindBelow(name);
}
