#include "guidance/objectives/objective.h"

#include "guidance/objective_manager.h"
#include "guidance/objectives/objective_map.h"
#include "screens/map/pins/event_pin.h"
#include "ui/popups/pop_up_manager.h"

COMPONENT(Objective)
COMPONENT(ObjectiveWaitsForMilestone)

std::string Objective::Description() const {
  const std::string line = mRule->Line();
  return line.empty() ? line : LocalisationManager::Translate(line);
}

void Objective::ObjectiveCompleted() {
  ObjectiveManager::Instance()->OnObjectiveCompleted(mRule->UID);
}

void Objective::PopulateMapPins(CareerModeMapEventSelect& eventSelect, eCarTier tier) {
  mPin = ObjectiveMap::Place(eventSelect, mRule->Pin, tier);
}

void Objective::SelectPin() const {
  if (mPin) ObjectiveMap::Select(*mPin);
}

void Objective::Show(PopUp popUp, Callback<> onConfirm, Callback<> onCancel) {
  popUp.ConfirmAction = std::move(onConfirm);
  popUp.CancelAction = std::move(onCancel);
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void ObjectiveWaitsForMilestone::ScreenHasChanged(ScreenID newScreen) {
  if (newScreen == ScreenID::Workshop && ProfileShowsItDone()) ObjectiveCompleted();
}
