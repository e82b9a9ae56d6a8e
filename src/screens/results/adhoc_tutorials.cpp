/*
 * Offers two lessons as popups and hands each back, whatever the popup manager made of the offer.
 */
#include "screens/results/adhoc_tutorials.h"

#include "race_scene/race/race_controller.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"

PopUp AdhocTutorials::FettleEngine(PopUpButtonAction noThanksAction) {
  PopUp popUp = PopUp::Named("Lessons/FettleEngine");
  // Both actions are set before the popup is offered to the manager.
  popUp.ConfirmAction = &GoToMechanic;
  popUp.CancelAction = std::move(noThanksAction);
  PopUpManager::Instance()->TryShowPopUp(popUp);
  return popUp;
}

void AdhocTutorials::GoToMechanic() {
  RaceController::Instance()->BackToFrontend();
  // The mechanic's screen is only noted here, not pushed, since the way back to the frontend has
  // just been started.
  VexaScreenManager::ScreenToPushWhenInFrontend = ScreenID::Mechanic;
}

PopUp AdhocTutorials::Level5NitrousTutorialPopup() {
  PopUp popUp = PopUp::Named("Lessons/Stage5Nitrous");
  PopUpManager::Instance()->TryShowPopUp(popUp);
  return popUp;
}
