/*
 * Takes a new player from the first lessons to his first races on the map, with one objective for
 * each step. Completion comes from screen changes, race results or the override methods, by which
 * an objective answers for a button or forbids leaving a screen. Two steps lock the navigation bar
 * and free it only on a later visit to the workshop, so the order of calls matters across screens.
 * Flags and the profile tell whether a step is still to be shown or already done.
 */
#include "objectives/first_steps.h"

#include "core/scene/template_placeholder.h"
#include "economy/notification_manager.h"
#include "handover/dealer.h"
#include "objectives/objective_map.h"
#include "online/asset_background_downloader.h"
#include "profile/player_profile.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race_scene/lessons/ingame_tutorial.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/states/crew_chatter.h"
#include "screens/customise/customise_screen.h"
#include "screens/garage/car_select/car_select_screen.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/scene_manager_frontend.h"
#include "screens/showroom/showroom_screen.h"
#include "ui/popups/pop_up.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

COMPONENT(ObjectiveNewPlayer)
COMPONENT(ObjectiveBuyFirstCar)
COMPONENT(ObjectiveDeliverFirstCar)
COMPONENT(ObjectiveIntroduceGarage)
COMPONENT(ObjectiveOfferFreeLivery)
COMPONENT(ObjectiveExplainLiveryUnlock)
COMPONENT(ObjectiveIntroduceMap)
COMPONENT(ObjectiveRegulationRaces)

using Tile = WorkshopScreen::MenuItems;

// ---- The lessons

bool ObjectiveNewPlayer::OnHomeScreenNextOverride() {
  // Whoever has finished the lessons is not welcomed again; the objective ends here or at the
  // workshop, whichever comes first.
  if (mHaveCompletedTutorialRaces) {
    ObjectiveCompleted();
    return false;
  }
  Show(PopUp::Named("Objectives/Welcome"), Logs(Events::HeyYou, &StartLessons));
  return true;
}

void ObjectiveNewPlayer::StartLessons() {
  constexpr int kADay = 86400;
  if (!Player().DisableNotifications)
    NotificationManager::Active().FindMatchUpdateID(
        kADay, NotificationManager::ID_TRASHTALK,
        LocalisationManager::Format("TEXT_NOTIFICATIONS_DAY1_TRASHTALK", CrewChatter::GetLeaderName(1)),
        LocalisationManager::Translate("TEXT_BUTTON_RACE"), NotificationGroupType::TRASHTALK);
  RaceEventInfo::Instance().PopulateForTutorial(RaceEventDatabase::Instance().EventData()->Tutorial, "");
  IngameTutorial::Instance()->StartTutorial();
  SceneManagerFrontend::ButtonStart();
  AssetBackgroundDownloader::Instance().Pause();
}

void ObjectiveNewPlayer::RaceResultCheck(bool /*didWin*/) {
  // Once set the flag stays set, so each later result leads back to the frontend too. Winning
  // doesn't matter.
  if (IngameTutorial::Instance()->HaveLessonsEnded()) mHaveCompletedTutorialRaces = true;
  if (mHaveCompletedTutorialRaces) RaceController::Instance()->BackToFrontend();
}

void ObjectiveNewPlayer::ScreenHasChanged(ScreenKey newScreen) {
  if (newScreen == ScreenID::Workshop && mHaveCompletedTutorialRaces) ObjectiveCompleted();
}

// ---- Buying the first car

void ObjectiveBuyFirstCar::ScreenHasChanged(ScreenKey newScreen) {
  if (newScreen != ScreenID::Workshop) return;
  Handover::Dealer.ScreenMode = ShowroomMode::Tutorial_BuyCar;
  // The showroom is pushed first so that it lies beneath the cutscene and is there when that
  // closes.
  VexaScreenManager::Instance()->PushScreen(ScreenID::Showroom);
  if (SkipCutscenes) return Player().AddCash(startingCash);
  VexaScreenManager::Instance()->PushScreen(ScreenID::WorkshopCutscene);
}

bool ObjectiveBuyFirstCar::ShowroomCanLeaveScreen() {
  Show(PopUp::Named("Objectives/BuyACarFirst"), Logs(Events::FootRace));
  return false;
}

bool ObjectiveBuyFirstCar::ShowroomTutorialOverride(int /*goldDeliveryCost*/) {
  ObjectiveCompleted();
  return true;
}

// ---- Its delivery

void ObjectiveDeliverFirstCar::ScreenHasChanged(ScreenKey newScreen) {
  mHint.Kill();
  ShowBackdrop(newScreen == ScreenID::Showroom);
  if (newScreen == ScreenID::Showroom) PointAtDelivery();
  if (newScreen != ScreenID::Workshop) return;
  // Until the profile shows the delivery, each visit to the workshop leads back to the order, and
  // neither the bar nor the dealer's mode is released.
  if (!ProfileShowsItDone()) return BackToTheOrder();
  CommonUI::Instance()->NavBar()->EnableAllButtonOperability();
  Handover::Dealer.ScreenMode = ShowroomMode::Manufacturer;
  ObjectiveCompleted();
}

