/*
 * Leads the player through a row of objectives with popups, hints and screens opened for him.
 * ScreenHasChanged does most of the work: as a rule it takes down the old hint, looks whether the
 * profile or a flag says the matter is done, and otherwise shows the next step. What follows a
 * popup hangs on its answer, through Logs and Completes, so an objective often ends later than the
 * call that showed it. Flags passed to IsFirstTime keep a popup from returning, and wishes for the
 * next screen go into Handover before it is pushed.
 */
#include "objectives/career_objectives.h"

#include "career/social_database.h"
#include "data/kill_switch_database.h"
#include "economy/currency_utils.h"
#include "handover/dealer.h"
#include "handover/garage.h"
#include "objectives/objective_map.h"
#include "offers/product_manager.h"
#include "online/multiplayer_utils.h"
#include "profile/player_profile.h"
#include "profile/topics/player_sharing.h"
#include "race/race_event_info.h"
#include "screens/garage/upgrades/tuning_screen.h"
#include "screens/map/career_mode_map_event_select.h"
#include "social/social_controller.h"
#include "ui/cameras/gui_camera.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals_data.h"

COMPONENT(ObjectiveFirstCrewRace)
COMPONENT(ObjectiveFirstCrewRaceResult)
COMPONENT(ObjectiveFirstLadderRaces)
COMPONENT(ObjectiveIntroduceMechanic)
COMPONENT(ObjectiveSecondLadderRaces)
COMPONENT(ObjectiveBuyFirstUpgrade)
COMPONENT(ObjectiveDailyBattleRaces)
COMPONENT(ObjectiveBuyFirstBodyUpgrade)
COMPONENT(ObjectiveFacebookSignIn)
COMPONENT(ObjectiveIntroduceCarDealer)
COMPONENT(ObjectiveCrewRaces)
COMPONENT(ObjectiveUnlockLevel)

using Tile = WorkshopScreen::MenuItems;

static bool IsCurrentEvent(int id) {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  return event && event->EventID == id;
}

// ---- The first crew race

void ObjectiveFirstCrewRace::PopulateMapPins(CareerModeMapEventSelect& eventSelect, eCarTier tier) {
  // The highlight lasts for one making of the pins, and each visit to the workshop grants it anew.
  // Until the rule is recorded the pins get it regardless.
  const bool wasHighlighted = std::exchange(mIsHighlighted, false);
  eventSelect.PopulateMainEvents(tier, wasHighlighted || !Rule().IsRecorded());
}

void ObjectiveFirstCrewRace::ScreenHasChanged(ScreenKey newScreen) {
  mHint.Dismiss();
  if (newScreen == ScreenID::CareerModeMap) {
    ObjectiveMap::PointAtRaceButton(mHint, "TEXT_TAP_TO_RACE_FANGZ");
    StartRoutine(GreyRRPin(), "GreyRRPin");
  } else if (newScreen == ScreenID::RaceRewards) {
    if (IsCurrentEvent(ObjectiveChain::kFirstCrewRace)) ObjectiveCompleted();
  } else if (newScreen == ScreenID::Workshop) {
    mIsHighlighted = true;
    // On the first visit the hint waits for the popup's answer; later it comes at once.
    if (!IsFirstTime(mHaveShownPopUp)) return PointAtMap();
    Show(PopUp::Named("Objectives/CrewRaces"), {this, &ObjectiveFirstCrewRace::PointAtMap});
  }
}

void ObjectiveFirstCrewRace::PointAtMap() {
  Log::AnEvent(Events::TheseAreCrewRaces);
  mHint.AboveTile(Tile::Race, "TEXT_TAP_TO_GOTO_MAP", 1);
}

// The map makes its pins anew whenever the player looks at another tier.
Routine ObjectiveFirstCrewRace::GreyRRPin() {
  // Ends by itself as soon as another screen is current, so nothing has to stop it.
  while (VexaScreenManager::Instance()->CurrentScreen() == ScreenID::CareerModeMap) {
    ObjectiveMap::GreyOutRegulationPin();
    co_await EndOfFrame();
  }
}

