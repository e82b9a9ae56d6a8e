/*
 * Turns events into races and checks which cars, driver, distance and kind of opponent come out.
 * The fixture supplies the player's car through a hook and notes which opponent the race asks for,
 * so tests change the event, populate the race and look at both. The race, the driver database and
 * the results tracker are reached globally, so a value from one call can still be there at the
 * next, and several tests check that it is replaced. Results are filed against the current car and
 * distance, which is why the race is populated before any result is handed in.
 */
#include "race/race_event_info.h"

#include <gmock/gmock.h>

#include "cars/car_database.h"
#include "cars/player_cars.h"
#include "engine/object/scene_object.h"
#include "handover/race.h"
#include "race/ai_player_database.h"
#include "race/race_results_tracker.h"
#include "race/random_driver_generator.h"

namespace {

class RaceSetUp : public testing::Test {
 protected:
  // The members are declared further down but are initialised before this body runs, so the car
  // database and the setup can be used here.
  RaceSetUp() {
    Cars.OnAssetDatabaseLoaded();
    Setup->CarDBKey = "FordMustangGT390";
    // This hands out the shared object itself and no copy, so a test can tell by the pointer
    // whether the race uses the player's own setup or a lent one.
    PlayerCars::CurrentCarUpgradeSetup = [this] { return Setup; };
    Handover::CompetitorsNeeded.Add(new SceneObject("Test"),
                                    [this](eRaceOpponent opponent) { Opponent = opponent; });
    // Max's key ends in the key of a car, which is how the daily battle test gets him as the
    // driver of a FordGT.
    AIPlayerDatabase::Instance().LoadAIPlayers(
        {{.AIDriverDBKey = "Ann", .Name = "Ann"},
         {.AIDriverDBKey = "CarSpecificDriver_FordGT", .Name = "Max"}});
    Event.AICar = "FordGT";
    Event.AIDriver = "Ann";
    Event.TyreUpgradeLevel = 3;
    Event.Tier = eCarTier::TIER_3;
  }
  // The sum over all kinds of upgrade makes two setups comparable without saying which parts
  // differ.
  static int Levels(const CarUpgradeSetup& setup) {
    int levels = 0;
    for (const CarUpgradeStatus& status : setup.UpgradeStatus) levels += status.levelFitted;
    return levels;
  }

