// The first race: points at the pedal until the player presses it.
#pragma once

#include "race_scene/lessons/ingame_lesson_base.h"

class IngameLessonThrottle : public DimmingLesson {
 public:
  void StateOnEnter() override { mIsShowingBubble = false; }
  bool StateUpdate() override;
  void StateOnExit() override;

  // ---- Also for the hint. The race can't be paused from the bubble until OnPassed.
  static void ShowNotPressingThrottleBubble();
  static bool HaveWePassed();
  static void OnPassed();

 private:
  bool mIsShowingBubble = false;

  FIELDS(DimmingLesson)
};
