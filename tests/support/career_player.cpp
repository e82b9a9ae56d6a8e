#include "support/career_player.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "data/cars/car_stats_calculator.h"
#include "data/cars/player_cars.h"
#include "data/currency_configuration_database.h"
#include "data/currency_database.h"
#include "data/events/boost_nitrous.h"
#include "data/game_data_database.h"
#include "economy/race_reward.h"
#include "economy/xp_database.h"
#include "engine/base/clock.h"
#include "profile/player_profile_mapper.h"
#include "race/race_event_info.h"
#include "race/race_results_data.h"
#include "race/trials/test_strip.h"
#include "ui/popups/pop_up_manager.h"

// Seconds that he loses to a perfect run. Now and then one goes wrong altogether.
static constexpr float kLeastMistakes = 0.1f, kMostMistakes = 0.5f;
static constexpr float kSpoiltRuns = 0.16f, kSpoiltBy = 1;
// He tries a race with this chance of winning it, if he can choose.
static constexpr float kWorthTrying = 0.6f;

CareerPlayer::TierReport& CareerPlayer::TierReport::operator+=(const TierReport& other) {
  for (int TierReport::* number :
       {&TierReport::Races, &TierReport::Wins, &TierReport::CashWon, &TierReport::GoldWon,
        &TierReport::CashForUpgrades, &TierReport::Upgrades, &TierReport::CashForCars, &TierReport::Cars})
    this->*number += other.*number;
  HoursWaited += other.HoursWaited;
  return *this;
}

void CareerPlayer::LoadRules(TestPlayer& game) {
  GameDataDatabase::Instance().OnAssetDatabaseLoaded();
  RaceEventDatabase::Instance().Load();
  CurrencyConfigurationDatabase::Instance().Initialise();
  game.Systems().Add<CarStatsCalculator>();
  ArrivalManager::Instance().SetEnabled(true);
  FuelManager::Instance().SetEnabled(true);
}

CareerPlayer::CareerPlayer(TestPlayer& game, uint64_t seed, Account account) : mGame(game), mLuck(seed) {
  constexpr int kForTheFirstCar = 25000;  // the dealer's welcome
  if (account == OnANewAccount) mGame.ChangePlayer(Format("player{0}", seed));
  PlayerCars::DoDailyBattle = [] {};  // he looks at more of them than he drives
  Player().AddCash(kForTheFirstCar);
  BuyCarOf(eCarTier::TIER_1);
}

void CareerPlayer::QuitAndComeBack(double hoursLater) {
  Player().Save();
  const std::string profile = PlayerProfileMapper::ToJson(Player());
  DeviceClock::Advance(TimeSpan::FromHours(hoursLater));
  mGame.Profiles().LoadActiveProfile();
  EXPECT_EQ(PlayerProfileMapper::ToJson(Player()), profile) << "he finds everything again";
  Player().UpdateCurrentPhysicsSetup();
  mGame.Step();
}

void CareerPlayer::Wait(double seconds) {
  DeviceClock::Advance(TimeSpan::FromSeconds(seconds));
  Tier().HoursWaited += seconds / 3600;
  mGame.Step(3);
  PopUpManager::Instance()->KillPopUp();
}

// ---- Buying

// The best one that he can pay for, if it is better than his own.
bool CareerPlayer::BuyCarOf(eCarTier tier) {
  PlayerProfile::CarPurchase purchase;
  const CarInfo* own = Player().CarsOwned.empty() ? nullptr : Player().GetCurrentCar()->CarInfo();
  for (const CarInfo* car : CarDatabase::Instance().GetCarsOfTier(tier)) {
    if (!car->IsAvailableToBuyInShowroom() || CarDatabase::IsBossCar(car->Key)) continue;
    if (own && car->BuyPrice(false) <= own->BuyPrice(false)) continue;
    const PlayerProfile::CarPurchase possible{.Car = car, .Cost = CostType::CASH};
    if (Player().CanBuyCar(possible) == eBuyCarResult::SUCCESS &&
        (!purchase.Car || car->BuyPrice(false) > purchase.Car->BuyPrice(false)))
      purchase = possible;
  }
  if (!purchase.Car) return false;
  Player().OrderCar(purchase);
  const int seconds = 60 * CurrencyDatabase::CarDeliveryTime(tier);
  ArrivalManager::Instance().AddArrival({.deliveryTimeSecs = static_cast<float>(seconds),
                                         .arrivalType = ArrivalType::Car,
                                         .carId = purchase.Car->Key});
  Wait(seconds);
  Player().SetCurrentlySelectedCarDBKey(purchase.Car->Key);
  Player().UpdateCurrentPhysicsSetup();
  mTier = tier;
  Tier().CashForCars += purchase.Car->BuyPrice(false);
  Tier().Cars++;
  return true;
}

