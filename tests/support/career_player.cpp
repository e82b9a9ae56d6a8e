/*
 * Plays a career one race at a time: it asks the plan what to buy until nothing more is named,
 * then drives the race that the plan has chosen. Money, waiting and results are booked in the
 * report of the tier in mTier, which is set once at the start of a step. Own races draw on mLuck,
 * while the times by which chances are judged come from a fixed seed. Judging and driving share
 * the RaceEventInfo singleton, so whoever reads it must first make sure that it holds the right
 * event. LoadRules has to run before a player is made.
 */
#include "support/career_player.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>

#include "cars/car_database.h"
#include "cars/car_stats_calculator.h"
#include "cars/player_cars.h"
#include "cars/strip_driver.h"
#include "cars/test_strip.h"
#include "data/currency_configuration_database.h"
#include "data/currency_database.h"
#include "economy/car_purchase.h"
#include "economy/race_reward.h"
#include "engine/base/clock.h"
#include "profile/player_profile_mapper.h"
#include "profile/xp_database.h"
#include "race/boss_events.h"
#include "race/game_data_database.h"
#include "race/race_event_info.h"
#include "race/race_results_data.h"
#include "ui/popups/pop_up_manager.h"

// Sums the whole numbers through member pointers, so a new int counter must be added to this list
// or totals will miss it. IsBossBeaten isn't summed: the left side keeps its own.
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

// The account is changed before the cash is paid, so the money lands in the profile that will
// play; seed 7 plays as "player7". mTier is still TIER_1 here, so the first car is booked in
// Tiers[0]. The plan must know a car for that tier, since its answer is dereferenced.
CareerPlayer::CareerPlayer(TestPlayer& game, uint64_t seed, Account account) : mGame(game), mLuck(seed) {
  constexpr int kForTheFirstCar = 25000;  // the dealer's welcome
  if (account == OnANewAccount) mGame.ChangePlayer(Format("player{0}", seed));
  // This is shared by the whole process and stays replaced after this player is gone. Drive marks
  // a battle as done by itself, once it has been raced.
  PlayerCars::DoDailyBattle = [] {};  // he looks at more of them than he drives
  Player().AddCash(kForTheFirstCar);
  Buy(*CareerPlan::BetterCarOf(eCarTier::TIER_1));
}

// The profile is written down before the clock moves and compared straight after loading. The
// physics update and the frame come later, as they could change it and blur the comparison.
void CareerPlayer::QuitAndComeBack(double hoursLater) {
  Player().Save();
  const std::string profile = PlayerProfileMapper::ToJson(Player());
  DeviceClock::Advance(TimeSpan::FromHours(hoursLater));
  mGame.Profiles().LoadActiveProfile();
  EXPECT_EQ(PlayerProfileMapper::ToJson(Player()), profile) << "he finds everything again";
  Player().UpdateCurrentPhysicsSetup();
  mGame.Step();
}

// The clock jumps first, so the three frames already run at the later time. A popup that is up
// after them is killed, as nobody here would answer it. A wait of 5400 seconds adds 1.5 hours to
// the tier.
void CareerPlayer::Wait(double seconds) {
  DeviceClock::Advance(TimeSpan::FromSeconds(seconds));
  Tier().HoursWaited += seconds / 3600;
  mGame.Step(3);
  PopUpManager::Instance()->KillPopUp();
}

// ---- Buying

void CareerPlayer::Buy(const CarInfo& car) {
  const CarPurchase purchase{.Car = &car, .Cost = CostType::CASH};
  purchase.OrderCar();
  // Delivery times are in minutes, the arrival wants seconds: 2 becomes 120.
  const int seconds = 60 * CurrencyDatabase::CarDeliveryTime(car.BaseCarTier);
  ArrivalManager::Instance().AddArrival(
      {.deliveryTimeSecs = static_cast<float>(seconds), .arrivalType = ArrivalType::Car, .carId = car.Key});
  // He sits out the whole delivery, so that the car is there before it is selected below.
  Wait(seconds);
  Player().SetCurrentlySelectedCarDBKey(car.Key);
  Player().UpdateCurrentPhysicsSetup();
  Tier().CashForCars += car.BuyPrice(false);
  Tier().Cars++;
}

