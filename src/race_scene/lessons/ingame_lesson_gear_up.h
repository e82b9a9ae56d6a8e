// The first race: stops it at the first green light, until the player changes up.
#pragma once

#include "race_scene/lessons/ingame_lesson_base.h"

class IngameLessonGearUp : public DimmingLesson {
 public:
  void StateOnEnter() override { mHasBroughtUpDialog = false; }
  bool StateUpdate() override;
  void StateOnExit() override;

 private:
  void BringUpBubble(const char* words);

  bool mHasBroughtUpDialog = false;

  FIELDS(DimmingLesson)
};
