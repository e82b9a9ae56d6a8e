/*
 * Gives the objectives their common means to describe themselves, report completion and show
 * popups.
 */
#include "guidance/objectives/objective.h"

#include "guidance/objective_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"

COMPONENT(Objective)
COMPONENT(ObjectiveWaitsForMilestone)

std::string Objective::Description() const {
  const std::string line = mRule->Line();
  return line.empty() ? line : LocalisationManager::Translate(line);
}

void Objective::ObjectiveCompleted() {
  ObjectiveManager::Instance()->OnObjectiveCompleted(mRule->UID);
}

void Objective::Show(PopUp popUp, Callback<> onConfirm, Callback<> onCancel) {
  // Both actions are replaced, even by empty callbacks, so any that the popup already carries are
  // lost.
  popUp.ConfirmAction = std::move(onConfirm);
  popUp.CancelAction = std::move(onCancel);
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void ObjectiveWaitsForMilestone::ScreenHasChanged(ScreenKey newScreen) {
  // Completion is noticed only on entering the workshop, not when the profile changes.
  if (newScreen == ScreenID::Workshop && ProfileShowsItDone()) ObjectiveCompleted();
}
