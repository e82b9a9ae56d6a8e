/*
 * Connects an objective with its rule, the manager and its popups. The text and the state of
 * completion come from the rule, and completion is reported by the rule's UID, so SetRule has to
 * come before all of this: mRule is null until then.
 */
#include "guidance/objective.h"

#include "guidance/objective_manager.h"
#include "ui/attention.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"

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
  popUp.ConfirmAction = std::move(onConfirm);
  popUp.CancelAction = std::move(onCancel);
  // The state as it is now. The popup holds only while the rule still gives the same one, so it
  // lapses if the player finishes the objective while it waits.
  const auto state = mRule->CompletionState();
  Attention::Await({.Says = popUp,
                    .At = VexaScreenManager::Instance()->PeekScreen(),
                    .Holds = [rule = mRule, state] { return rule->CompletionState() == state; }});
}

void ObjectiveWaitsForMilestone::ScreenHasChanged(ScreenKey newScreen) {
  if (newScreen == ScreenID::Workshop && ProfileShowsItDone()) ObjectiveCompleted();
}