// The game was closed between the payment and the delivery.
void ObjectiveDeliverFirstCar::BackToTheOrder() {
  const std::string& ordered = Player().FirstCarOrderKey;
  // Without a recorded order the first owned car is meant. The at(0) throws if there is none, so
  // one of the two must exist.
  Handover::Dealer.LastSelectedCar = ordered.empty() ? Player().CarsOwned.at(0)->CarDBKey : ordered;
  Handover::Dealer.ScreenMode = ShowroomMode::Tutorial_DeliverCar;
  VexaScreenManager::Instance()->PushScreen(ScreenID::Showroom);
}

void ObjectiveDeliverFirstCar::PointAtDelivery() {
  const Ref showroom = ShowroomScreen::Active();
  HoldTheChoice();
  showroom->DismissLovedOrUnlovedBubble();
  mHint.Above({showroom->CostPlaceholder->Owner(), {0, 0.1f, -1.2f}}, "TEXT_TAP_TO_DELIVER_CAR", 0.9f);
  CommonUI::Instance()->NavBar()->DisableAllButtonOperability();
  Handover::Dealer.ScreenMode = ShowroomMode::Tutorial_DeliverCar;
}

// The lessons' shade, moved behind the price box.
void ObjectiveDeliverFirstCar::ShowBackdrop(bool show) {
  // mBackdropHome holds a value just while the shade is moved, so a repeated call does nothing.
  // With its home at z 2 it is shown at 3.5; without this test a second show would take 3.5 for
  // the home and go on to 5.
  if (show == mBackdropHome.has_value()) return;
  const Ref backdrop = IngameTutorial::Instance()->Backdrop;
  if (show) mBackdropHome = backdrop->Position();
  backdrop->SetPosition(*mBackdropHome + Vector3(0, 0, show ? 1.5f : 0));
  backdrop->SetActive(show);
  if (!show) mBackdropHome.reset();
}

void ObjectiveDeliverFirstCar::HoldTheChoice() {
  const Ref showroom = ShowroomScreen::Active();
  // This also runs as the answer to a popup, when the showroom may have closed meanwhile.
  if (!showroom) return;
  showroom->DisableModelList();
  showroom->DisableColourList();
}

bool ObjectiveDeliverFirstCar::ShowroomCanLeaveScreen() {
  // The first attempt to leave offers the delivery itself; later ones only refuse and lock the
  // lists again. The delivery button uses up the first attempt too.
  if (IsFirstTime(mShownDeliverNowPopUp))
    Show(PopUp::Named("Objectives/DeliverNow"), &DeliverNow);
  else
    Show(PopUp::Named("Objectives/TakeDeliveryFirst"), Logs(Events::FootRace, &HoldTheChoice));
  return false;
}

// The button always answers: a popup that something more urgent has pushed aside must not be his last chance.
bool ObjectiveDeliverFirstCar::ShowroomTutorialOverrideDelivery() {
  mShownDeliverNowPopUp = true;
  Show(ShowroomScreen::Active()->CurrentlySelectedCarWasBoughtWithGold()
           ? PopUp::Named("Objectives/DeliveredForGold")
           : PopUp::Named("Objectives/DeliverNow"),
       &DeliverNow);
  return true;
}

void ObjectiveDeliverFirstCar::DeliverNow() {
  Log::AnEvent(Events::TimeToDeliverCar);
  HoldTheChoice();
  if (const Ref showroom = ShowroomScreen::Active()) showroom->onDeliverNowTutorial();
}

// ---- His own cars

void ObjectiveIntroduceGarage::ScreenHasChanged(ScreenKey newScreen) {
  if (newScreen != ScreenID::Workshop) return;
  // Visits before the tap open the car selection; the one after it ends the objective and frees
  // the bar that OpenCarSelect locked.
  if (!mHaveTappedCar) {
    StartRoutine(OpenCarSelect(), "OpenCarSelect");
    return;
  }
  mHint.Dismiss();
  Log::AnEvent(Events::TapCar);
  ObjectiveCompleted();
  CommonUI::Instance()->NavBar()->EnableAllButtonOperability();
}