bool CareerPlayer::IsFullyUpgraded() {
  return std::ranges::all_of(Player().GetCurrentCar()->UpgradeStatus, [](const CarUpgradeStatus& status) {
    return status.levelOwned == CarUpgradeData::NUM_UPGRADE_LEVELS;
  });
}

// By the upgrade that gives the most for its price, among those that he can pay for.
bool CareerPlayer::ImproveCar() {
  const CarInfo& car = *Player().GetCurrentCar()->CarInfo();
  const CarUpgradeSetup now = *Player().GetCurrentCarUpgradeSetup();
  const float time = TimeOfPlayer(now, PhysicsConstants::QUARTER_MILE_DISTANCE);
  const CarUpgradeData* best = nullptr;
  float bestValue = 0;
  for (int kind = 0; kind < CarUpgradeData::NUM_UPGRADETYPES; kind++) {
    const auto type = static_cast<eUpgradeType>(kind);
    const int level = Player().GetUpgradeLevelOwned(type) + 1;
    const CarUpgradeData* upgrade =
        level > CarUpgradeData::NUM_UPGRADE_LEVELS ? nullptr : car.Upgrade(type, level);
    if (!upgrade || !Player().CanBuyUpgrade(upgrade->CostInCash(), 0, CostType::CASH)) continue;
    CarUpgradeSetup better = now;
    better.StatusOf(type) = {level, level};
    const float gain = time - TimeOfPlayer(better, PhysicsConstants::QUARTER_MILE_DISTANCE);
    const float value = gain / static_cast<float>(std::max(1, upgrade->CostInCash()));
    if (value > bestValue) {
      bestValue = value;
      best = upgrade;
    }
  }
  if (!best) return false;
  const eUpgradeType type = best->UpgradeType;
  const int cash = best->CostInCash();
  Player().OrderUpgrade(*Player().GetCurrentCar(), type, CostType::CASH, cash, 0);
  XPDatabase::Instance().AddPlayerXP(XPDatabase::Instance().GetXPPrizeForUpgradePurchase(*best));
  if (best->IsImportPart()) {
    const int seconds = 60 * CurrencyDatabase::PartDeliveryTime(mTier);
    ArrivalManager::Instance().AddArrival({.deliveryTimeSecs = static_cast<float>(seconds),
                                           .arrivalType = ArrivalType::Upgrade,
                                           .carId = car.Key,
                                           .upgradeType = type});
    Wait(seconds);
  } else {
    Player().GiveUpgrade(car.Key, type);
  }
  Player().SetUpgradeLevelFitted(type, Player().GetUpgradeLevelOwned(type));
  Player().UpdateCurrentPhysicsSetup();
  Tier().Upgrades++;
  Tier().CashForUpgrades += cash;
  return true;
}

// ---- On the strip

// Of cars with their upgrades and drivers, for all players.
static std::map<std::string, float> gTimes;

static std::string NameOf(const CarUpgradeSetup& setup, float distance) {
  std::string name = Format("{0} {1}", setup.CarDBKey, static_cast<int>(distance));
  for (const CarUpgradeStatus& status : setup.UpgradeStatus) name += std::to_string(status.levelFitted);
  return name;
}

float CareerPlayer::TimeOfPlayer(const CarUpgradeSetup& setup, float distance) {
  float& time = gTimes[NameOf(setup, distance)];
  if (time > 0) return time;
  TestStrip strip(*CarDatabase::Instance().GetCar(setup.CarDBKey));
  strip.SetUp(setup);
  return time = strip.Drive(distance);
}

float CareerPlayer::TimeOfOpponent() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  float& time = gTimes[NameOf(*race.OpponentCarUpgradeSetup, race.RaceDistanceMetres) +
                       race.AIDriverData->AIDriverDBKey];
  if (time > 0) return time;
  TestStrip strip(*CarDatabase::Instance().GetCar(race.OpponentCarDBKey));
  strip.SetUp(*race.OpponentCarUpgradeSetup);
  return time = strip.Drive(*race.AIDriverData, race.RaceDistanceMetres);
}

// ---- Choosing a race

