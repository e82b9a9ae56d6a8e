/*
 * Runs timed moves either as routines, one step a frame, or through TweenStates, which its owner
 * advances. Both leave a single move at a single time to Pose, which sees to delay, begin, eased
 * share and end. The smaller functions make the callbacks that such moves carry.
 */
#include "ui/timelines/tween.h"

#include "audio/audio_manager.h"
#include "engine/kit/ui_piece.h"
#include "engine/object/time.h"

namespace {

// Does what the move does at this time, counted from the start of its delay. True when that was its end.
bool Pose(const TimedMove& move, float time, bool& hasBegun) {
  // The caller keeps hasBegun between calls and must stop calling once this has returned true, or
  // OnEnd would run again.
  if (time < move.Delay) return false;
  if (!std::exchange(hasBegun, true) && move.OnBegin) move.OnBegin();
  const bool ends = time >= move.Delay + move.Length;
  // With a delay of 0.2 and a length of 0.5, time 0.45 gives 0.5. The end is set to 1 without
  // dividing, so a length of 0 works, and the ease is left out there because it might not hit 1
  // exactly.
  const float share = ends ? 1 : (time - move.Delay) / move.Length;
  if (move.Apply) move.Apply(ends || !move.Ease ? share : move.Ease(share));
  if (ends && move.OnEnd) move.OnEnd();
  return ends;
}

}  // namespace

// The moves are taken by value, as they must live on in the coroutine while it waits for later
// frames.
Routine Tween::Play(std::vector<TimedMove> moves) {
  struct Progress {
    bool HasBegun = false, HasEnded = false;
  };
  std::vector<Progress> progress(moves.size());
  // The first pass is at time 0, so moves without a delay show their start before a frame's time
  // is added. With no moves at all it ends in that pass.
  for (float time = 0;; time += Time::Delta()) {
    bool isOver = true;
    for (size_t i = 0; i < moves.size(); ++i) {
      if (!progress[i].HasEnded) progress[i].HasEnded = Pose(moves[i], time, progress[i].HasBegun);
      isOver &= progress[i].HasEnded;
    }
    if (isOver) co_return;
    co_await NextFrame();
  }
}

Routine Tween::Play(TimedMove move) {
  return Play(std::vector{std::move(move)});
}

Routine Tween::AtRate(float rate, std::function<float(float)> ease, std::function<void(float)> apply) {
  // The rate must be above 0, or the share doesn't reach 1. A rate of 2 takes half a second.
  for (float share = 0; share < 1;) {
    share = std::min(share + Time::Delta() * rate, 1.0f);
    apply(ease ? ease(share) : share);
    co_await NextFrame();
  }
}

std::function<void(float)> Tween::Slide(Ref<SceneObject> object, Vector3 from, Vector3 to) {
  return [=](float share) { object->SetLocalPosition(glm::mix(from, to, share)); };
}
std::function<void(float)> Tween::Scale(Ref<SceneObject> object, float from, float to) {
  return [=](float share) { object->SetLocalScale(glm::mix(from, to, share)); };
}
std::function<void(float)> Tween::Fade(Ref<UiPiece> piece, float from, float to) {
  return [=](float share) { piece->Tint.A = Clamp01(glm::mix(from, to, share)); };
}

std::function<void(float)> Tween::ComeFrom(Ref<SceneObject> object, Vector3 offset) {
  // The place is read when this function is called, not when the move begins.
  return Tween::Slide(object, object->LocalPosition() + offset, object->LocalPosition());
}

std::function<void(float)> Tween::Together(std::vector<std::function<void(float)>> moves) {
  return [moves = std::move(moves)](float share) {
    for (const auto& move : moves) move(share);
  };
}

std::function<void()> Tween::Plays(const char* sound, float delay) {
  return [=] {
    delay > 0 ? AudioManager::Instance()->PlaySoundDelayed(delay, sound) : AudioManager::PlaySound(sound);
  };
}

float Tween::BackOut(float t) {
  return Easing::BackOut(t);
}

float Tween::SlightlyBackOut(float t) {
  return Easing::BackOut(t, 1);
}

void TweenStates::Advance(float seconds) {
  if (IsDone()) return;
  mTime += seconds;
  const TimedMove& state = mStates[mCurrent];
  if (!Pose(state, mTime, mHasBegun)) return;
  // A state of 0.3 seconds that is left at 0.35 hands 0.05 on. No more than one state ends in a
  // call.
  mTime -= state.Delay + state.Length;
  mHasBegun = false;
  ++mCurrent;
}

// Each round adds the whole delay and length of the current state, enough to end it whatever time
// it has had. Callbacks that haven't run yet still do, and each state reaches its end pose.
void TweenStates::Finish() {
  while (!IsDone()) Advance(mStates[mCurrent].Delay + mStates[mCurrent].Length);
}
