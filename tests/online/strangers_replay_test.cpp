/*
 * Sends recorded runs as JSON through StrangersReplay::Read and checks what comes out: the same
 * race for a good run, nothing for one that can't be raced, and tidied fields where just the card
 * is odd. Received records a run, lets the test change it and reads it back, so a case differs
 * from a good run only by its change.
 */
#include "online/replays/strangers_replay.h"

#include "online_rules.h"

namespace {

using Replays = OnlineRules;
using Change = std::function<void(PlayerInfo& card, NetworkReplayData& run)>;

std::shared_ptr<PlayerReplay> Received(const Change& change) {
  const PlayerReplay sent = ScriptedServer::RecordRun("MiniCooperS", 2);
  // sent is const, but its card and run are held by pointers, so the change still reaches what
  // ToJson writes.
  change(*sent.playerInfo, *sent.replayData);
  return StrangersReplay::Read(sent.ToJson());
}

TEST_F(Replays, AreTheRaceToTheLastBitInEveryCar) {
  for (const CarInfo* car : CarDatabase::Instance().GetAllCars())
    for (const int level : {0, 5}) {
      const PlayerReplay run = ScriptedServer::RecordRun(car->Key, level);
      const auto received = StrangersReplay::Read(run.ToJson());
      ASSERT_TRUE(received) << car->Key << level;
      // TimeOf has to give the recorded time exactly, while the finishTime that travelled in the
      // JSON may be off by 6e-6 at most.
      EXPECT_EQ(ScriptedServer::TimeOf(*received), run.replayData->finishTime) << car->Key;
      EXPECT_NEAR(received->replayData->finishTime, run.replayData->finishTime, 6e-6f) << car->Key;
    }
}

TEST_F(Replays, ThatCannotBeRacedAreRefused) {
  // Levels 0 and 5 pass in the test above, so 6 is the first one refused. The last two cases show
  // that race events must be there and in order.
  const std::pair<const char*, Change> changes[] = {
      {"no such car", [](auto& card, auto&) { card.CarDBKey = "../Cars/MiniCooperS"; }},
      {"level 6", [](auto& card, auto&) { card.CarUpgradeStatus[3].levelFitted = 6; }},
      {"tier -1", [](auto& card, auto&) { card.CarTier = static_cast<eCarTier>(-1); }},
      {"tier 6", [](auto& card, auto&) { card.CarTier = eCarTier::MAX_CAR_TIERS; }},
      {"an index that makes the team a rocket", [](auto& card, auto&) { card.PPIndex = 1000000; }},
      {"no time", [](auto&, auto& run) { run.finishTime = 0; }},
      {"all night", [](auto&, auto& run) { run.finishTime = 1e9f; }},
      {"never in gear", [](auto&, auto& run) { run.RaceReplayData.clear(); }},
      {"backwards", [](auto&, auto& run) { std::ranges::reverse(run.RaceReplayData); }}};
  for (const auto& [name, change] : changes) EXPECT_FALSE(Received(change)) << name;

  const std::string text = ScriptedServer::RecordRun("MiniCooperS", 2).ToJson();
  for (size_t length = 0; length < text.size(); ++length)
    EXPECT_FALSE(StrangersReplay::Read(text.substr(0, length))) << length;
}

TEST_F(Replays, BringNothingThatCouldLeadElsewhere) {
  const auto replay = Received([](PlayerInfo& card, auto&) {
    card.DisplayName = "Eve\n" + std::string(500, 'e');
    card.FacebookID = "1/../../me?x=";
    card.GameCenterID = "G:123";
    card.AppliedLivery = "../../Shaders/UI";
    card.AppliedColourIndex = card.RankPoints = -5;
    card.AvatarType = static_cast<eAvatarType>(77);
    card.Top10CarsDBKey = {"Nothing", "FordGT", "BMW125i"};
    card.Top10CarsPPIndex = {500, 400};
  });
  ASSERT_TRUE(replay);
  const PlayerInfo& card = *replay->playerInfo;
  // The line break goes and the rest is cut to 32 characters: the 3 of "Eve" and 29 more.
  EXPECT_EQ(card.DisplayName, "Eve" + std::string(29, 'e'));
  EXPECT_EQ(card.FacebookID + card.AppliedLivery, "");
  EXPECT_EQ(card.GameCenterID, "G:123");
  EXPECT_EQ(card.AppliedColourIndex + card.RankPoints, 0);
  EXPECT_EQ(card.AvatarType, eAvatarType::VEXA_AVATAR);
  // Names and indices stay paired: "Nothing" is no car and goes with its 500, BMW125i has no
  // index, so FordGT and 400 are left.
  EXPECT_EQ(card.Top10CarsDBKey, std::vector<std::string>{"FordGT"});
  EXPECT_EQ(card.Top10CarsPPIndex, std::vector{400});
}

}  // namespace