// Who has hurried on meanwhile is shown it when he comes back.
Routine ObjectiveIntroduceGarage::OpenCarSelect() {
  const Ref screens = VexaScreenManager::Instance();
  do {
    // Waits one step at least, even if the car is already loaded. The screen is checked again
    // after each step, so nothing is pushed over a screen he has gone on to.
    co_await FixedStep();
    if (screens->PeekScreen() != ScreenID::Workshop) co_return;
  } while (!SceneManagerGarage::Instance()->CarIsLoaded());
  screens->PushScreen(ScreenID::CarSelect);
  Show(PopUp::Named("Objectives/Garage"), {this, [this] { StartRoutine(PointAtCar(), "PointAtCar"); }});
  CommonUI::Instance()->NavBar()->DisableAllButtonOperability();
}

Routine ObjectiveIntroduceGarage::PointAtCar() {
  // The popup may be answered before the pushed screen is current, and the cast below would throw
  // on any other type.
  co_await Until([] { return VexaScreenManager::Instance()->CurrentScreen() == ScreenID::CarSelect; });
  Log::AnEvent(Events::IntroToGarage);
  mHint.Below(Vector3(0), "TEXT_TOUCH_TO_DRIVE", 0.2f);
  const auto& cars = dynamic_cast<CarSelectScreen&>(*VexaScreenManager::Instance()->ActiveScreen());
  mHint.FixTo(cars.FirstCarTransform(), {0, -0.5f, -0.1f});
}

bool ObjectiveIntroduceGarage::OnCarSelectCarTapOverride() {
  // Without this flag the next visit to the workshop would open the car selection again.
  mHaveTappedCar = true;
  return false;
}

bool ObjectiveIntroduceGarage::GarageCanLeaveScreen() {
  Show(PopUp::Named("Objectives/ChooseTheCarFirst"), Logs(Events::TryAgainTapCar));
  return false;
}

// ---- A livery for nothing

void ObjectiveOfferFreeLivery::ScreenHasChanged(ScreenKey newScreen) {
  mHint.Kill();
  if (const auto* menu = VexaScreenManager::Live<CustomiseScreen>())
    mHint.Above(menu->GetFreeLiveryToolTipPos(), "TEXT_FREELIVERY_TIP", 0.5f);
  if (newScreen != ScreenID::Workshop) return;
  const Callback<> point(this, &ObjectiveOfferFreeLivery::PointAtCustomising);
  // Both answers put the hint over the tile. Declining then asks once more, and a second refusal
  // ends the objective.
  Show(PopUp::Named("Objectives/FreeLivery"), Logs(Events::FreeLiveryOfferAccepted, point),
       Logs(Events::FreeLiveryOfferDeclined, point) += {this, [this] { ShowAreYouSurePopUp({}); }});
}

void ObjectiveOfferFreeLivery::PointAtCustomising() {
  mHint.AboveTile(Tile::Customise, "TEXT_FREELIVERY_TIP", 0.5f);
}

// CompleteNow stands first in the chain, so the objective is over and the hint gone before the
// caller's own step runs. Accepting just logs: the objective stays open and the hint in place.
void ObjectiveOfferFreeLivery::ShowAreYouSurePopUp(Callback<> onDecline) {
  Callback<> decline(this, &ObjectiveOfferFreeLivery::CompleteNow);
  decline += Logs(Events::FreeLiveryAreYouSureDeclined, std::move(onDecline));
  Show(PopUp::Named("Objectives/FreeLiveryAreYouSure"), Logs(Events::FreeLiveryAreYouSureAccepted), decline);
}

void ObjectiveOfferFreeLivery::CompleteNow() {
  ObjectiveCompleted();
  mHint.Kill();
}

void ObjectiveExplainLiveryUnlock::ScreenHasChanged(ScreenKey newScreen) {
  // Until the popup is answered, each visit to the workshop shows it again.
  if (newScreen == ScreenID::Workshop)
    Show(PopUp::Named("Objectives/MoreLiveries"), Logs(Events::LiveryUnlockExplained, Completes()));
}

// ---- To the map, and the first race there

void ObjectiveIntroduceMap::ScreenHasChanged(ScreenKey newScreen) {
  mHint.Dismiss();
  if (newScreen == ScreenID::CareerModeMap) ObjectiveCompleted();
  if (newScreen == ScreenID::Workshop) mHint.AboveTile(Tile::Race, "TEXT_GOTO_MAP_AND_RACE", 1);
}

void ObjectiveRegulationRaces::ScreenHasChanged(ScreenKey newScreen) {
  // This override replaces the base's handling, so the change has to be passed on by hand.
  ObjectiveWaitsForMilestone::ScreenHasChanged(newScreen);
  if (newScreen != ScreenID::CareerModeMap) return;
  ObjectiveMap::PointAtRaceButton(mHint, "TEXT_TAP_TO_RACE");
  if (IsFirstTime(mHaveShownPopUp))
    Show(PopUp::Named("Objectives/RegulationRaces"), Logs(Events::TheseAreRegulationRaces));
}
