// The rules by which a player's money, cars, records and prizes change.
#include "profile/player_profile.h"

#include <gmock/gmock.h>

#include "cars/car_stats_calculator.h"
#include "cars/player_cars.h"
#include "data/currency_configuration_database.h"
#include "data/season_prize_metadata.h"
#include "economy/car_purchase.h"
#include "handover/results.h"
#include "profile/topics/online_record.h"
#include "race/game_data_database.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race/race_results_data.h"
#include "screens/results/race_re_common.h"
#include "support/test_player.h"

using testing::ElementsAre;

namespace {

using Car = CarGarageInstance;
using Team = eCarConsumables;

// Gives each test a new game with its player. Where a test changes the player, it asks
// Game.Player() again instead of using the reference below.
class Profile : public testing::Test {
 protected:
  // The keys stand in the order of CarsOwned, so comparing them checks the order as well as the
  // cars.
  std::vector<std::string> Garage() {
    std::vector<std::string> keys;
    for (const CarGaragePtr& car : Player.CarsOwned) keys.push_back(car->CarDBKey);
    return keys;
  }
  // Only describes a purchase. CanBuyCar asks whether it would go through, and nothing is paid
  // before OrderCar.
  static CarPurchase Buy(const char* key, CostType cost) {
    return {.Car = CarDatabase::Instance().GetCar(key), .Cost = cost};
  }

