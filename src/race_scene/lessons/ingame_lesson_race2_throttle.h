// The second race: explains the launch on the green light, and points at the lights until the start.
#pragma once

#include "race_scene/lessons/ingame_lesson_base.h"
#include "race_scene/lessons/lesson_pop_up.h"

class BubbleMessage;

class IngameLessonRace2Throttle : public DimmingLesson {
 public:
  CLASS_ENUM(MiniStates, WaitForGrid, WaitForPopUp, WaitForHUDAnimFin, ShowingPopUp, WaitingForEnd)

  void StateOnEnter() override { CurrentState = MiniStates::WaitForGrid; }
  bool StateUpdate() override;

  MiniStates CurrentState = MiniStates::WaitForPopUp;

 private:
  void Explain();
  void OnExplained();
  void PointAtLights();

  LessonPopUp mPopUp;
  Ref<BubbleMessage> mLightsHint;

  FIELDS(DimmingLesson)
};