CareerPlayer::Race CareerPlayer::Judge(Event event) {
  std::string reason;
  if (!event || !event->DoesMeetRestrictions(*Player().PlayerPhysicsSetup, reason)) return {};
  RaceEventInfo& info = RaceEventInfo::Instance();
  info.PopulateFromRaceEvent(*event);
  const float margin =
      TimeOfOpponent() - TimeOfPlayer(*info.LocalPlayerCarUpgradeSetup, info.RaceDistanceMetres);
  const float chance = std::clamp((margin - kLeastMistakes) / (kMostMistakes - kLeastMistakes), 0.0f, 1.0f);
  return {event, chance, margin};
}

// The crew first, as soon as there is a chance; else whatever promises most money.
CareerPlayer::Race CareerPlayer::ChooseRace() {
  const BaseCarTierEvents& tier = *RaceEventDatabase::Instance().EventData()->GetTierEvents(mTier);
  const auto crew = [&] { return Judge(RaceEventQuery::GetCrewBattleEvent(tier, false)); };
  Race race = crew();
  while (race.Event && race.Chance < kWorthTrying && (ImproveCar() || (IsFullyUpgraded() && BuyCarOf(mTier))))
    race = crew();
  if (race.Event && race.Chance >= kWorthTrying) return race;

  Race best;
  float bestPay = -1;
  const auto consider = [&](Event event) {
    if (!event || event->IsCrewBattle()) return;
    if (event->IsDailyBattle() && Player().NumDailyBattleEventsAvailable() == 0) return;
    const Race other = Judge(event);
    float pay = other.Chance * static_cast<float>(event->RaceReward.GetCashReward());
    if (other.Chance < kWorthTrying) pay /= 1000;
    if (other.Event && pay > bestPay) {
      bestPay = pay;
      best = other;
    }
  };
  for (const Event event : RaceEventQuery::GetEvents(mTier)) consider(event);
  for (const RaceEventData& event : tier.RegulationRaceEvents.FirstGroup()->RaceEvents) consider(&event);
  return best;
}

// ---- Racing

void CareerPlayer::Drive(const Race& race) {
  FuelManager& fuel = FuelManager::Instance();
  while (!fuel.SpendFuel(CurrencyDatabase::FuelCostForEvent(race.Event))) Wait(fuel.TimeUntilNextReplenish());
  const bool isSpoilt = mLuck.Value() < kSpoiltRuns;
  const float mistakes = mLuck.Range(kLeastMistakes, kMostMistakes) + (isSpoilt ? kSpoiltBy : 0);
  const RaceEventInfo& info = RaceEventInfo::Instance();
  if (info.CurrentEvent != race.Event) RaceEventInfo::Instance().PopulateFromRaceEvent(*race.Event);
  RaceResultsData result{
      .IsWinner = mistakes < race.Margin,
      .RaceTime = TimeOfPlayer(*info.LocalPlayerCarUpgradeSetup, info.RaceDistanceMetres) + mistakes,
      .NumberOfGoodChanges = 2,
      .NumberOfOptimalChanges = 1,
      .GreatLaunch = mistakes < (kLeastMistakes + kMostMistakes) / 2,
  };
  Player().RaceCompleted(result);
  if (race.Event->IsDailyBattle()) Player().DoDailyBattle();
  const RaceReward reward = RaceReward::Of(*race.Event, result);
  Player().RaceReward(reward.TotalCash(), reward.Gold, reward.XP);
  int gold;
  XPDatabase::Instance().LevelUpPlayerToXP(gold);
  Tier().Races++;
  Tier().Wins += result.IsWinner;
  Tier().CashWon += reward.TotalCash();
  Tier().GoldWon += reward.Gold + gold;
  constexpr double kSecondsOfOneRace = 60;
  Wait(kSecondsOfOneRace);
}

bool CareerPlayer::PlayNextRace() {
  GameRandom().Seed(mLuck.Bits());  // whatever else in the game draws a number
  const auto next = static_cast<eCarTier>(static_cast<int>(mTier) + 1);
  if (mTier != eCarTier::TIER_5 && RaceEventQuery::IsTierUnlocked(next)) BuyCarOf(next);
  const Race race = ChooseRace();
  if (!race.Event) return false;
  Drive(race);
  const int boss = BoostNitrous::FinalBossEvents[static_cast<size_t>(mTier)];
  Tier().IsBossBeaten = std::ranges::find(Player().EventsCompleted, boss) != Player().EventsCompleted.end();
  return mTier != eCarTier::TIER_5 || !Tier().IsBossBeaten;
}