// Buys for the car that is currently selected. An import part comes by an arrival and costs
// waiting time; another part is given at once.
void CareerPlayer::Buy(const CarUpgradeData& upgrade) {
  const CarInfo& car = *Player().GetCurrentCar()->CarInfo();
  const eUpgradeType type = upgrade.UpgradeType;
  // Taken once, so that the sum paid and the sum reported are the same.
  const int cash = upgrade.CostInCash();
  Player().OrderUpgrade(*Player().GetCurrentCar(), type, CostType::CASH, cash, 0);
  XPDatabase::Instance().AddPlayerXP(XPDatabase::Instance().GetXPPrizeForUpgradePurchase(upgrade));
  if (upgrade.IsImportPart()) {
    const int seconds = 60 * CurrencyDatabase::PartDeliveryTime(car.BaseCarTier);
    ArrivalManager::Instance().AddArrival({.deliveryTimeSecs = static_cast<float>(seconds),
                                           .arrivalType = ArrivalType::Upgrade,
                                           .carId = car.Key,
                                           .upgradeType = type});
    Wait(seconds);
  } else {
    Player().GiveUpgrade(car.Key, type);
  }
  // The level owned is read after the delivery or the gift, so that the new part counts.
  Player().SetUpgradeLevelFitted(type, Player().GetUpgradeLevelOwned(type));
  Player().UpdateCurrentPhysicsSetup();
  Tier().Upgrades++;
  Tier().CashForUpgrades += cash;
}

// ---- Racing

// As most players do: he launches some hundred revs off, changes up a little early or late, and fires his nitrous somewhere
// in second gear.
static StripDriver OrdinaryDriver(Random& luck) {
  constexpr float kLaunchOff = 400;    // revs, to either side
  constexpr float kChangeOff = 0.36f;  // seconds, to either side
  StripDriver driver;
  driver.LaunchOff = luck.Range(-kLaunchOff, kLaunchOff);
  // Small mistakes are more frequent than large ones.
  driver.ChangeOff = [&luck] {
    // The mean of two even draws gathers around zero: 0.30 and -0.10 give 0.10, and the full 0.36
    // needs both draws at the edge. The generator is held by reference and must outlive the
    // driver.
    return (luck.Range(-kChangeOff, kChangeOff) + luck.Range(-kChangeOff, kChangeOff)) / 2;
  };
  // The delay is drawn once for each driver, and the count lives inside the function. It adds one
  // step per call, so it has to be asked once per physics step. It also runs on in higher gears,
  // so once fired the answer stays true.
  driver.Nitrous = [after = luck.Range(0.1f, 1.2f), inSecond = 0.0f](const CarPhysics& car) mutable {
    if (car.GearBox.CurrentGear >= 2) inSecond += CarPhysics::StepTime;
    return inSecond > after;
  };
  return driver;
}

// Strip and driver are new for each run, so no nitrous count or car state carries over. The winner
// is left open here, as the opponent isn't known; Drive fills it in.
static RaceResultsData DriveOnce(const CarUpgradeSetup& setup, float distance, Random& luck) {
  TestStrip strip(*CarDatabase::Instance().GetCar(setup.CarDBKey));
  strip.SetUp(setup, distance);
  const float time = OrdinaryDriver(luck).Drive(strip).Time;
  const GearChangeLogic& changes = strip.Car.GearChangeLogic;
  return {.RaceTime = time,
          .NumberOfGoodChanges = changes.NumGoodChanges,
          .NumberOfOptimalChanges = changes.NumPerfectChanges,
          .GreatLaunch = changes.DidGreatLaunch};
}

// He knows what he usually runs in this car.
static const std::vector<float>& UsualTimes(const CarUpgradeSetup& setup, float distance) {
  // Kept for the life of the process and shared by its players, by setup and distance.
  static std::map<std::string, std::vector<float>> known;
  std::vector<float>& times = known[CareerPlan::NameOf(setup, distance)];
  constexpr size_t kRuns = 120;  // enough that a few bad ones don't mislead him
  // The runs happen at the first question; later the list is full and the loop does nothing. The
  // fixed seed gives the same times whoever asks, and leaves mLuck untouched.
  for (Random luck(1); times.size() < kRuns;) times.push_back(DriveOnce(setup, distance, luck).RaceTime);
  return times;
}

