/*
 * Takes a purchase from the press of a button to the car's delivery. Buy gives a Purchase its
 * callbacks: AskToBuy puts the questions, Give hands over or orders the car, AmendRecord completes
 * the record, and OnBought offers what comes next. The questions form a chain in which each popup
 * carries the callback on, so the payment goes ahead only after the last is confirmed. Give holds
 * back the level-up, and OnPurchaseAnswered lets it go. The first car takes its own way: its order
 * stays in the profile until onDeliverNowTutorial.
 */
#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "data/currency_database.h"
#include "economy/arrival_manager.h"
#include "economy/currency_utils.h"
#include "economy/fuel_manager.h"
#include "economy/rp_bonus_manager.h"
#include "guidance/objective_manager.h"
#include "handover/dealer.h"
#include "handover/prizes.h"
#include "offers/deliver_now.h"
#include "profile/player_profile.h"
#include "profile/xp_database.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "screens/showroom/showroom_screen.h"
#include "screens/showroom/showroom_stock.h"
#include "social/achievement_checks.h"
#include "social/rate_the_app_nagger.h"
#include "social/social_controller.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "widgets/bars/common_ui.h"

namespace {

constexpr int kHour = 3600;

bool IsLovedCar() {
  return SceneManagerShowroom::Instance()->ShowingLovedCar();
}

bool Show(const PopUp& popUp) {
  return PopUpManager::Instance()->TryShowPopUp(popUp);
}

// Overwrites the popup's ConfirmAction, so a caller sets only the other actions, and does so
// before the call, since the popup is passed by value. If the popup can't be shown, nothing here
// calls goOn.
void AskBefore(PopUp popUp, Callback<> goOn) {
  popUp.ConfirmAction = std::move(goOn);
  Show(popUp);
}

// 45 seconds would be 0 minutes but is given as 2, the least that the text gets; 3599 seconds give
// 59. From 3600 to 7199 the text for one hour is used, without a number, and 7200 gives 2 hours.
std::string TimeLeft(const std::string& car, int seconds) {
  if (seconds < kHour)
    return LocalisationManager::Format("TEXT_FCAR_TIMEOUT_MINUTES", car, std::max(2, seconds / 60));
  if (seconds < 2 * kHour) return LocalisationManager::Format("TEXT_FCAR_TIMEOUT_HOUR", car);
  return LocalisationManager::Format("TEXT_FCAR_TIMEOUT_HOURS", car, seconds / kHour);
}

// An empty key means that there is no order, and the other fields count only beside a key. Copy
// what is still needed before calling this.
void ForgetFirstCarOrder() {
  PlayerProfile& player = Player();
  player.FirstCarOrderKey.clear();
  player.FirstCarOrderColour = 0;
  player.FirstCarOrderLoved = player.FirstCarOrderWithGold = false;
}

}  // namespace

// ---- Before he pays

void ShowroomScreen::Buy(CostType currency) {
  if (!AreBuyButtonsPressable()) return;
  // A car on its way has been paid for, so the same button leads to its delivery and no new
  // purchase is begun.
  if (const Arrival* arrival = ArrivalManager::Instance().GetArrivalForCar(mCar->Key))
    return OfferDelivery(*arrival);

  Purchase purchase{.Item = ItemTypeId("car", mCar->Key), .Cost = Offer().Price, .PayWith = currency};
  purchase.NotEnoughCashText = "TEXT_POPUPS_INSUFFICIENT_CASH_BODY_CAR";
  purchase.NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_CAR";
  purchase.Ask = {this, &ShowroomScreen::AskToBuy};
  purchase.Give = {this, &ShowroomScreen::Give};
  purchase.AmendRecord = {this, &ShowroomScreen::AmendRecord};
  purchase.OnBought = {this, &ShowroomScreen::OnBought};

  const bool isLesson = Handover::Dealer.ScreenMode == ShowroomMode::Tutorial_BuyCar;
  // Only one case gets the extra popup: the loved car, for gold that he hasn't got, in the lesson
  // on buying. Even then the purchase begins once he confirms. The popup holds a copy of it,
  // because this method has returned by the time he answers.
  if (purchase.CanPay() || !isLesson || !IsLovedCar() || currency != CostType::GOLD) return purchase.Begin();
  AskBefore(PopUp::Named("Dealer/LovedTooDear"), {this, [purchase] {
                                                    Log::AnEvent(Events::CantAffordLovedCar);
                                                    purchase.Begin();
                                                  }});
}

