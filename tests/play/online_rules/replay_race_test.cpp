// Races against other players' runs, in the real race scene.
#include "cars/physics/car_physics.h"
#include "online/network_replay_manager.h"
#include "online/replays/strangers_replay.h"
#include "profile/player_profile.h"
#include "race/race_results_tracker.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/network_competitor.h"
#include "race_scene/race/race_controller.h"
#include "support/played_online.h"
#include "support/played_race.h"

namespace {

// Races the player against recorded runs and compares the times, mostly to the last bit. Start
// turns a run into JSON and reads it back before the race, so a digit lost in the text would show
// in the result. The opponent's finish is read from his car's quarter-mile timer and from the
// results tracker, and both are held against the run's finishTime. SetUp enters the online map
// first, where these races begin.
class ReplayRace : public testing::Test, protected OnlinePlayer {
 protected:
  void SetUp() override { ASSERT_TRUE(online.EnterMap()); }
  // As it comes from the server.
  void Start(const PlayerReplay& run) { online.StartRaceAgainst(*StrangersReplay::Read(run.ToJson())); }
  static float OpponentsTime() { return PlayedRace::OpponentsCar().SpeedMileStoneTimer.QuarterMileTime(); }
  static NetworkCompetitor& Opponent() {
    // Throws std::bad_cast if the other competitor isn't a network one, so a test stops instead of
    // going on with the wrong kind.
    return dynamic_cast<NetworkCompetitor&>(*CompetitorManager::Instance()->OtherCompetitor());
  }
};

TEST_F(ReplayRace, TheOpponentDrivesHisTimeToTheLastBit) {
  const PlayerReplay run = ScriptedServer::RecordRun("FordGT", 3);
  Start(run);
  PlayedRace race(game);
  ASSERT_TRUE(race.DriveToResult());
  EXPECT_EQ(OpponentsTime(), run.replayData->finishTime);
  EXPECT_EQ(RaceResultsTracker::Them->RaceTime, run.replayData->finishTime);
  EXPECT_FALSE(RaceResultsTracker::You()->IsWinner);
  EXPECT_EQ(NetworkReplayManager::Instance().RestartLoseCount, 1);
}

TEST_F(ReplayRace, ThePlayersOwnRunIsTheSameRaceForOthers) {
  // The run is driven with two consumables active, and its replay must still reach the same time.
  Player().SetConsumableExpireTime(eCarConsumables::EngineTune, 60);
  Player().SetConsumableExpireTime(eCarConsumables::Tyre, 60);
  Start(ScriptedServer::RecordRun("MiniCooperS", 0, 0.7f));
  PlayedRace race(game);
  ASSERT_TRUE(race.DriveToResult());
  ASSERT_TRUE(RaceResultsTracker::You()->IsWinner);
  const float driven = RaceResultsTracker::You()->RaceTime;
  NetworkReplayManager& bank = NetworkReplayManager::Instance();
  EXPECT_GT(bank.GetCurrentRPBank(false), 0);

  bank.EndStreakAndSendToServer();
  // The RP values are compared after the rank is up to date, since sending the streak takes some
  // steps.
  ASSERT_TRUE(game.StepUntil([&] { return bank.rankIsUpToDate(); }));
  EXPECT_EQ(Player().GetPlayerRP(), online.Server.RP);
  JsonList sent;
  // The results field is text holding a JSON list, and replay_data is JSON text again within its
  // first entry.
  sent.Read(online.Server.Calls("ziz_results").at(0).Fields.GetString("results"));
  const auto run = StrangersReplay::Read(sent.GetJsonDict(0)->GetString("replay_data"));
  ASSERT_TRUE(run);
  EXPECT_NEAR(run->replayData->finishTime, driven, 1e-5f);

  RaceController::Instance()->BackToFrontend();
  ASSERT_TRUE(race.ReachFrontend());
  Start(*run);
  race.How = Driving::Badly;
  ASSERT_TRUE(race.DriveToResult());
  // The sent finishTime may differ by up to 1e-5, but the replayed car has to match the driven
  // time exactly.
  EXPECT_EQ(OpponentsTime(), driven);
}

TEST_F(ReplayRace, InACloseFinishHeComesToTheLineOnTime) {
  const PlayerReplay run = ScriptedServer::RecordRun("FordGT", 3);
  Start(run);
  PlayedRace race(game);
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::OpponentsCar().DistanceTravelled > 380; }));
  // Begins at 380 m, about 22 m before the quarter mile at 402.3 m, so little road is left to
  // correct his arrival.
  Opponent().EnterCloseRaceMode();
  ASSERT_TRUE(race.DriveUntil([] { return OpponentsTime() > 0; }));
  EXPECT_NEAR(OpponentsTime(), run.replayData->finishTime, 0.001f);

  // His time is up, and he rolls on as he is.
  const float speed = PlayedRace::OpponentsCar().SpeedMS;
  ASSERT_TRUE(race.DriveUntil([] { return PlayedRace::OpponentsCar().DistanceTravelled > 420; }));
  EXPECT_EQ(PlayedRace::OpponentsCar().SpeedMS, speed);
  ASSERT_TRUE(race.DriveToResult());
  // The result comes from the replay's finishTime, not from the timer, which may be off by a
  // thousandth here.
  EXPECT_EQ(RaceResultsTracker::Them->RaceTime, Opponent().PlaybackReplayData->ReplayData->finishTime);
}

TEST_F(ReplayRace, ADeadHeatIsShownAsOne) {
  Start(ScriptedServer::RecordRun("FordGT", 3));
  PlayedRace race(game);
  ASSERT_TRUE(race.DriveTo(RaceStateEnum::race));
  const CarPhysics& car = PlayedRace::Car();
  const auto toGo = [&] { return RaceController::RaceDistance() - car.DistanceTravelled; };
  // With under 0.5 m to go at over 10 m/s, less than 0.05 s remains, so toGo / SpeedMS foretells
  // the player's finish closely.
  ASSERT_TRUE(race.DriveLeadingBy(0, [&] { return car.SpeedMS > 10 && toGo() < 0.5f; }));
  ASSERT_TRUE(Opponent().SlowMoMode());
  // His time is ahead of the player's by less than can be read.
  Opponent().PlaybackReplayData->ReplayData->finishTime =
      car.SpeedMileStoneTimer.CurrentTime() + toGo() / car.SpeedMS - 0.0005f;
  ASSERT_TRUE(race.DriveToResult());
  // The opponent is half a millisecond ahead, yet the player wins and both are given the same
  // time.
  EXPECT_TRUE(RaceResultsTracker::You()->IsWinner);
  EXPECT_EQ(RaceResultsTracker::Them->RaceTime, RaceResultsTracker::You()->RaceTime);
}

}  // namespace
