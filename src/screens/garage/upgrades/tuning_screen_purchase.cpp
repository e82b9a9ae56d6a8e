/*
 * Turns a click on the action button into a purchase, an offer of quick delivery or a fitting. Buy
 * fills a Purchase with a price and callbacks, and through these the screen charges, gives the
 * part, amends the log record and shows the outcome. Delivery() then tells whether the part is
 * still on its way or has been fitted. The record of a fitted part waits in mPendingRecord until
 * FlushMetrics can add the performance index that the part has led to.
 */
#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "cars/car_stats_calculator.h"
#include "cars/livery_unlock_database.h"
#include "data/currency_database.h"
#include "economy/arrival_manager.h"
#include "economy/currency_utils.h"
#include "guidance/objective_manager.h"
#include "handover/garage.h"
#include "offers/agent_nagger.h"
#include "offers/deliver_now.h"
#include "online/difficulty_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "profile/xp_database.h"
#include "race/race_results_tracker.h"
#include "screens/garage/garage_car_visuals_settings.h"
#include "screens/garage/scene_manager_garage.h"
#include "screens/garage/upgrades/tuning_screen.h"
#include "screens/garage/upgrades/upgrade_prices.h"
#include "social/achievement_checks.h"
#include "ui/controls/value_selectors.h"
#include "ui/popups/pop_up_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/bars/common_ui.h"

// A click is heard a frame late, and what he clicked on was drawn in the frame before it. What he has chosen since
// isn't what he means.
void TuningScreen::Act(bool withGold) {
  // A stale click is dropped, not applied to the new choice, so he has to click again.
  if (mIsLeaving || mDrawnBefore != Choice()) return;
  switch (ActionMode()) {
    case BlueButtonPressMode::BuyPart:
      return Buy(withGold);
    case BlueButtonPressMode::DeliverPart:
      return OfferDelivery();
    case BlueButtonPressMode::FitPart: {
      // True if he fits the highest stage he owns without having touched the selector. With
      // levelOwned 3 and the selector still on 3, the screen moves on to offer stage 4; if he
      // refits stage 1, it stays there.
      const bool goOn = SelectedStage() == Status().levelOwned && !mHasMovedSelector;
      FitInProfile();
      return ShowFitting(goOn);
    }
    case BlueButtonPressMode::None:
      return;
  }
}

// ---- Buying

// Once.
bool TuningScreen::WarnOfNewTier() {
  // The exchange stands behind the ||, so the flag is only set when the agent does have a reason
  // to warn. The click that brings the warning is used up by it, and the next one buys.
  if (!AgentNagger::WouldRatherSave() || std::exchange(Player().Seen().DoneUpgradeWarningOnNewTier, true))
    return false;
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Upgrades/NewTier"));
  return true;
}

void TuningScreen::Buy(bool withGold) {
  if (WarnOfNewTier()) return;
  // Relies on the selected stage having an upgrade, as the pointer is dereferenced at once.
  const CarUpgradeData& upgrade = *UpgradeOfStage(SelectedStage());
  const bool express = Handover::Garage.ExpressMode;
  Purchase purchase{.Item = ItemTypeId("upg", upgrade.AssetDatabaseID),
                    .Cost = UpgradePrices::Of(*mCar, upgrade, express)};
  // The order matters: free goes before gold, and gold before cash. In express mode
  // HaveFreeUpgrades is false, so the choice falls on gold there even when withGold is false.
  purchase.PayWith = UpgradePrices::HaveFreeUpgrades(SelectedStage(), express) ? CostType::FREE
                     : withGold || express                                     ? CostType::GOLD
                                                                               : CostType::CASH;
  purchase.NotEnoughCashText = "TEXT_POPUPS_INSUFFICIENT_CASH_BODY_UPGRADE";
  purchase.NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_UPGRADE";
  purchase.Question = [](const Purchase::Payment& due) {
    PopUp popUp = PopUp::Named("Upgrades/ConfirmBuy");
    popUp.FillBody(CurrencyUtils::GetCostStringBrief(due.CashCost, due.GoldCost));
    return popUp;
  };
  // These callbacks read the selected type and stage afresh, so the selection must not change
  // between Begin and the last of them.
  purchase.Charge = {this, &TuningScreen::Charge};
  purchase.Give = {this, &TuningScreen::Give};
  purchase.AmendRecord = {this, &TuningScreen::AmendRecord};
  purchase.OnBought = {this, &TuningScreen::OnBought};
  purchase.Begin();
}