// Calls buy only by way of the popups that follow. For a car that he owns already it is dropped,
// and nothing is paid.
void ShowroomScreen::AskToBuy(const Purchase::Payment& due, Callback<> buy) {
  if (Player().IsCarBought(mCar->Key)) {
    Show(PopUp::Named("Dealer/AlreadyOwned"));
  } else if (Player().GetPiecesOfMultiplayerCarWon(mCar->Key).empty()) {
    SnapshotCarAndConfirmPurchase(due, buy);
  } else {
    PopUp popUp = PopUp::Named("Dealer/PrizePieces");
    // Here the answers are turned round: confirming leads to the prizes, and it is cancelling that
    // goes on with the purchase. The payment and the callback are captured by value, as they must
    // outlast this call.
    popUp.CancelAction = {this, [this, due, buy] { SnapshotCarAndConfirmPurchase(due, buy); }};
    AskBefore(popUp, {this, &ShowroomScreen::JumpToCarInPrizesScreen});
  }
}

void ShowroomScreen::JumpToCarInPrizesScreen() {
  Handover::Prizes.GoToPrizes = {mCar->Key};
  VexaScreenManager::Instance()->SwapScreen(ScreenID::PrizePieceGive);
}

// The picture is for other screens, which find it in the cache.
void ShowroomScreen::SnapshotCarAndConfirmPurchase(const Purchase::Payment& due, const Callback<>& buy) {
  // A car made up for the picture alone, in the chosen paint and, on the loved side, with that
  // side's upgrades. The profile isn't touched, for he may still say no.
  CarGarageInstance owned(mCar->Key);
  owned.AppliedColourIndex = Handover::Dealer.LastColorIndex;
  if (IsLovedCar()) CarUpgradeStatus::SetupLovedCarUpgrades(owned.UpgradeStatus);
  CarSnapshotManager::Instance().GenerateSnapshot(owned, SceneManagerShowroom::CurrentCar(), nullptr);

  PopUp popUp = PopUp::Named("Dealer/ConfirmBuy");
  popUp.FillBody(LocalisationManager::Translate(mCar->MediumName()),
                 CurrencyUtils::GetCostStringBrief(due.CashCost, due.GoldCost));
  popUp.SpendsGold = true;
  // Comes after FillBody, since it puts the warning in front of the finished body. With tier 2 as
  // the highest unlocked, a car of tier 3 gets the warning and one of tier 2 doesn't.
  if (RaceEventQuery::HighestUnlockedClass() < mCar->BaseCarTier)
    popUp.BodyText =
        LocalisationManager::Translate("TEXT_POPUPS_HIGHERTIERCARBUY_WARNING") + "\n" + popUp.BodyText;
  AskBefore(popUp, {this, [this, buy] { WarnIfFeatureEndsSoon(buy); }});
}

// The last question. It is skipped, and buy called directly, when no feature is in force, when the
// car isn't a discounted one, or when there is time enough.
void ShowroomScreen::WarnIfFeatureEndsSoon(const Callback<>& buy) {
  const FeatureCarConfig* feature = ShowroomStock::FeatureInForce();
  if (!feature || !FeatureCarController::IsDiscountedFeatureCar(mCar->Key, false)) return buy();
  const int seconds = feature->FeatureTimeRemainingInSeconds();
  // With 24 warning hours the limit is 86400 seconds: at exactly that he isn't warned, at 86399 he
  // is.
  if (seconds >= feature->ExpiryWarningHours * kHour) return buy();
  PopUp popUp = PopUp::Named("Dealer/FeatureEnds");
  popUp.BodyText = TimeLeft(LocalisationManager::Translate(mCar->ShortName()), seconds) + "\n" +
                   LocalisationManager::Translate("TEXT_FCAR_TIMEOUT_BODY_1") + "\n" +
                   LocalisationManager::Translate("TEXT_FCAR_TIMEOUT_BODY_2");
  popUp.BodyAlreadyTranslated = true;
  popUp.SpendsGold = true;
  AskBefore(popUp, buy);
}

// ---- Paying