void ObjectiveFirstCrewRaceResult::ScreenHasChanged(ScreenKey newScreen) {
  const bool inWorkshop = newScreen == ScreenID::Workshop;
  // The map ends it whatever the result was. In the workshop, a profile that shows it done ends it
  // silently; otherwise the consolation comes once, and its answer ends it.
  if (newScreen == ScreenID::CareerModeMap || (inWorkshop && ProfileShowsItDone()))
    ObjectiveCompleted();
  else if (inWorkshop && IsFirstTime(mHaveConsoled))
    Show(PopUp::Named("Objectives/FirstCrewRaceLost"), Logs(Events::AgentConsoles1stCrewDefeat, Completes()));
}

// ---- The ladder, and the mechanic

void ObjectiveFirstLadderRaces::ScreenHasChanged(ScreenKey newScreen) {
  mUpgradeHint.Dismiss();
  mShopHint.Dismiss();
  if (newScreen == ScreenID::Workshop) {
    if (ProfileShowsItDone()) return ObjectiveCompleted();
    if (!IsFirstTime(mHaveShownHints)) return;
    mUpgradeHint.AboveTile(Tile::Tuning, "TEXT_TAP_TO_UPGRADE", 1);
    if (ProductManager::SellsCash()) mShopHint.BelowShopButton("TEXT_TAP_TO_SHOP");
  } else if (newScreen == ScreenID::CareerModeMap && !ProfileShowsItDone() && IsFirstTime(mHaveShownPopUp)) {
    SelectPin();
    Show(PopUp::Named("Objectives/LadderRaces"), Logs(Events::TheseAreLadderRaces));
  }
}

void ObjectiveIntroduceMechanic::ScreenHasChanged(ScreenKey newScreen) {
  mHint.Dismiss();
  if (newScreen == ScreenID::Mechanic) ObjectiveCompleted();
  if (newScreen != ScreenID::CareerModeMap) return;
  // The popup comes once between resets, the pointer on every visit to the map.
  if (IsFirstTime(mHaveShownPopUp)) Show(PopUp::Named("Objectives/Mechanic"));
  ObjectiveMap::PointAtMechanic(mHint, "TEXT_TAP_TO_ACCESS_MECHANIC");
}

void ObjectiveSecondLadderRaces::Reset() {
  if (ProfileShowsItDone()) ObjectiveCompleted();
}

// ---- The first upgrade

void ObjectiveBuyFirstUpgrade::ScreenHasChanged(ScreenKey newScreen) {
  if (newScreen != ScreenID::Workshop) return;
  if (ProfileShowsItDone()) return ObjectiveCompleted();
  // Fills the purse up to the minimum: 640 becomes 1000 by a gift of 360, and 1000 or more stays
  // as it is. UpgradeCanLeaveScreen won't let him go without buying, so without money he would be
  // stuck.
  if (const int missing = MinimumCashRequiredForUpgrade - Player().GetCurrentCash(); missing > 0)
    Player().AddCash(missing);
  Show(PopUp::Named("Objectives/FirstUpgrade"),
       Logs(Events::AgentIntroToUpgrades, {this, &ObjectiveBuyFirstUpgrade::LeadToEngines}));
}

void ObjectiveBuyFirstUpgrade::LeadToEngines() {
  Handover::Garage.StartScreenOn = eUpgradeType::ENGINE;
  VexaScreenManager::Instance()->PushScreen(ScreenID::Tuning);
  Show(PopUp::Named("Objectives/StartWithTheEngine"), Logs(Events::AgentSuggestsUpgrade));
}

bool ObjectiveBuyFirstUpgrade::UpgradeCanLeaveScreen() {
  if (ProfileShowsItDone()) return true;
  Show(PopUp::Named("Objectives/BuyAnUpgradeFirst"), Logs(Events::NoReallyYouShouldBuyUpgrade));
  return false;
}