  CarDatabase& Cars = *(new SceneObject("Cars"))->Add<CarDatabase>();
  std::shared_ptr<CarUpgradeSetup> Setup = std::make_shared<CarUpgradeSetup>();
  eRaceOpponent Opponent = eRaceOpponent::None;
  RaceEventData Event;
  RaceEventInfo& Race = RaceEventInfo::Instance();
};

TEST_F(RaceSetUp, TakesCarsAndDriverFromTheEvent) {
  Event.IsHalfMile = true;
  Race.PopulateFromRaceEvent(Event);
  EXPECT_EQ(Race.LocalPlayerCarUpgradeSetup, Setup) << "the profile's own object";
  EXPECT_EQ(Race.OpponentCarDBKey, "FordGT");
  EXPECT_EQ(Race.OpponentCarUpgradeSetup->StatusOf(eUpgradeType::TYRES).levelFitted, 3);
  EXPECT_EQ(Race.GetRivalName(), "Ann");
  EXPECT_EQ(Race.CurrentEventTier, eCarTier::TIER_3);
  // Half a mile is twice the 402.325 metres that the tutorial test expects.
  EXPECT_EQ(Race.RaceDistanceMetres, 804.65f);
  EXPECT_EQ(Opponent, eRaceOpponent::AI);
  // A tier passed in wins over the event's own, which is still tier 3.
  Race.PopulateFromRaceEvent(Event, eCarTier::TIER_1);
  EXPECT_EQ(Race.CurrentEventTier, eCarTier::TIER_1);

  Event.AICar = "";
  Race.PopulateFromRaceEvent(Event);
  // The setup from the calls before must not linger: it is null again, and no opponent is asked
  // for.
  EXPECT_EQ(Race.OpponentCarUpgradeSetup, nullptr);
  EXPECT_EQ(Opponent, eRaceOpponent::None);

  Event.Kind = eRaceEventKind::OnlineQuickRace;
  Race.PopulateFromRaceEvent(Event);
  EXPECT_EQ(Opponent, eRaceOpponent::Replay);
  EXPECT_EQ(Race.GetRivalName(), "Error");
}

TEST_F(RaceSetUp, LendsBothTheSameCarInADailyBattle) {
  int battles = 0;
  PlayerCars::DoDailyBattle = [&] { battles++; };
  Event.Kind = eRaceEventKind::DailyBattle;
  Event.AIUpgradeOffset = -3;
  Event.AIDriver = "MatchCar";
  std::vector<std::string> lent;
  // The car can differ from round to round, so the rules are checked over twenty rounds instead of
  // one.
  for (int i = 0; i < 20; i++) {
    Race.PopulateFromRaceEvent(Event);
    const CarUpgradeSetup& mine = *Race.LocalPlayerCarUpgradeSetup;
    // The check comes before the new car is added; the other way round it would always find
    // itself.
    EXPECT_THAT(lent, testing::Not(testing::Contains(mine.CarDBKey))) << "one of the last three";
    lent.push_back(mine.CarDBKey);
    if (lent.size() > 3) lent.erase(lent.begin());
    EXPECT_EQ(Race.OpponentCarDBKey, mine.CarDBKey);
    EXPECT_GE(Cars.GetCar(mine.CarDBKey, true)->BaseCarTier, eCarTier::TIER_3);
    EXPECT_EQ(mine.StatusOf(eUpgradeType::BODY).levelFitted, 5);
    // The offset of -3 is a lower bound: if the player's parts add up to 20, the rival's must add
    // up to at least 17.
    EXPECT_GE(Levels(*Race.OpponentCarUpgradeSetup), Levels(mine) - 3);
    // A car with a driver of its own brings that driver's name; others fall back to a general one.
    EXPECT_EQ(Race.GetRivalName(), mine.CarDBKey == "FordGT" ? "Max" : "Driver");
  }
  EXPECT_EQ(battles, 20);

  CarUpgradeSetup setup;
  for (CarUpgradeStatus& status : setup.UpgradeStatus) status.levelFitted = 4;
  // The offset has a limit: asked for 10 more levels, the rival gets 5 more in total. An offset of
  // 0 changes nothing.
  EXPECT_EQ(Levels(RaceEventInfo::GetAIDriverBattleSetup(setup, 10)), Levels(setup) + 5);
  EXPECT_EQ(Levels(RaceEventInfo::GetAIDriverBattleSetup(setup, 0)), Levels(setup));
}

TEST_F(RaceSetUp, PicksARegulationRacerByItsIndex) {
  Event.Kind = eRaceEventKind::RegulationRace;
  Event.AIPerformancePotentialIndex = 390;
  Race.PopulateFromRaceEvent(Event);
  const CarInfo* car = Cars.GetCar(Race.OpponentCarDBKey, true);
  ASSERT_NE(car, nullptr);
  EXPECT_EQ(car->BaseCarTier, eCarTier::TIER_3);
  // Both sides are yes or no and must agree. A car whose first predefined set is at 350 has to be
  // upgraded to get near 390, while one that starts at 390 or more must stay without parts.
  EXPECT_EQ(Levels(*Race.OpponentCarUpgradeSetup) > 0, car->PredefinedUpgradeSets.front().PPIndex < 390);
}

TEST_F(RaceSetUp, GivesAFeatureCarTheSameRivalEachTime) {
  // With seven names to choose from, two equal picks in a row would hardly come about by chance,
  // so equality points to a choice that is fixed for the event.
  RandomDriverGenerator::FirstNames = {"A", "B", "C", "D", "E", "F", "G"};
  Event.Kind = eRaceEventKind::FeatureCar;
  Event.EventID = 1042;
  Race.PopulateFromRaceEvent(Event);
  const std::string name = Race.GetRivalName();
  Race.PopulateFromRaceEvent(Event);
  EXPECT_EQ(Race.GetRivalName(), name);
  Event.Kind = eRaceEventKind::Ladder;
  Race.PopulateFromRaceEvent(Event);
  EXPECT_EQ(Race.GetRivalName(), "Ann") << "elsewhere its driver is herself";
}

TEST_F(RaceSetUp, FindsAPlateForEachDriver) {
  AIPlayerDatabase& drivers = AIPlayerDatabase::Instance();
  const auto plateOf = [&](const char* driver) {
    return drivers.GetDriverNumberPlateString(drivers.GetAIDriverData(driver));
  };
  EXPECT_EQ(plateOf("Ann"), "ENEMY") << "she has none of her own, and there is no pool";
  // A pool of one plate makes the pick certain.
  drivers.SetNumberPlatePoolData({"V3X 4"});
  EXPECT_EQ(plateOf("Ann"), "V3X 4");
  // A driver who isn't in the database gets a fixed plate, even though there is a pool by now.
  EXPECT_EQ(plateOf("nobody"), "X15 PAM");
}

TEST_F(RaceSetUp, LendsACarForATutorial) {
  RaceEventData before;
  // An online race over half a mile goes first, and a rival's setup is put in by hand, so that
  // each check below fails if the tutorial leaves anything in place.
  before.Kind = eRaceEventKind::OnlineQuickRace;
  before.IsHalfMile = true;
  Race.PopulateFromRaceEvent(before);
  Race.OpponentCarUpgradeSetup = Setup;
  Event.AIDriver = "";
  Race.PopulateForTutorial(Event, "");
  EXPECT_FALSE(Race.IsOnlineEvent()) << "the race before was, over half a mile and against somebody";
  EXPECT_EQ(Race.RaceDistanceMetres, 402.325f);
  EXPECT_EQ(Race.OpponentCarUpgradeSetup, nullptr);
  EXPECT_EQ(Race.LocalPlayerCarUpgradeSetup->CarDBKey, "FordMustangGT390");
  // The key is the same but the object isn't: a tutorial works on a setup apart from the player's
  // own.
  EXPECT_NE(Race.LocalPlayerCarUpgradeSetup, Setup);
  EXPECT_EQ(Opponent, eRaceOpponent::None);
}

TEST_F(RaceSetUp, BestResultsBelongToOneCarAndDistance) {
  Race.PopulateFromRaceEvent(Event);
  const auto race = [](float time, float sixty) {
    auto result = std::make_shared<RaceResultsData>();
    result->RaceTime = time;
    result->Nought60Time = sixty;
    RaceResultsTracker::SetYou(result);
  };
  // Of the three runs the second is the fastest. After the third, the last run and the best before
  // it are both 11.5, and the best stays there since 11.8 is slower. Neither -1 nor 0 counts as a
  // time to sixty, so 4.2 stands.
  race(12, -1);
  race(11.5f, 4.2f);
  race(11.8f, 0);
  EXPECT_EQ(RaceResultsTracker::You()->RaceTime, 11.8f);
  EXPECT_EQ(RaceResultsTracker::Last->RaceTime, 11.5f);
  EXPECT_EQ(RaceResultsTracker::Best->RaceTime, 11.5f);
  EXPECT_EQ(RaceResultsTracker::LastBest->RaceTime, 11.5f);
  EXPECT_EQ(RaceResultsTracker::Best->Nought60Time, 4.2f);

  // The distance changes to half a mile and back. On the way back the quarter mile times from
  // above are gone as well, so there is again no earlier best.
  for (const bool isHalfMile : {true, false}) {
    Event.IsHalfMile = isHalfMile;
    race(isHalfMile ? 18.0f : 12.0f, 4.5f);
    EXPECT_EQ(RaceResultsTracker::LastBest, nullptr) << "there is nothing to compare it with";
  }
  // Changing the key inside the shared setup is enough to count as another car; the race isn't
  // populated again.
  Setup->CarDBKey = "FordGT";
  race(13, 5);
  EXPECT_EQ(RaceResultsTracker::Last, nullptr);
  EXPECT_EQ(RaceResultsTracker::Best->RaceTime, 13);
  RaceResultsTracker::SetYou(nullptr);
  EXPECT_EQ(RaceResultsTracker::Best, nullptr);
}

}  // namespace
