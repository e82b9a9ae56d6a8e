/*
 * What the lessons share: waiting until the race runs, switching the backdrop, and closing a popup
 * left over at the end.
 */
#include "race_scene/lessons/ingame_lesson_base.h"

#include "race_scene/race/race_controller.h"
#include "ui/popups/pop_up_manager.h"

COMPONENT(IngameLessonBase)
COMPONENT(IngameLessonWait)
COMPONENT(DimmingLesson)

bool IngameLessonWait::StateUpdate() {
  return RaceController::RaceIsRunning();
}

void DimmingLesson::Dim(bool dims) {
  if (Backdrop) Backdrop->SetActive(dims);
}

void DimmingLesson::ClosePopUp() {
  // Without a race nothing is closed, so a lesson that exits late leaves the popups of other
  // screens alone.
  if (RaceController::IfThere() && PopUpManager::Instance()->isShowingPopUp())
    PopUpManager::Instance()->KillPopUp();
}