// ---- Daily battles

void ObjectiveDailyBattleRaces::ScreenHasChanged(ScreenKey newScreen) {
  constexpr int kOfADay = 3;
  if (newScreen == ScreenID::Workshop && ProfileShowsItDone()) ObjectiveCompleted();
  // IsFirstTime uses up the flag, so it has to stay last: with only two battles left, the popup is
  // kept for a day with all three.
  if (newScreen != ScreenID::CareerModeMap || Player().NumDailyBattleEventsAvailable() != kOfADay ||
      !IsFirstTime(mHaveShownPopUp))
    return;
  SelectPin();
  Show(PopUp::Named("Objectives/DailyBattles"), Logs(Events::TheseAreDailyBattles));
}

// ---- The body

// The dealer also sells restored cars.
static bool HasRust() {
  return Player().GetUpgradeLevelFitted(eUpgradeType::BODY) <= CarVisualsData::LastRustStage;
}

void ObjectiveBuyFirstBodyUpgrade::ScreenHasChanged(ScreenKey newScreen) {
  mHint.Kill();
  if (newScreen == ScreenID::Tuning) {
    // The cast to a reference throws when the active screen is of another type, so this counts on
    // the change being reported with the new screen already active.
    const auto& tuning = dynamic_cast<TuningScreen&>(*VexaScreenManager::Instance()->ActiveScreen());
    mHint.Above(tuning.GetBodyUpgradeToolTipPos(), "TEXT_FIRST_RESTORE_TIP", 0.8f);
  } else if (newScreen == ScreenID::Workshop) {
    // mPopupSeen is set by the popup's answer, not by showing it, so the suggestion returns until
    // it is answered. A car without rust needs none.
    if (mPopupSeen || !HasRust()) return ObjectiveCompleted();
    Show(PopUp::Named("Objectives/Restoration"),
         Logs(Events::UpgradeBodySuggestionSeen, {this, &ObjectiveBuyFirstBodyUpgrade::PointAtUpgrades}));
  }
}

// They open beside the body's, so that he learns to move along the row.
void ObjectiveBuyFirstBodyUpgrade::PointAtUpgrades() {
  mPopupSeen = true;
  Handover::Garage.StartScreenOn = eUpgradeType::TYRES;
  mHint.AboveTile(Tile::Tuning, "TEXT_FIRST_RESTORE_TIP", 0.5f);
}

// It follows the body's tile along the row. Near the screen's edges it would be cut off, or lie over the price.
void ObjectiveBuyFirstBodyUpgrade::PositionMessage(Vector3 position) {
  constexpr float kPrice = 1.4f;
  // Positions count from the middle of the screen. At a width of 10 the hint is whole from -5 to
  // 3.6, the right side giving up 1.4 for the price.
  const float edge = GUICamera::ScreenWorldWidth() / 2;
  mHint.MoveTo(position);
  mHint.FadeBeyond(-edge, edge - kPrice);
}

void ObjectiveBuyFirstBodyUpgrade::CompleteNow() {
  mHint.Kill();
  ObjectiveCompleted();
}

// ---- Signing in

void ObjectiveFacebookSignIn::ScreenHasChanged(ScreenKey newScreen) {
  // The popup's confirm leads back home, and that change must not count as the one that ends the
  // objective.
  if (newScreen == ScreenID::Home) return;
  if (mHaveTriedShownPopup) ObjectiveCompleted();
  if (newScreen != ScreenID::Workshop) return;
  mHaveTriedShownPopup = true;
  // There is nothing to offer when the service is switched off, he is signed in already or the
  // reward is no longer allowed.
  if (KillSwitchDatabase::Instance().IsSwitchedOffAtRuntime(KillSwitchDatabase::KS_FACEBOOK) ||
      SocialController::LoggedIntoFacebook || !Player().Sharing().FacebookSSORewardAllowed)
    return ObjectiveCompleted();
  OfferSignIn();
}

