/*
 * Raises two lesson popups by their names, and takes the player out of a race to the mechanic if
 * he accepts the first.
 */
#include "guidance/adhoc_tutorials.h"

#include "race_scene/race_controller.h"
#include "screens/scene_manager_frontend.h"
#include "ui/popups/pop_up_manager.h"

PopUp AdhocTutorials::FettleEngine(PopUpButtonAction noThanksAction) {
  PopUp popUp = PopUp::Named("Lessons/FettleEngine");
  popUp.ConfirmAction = &GoToMechanic;
  popUp.CancelAction = std::move(noThanksAction);
  PopUpManager::Instance()->TryShowPopUp(popUp);
  // Returned whether or not the manager showed it.
  return popUp;
}

// Leaves the race first; the mechanic's screen is only requested, for when the frontend is there.
void AdhocTutorials::GoToMechanic() {
  RaceController::Instance()->BackToFrontend();
  SceneManagerFrontend::SetScreenToPushWhenInFrontend(ScreenID::Mechanic);
}

PopUp AdhocTutorials::Level5NitrousTutorialPopup() {
  PopUp popUp = PopUp::Named("Lessons/Stage5Nitrous");
  PopUpManager::Instance()->TryShowPopUp(popUp);
  return popUp;
}