void TuningScreen::Charge(const Purchase::Payment& payment) {
  // Stays locked until the end of OnBought, as Give adds XP in the course of the purchase. Whoever
  // adds a way out after the charge has to unlock it too.
  CommonUI::Instance()->GetXPStats()->LevelUpLockedState(true);
  ObjectiveManager::Instance()->AnUpgradeHasBeenPurchased();
  Player().OrderUpgrade(*mCar, CurrentType(), payment.PaidWith, payment.CashCost, payment.GoldCost);
  DifficultyManager::OnUpgradePurchased();
}

// An import that is paid with cash takes its time. All else is fitted at once.
void TuningScreen::Give(const Purchase::Payment& payment) {
  const eUpgradeType type = CurrentType();
  const CarUpgradeData& upgrade = *UpgradeOfStage(SelectedStage());
  if (upgrade.IsImportPart() && payment.PaidWith == CostType::CASH) {
    const auto minutes = static_cast<float>(CurrencyDatabase::PartDeliveryTime(mCar->GetBaseCarTier()));
    // The database counts in minutes and the arrival in seconds: 30 becomes 1800.
    ArrivalManager::Instance().AddArrival({.deliveryTimeSecs = 60 * minutes,
                                           .arrivalType = ArrivalType::Upgrade,
                                           .carId = mCar->CarDBKey,
                                           .upgradeType = type});
  } else {
    // He must own the level before it is fitted.
    Player().GiveUpgrade(mCar->CarDBKey, type);
    FitInProfile();
  }
  // XP and achievements come with the purchase, so a part that is still on its way earns them too.
  XPDatabase::Instance().AddPlayerXP(XPDatabase::Instance().GetXPPrizeForUpgradePurchase(upgrade));
  AchievementChecks::CheckForAllUpgradesAchievement();
  if (type != eUpgradeType::BODY) return;
  // The workshop compares these stages with the fitted body before it asks for a picture, so one
  // that isn't fitted finds no match there.
  Handover::Garage.NewBodyPurchases.push_back(SelectedStage());
  AchievementChecks::CheckForRemoveAllRustAchievement(SelectedStage(), mCarHadRust);
}

void TuningScreen::AmendRecord(Purchase::Record& record) {
  record.Values[Parameters::Itm] = EnumName(CurrentType()) + std::to_string(SelectedStage());
  record.Values[Parameters::PCrPP] = std::to_string(mPPBeforeUpgrade);
  // Answers for this purchase only if Give has already run. A part on its way changes no index
  // yet, so its record goes out as it is.
  if (Delivery()) return;
  const bool wasFree = record.Values[Parameters::DCsh] == "0" && record.Values[Parameters::DGld] == "0";
  record.Values[Parameters::Shortcut] = wasFree ? "2" : "0";
  mPendingRecord = record;
  record.IsLoggedLater = true;
}

void TuningScreen::OnBought() {
  if (Delivery()) {
    RefreshAllUI();
    OfferDelivery();
  } else {
    ShowFitting(true);
  }
  CommonUI::Instance()->GetXPStats()->LevelUpLockedState(false);
}

