// The first visit to the dealer: one car from both sides of the room, and the cash to buy one.
#include "cars/car_database.h"
#include "core/metrics_log.h"
#include "economy/currency_utils.h"
#include "net/user_manager.h"
#include "profile/player_profile.h"
#include "race/game_data_database.h"
#include "screens/showroom/cutscenes/showroom_cutscene.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "screens/showroom/room/showroom_camera_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "widgets/bars/common_ui.h"
#include "widgets/loading/fade_quad.h"

class ShowroomCutsceneScreen : public ShowroomCutscene {
 public:
  ScreenKey ID() const override { return ScreenID::ShowroomCutscene; }

 private:
  static constexpr int kCash = 25000;

  Routine Controller() override;
  Routine ShowBothSides();
  Routine GiveCash();
};

COMPONENT(ShowroomCutsceneScreen)

Routine ShowroomCutsceneScreen::Controller() {
  co_await ShowBothSides();
  Log::AnEvent(Events::LovedUnlovedCarExplanation);
  co_await FadeQuad::FadeToBlack();
  co_await GiveCash();
  Log::AnEvent(Events::HeresCashForYourFirstCar);
  // SetSide changes the room at once, without a flight, so it comes after the fade to black.
  // StartUnlovedInDealerTutorial set to true gives the unloved side.
  SceneManagerShowroom::Instance()->SetSide(
      !GameDataDatabase::Instance().GameData().StartUnlovedInDealerTutorial);
  CommonUI::Instance()->NavBar()->EnableAllButtonOperability();
}

Routine ShowroomCutsceneScreen::ShowBothSides() {
  const Ref room = SceneManagerShowroom::Instance();
  const Ref camera = ShowroomCameraManager::Instance();
  const auto isAtFront = [camera] { return camera->IsFrontCamEnabled(); };
  const CarInfo* car = CarDatabase::Instance().GetCar("DodgeCoronetRT");
  // Asked for before the first text, so that the 1 + 5 seconds of pause and speech also serve as
  // loading time.
  room->LoadCarInShowroom(*car);
  co_await Seconds(1);
  co_await Say(LocalisationManager::Translate("TEXT_LOVED_UNLOVED_0"), Anchor1, 5);

  // The texts run on a timer and not on the loading, so the car may still be missing here. The
  // camera must not turn to the front before it has been switched in.
  co_await AwaitCar(car);
  camera->TransitionToFront();
  co_await Until(isAtFront);
  co_await Say(LocalisationManager::Translate("TEXT_LOVED_UNLOVED_1"), Anchor2, 5);

  // FlyToSide does nothing unless the front camera is enabled, hence the wait above. The camera
  // goes behind the wall, where CameraAtBack restages the car as unloved, and comes forward again.
  room->FlyToSide(false);
  co_await Until(isAtFront);
  co_await Say(LocalisationManager::Translate("TEXT_LOVED_UNLOVED_1B"), Anchor3, 5);

  camera->TransitionToBack();
  co_await Until([camera] { return camera->IsBackCamEnabled(); });
}

// He is filled up, so that seeing this twice doesn't pay twice. It goes on when the popup is refused, too.
Routine ShowroomCutsceneScreen::GiveCash() {
  // With an account Cash of 0 and 4000 in hand, 21000 is added. A second run then finds 25000 and
  // adds nothing. Whoever has more gives a negative number and keeps what he has.
  const int missing = UserManager::CurrentAccount()->Cash + kCash - Player().GetCurrentCash();
  if (missing > 0) Player().AddCash(missing);
  PopUp popUp = PopUp::Named("Dealer/HeresSomeCash");
  // The popup names the full 25000, even when less was added.
  popUp.FillBody(CurrencyUtils::GetColouredCashString(kCash));
  co_await PopUpManager::Instance()->TryShowPopUpRoutine(popUp, PopUpFeatures::Confirm,
                                                         std::make_shared<PopUpExitState>());
}