void ObjectiveFacebookSignIn::OfferSignIn() {
  Player().Sharing().RacesEnteredAtLastFacebookNag = Player().RacesEntered;
  PopUp popUp = PopUp::Named("Objectives/SignIn");
  popUp.FillBody(CurrencyUtils::GetColouredGoldString(SocialDatabase::SocialData().FacebookSSOReward));
  // The plus turns the lambda into a plain function pointer.
  const auto backHome = +[] {
    VexaScreenManager::Instance()->PopScreen();
    VexaScreenManager::Instance()->UpdateImmediately();
  };
  Show(popUp, Logs(Events::FacebookSignIn, backHome), Logs(Events::FacebookNotNowThx, Completes()));
}

// ---- The dealer

void ObjectiveIntroduceCarDealer::ScreenHasChanged(ScreenKey newScreen) {
  mHint.Dismiss();
  // A routine still waiting would take the hint over the dealer's tile, which is the same mHint,
  // for its own, dismiss it and end the objective.
  StopRoutine("PointAtShop");
  if (MultiplayerUtils::IsMultiplayerObjectiveEnabled()) return ObjectiveCompleted();
  if (newScreen == ScreenID::Manufacturer) mHaveSeenManufacturers = true;
  if (newScreen == ScreenID::Showroom) StartRoutine(PointAtShop(), "PointAtShop");
  if (newScreen == ScreenID::Workshop) InWorkshop();
}

void ObjectiveIntroduceCarDealer::InWorkshop() {
  if (mHaveSeenManufacturers) return ObjectiveCompleted();
  if (!IsFirstTime(mHaveShownPopUp)) return PointAtDealer();
  Show(PopUp::Named("Objectives/Dealer"),
       Logs(Events::DealerShipTour, {this, &ObjectiveIntroduceCarDealer::PointAtDealer}));
}

void ObjectiveIntroduceCarDealer::PointAtDealer() {
  mHint.AboveTile(Tile::Showroom, "TEXT_TAP_CARDEALER", 0);
}

Routine ObjectiveIntroduceCarDealer::PointAtShop() {
  mHint.BelowShopButton(ProductManager::SellsCash() ? "TEXT_TAP_SHOP_CARDEALER_INTRO" : "TEXT_TAP_TO_EARN");
  co_await Seconds(5);
  // If the hint is gone before the five seconds are over, the objective stays open for the next
  // visit.
  if (!mHint.IsShown()) co_return;
  mHint.Dismiss();
  ObjectiveCompleted();
}

// ---- Back to the crew

void ObjectiveCrewRaces::ScreenHasChanged(ScreenKey newScreen) {
  if (newScreen != ScreenID::Workshop) return;
  const bool hasBetterCar = Player().IsCarOwned("BMW125i") || Player().IsCarOwned("MiniJCW");
  // Either way he is told one thing, and the objective is over at once, without waiting for the
  // answer. LeadToBetterCars is static and so needs no objective when it is called.
  if (hasBetterCar || WorkshopPrompts::HasJustLeftDealer())
    Show(PopUp::Named("Objectives/BackToTheCrew"));
  else
    Show(PopUp::Named("Objectives/BetterCar"), Logs(Events::YouShouldBuyBetterCar, &LeadToBetterCars));
  ObjectiveCompleted();
}

void ObjectiveCrewRaces::LeadToBetterCars() {
  Handover::Dealer.ScreenMode = ShowroomMode::Manufacturer;
  Handover::Dealer.CurrentManufacturer = "id_ford";
  // The faked history puts the manufacturers beneath the showroom, so that going back leads there.
  VexaScreenManager::Instance()->PushScreenWithFakedHistory(ScreenID::Showroom,
                                                            std::array{ScreenID::Manufacturer});
}

void ObjectiveUnlockLevel::RaceResultCheck(bool didWin) {
  // A defeat or another race does nothing here; a victory ends it only when the popup is answered.
  if (didWin && IsCurrentEvent(mEvent)) Show(PopUp::Named(mPopUp), Completes());
}