void ShowroomScreen::Give(const Purchase::Payment& payment) {
  PlayerProfile& player = Player();
  const std::string& key = mCar->Key;
  const int colour = Handover::Dealer.LastColorIndex;
  player.LastBoughtCarRacesEntered = player.RacesEntered;
  player.RemoveAllPiecesOfIncompletePrizeCar(key);
  player.AddToTransactionHistory(key, payment.CashCost, payment.GoldCost);
  mFeatureCarExitMethod = IsLovedCar() ? "Loved" : "Unloved";

  // One of three things happens to the car. An objective may take charge of it, and then it is
  // only noted in the profile; else gold hands it over at once with a full tank, and cash puts it
  // on order.
  if (OrderFirstCar(payment)) {
    KillSwipeHint();
  } else if (payment.PaidWith == CostType::GOLD) {
    player.GiveCar(key, colour, 0, false, IsLovedCar());
    FuelManager::Instance().FillTank(FuelAnimationLockAction::OBEY);
  } else {
    // The database gives minutes and the arrival wants seconds: 30 minutes become 1800.
    const auto minutes = static_cast<float>(CurrencyDatabase::CarDeliveryTime(mCar->BaseCarTier));
    ArrivalManager::Instance().AddArrival({.deliveryTimeSecs = 60 * minutes,
                                           .arrivalType = ArrivalType::Car,
                                           .carId = key,
                                           .ColourIndex = colour,
                                           .Loved = IsLovedCar()});
  }
  // Must come before the XP is added, as that may bring the new level which is to wait.
  HoldLevelUp(true);
  XPDatabase::Instance().AddPlayerXP(XPDatabase::Instance().GetXPPrizeForPurchase());
  AchievementChecks::CheckForManufacturerAchievement(mCar->ManufacturerID);
  AchievementChecks::CheckForFordMustangAchievement(key);
  AchievementChecks::CheckForCarsOwnedAchievements();
}

// False unless an objective sees to the delivery.
bool ShowroomScreen::OrderFirstCar(const Purchase::Payment& payment) {
  PlayerProfile& player = Player();
  player.FirstCarOrderKey = mCar->Key;
  player.FirstCarOrderColour = Handover::Dealer.LastColorIndex;
  player.FirstCarOrderLoved = IsLovedCar();
  player.FirstCarOrderWithGold = payment.PaidWith == CostType::GOLD;
  // The order is written before the objective is asked, so that it already stands in the profile
  // if the objective accepts. On a refusal it is wiped again; otherwise a key would be left, and
  // UpdateUI would take an ordinary purchase for the first car.
  if (ObjectiveManager::Instance()->ShowroomTutorialOverride(tutorialDeliveryCost)) return true;
  ForgetFirstCarOrder();
  return false;
}

void ShowroomScreen::AmendRecord(Purchase::Record& record) {
  record.Values[Parameters::ItmClss] = IsLovedCar() ? "lcar" : "ucar";
  record.Values[Parameters::Itm] = LocalisationManager::Translate(mCar->LongName());
  // The record holds gold spent as a negative number: "-50" gives 50. A missing or unreadable
  // value counts as 0, and no deal is then reported.
  const int gold = -ParseInt(record.Values[Parameters::DGld]).value_or(0);
  if (Handover::Dealer.ScreenMode != ShowroomMode::SpecialOffer || gold == 0) return;
  Log::AnEvent(Events::DealCompleted, {{Parameters::DealCar, mCar->Key},
                                       {Parameters::DealDiscount, std::to_string(Offer().AgentDiscount)},
                                       {Parameters::DealCarPrice, std::to_string(gold)},
                                       {Parameters::DealLoved, IsLovedCar() ? "True" : "False"}});
}

// ---- After it

void ShowroomScreen::OnBought() {
  SceneManagerShowroom::Instance()->CurrentCarVisuals()->ShowForSaleSign(false);
  DismissLovedOrUnlovedBubble();
  UpdateUI();
  // The first car gets neither popup, as an objective leads on from here.
  if (!Player().FirstCarOrderKey.empty()) return;
  // An arrival means that he paid cash and the car is still to come. Without one it has been
  // handed over and can be driven.
  if (const Arrival* arrival = ArrivalManager::Instance().GetArrivalForCar(mCar->Key))
    OfferDelivery(*arrival);
  else
    OfferToDrive();
  CommonUI::Instance()->GetRPBonusStats()->SetRPMultiplier(RPBonusManager::NavBarValue(), true);
}