void TuningScreen::FlushMetrics() {
  if (!mPendingRecord) return;
  // Taking the values empties mPendingRecord, so a second call logs nothing.
  auto values = std::exchange(mPendingRecord, std::nullopt)->Values;
  if (Handover::Garage.ExpressMode) {
    // The record holds the change of his gold, and the event wants a cost: -25 becomes 25. Text
    // that isn't a number counts as 0.
    const int gold = -ParseInt(values[Parameters::DGld]).value_or(0);
    Log::AnEvent(Events::MultiplayerPurchase, {{Parameters::DCsh, values[Parameters::DCsh]},
                                               {Parameters::DGld, values[Parameters::DGld]},
                                               {Parameters::Type, "TSU"},
                                               {Parameters::CostGold, std::to_string(gold)},
                                               {Parameters::CostCash, "0"}});
  } else {
    // Needs the calculation that FitInProfile started to be done, or the old index is logged as
    // the new one.
    values[Parameters::PCrPUpgdPP] = std::to_string(mCar->CurrentPPIndex);
    Log::AnEvent(Events::PurchaseItem, values);
  }
  mPPBeforeUpgrade = mCar->CurrentPPIndex;
}

// ---- Delivery

void TuningScreen::OfferDelivery() {
  // There must be a delivery: OnBought tests for it first, and Act relies on the DeliverPart mode.
  PopUpManager::Instance()->TryShowPopUp(
      DeliverNow::GetPopup(*Delivery(), {this, &TuningScreen::OnDeliverNow}));
}

// The popup has delivered the part, or has offered the gold that is missing.
void TuningScreen::OnDeliverNow() {
  if (!Delivery()) RefreshAllUI();
}

// ---- Fitting

// The run for the new index starts from the parts as they were.
void TuningScreen::FitInProfile() {
  // Compared before the new level is set below. Afterwards both would be equal, and each fitting
  // would sound like a removal.
  const bool isStepUp = SelectedStage() > Status().levelFitted;
  AudioManager::PlaySound(isStepUp ? AudioEvent::Frontend_UpgradeAdd : AudioEvent::Frontend_UpgradeRemove);
  CarStatsCalculator::Instance().CalculateUpgradeScreenPerformanceIndex();
  Player().SetUpgradeLevelFitted(CurrentType(), SelectedStage());
  RaceResultsTracker::NullTrackingData();  // another tuning has best times of its own
  mPPBeforeUpgrade = mCar->CurrentPPIndex;
}

// `goOn`: to the offer of the next stage.
void TuningScreen::ShowFitting(bool goOn) {
  // With a MaxIndex of 5, stage 4 moves on to 5, and stage 5 stays. The selector moves before the
  // refresh, so that the new stage is what gets drawn.
  if (goOn && SelectedStage() < Selector()->MaxIndex()) Selector()->SetCurrentIndex(SelectedStage() + 1);
  RefreshAllUI();
  UpdateCarRestoration();
  mRocking.Start(4, 0.6f);
  if (!HaveWarnedOfTyres) HaveWarnedOfTyres = AgentNagger::TryNag_UpgradeTyres();
}

void TuningScreen::UpdateCarRestoration() {
  const Ref<CarVisuals> visuals = SceneManagerGarage::Instance()->currentCarVisuals;
  if (!visuals) return;
  const int body = mCar->StatusOf(eUpgradeType::BODY).levelFitted;
  // A livery that needs more body than is fitted comes off: unlock level 3 goes with body 2, and
  // stays with body 3.
  if (LiveryUnlockDatabase::Instance().GetUnlockLevel(mCar->AppliedLiveryName) > body) {
    visuals->CurrentlyAppliedLivery = nullptr;
    visuals->MakeBakeDirty();
    mCar->AppliedLiveryName.clear();
  }
  visuals->SetupRestorationStages(mCar->UpgradeStatus);
  visuals->ApplyLivery(visuals->CurrentlyAppliedLivery, false);
  GarageCarVisualsSettings::Instance()->EmitUpgradeParticles(CurrentType());
}
