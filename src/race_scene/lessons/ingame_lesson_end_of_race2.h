// After the second race: a win ends the lessons, a loss leads to another try.
#pragma once

#include "race_scene/lessons/ingame_lesson_base.h"
#include "race_scene/lessons/lesson_pop_up.h"

class IngameLessonEndOfRace2 : public DimmingLesson {
 public:
  void StateOnEnter() override;
  bool StateUpdate() override;
  void StateOnExit() override;
  const std::type_info* ForcedNextLesson() const override;

  bool Done() const { return mStep == Step::Won; }

 private:
  enum class Step { Racing, Won, Lost, BackToRaceStart };

  void OnRaceFinish();
  void OfferRetry();
  void Retry();

  Step mStep = Step::Racing;
  LessonPopUp mPopUp;

  FIELDS(DimmingLesson)
};
