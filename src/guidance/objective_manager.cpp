#include "guidance/objective_manager.h"

#include "ui/stack/screen_manager.h"

AT_START {
  Ask::CurrentObjective.AnswerWith(
      [] { return ObjectiveManager::Instance()->CurrentSinglePlayerObjectiveEnum(); });
  Ask::IsObjectiveComplete.AnswerWith(
      [](ObjectiveEnum objective) { return ObjectiveManager::Instance()->IsObjectiveComplete(objective); });
  ScreenManager::ScreenActivated.Add(
      +[](ScreenID id) { ObjectiveManager::Instance()->ScreenHasChanged(id); });
}
