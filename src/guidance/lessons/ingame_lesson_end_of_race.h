// After the first race, won or lost: the agent has a word, and the second race is loaded.
#pragma once

#include "guidance/lessons/ingame_lesson_base.h"
#include "guidance/lessons/lesson_pop_up.h"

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