CareerPlan::Race CareerPlayer::Judge(const RaceEventData& event) {
  RaceEventInfo& info = RaceEventInfo::Instance();
  info.PopulateFromRaceEvent(event);
  CarUpgradeSetup other = *info.OpponentCarUpgradeSetup;
  other.CarDBKey = info.OpponentCarDBKey;  // a car without upgrades may have a setup that names none
  const CarUpgradeSetup& own = *info.LocalPlayerCarUpgradeSetup;
  const float distance = info.RaceDistanceMetres;
  const float toBeat = CareerPlan::TimeOf(other, distance, &info.AIDriverData);
  const std::vector<float>& times = UsualTimes(own, distance);
  // A time equal to the opponent's doesn't count as a win.
  const auto wins = std::ranges::count_if(times, [toBeat](float time) { return time < toBeat; });
  // With 90 of 120 runs faster, the chance is 0.75. The margin is what he may lose on the planned
  // time of his own car: 14.0 to beat and 13.6 planned leave 0.4.
  return {&event, static_cast<float>(wins) / static_cast<float>(times.size()),
          toBeat - CareerPlan::TimeOf(own, distance)};
}

void CareerPlayer::Drive(const CareerPlan::Race& race) {
  // Fuel is spent before the race. While there is too little, he waits for the next refill and
  // tries again, and those waits count in the tier's hours.
  FuelManager& fuel = FuelManager::Instance();
  while (!fuel.SpendFuel(CurrencyDatabase::FuelCostForEvent(race.Event))) Wait(fuel.TimeUntilNextReplenish());
  const RaceEventInfo& info = RaceEventInfo::Instance();
  // The plan may have judged other events since this one. The reference above sees the new
  // contents, as it is the same singleton.
  if (info.CurrentEvent != race.Event) RaceEventInfo::Instance().PopulateFromRaceEvent(*race.Event);
  const CarUpgradeSetup& own = *info.LocalPlayerCarUpgradeSetup;
  RaceResultsData result = DriveOnce(own, info.RaceDistanceMetres, mLuck);
  // The same as being faster than the opponent, without working out his time again. With 13.6
  // planned and a margin of 0.4, a run of 13.9 wins and one of 14.1 loses.
  result.IsWinner = result.RaceTime - CareerPlan::TimeOf(own, info.RaceDistanceMetres) < race.Margin;
  Player().RaceCompleted(result);
  if (race.Event->IsDailyBattle()) Player().DoDailyBattle();
  const RaceReward reward = RaceReward::Of(*race.Event, result);
  Player().RaceReward(reward.TotalCash(), reward.Gold, reward.XP);
  // Receives the gold of new levels. The race's XP is credited first, so levels that it earns are
  // collected now and their gold is counted below.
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
  // Seeding from his own luck ties the game's draws to his number, so that a career can be
  // repeated.
  GameRandom().Seed(mLuck.Bits());  // whatever else in the game draws a number
  // Held for the whole step: a race that opens the next tier is still booked under the old one.
  mTier = RaceEventQuery::HighestUnlockedClass();
  CareerPlan::Step step;
  // The plan is asked anew after each purchase, since cash and car have changed. If it names both,
  // the car goes first.
  while (step = CareerPlan::Next(&Judge), step.Car || step.Upgrade)
    step.Car ? Buy(*step.Car) : Buy(*step.Upgrade);
  if (!step.Race.Event) return false;
  Drive(step.Race);
  const int boss = BossEvents::FinalBossEvents[static_cast<size_t>(mTier)];
  Tier().IsBossBeaten = std::ranges::find(Player().EventsCompleted, boss) != Player().EventsCompleted.end();
  // Beating the boss of a lower tier doesn't end the career; that of TIER_5 does.
  return mTier != eCarTier::TIER_5 || !Tier().IsBossBeaten;
}
