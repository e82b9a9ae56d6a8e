// After the first race, won or lost: the agent has a word, and the second race is loaded.
#pragma once

#include "race_scene/lessons/ingame_lesson_base.h"
#include "race_scene/lessons/lesson_pop_up.h"

class IngameLessonEndOfRace : public DimmingLesson {
 public:
  void StateOnEnter() override;
  bool StateUpdate() override;
  void StateOnExit() override;

 private:
  enum class Step { Racing, Speaking, WaitingForRaceExit };

  void OnRaceFinish();
  void Speak();
  void LeaveForSecondRace();

  Step mStep = Step::Racing;
  LessonPopUp mPopUp;

  FIELDS(DimmingLesson)
};