  // Has to be declared before Player, which is initialised from it.
  TestPlayer Game;
  PlayerProfile& Player = Game.Player();
};

// ---- Money and rank

TEST_F(Profile, CountsMoneyInTotals) {
  Game.PlayersAccount().Cash = 1000;
  Player.AddCash(500);
  Player.SpendCash(2000);
  // The account's 1000 and the 500 earned, less 2000 spent, leave -500, which shows as 0. The debt
  // isn't forgotten: after the first 300 it is -200, after the second 100 are left, and -50 brings
  // that down to 50.
  for (const auto& [cash, balance] : {std::pair(0, 0), {300, 0}, {300, 100}, {-50, 50}}) {
    Player.AddCash(cash);
    EXPECT_EQ(Player.GetCurrentCash(), balance) << cash;
  }
  // Spending a negative sum would be a way of earning; it is ignored.
  Player.SpendCash(-5);
  EXPECT_EQ(Player.CashSpent, 2000);
  // Together 4,000,000,000, more than an int holds. The balance stops at the largest int instead
  // of turning negative.
  Player.AddGold(2'000'000'000);
  Player.AddGold(2'000'000'000);
  EXPECT_EQ(Player.GetCurrentGold(), 2'147'483'647);
}

// A total holds 2,147,483,647.
TEST_F(Profile, PaysOnWhenMoreWasEarnedThanATotalHolds) {
  // In the second round 3,000,000,000 have been earned in all. A total merely stopped at its limit
  // would leave 647,483,647 after the first round's spending, not the full 1,500,000,000.
  for (int round = 1; round <= 4; ++round) {
    Player.AddCash(1'500'000'000);
    Player.AddGold(1'500'000'000);
    EXPECT_EQ(Player.GetCurrentCash(), 1'500'000'000) << round;
    Player.SpendCash(1'499'999'000);
    Player.SpendGold(1'500'000'000);
    EXPECT_EQ(Player.GetCurrentCash(), 1000) << round;
    EXPECT_EQ(Player.GetCurrentGold(), 0) << round;
    // Spends the rest, so that every round begins with nothing and the same figures hold for all
    // four.
    Player.SpendCash(1000);
  }
}

TEST_F(Profile, GivesFreeUpgradesForFiveStages) {
  // Stages run from 1 to 5 and stand at index 0 to 4. So -1, 0 and 6 are ignored, stage 1 gets one
  // and stage 5 two.
  for (const int stage : {-1, 0, 1, 5, 5, 6}) Player.AddFreeUpgrade(stage);
  Player.SubtractFreeUpgrade(1);
  // Stage 1 is empty by now, and its count stays at 0 instead of going below.
  Player.SubtractFreeUpgrade(1);
  Player.SubtractFreeUpgrade(6);
  EXPECT_THAT(Player.ProfileData().FreeUpgrades, ElementsAre(0, 0, 0, 0, 2));
}

TEST_F(Profile, HasNothingWithoutAnAccount) {
  Player.AddGold(5);
  Player.AddPlayerXP(5);
  Player.AddFreeUpgrade(1);
  // Without an account, what was just added reads as nothing and the level as 1. The free upgrade
  // can still be seen, but not used up.
  UserManager::Instance().currentAccount = nullptr;
  EXPECT_EQ(Player.GetCurrentGold() + Player.GetPlayerXP() + Player.GetFuel(), 0);
  EXPECT_EQ(Player.GetPlayerLevel(), 1);
  EXPECT_FALSE(Player.SpendFuel(1));
  Player.SubtractFreeUpgrade(1);
  EXPECT_EQ(Player.GetFreeUpgradesLeft(1), 1);
}

// ---- Cars

TEST_F(Profile, SwapsTheCarOfTheBeginningForTheFirstOneBought) {
  Player.GiveInitialCar();
  Player.AddCash(1'000'000);
  EXPECT_EQ(Buy("FordMustangGT390", CostType::CASH).CanBuyCar(), eBuyCarResult::SUCCESS) << "it is lent";
  EXPECT_EQ(Buy("MiniJCW", CostType::CASH).CanBuyCar(), eBuyCarResult::SUCCESS);
  EXPECT_EQ(Buy("MiniJCW", CostType::GOLD).CanBuyCar(), eBuyCarResult::NOT_ENOUGH_GOLD);
  // Winning the lent car neither adds a second one nor counts as the first purchase.
  Player.GiveCar("FordMustangGT390", 0, 0, true, false);  // a prize that he has already
  EXPECT_THAT(Garage(), ElementsAre("FordMustangGT390"));
  EXPECT_FALSE(Player.HasBoughtFirstCar);

  const int price = CarDatabase::Instance().GetCar("MiniJCW")->BuyPrice(false);
  // The money goes at once, but the car only comes with GiveCar below. By then the lent one has
  // left the garage.
  Buy("MiniJCW", CostType::CASH).OrderCar();
  EXPECT_EQ(Player.GetCurrentCash(), 1'000'000 - price);
  // Collects what the listeners are told, in order. A car that was there already is marked with
  // "again".
  std::string heard;
  PlayerProfile::PlayerGivenCar.Add({nullptr, [&](const PlayerGivenCarEventArgs& car) {
                                       heard += car.CarDBKey + (car.IsAlreadyOwned ? " again " : " ");
                                     }});
  Player.GiveCar("MiniJCW", 3, 0, false, false);
  EXPECT_THAT(Garage(), ElementsAre("MiniJCW"));
  EXPECT_EQ(Player.GetCurrentCar()->AppliedColourIndex, 3);
  EXPECT_EQ(Buy("MiniJCW", CostType::CASH).CanBuyCar(), eBuyCarResult::ALREADY_OWN_THIS_CAR);

  // Won while the same car was on its way: it comes once, with the upgrades that were paid for.
  Player.GiveCar("FordGT", 0, 0, false, false);
  // The last argument asks for the upgrades. They go to the FordGT in the garage, and no second
  // one is added.
  Player.GiveCar("FordGT", 0, 0, false, true);
  EXPECT_THAT(Garage(), ElementsAre("MiniJCW", "FordGT"));
  const Car& restored = *Player.GetCarFromID("FordGT");
  EXPECT_TRUE(CarUpgradeStatus::IsCarLovedOrBetter(restored.UpgradeStatus));
  const int index = restored.CurrentPPIndex;
  EXPECT_GT(index, restored.CarInfo()->BasePerformanceIndex);
  Player.SetCurrentlySelectedCarDBKey("FordGT");
  // Added only now, so the index noted above was set without the calculator. Working it out
  // properly must give the same number.
  Game.Systems().Add<CarStatsCalculator>();
  Player.UpdateCurrentPhysicsSetup();
  EXPECT_EQ(restored.CurrentPPIndex, index) << "as soon as he has it, and not when he first drives it";
  EXPECT_EQ(heard, "MiniJCW FordGT FordGT again ");
}

TEST_F(Profile, KeepsACurrentCarWhenOthersGo) {
  for (const char* key : {"MiniJCW", "FordGT", "BMW125i"}) Player.GiveCar(key, 0, 0, false, false);
  // The first and the third car share the highest index; of two equals the earlier one is chosen.
  Player.CarsOwned[0]->CurrentPPIndex = Player.CarsOwned[2]->CurrentPPIndex = 700;
  Player.CarsOwned[1]->CurrentPPIndex = 100;
  Player.GetIntoFastestCar();
  EXPECT_EQ(Player.CurrentlySelectedCarDBKey(), "MiniJCW");
  // When the current car goes, the first one left takes its place: the FordGT with 100, although
  // the BMW125i has 700.
  Player.RemoveCar(Player.CarsOwned[0]);
  EXPECT_EQ(Player.CurrentlySelectedCarDBKey(), "FordGT");
  // Goes round RemoveCar, so the selection still names a car that is no longer there until the
  // next call mends it.
  Player.CarsOwned.erase(Player.CarsOwned.begin());
  Player.ForcePlayerIntoValidOwnedCar();
  EXPECT_EQ(Player.CurrentlySelectedCarDBKey(), "BMW125i");
  Player.RemoveCar(Player.CarsOwned[0]);  // the last one
  // With no car left the player owns none, yet GetCurrentCar still gives an object to work with.
  EXPECT_FALSE(Player.PlayerOwnsCurrentCar());
  EXPECT_EQ(Player.GetCurrentCar()->CarDBKey, "BMW125i");
}

TEST_F(Profile, AnswersForItsCars) {
  // With an empty garage the highest tier is still the first, while the best index of a tier
  // without cars is -1.
  EXPECT_EQ(Player.GetHighestCarTierOwned(), eCarTier::TIER_1);
  EXPECT_EQ(Player.GetMaxPPOfCarOwnedInThisTier(eCarTier::TIER_3), -1);
  for (int tier = 0; tier < 5; tier++) {
    // Asked before each car is given, so with none to four of the five tiers covered. Only the
    // fifth makes it true.
    EXPECT_FALSE(Player.OwnsACarInEveryTier());
    Player.GiveCar(CarDatabase::GetDefaultCarForTier(static_cast<eCarTier>(tier)), 0, 0, false, false);
  }
  EXPECT_TRUE(Player.OwnsACarInEveryTier());
  EXPECT_EQ(Player.GetHighestCarTierOwned(), eCarTier::TIER_5);
  EXPECT_GT(Player.GetMaxPPOfCarOwnedInThisTier(eCarTier::TIER_3), 0);
  EXPECT_FALSE(Player.AllCarsOwned());
  EXPECT_TRUE(PlayerCars::IsOwned(CarDatabase::GetDefaultCarForTier(eCarTier::TIER_2)));
  EXPECT_EQ(PlayerCars::CurrentCarUpgradeSetup()->CarDBKey, Player.CurrentlySelectedCarDBKey());
}

TEST_F(Profile, GradesTheCurrentCar) {
  Game.Systems().Add<CarStatsCalculator>();
  Player.GiveCar("FordGT", 0, 0, false, false);
  const int stock = Player.GetCurrentCar()->CurrentPPIndex;
  for (const eUpgradeType type : {eUpgradeType::ENGINE, eUpgradeType::TYRES}) {
    // Fitting a part doesn't by itself work out the car again; UpdateCurrentPhysicsSetup does that
    // after each one.
    Player.SetUpgradeLevelFitted(type, 3);
    Player.UpdateCurrentPhysicsSetup();
  }
  EXPECT_GT(Player.GetCurrentCar()->CurrentPPIndex, stock);
  EXPECT_GT(Player.GetCurrentCar()->TightLoopQuarterMileTime, 5);
  EXPECT_EQ(Player.PlayerPhysicsSetup->NewPerformanceIndex, Player.GetCurrentCar()->CurrentPPIndex);
  // Hands in a finished result directly, and the current car has to take over its 555.
  CarStatsCalculator::NewPPIndexCalculated("", eCarTier::TIER_1, 555, 11.5f);
  EXPECT_EQ(Player.GetCurrentCar()->CurrentPPIndex, 555);
}

TEST_F(Profile, BuysUpgrades) {
  Player.GiveCar("FordGT", 0, 0, false, false);
  const CarGaragePtr car = Player.GetCurrentCar();
  Player.AddCash(100);
  Player.AddGold(10);
  // Each row holds the way of paying, the price in cash, the price in gold and whether 100 cash
  // and 10 gold are enough. The exact sum suffices, a currency that isn't asked for doesn't
  // matter, and CASHANDGOLD needs both.
  const std::tuple<CostType, int, int, bool> cases[] = {
      {CostType::CASH, 100, 99, true},        {CostType::CASH, 101, 0, false},
      {CostType::GOLD, 999, 10, true},        {CostType::GOLD, 0, 11, false},
      {CostType::CASHANDGOLD, 100, 10, true}, {CostType::CASHANDGOLD, 100, 11, false},
      {CostType::FREE, 999, 999, true}};
  for (const auto& [cost, cash, gold, can] : cases)
    EXPECT_EQ(Player.CanBuyUpgrade(cash, gold, cost), can) << EnumName(cost) << cash << ' ' << gold;

  Player.AddFreeUpgrade(1);
  // Paid for with the free upgrade of stage 1, which is gone afterwards; cash and gold stay as
  // they are.
  Player.OrderUpgrade(*car, eUpgradeType::TYRES, CostType::FREE, 0, 0);
  Player.OrderUpgrade(*car, eUpgradeType::ENGINE, CostType::CASHANDGOLD, 60, 4);
  EXPECT_EQ(Player.GetFreeUpgradesLeft(1), 0);
  EXPECT_EQ(Player.GetCurrentCash(), 40);
  EXPECT_EQ(Player.GetCurrentGold(), 6);
  // Only the 60 cash count here, not the 4 gold, while the number bought includes the free
  // upgrade.
  EXPECT_EQ(car->MoneySpentOnUpgrades, 60);
  EXPECT_EQ(car->NumUpgradesBought, 2);

  EXPECT_FALSE(Player.GiveUpgrade("MiniJCW", eUpgradeType::TYRES));
  // More often than there are levels: every call succeeds, but the level stops at 5.
  for (int i = 0; i < 7; i++) EXPECT_TRUE(Player.GiveUpgrade("FordGT", eUpgradeType::TYRES));
  EXPECT_EQ(Player.GetUpgradeLevelOwned(eUpgradeType::TYRES), 5);
  // Owning a level doesn't fit it; that is a separate step.
  EXPECT_EQ(Player.GetUpgradeLevelFitted(eUpgradeType::TYRES), 0);
  Player.SetUpgradeLevelFitted(eUpgradeType::TYRES, 4);
  EXPECT_EQ(Player.GetCurrentCarUpgradeSetup()->StatusOf(eUpgradeType::TYRES).levelFitted, 4);
}

TEST_F(Profile, PaysToSkipADelivery) {
  EXPECT_TRUE(Player.DeliverCarNow("FordGT"));  // nothing on its way: nothing to pay
  Arrival arrival;
  arrival.arrivalType = ArrivalType::Car;
  arrival.carId = "FordGT";
  arrival.dueTime = VexaDateTime::UtcNow().AddHours(1);
  // The price is asked of the arrival itself, so the test holds whatever an hour costs.
  const int price = arrival.GetGoldCostForSkip();
  ASSERT_GT(price, 0);
  Player.ArrivalQueue.push_back(arrival);
  // One gold short: refused, and nothing may be taken, or the single gold added next wouldn't be
  // enough.
  Player.AddGold(price - 1);
  EXPECT_FALSE(Player.DeliverCarNow("FordGT"));
  Player.AddGold(1);
  EXPECT_TRUE(Player.DeliverCarNow("FordGT"));
  EXPECT_EQ(Player.GetCurrentGold(), 0);
}

TEST_F(Profile, MarksWhatIsNewForACar) {
  Car car("FordGT");
  EXPECT_EQ(car.CurrentTier, CarDatabase::Instance().GetCar("FordGT")->BaseCarTier);
  // A reference into the car, so that setting it in the loop changes the car itself.
  int& body = car.StatusOf(eUpgradeType::BODY).levelOwned;
  // Up to level 4 the body brings new liveries; at level 5 it brings new paint instead.
  for (const auto& [level, liveries, paint] :
       {std::tuple(0, true, false), {4, true, false}, {5, false, true}}) {
    body = level;
    EXPECT_EQ(car.HasNewLiveries(), liveries) << level;
    EXPECT_EQ(car.HasNewPaint(), paint) << level;
  }
  car.ClearNewPaint();
  EXPECT_FALSE(car.HasNewLiveriesOrPaint());
  car.AddLivery("FordGT_Livery_Gulf");
  // The same livery in small letters is not a second one.
  car.AddLivery("fordgt_livery_gulf");
  EXPECT_EQ(car.OwnedLiveries.size(), 1u);
  // What counts is where the word stands in the key: at the end it marks a boss's car, at the
  // beginning it doesn't.
  EXPECT_TRUE(Car("FordThunderbirdBoss").IsBossCar());
  EXPECT_FALSE(Car("BossMustang").IsBossCar());
}

// ---- Races

class RaceRecords : public Profile {
 protected:
  RaceRecords() { Player.GiveCar("FordGT", 0, 0, false, false); }
  void Race(bool won, float seconds = 12) {
    RaceResultsData results;
    results.IsWinner = won;
    results.RaceTime = seconds;
    // The speed grows with the time, so a race of 20 seconds must show up as 120.
    results.TopRaceSpeedMPH = 100 + seconds;
    Player.RaceCompleted(results);
  }
  void Set(eRaceEventKind kind, int id) {
    // Cleared first, or a flag such as IsHalfMile would pass from one event to the next. Info
    // holds a pointer to Event, so later changes to it are seen at once.
    Event = {};
    Event.EventID = id;
    Event.Kind = kind;
    Info.CurrentEvent = &Event;
  }

  RaceEventData Event;
  RaceEventInfo& Info = RaceEventInfo::Instance();
};

TEST_F(RaceRecords, AreKeptForPlayerAndCar) {
  // Without an event the race leaves no trace in the records.
  Info.CurrentEvent = nullptr;
  Race(true);  // a test run
  EXPECT_EQ(Player.RacesEntered, 0);
  Set(eRaceEventKind::Ladder, 7);
  Race(false, 12.9f);
  Race(true, 12.1f);
  Race(true, 12.5f);
  Event.IsHalfMile = true;
  // Kept apart from the quarter mile, whose best stays at 12.1. BestTime gives 20 while this event
  // is the current one.
  Race(true, 20);
  const Car& car = *Player.GetCurrentCar();
  EXPECT_EQ(Player.RacesEntered, 4);
  EXPECT_EQ(Player.RacesWon, 3);
  EXPECT_EQ(car.RacesAttempted, 4);
  EXPECT_FLOAT_EQ(car.BestQuarterMileTime, 12.1f);
  EXPECT_FLOAT_EQ(Player.BestOverallHalfMileTime, 20);
  EXPECT_FLOAT_EQ(Player.BestTime(), 20);
  EXPECT_FLOAT_EQ(car.TopSpeedAttained, 120);
  // Won three times, listed once.
  EXPECT_THAT(Player.EventsCompleted, ElementsAre(7));

  // The last race with the mechanic's help. It sets the flag, and the race after it clears the
  // flag without counting as another.
  Player.MechanicTuningRacesRemaining = 1;
  Race(false);
  EXPECT_TRUE(Handover::Results.JustFettledEngines);
  // A daily battle: its 5 seconds would beat every record, but neither the times nor the car's
  // races change. The fifth race is the lost one before it.
  Set(eRaceEventKind::DailyBattle, 8);
  Race(true, 5);
  EXPECT_FALSE(Handover::Results.JustFettledEngines);
  EXPECT_EQ(Player.MechanicFettledRaces, 1);
  EXPECT_EQ(car.RacesAttempted, 5);
  EXPECT_FLOAT_EQ(car.BestQuarterMileTime, 12.1f);
}

TEST_F(RaceRecords, HoldEachEventOfTheCareerOnce) {
  GameDataDatabase::Instance().OnAssetDatabaseLoaded();
  RaceEventDatabase::Instance().Load();
  const RaceEventDatabaseData& career = *RaceEventDatabase::Instance().EventData();
  const auto win = [&](const RaceEventData& event) {
    Info.CurrentEvent = &event;
    Race(true);
    return event.EventID;
  };
  // The return type is written out so that the database's own event comes back. Otherwise the
  // lambda would return a copy, and Info would be left pointing at a temporary.
  const auto first = [](const RaceEventTopLevelCategory& category) -> const RaceEventData& {
    return category.RaceEventGroups.at(0).RaceEvents.at(0);
  };
  const int ladder = win(first(career.Tier2.LadderEvents));
  win(first(career.Tier2.LadderEvents));
  win(first(career.Tier2.RegulationRaceEvents));  // this and the next can be run again and again
  win(first(career.Tier2.DailyBattleEvents));
  const int challenge = win(career.Tier2.WinACarEvent);  // for the boss's car: it is no part of the tier
  // Five races were won, but only the ladder event counts for the tier, and only once. The
  // challenge is listed among the completed events all the same.
  EXPECT_EQ(Player.GetNumEventsCompleted(eCarTier::TIER_2), 1);
  EXPECT_THAT(Player.EventsCompleted, testing::UnorderedElementsAre(ladder, challenge));
  EXPECT_EQ(Player.RacesWon, 5);
}

TEST_F(RaceRecords, OfOnlineRacesStandApart) {
  // Hired for two races, so the two online wins use the tyres up.
  Player.SetConsumableRacesLeft(Team::Tyre, 2);
  Set(eRaceEventKind::ZaduVadOvuza, 9);
  Race(true);
  Race(true);
  EXPECT_FALSE(Player.IsConsumableActive(Team::Tyre));
  EXPECT_EQ(Player.ConsecutiveOnlineWins, 2);
  Race(false);
  EXPECT_EQ(Player.ConsecutiveOnlineWins, 0);
  EXPECT_EQ(Player.Online().OnlineRacesWonToday, 2);
  // Online races have counts of their own and leave these at nothing.
  EXPECT_EQ(Player.RacesEntered, 0);
  EXPECT_TRUE(Player.EventsCompleted.empty());
  // The counts of the day start again, while the total goes on: one lost on each day makes 2.
  DeviceClock::Advance(TimeSpan::FromDays(1));
  Race(false);
  EXPECT_EQ(Player.Online().OnlineRacesWonToday, 0);
  EXPECT_EQ(Player.Online().OnlineRacesLostToday, 1);
  EXPECT_EQ(Player.Online().OnlineRacesLost, 2);
}

TEST_F(RaceRecords, TellHowManyBossesWereBeaten) {
  EXPECT_EQ(Player.GetNumBossesBeaten(), 0);
  // The answer follows from which events are listed, not from how many: one of them can stand for
  // three bosses.
  Player.EventsCompleted = {10133};
  EXPECT_EQ(Player.GetNumBossesBeaten(), 3);
  Player.EventsCompleted = {5383, 30133};
  EXPECT_EQ(Player.GetNumBossesBeaten(), 5);
}

TEST_F(Profile, CountsDailyBattlesByTheDay) {
  const auto battle = [&] {
    EXPECT_GT(Player.NumDailyBattleEventsAvailable(), 0);
    Player.DoDailyBattle();
  };
  // Moves the clock by the difference between now and the time wanted, so midnight can be hit
  // exactly.
  const auto waitUntil = [](DateTime time) { DeviceClock::Advance(time - DeviceClock::UtcNow()); };
  waitUntil(DateTime(2027, 12, 30, 12));
  battle();
  waitUntil(DateTime(2027, 12, 31, 12));
  // Yesterday's battle makes one day. Today's three use up what is available.
  EXPECT_EQ(Player.NumDailyBattlesInARow(), 1);
  for (int i = 0; i < 3; i++) battle();
  EXPECT_EQ(Player.NumDailyBattleEventsAvailable(), 0);
  // Midnight itself belongs to the new day, and the row has to carry on from one year into the
  // next.
  waitUntil(DateTime(2028, 1, 1, 0));
  EXPECT_EQ(Player.NumDailyBattlesInARow(), 2);
  battle();
  EXPECT_EQ(Player.NumDailyBattlesInARow(), 2);  // today doesn't count yet
  // Nobody fought on the 2nd, which breaks the row, but three battles are there again.
  waitUntil(DateTime(2028, 1, 3, 0));
  EXPECT_EQ(Player.NumDailyBattlesInARow(), 0);
  EXPECT_EQ(Player.NumDailyBattleEventsAvailable(), 3);
}

TEST_F(Profile, HasThreeDailyBattlesADayWhoeverTurnsTheClock) {
  // Asks for the player anew each time, because ChangePlayer comes in between.
  const auto left = [&] { return Game.Player().NumDailyBattleEventsAvailable(); };
  // Set is somebody turning the clock, which must bring no new battles. Advance, used at the end
  // of the loop, is time that really passes, and it must.
  const auto turn = [](double hours) { DeviceClock::Set(DeviceClock::UtcNow().AddHours(hours)); };
  constexpr double kDay = 24, kYear = 365 * kDay;
  for (const double hours : {1.0, -1.0, kDay, -kDay, kYear, -kYear, -70 * kYear}) {
    SCOPED_TRACE(hours);
    ASSERT_EQ(left(), 3);
    for (int battle = 0; battle < 3; battle++) Game.Player().DoDailyBattle();
    turn(hours);
    EXPECT_EQ(left(), 0);
    Game.Step();
    Game.ChangePlayer("somebody7");  // the game is closed,
    // The clock is put right while another player is active, so only what was stored can tell that
    // the three battles are used up.
    turn(-hours);
    Game.ChangePlayer("temp");  // and started again
    EXPECT_EQ(left(), 0);
    DeviceClock::Advance(TimeSpan::FromDays(1));
  }
}

TEST_F(Profile, HasDailyBattlesOnTheSameDayOfTheNextYear) {
  for (int battle = 0; battle < 3; battle++) Player.DoDailyBattle();
  Game.Step();
  Game.ChangePlayer("somebody7");  // the game is closed,
  // The date has the same day and month again. Comparing these without the year would take it for
  // the same day and leave him none.
  DeviceClock::Advance(TimeSpan::FromDays(365));
  Game.ChangePlayer("temp");  // and started again
  EXPECT_EQ(Game.Player().NumDailyBattleEventsAvailable(), 3);
  EXPECT_EQ(Game.Player().NumDailyBattlesInARow(), 0);
}

TEST_F(Profile, KeepsWhatEachTierHas) {
  // Stands for no tier. The setters ignore it and the getters answer with BEGIN, "None" or false
  // instead of reaching past the last tier.
  const auto none = eCarTier::MAX_CAR_TIERS;
  Player.SetBossChallengeState(eCarTier::TIER_5, BossChallengeStateEnum::FINISHED);
  Player.SetBossChallengeState(none, BossChallengeStateEnum::FINISHED);
  Player.SetTargetCarModelForCarSpecificEvents(eCarTier::TIER_3, "FordGT");
  Player.SetTargetCarModelForCarSpecificEvents(none, "FordGT");
  Player.SetSuperNitrousPurchaseForTier(eCarTier::TIER_2, true);
  EXPECT_EQ(Player.GetBossChallengeState(eCarTier::TIER_5), BossChallengeStateEnum::FINISHED);
  EXPECT_EQ(Player.GetBossChallengeState(none), BossChallengeStateEnum::BEGIN);
  EXPECT_EQ(Player.GetTargetCarModelForCarSpecificEvents(eCarTier::TIER_3), "FordGT");
  EXPECT_EQ(Player.GetTargetCarModelForCarSpecificEvents(none), "None");
  EXPECT_TRUE(Player.HasBoughtSuperNitrousForTier(eCarTier::TIER_2));
  EXPECT_FALSE(Player.HasBoughtSuperNitrousForTier(none));
}

// ---- Fuel and the race team

TEST_F(Profile, SpendsOnlyFuelThatIsThere) {
  CurrencyConfigurationDatabase::Instance().Initialise();  // says how big the tank is
  EXPECT_TRUE(FuelManager::Instance().FuelTankIsFull());
  // The tank holds 10, so 2 are left. The 3 asked for next are refused whole, and the 2 stay.
  EXPECT_TRUE(Player.SpendFuel(8));
  EXPECT_FALSE(Player.SpendFuel(3));
  EXPECT_EQ(Player.GetFuel(), 2);

  EXPECT_TRUE(Player.FuelAdPromptEnabled(7));
  // Each prompt is switched off on its own: without 2 there is still 1.
  Player.DisableFuelAdPrompt(2);
  EXPECT_FALSE(Player.FuelAdPromptEnabled(2));
  EXPECT_TRUE(Player.FuelAdPromptEnabled(1));

  Player.VideoForFuelTimestamp();
  DeviceClock::Advance(TimeSpan::FromHours(23));
  Player.VideoForFuelTimestamp();
  EXPECT_FALSE(Player.CanWatchVideoForFuel(2));
  // The first video is now 25 hours old and no longer counts against the two allowed; at 23 hours
  // it still did.
  DeviceClock::Advance(TimeSpan::FromHours(2));
  EXPECT_TRUE(Player.CanWatchVideoForFuel(2));
}

TEST_F(Profile, HiresTheRaceTeamForATimeOrForSomeRaces) {
  Player.SetConsumableExpireTime(Team::EngineTune, 30);
  // Hired by races, so it has no time left to show, yet it is counted among the active ones.
  Player.SetConsumableRacesLeft(Team::Nitrous, 2);
  EXPECT_EQ(Player.GetConsumableExpireTimeTotalMinutes(Team::EngineTune), 30);
  EXPECT_EQ(Player.GetConsumableExpireTimeTotalSeconds(Team::Nitrous), 0);
  EXPECT_EQ(Player.NumTimedConsumablesActive(), 2);
  EXPECT_TRUE(PlayerCars::ActiveHelp().Engine);
  Player.ConsumeRacesLeft(2);
  EXPECT_FALSE(Player.IsConsumableActive(Team::Nitrous));
  DeviceClock::Advance(TimeSpan::FromMinutes(10));
  // Of the 30 minutes 20 are left, and 60 more make 80.
  Player.IncrementConsumableExpireTime(Team::EngineTune, 60);
  EXPECT_EQ(Player.GetConsumableExpireTimeTotalMinutes(Team::EngineTune), 80);
  // 80 and 10 make 90 minutes. The races allowed are worked out anew from that, three to the
  // minute: 270.
  Player.ExtendConsumableDuration(Team::EngineTune, 10);
  EXPECT_EQ(Player.GetConsumableAntiCheatRacesLeft(Team::EngineTune), 270);
  Player.ConsumeRacesLeft(270);  // more than anybody can run in that time
  EXPECT_FALSE(Player.IsConsumableActive(Team::EngineTune));
  // Somebody whose races have run out isn't brought back by adding time.
  Player.IncrementConsumableExpireTime(Team::EngineTune, 10);
  EXPECT_FALSE(Player.IsConsumableActive(Team::EngineTune));
  EXPECT_TRUE(Player.AnyConsumablesAvailableToBuy());
}

TEST_F(Profile, KeepsNobodyHiredByTurningTheClockBack) {
  Player.SetConsumableExpireTime(Team::Tyre, 30);
  // A reference to the stored end, so that the test can spoil it as a wrong clock would have done.
  DateTime& end = Player.ProfileData().Consumables[static_cast<size_t>(Team::Tyre)].Expires;
  end = end.AddDays(900);  // a clock was wrong when it was stored
  // Nobody can have more left than was paid for, so the 900 days too many are cut back to 30
  // minutes.
  Player.ResumeWaits();
  EXPECT_EQ(Player.GetConsumableExpireTimeTotalMinutes(Team::Tyre), 30);
  Player.SetConsumableExpireTime(Team::PRAgent, 5);
  DeviceClock::Advance(TimeSpan::FromMinutes(10));
  const DateTime server(2027, 3, 1);
  Game.TellServerTime(server);
  // Ten minutes have gone, and the remaining 20 are carried over to the server's clock: the end
  // now lies 20 minutes after its time.
  Player.UpdateConsumablesFromNetworkTime();
  EXPECT_NEAR((Player.GetConsumableExpireTimeSync(Team::Tyre) - server).TotalMinutes(), 20, 1);
  EXPECT_FALSE(Player.GetConsumableExpireTime(Team::PRAgent).IsSet());  // it had run out
  DeviceClock::Advance(TimeSpan::FromHours(-5));
  // The clock went back five hours, but no time is gained. A little less than 20 minutes is left,
  // which makes 19 whole ones.
  EXPECT_EQ(Player.GetConsumableExpireTimeTotalMinutes(Team::Tyre), 19);
  // Nor does turning it forward by two days take away what he has paid for.
  DeviceClock::Set(DeviceClock::UtcNow().AddHours(50));
  EXPECT_TRUE(Player.IsConsumableActive(Team::Tyre));
}

// ---- Prizes

TEST_F(Profile, PutsPrizeCarsTogether) {
  Game.ExpectError("expected among the prize cars");
  Player.GiveCar("MiniJCW", 0, 0, false, false);
  // The same piece twice counts once.
  EXPECT_FALSE(Player.AwardSpecificDerevaduradCarPart(3, "FordGT"));
  EXPECT_FALSE(Player.AwardSpecificDerevaduradCarPart(3, "FordGT"));  // the same one again
  EXPECT_TRUE(Player.CarIsAPartiallyWonMultiplayerCar("FordGT"));
  // Each award fills the lowest gap: 0, 1 and 2, then 4 to 8 after the 3 he has. Nine pieces don't
  // make a car yet; the tenth does.
  for (int piece = 1; piece < 9; piece++) EXPECT_FALSE(Player.AwardDerevaduradCarPart("FordGT", false));
  EXPECT_THAT(Player.GetPiecesOfMultiplayerCarWon("FordGT"), ElementsAre(3, 0, 1, 2, 4, 5, 6, 7, 8));
  EXPECT_TRUE(Player.AwardDerevaduradCarPart("FordGT", false));
  EXPECT_THAT(Garage(), ElementsAre("MiniJCW", "FordGT"));
  EXPECT_FALSE(Handover::Results.CarWonAlreadyOwned);
  // A complete car stays complete and isn't given twice. With true as the second argument the
  // results don't say that he had it already; with false they do.
  EXPECT_TRUE(Player.AwardDerevaduradCarPart("FordGT", true));
  EXPECT_FALSE(Handover::Results.CarWonAlreadyOwned);
  EXPECT_TRUE(Player.AwardDerevaduradCarPart("FordGT", false));
  EXPECT_TRUE(Handover::Results.CarWonAlreadyOwned);
  EXPECT_THAT(Garage(), ElementsAre("MiniJCW", "FordGT"));
  EXPECT_EQ(Player.GetFullyWonMultiplayerCars().size(), 1u);

  Player.AwardDerevaduradCarPart("BMW125i", false);
  // The key is found whatever its capitals. The FordGT is complete, so the next call leaves it as
  // it is.
  Player.RemoveAllPiecesOfIncompletePrizeCar("bmw125I");
  Player.RemoveAllPiecesOfIncompletePrizeCar("FordGT");
  EXPECT_TRUE(Player.GetPartiallyWonMultiplayerCars().empty());
  EXPECT_TRUE(Player.CarIsAFullyWonMultiplayerCar("FordGT"));
  // A car can only be bought by somebody who has a piece of it, so he gets one again.
  Player.AwardDerevaduradCarPart("BMW125i", false);
  Player.AddGold(100);
  Player.BuyDerevaduradCar("BMW125i", 101, 0);  // more than he has
  EXPECT_FALSE(Player.IsCarOwned("BMW125i"));
  Player.BuyDerevaduradCar("BMW125i", 100, 0);
  Player.BuyDerevaduradCar("LanciaStratos", 0, 0);  // of which he has no piece
  EXPECT_THAT(Garage(), ElementsAre("MiniJCW", "FordGT", "BMW125i"));
}

TEST_F(Profile, GivesEachSeasonPrizeOnce) {
  using Type = SeasonPrizeMetadata::ePrizeType;
  Game.Systems().Add<CarStatsCalculator>();
  // The second round must change nothing: 20 gold and not 40, and one car.
  for (int again = 0; again < 2; again++) {
    Player.AwardSeasonPrize({.PrizeID = 1}, {.Type = Type::Gold, .Data = "20"});
    Player.AwardSeasonPrize({.PrizeID = 2}, {.Type = Type::Cash, .Data = "-5"});
    // A pro car comes with upgrades and becomes the current one, so its index lies above that of a
    // new FordGT.
    Player.AwardSeasonPrize({.PrizeID = 3}, {.Type = Type::Car, .Data = "FordGT", .AwardedCarIsPro = true});
  }
  EXPECT_EQ(Player.GetCurrentGold(), 20);
  EXPECT_EQ(Player.GetCurrentCash(), 0);
  EXPECT_THAT(Garage(), ElementsAre("FordGT"));
  EXPECT_EQ(Player.CurrentlySelectedCarDBKey(), "FordGT");
  EXPECT_GT(Player.GetCurrentCar()->CurrentPPIndex, Car("FordGT").CurrentPPIndex) << "its upgrades count";
  EXPECT_TRUE(Player.HasSeasonPrizeBeenAwarded({.PrizeID = 3}));
  EXPECT_FALSE(Player.HasSeasonPrizeBeenAwarded(5));
}

// ---- Small things

TEST_F(Profile, KnowsWhoHasPaid) {
  EXPECT_FALSE(Player.HasPaidForSomething());
  Game.PlayersAccount().RaceCrew = 1;
  EXPECT_TRUE(Player.HasPaidForSomething());
  // What the account holds can't be seen without it, but the minutes bought are kept in the
  // profile and count even so.
  UserManager::Instance().currentAccount = nullptr;
  EXPECT_FALSE(Player.HasPaidForSomething());
  Player.UnlimitedFuelMinutesPurchased = 5;
  EXPECT_TRUE(Player.HasPaidForSomething());
}

}  // namespace
