// Timed moves. Each is a row: when, how long, with which ease, and what it does with the share of the way.
//
//   StartRoutine(Tween::Play({
//       {.Length = 0.3f, .Ease = Easing::CubicOut, .Apply = Tween::Slide(Title, {-4, 1, 0}, {0, 1, 0})},
//       {.Delay = 0.2f, .Length = 0.5f, .Apply = Tween::Fade(Badge, 0, 1), .OnEnd = [this] { Shake(); }},
//   }));
#pragma once

#include <functional>
#include <vector>

#include "engine/base/easing.h"
#include "engine/object/component.h"

class UiPiece;

struct TimedMove {
  float Delay = 0, Length = 0;       // in seconds; a delay of 0 is no wait
  std::function<float(float)> Ease;  // none: at an even pace
  std::function<void(float)> Apply;  // 0 at its start, and exactly 1 at its end
  std::function<void()> OnBegin, OnEnd;
};

namespace Tween {

// All rows side by side, each after its own delay. It ends with the last one.
Routine Play(std::vector<TimedMove> moves);
Routine Play(TimedMove move);

// Goes so many times the whole way in a second. The first value is that after one frame's time, and it ends a
// frame after it has arrived.
Routine AtRate(float rate, std::function<float(float)> ease, std::function<void(float)> apply);

// ---- What rows often do
std::function<void(float)> Slide(Ref<SceneObject> object, Vector3 from, Vector3 to);  // under its parent
std::function<void(float)> ComeFrom(Ref<SceneObject> object, Vector3 offset);  // to where it stands now
std::function<void(float)> Scale(Ref<SceneObject> object, float from, float to);
std::function<void(float)> Fade(Ref<UiPiece> piece, float from, float to);
std::function<void(float)> Together(std::vector<std::function<void(float)>> moves);
std::function<void()> Plays(const char* sound, float delay = 0);

float BackOut(float t);  // Easing's, with the usual overshoot
float SlightlyBackOut(float t);

}  // namespace Tween

// Rows one after the other, as the states of a screen that advances them itself. The time by which a frame
// overshoots one state counts for the next, which begins with the next frame.
class TweenStates {
 public:
  TweenStates() = default;
  explicit TweenStates(std::vector<TimedMove> states) : mStates(std::move(states)) {}

  void Advance(float seconds);
  void Finish();  // goes through all that are left at once
  size_t Current() const { return mCurrent; }
  bool IsDone() const { return mCurrent == mStates.size(); }

 private:
  std::vector<TimedMove> mStates;
  size_t mCurrent = 0;
  float mTime = 0;
  bool mHasBegun = false;
};
