#include "offers/agent_nagger.h"

#include "career/race_event_query.h"
#include "career/social_database.h"
#include "cars/car_database.h"
#include "data/kill_switch_database.h"
#include "economy/arrival_manager.h"
#include "economy/currency_utils.h"
#include "economy/fuel_manager.h"
#include "engine/base/at_start.h"
#include "handover/garage.h"
#include "handover/guidance.h"
#include "handover/offers.h"
#include "profile/player_profile.h"
#include "profile/topics/player_sharing.h"
#include "ui/attention.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

// What the car has of this kind, or will have with its next stage.
int LevelWith(const CarUpgradeData* next, eUpgradeType type, int level) {
  return next && next->UpgradeType == type ? next->UpgradeLevel + 1 : level;
}

bool OutgrowsTyres(const CarUpgradeData* next) {
  using enum eUpgradeType;
  const PlayerProfile& player = Player();
  const int power = LevelWith(next, ENGINE, player.GetUpgradeLevelFitted(ENGINE)) +
                    LevelWith(next, TURBO, player.GetUpgradeLevelFitted(TURBO));
  return (power + 1) / 2 >= LevelWith(next, TYRES, player.GetUpgradeLevelOwned(TYRES)) + 2;
}

bool Propose(PopUp popUp, const Callback<>& onYes) {
  popUp.ConfirmAction = onYes;
  popUp.CancelAction = +[] {};  // with one, the back key says no
  PopUpManager::Instance()->TryShowPopUp(popUp);
  return true;
}

enum class Among { All, WhatItsTyresCanHold };

// Of the next stages that don't lag behind the rest of the car, the dearest within so much cash, if it is dearer than
// the one that he knows of.
const CarUpgradeData* DearestNextUpgrade(int cash, const CarUpgradeData* known, Among upgrades) {
  const PlayerProfile& player = Player();
  const int least = AgentNagger::GetHighestNaggableUpgradeLevel();
  const CarUpgradeData* dearest = nullptr;
  int price = known ? known->CostInCash() : 0;
  for (const CarUpgradeData* upgrade :
       CarDatabase::Instance().GetAllAvailableUpgradesForCar(player.CurrentlySelectedCarDBKey())) {
    if (upgrade->UpgradeLevel < least ||
        upgrade->UpgradeLevel != player.GetUpgradeLevelOwned(upgrade->UpgradeType))
      continue;
    if (upgrade->CostInCash() <= price || upgrade->CostInCash() > cash) continue;
    if (upgrades == Among::WhatItsTyresCanHold && OutgrowsTyres(upgrade)) continue;
    dearest = upgrade;
    price = upgrade->CostInCash();
  }
  return dearest;
}

}  // namespace

AT_START {
  ArrivalManager::Delivered.Add(
      +[](const ArrivalManager::Arrivals&) { AgentNagger::ResetLastUpgradeNags(); });
}

bool AgentNagger::DoFacebookFuelNag(const Callback<>& signIn) {
  constexpr int kRacesOfARegular = 30, kRacesBetweenNags = 15;
  PlayerProfile& player = Player();
  const bool needsFuel = player.RacesEntered > kRacesOfARegular ||
                         (player.GetFuel() == 0 && player.FuelRefillsBoughtWithGold >= 1);
  if (!player.Sharing().CanTrySecondFacebookNag || !player.Sharing().FacebookSSORewardAllowed ||
      KillSwitchDatabase::Instance().IsSwitchedOffAtRuntime(KillSwitchDatabase::KS_FACEBOOK) || !needsFuel ||
      FuelManager::Instance().FuelTankIsFull() ||
      player.RacesEntered - player.Sharing().RacesEnteredAtLastFacebookNag < kRacesBetweenNags)
    return false;
  player.Sharing().CanTrySecondFacebookNag = false;
  player.Sharing().RacesEnteredAtLastFacebookNag = player.RacesEntered;
  PopUp popUp = PopUp::Named("Agent/SignIn");
  popUp.FillBody(CurrencyUtils::GetColouredGoldString(SocialDatabase::SocialData().FacebookSSOReward));
  return Propose(popUp, signIn);
}

// ---- Upgrades

// The highest stage that he has, from 0; the next one once more than three kinds are there.
int AgentNagger::GetHighestNaggableUpgradeLevel() {
  int best = 0, ties = 0;
  for (const CarUpgradeStatus& status : Player().GetCurrentCar()->UpgradeStatus) {
    const int level = status.levelOwned - 1;
    if (level > best) {
      best = level;
      ties = 0;
    } else if (level == best) {
      ++ties;
    }
  }
  return ties > 2 ? best + 1 : best;
}

bool AgentNagger::CheckUpgradeNowAffordable() {
  if (Ask::CurrentObjective() < ObjectiveEnum::DailyBattleRaces || Ask::IsBeforeFirstOnlineRace() ||
      WouldRatherSave())
    return false;
  const CarUpgradeData* upgrade =
      DearestNextUpgrade(Player().GetCurrentCash(), sLastCashNag, Among::WhatItsTyresCanHold);
  if (!upgrade ||
      ArrivalManager::Instance().isUpgradeOnOrder(Player().CurrentlySelectedCarDBKey(), upgrade->UpgradeType))
    return false;
  sLastCashNag = upgrade;
  PopUp popUp = PopUp::Named("Agent/UpgradeAffordable");
  popUp.FillBody(LocalisationManager::Translate(std::string("TEXT_UPGRADES_") +
                                                CarUpgradeData::UpgradeTypeString(upgrade->UpgradeType)));
  return Propose(popUp, &OnUpgradeNag);
}

bool AgentNagger::WouldRatherSave() {
  return Player().GetHighestCarTierOwned() < RaceEventQuery::HighestUnlockedClass();
}

void AgentNagger::OnUpgradeNag() {
  Handover::Garage.StartScreenOn = sLastCashNag->UpgradeType;
  VexaScreenManager::Instance()->PushScreen(ScreenID::Tuning);
}

void AgentNagger::OnProfileChanged() {
  sLastCashNag = nullptr;
  ResetLastUpgradeNags();
}

void AgentNagger::NoticeAnotherCar() {
  if (sCar != Player().CurrentlySelectedCarDBKey()) ResetLastUpgradeNags();
}

void AgentNagger::ResetLastUpgradeNags() {
  if (!PlayerProfile::Active() || !Player().PlayerOwnsCurrentCar()) return;
  sCar = Player().CurrentlySelectedCarDBKey();
  if (const CarUpgradeData* seen =
          DearestNextUpgrade(Player().GetCurrentCash() - 1, sLastCashNag, Among::All))
    sLastCashNag = seen;
}

bool AgentNagger::ShouldShowUpgradeTyres() {
  return OutgrowsTyres(nullptr);
}

bool AgentNagger::TryNag_UpgradeTyres() {
  if (!ShouldShowUpgradeTyres()) return false;
  Attention::Await({.Says = PopUp::Named("Agent/Wheelspin"),
                    .At = ScreenID::Tuning,
                    .Holds = &AgentNagger::ShouldShowUpgradeTyres});
  return true;
}
