/*
 * Takes replays through their two forms and back: the packed text with bars, and the JSON that
 * carries this text as "D" next to further keys for the player's card. NetworkReplayCompress reads
 * the packed part and reports through a flag whether it is valid. PlayerReplay::CreateFromJson
 * gives nothing if "D" is missing or a key is of the wrong kind.
 */
#include "online/replays/player_replay.h"

#include <gmock/gmock.h>

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "online/replays/network_replay_compress.h"

namespace {

constexpr const char* kPacked = "Q|M|AgEABQMEAgU=|11.234|123.5|CarX|m|G|gAoAGYAe|g|R|AQAABAB4BQEs|r";

PlayerReplay Unpacked(const std::string& text = kPacked, bool expected = true) {
  // Starts as the wrong answer, so the test fails if CreateReplayFromString leaves the flag
  // untouched.
  bool isValid = !expected;
  PlayerReplay replay = NetworkReplayCompress::CreateReplayFromString(text, isValid);
  EXPECT_EQ(isValid, expected) << text;
  return replay;
}

TEST(PlayerReplay, IsPackedAsServersKeepIt) {
  const PlayerReplay replay = Unpacked();
  const PlayerInfo& card = *replay.playerInfo;
  EXPECT_EQ(card.CarUpgradeStatus[static_cast<size_t>(eUpgradeType::TURBO)].levelFitted, 2);
  EXPECT_EQ(card.CarUpgradeStatus[static_cast<size_t>(eUpgradeType::TYRES)].levelFitted, 5);
  EXPECT_THAT(
      (std::array{card.ConsumableEngine, card.ConsumableN2O, card.ConsumableTyre, card.ConsumablePRAgent}),
      testing::ElementsAre(1, 0, 1, 0));
  EXPECT_EQ(replay.replayData->finishTime, 11.234f);
  EXPECT_EQ(replay.replayData->GridReplayData.at(2), (ReplayEvent{.Throttle = true, .FrameIndex = 30}));
  EXPECT_EQ(replay.replayData->RaceReplayData.at(2),
            (ReplayEvent{.GearUp = true, .NitrousDown = true, .Throttle = true, .FrameIndex = 300}));
  EXPECT_EQ(NetworkReplayCompress::CreateStringFromReplayData(replay), kPacked);

  // Empty event lists after G and R are valid, and so is a time with blanks, a plus sign and an
  // exponent.
  Unpacked("Q|M|AgEABQMEAgU=| +1.1e1 |1|CarX|m|G||g|R||r");
  // In turn: nothing at all, no closing mark, a shorter first block, a time that is no number, no
  // car, grid events cut off, and race events that can't be read.
  for (const char* broken :
       {"", "Q|M|AgEABQMEAgU=|11|1|CarX|m|G||g|R|", "Q|M|AgEABQMEAg==|11|1|CarX|m|G||g|R||r",
        "Q|M|AgEABQMEAgU=|nan|1|CarX|m|G||g|R||r", "Q|M|AgEABQMEAgU=|11|1||m|G||g|R||r",
        "Q|M|AgEABQMEAgU=|11|1|CarX|m|G|gAoA|g|R||r", "Q|M|AgEABQMEAgU=|11|1|CarX|m|G||g|R|?|r"})
    Unpacked(broken, false);
}

TEST(PlayerReplay, TravelsAsJsonWithItsCard) {
  PlayerReplay sent = Unpacked();
  sent.playerInfo->DisplayName = "Nell";
  sent.playerInfo->CarColour = {1, 0, 0, 0};
  sent.playerInfo->Top10CarsPPIndex = {310, 200};
  sent.playerInfo->ConsumableTyre = 0;
  sent.replayData->replayVersion = "2.1";
  const auto read = PlayerReplay::CreateFromJson(sent.ToJson());
  ASSERT_TRUE(read);
  // A was sent as 0 and comes back as 1, so the expected JSON needs it changed first.
  sent.playerInfo->CarColour.A = 1;
  EXPECT_EQ(read->ToJson(), sent.ToJson());
  EXPECT_EQ(read->playerInfo->ToString(), "Nell:CarX:0");

  OpponentInfo opponent;
  opponent.PlayerReplay = read;
  const std::string hash = opponent.GetHash();
  read->playerInfo->DisplayName = "Dex";
  EXPECT_EQ(opponent.GetHash(), hash);
}

TEST(PlayerReplay, IsReadWithCare) {
  const LogCapture log;
  const auto with = [](const std::string& keys, const std::string& car = "CarX") {
    return PlayerReplay::CreateFromJson(R"({"D":"Q|M|AgEABQMEAgU=|11|1|)" + car + R"(|m|G||g|R||r",)" + keys +
                                        "}");
  };
  // The same packed block gives 1 for the engine in the first test; the separate key overrules it.
  EXPECT_EQ(with(R"("ce":0)")->playerInfo->ConsumableEngine, 0);  // the card's word counts
  EXPECT_EQ(with(R"("ce":0)")->replayData->replayVersion, "1.0");
  EXPECT_EQ(with(R"("al":"Tier2")")->playerInfo->AppliedLivery, "");
  EXPECT_EQ(with(R"("al":"Tier2")", "CarXBoss")->playerInfo->AppliedLivery, "Tier2");
  // One key of the wrong kind is enough to refuse the whole replay.
  EXPECT_FALSE(with(R"("op":"many")"));
  EXPECT_FALSE(PlayerReplay::CreateFromJson("[1]"));
  EXPECT_FALSE(PlayerReplay::CreateFromJson(R"({"V":"1.0"})"));
  // The number after the four letters counts only if digits run to the end: 12X gives 0, not 12.
  for (const auto& [name, id] : {std::pair{"abcd12345", 12345}, {"abcd", 0}, {"abcdXY", 0}, {"abcd12X", 0}})
    EXPECT_EQ(with(Format(R"("un":"{0}")", name))->playerInfo->VexaUserID(), id) << name;
}

}  // namespace