// The popup delivers the car, or offers the gold that is missing. The price box follows by itself.
void ShowroomScreen::OfferDelivery(const Arrival& arrival) {
  // The key is copied because the arrival may be gone by the time this runs. The achievement
  // counts only if the car has really become his.
  PopUp popUp = DeliverNow::GetPopup(arrival, {nullptr, [key = arrival.carId] {
                                                 if (Player().IsCarOwned(key))
                                                   AchievementChecks::ReportSpeedupDeliveryAchievement();
                                               }});
  popUp.CancelAction = popUp.KillAction = {this, &ShowroomScreen::OnPurchaseAnswered};
  // With no popup there will be no answer, and the level-up would stay held.
  if (!Show(popUp)) OnPurchaseAnswered();
}

void ShowroomScreen::OfferToDrive() {
  PopUp popUp = PopUp::Named("Dealer/Arrived");
  popUp.FillBody(LocalisationManager::Translate(mCar->MediumName()));
  // Each way out of the popup counts as an answer. Driving off is added to the confirmation
  // afterwards, so the assignment must stay first or it would wipe it.
  popUp.ConfirmAction = popUp.CancelAction = popUp.KillAction = {this, &ShowroomScreen::OnPurchaseAnswered};
  popUp.ConfirmAction += {this, &ShowroomScreen::OnDriveCar};
  popUp.SocialAction = {nullptr, [name = LocalisationManager::Translate(mCar->ShortName())] {
                          SocialController::OnShareButton(SocialController::MessageType::NEW_CAR, name,
                                                          false);
                        }};
  if (!Show(popUp)) OnPurchaseAnswered();
}

// A level that the purchase has brought is shown after its popups.
void ShowroomScreen::HoldLevelUp(bool hold) {
  // Passed on only when the state changes, so a second release does nothing.
  if (std::exchange(mHoldsLevelUp, hold) != hold)
    CommonUI::Instance()->GetXPStats()->LevelUpLockedState(hold);
}

void ShowroomScreen::OnPurchaseAnswered() {
  // The hold shows that a purchase has just been made. The delivery popup also opens from Buy for
  // a car ordered earlier, and then he isn't asked for a rating. So the flag is read before it is
  // cleared.
  if (mHoldsLevelUp) RateTheAppNagger::TryShowPrompt(RateTheAppTrigger::BUYACAR);
  HoldLevelUp(false);
}

void ShowroomScreen::OnDriveCar() {
  // The choice goes into the profile first, for the setup call below names no car.
  Player().SetCurrentlySelectedCarDBKey(mCar->Key);
  Player().UpdateCurrentCarSetup();
  UnloadFeatureDecoration();
  VexaScreenManager::Instance()->PopToScreen(ScreenID::Workshop);
}

// ---- The first car

void ShowroomScreen::onDeliverNowTutorialPane() {
  // The objective has the first say; the car is handed over here only when it declines.
  if (!ObjectiveManager::Instance()->ShowroomTutorialOverrideDelivery()) onDeliverNowTutorial();
}

bool ShowroomScreen::CurrentlySelectedCarWasBoughtWithGold() const {
  return Player().FirstCarOrderWithGold;
}

void ShowroomScreen::onDeliverNowTutorial() {
  PlayerProfile& player = Player();
  // Without a car, or once the first one has been handed over, a further call does nothing.
  if (!mCar || player.HasBoughtFirstCar) return;
  const bool isOrdered = !player.FirstCarOrderKey.empty();
  // The order goes before the car on show. The key has to be a copy: ForgetFirstCarOrder clears
  // the one in the profile before GiveCar uses it.
  const std::string key = isOrdered ? player.FirstCarOrderKey : mCar->Key;
  const int colour = isOrdered ? player.FirstCarOrderColour : Handover::Dealer.LastColorIndex;
  const bool loved = player.FirstCarOrderLoved;
  ForgetFirstCarOrder();
  player.GiveCar(key, colour, 0, false, loved);
  UnloadFeatureDecoration();
  VexaScreenManager::Instance()->PopScreen();
}
