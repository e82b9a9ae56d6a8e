/*
 * Asks whether online racing is unlocked, being played and reachable, and which tier and rank
 * title apply. Each test sets the state that the answer is derived from, such as the profile, the
 * stack of screens, the configuration text or the queue's last HTTP status. The status is written
 * straight into the queue, so no request is needed.
 */
#include "online/multiplayer_utils.h"

#include <gtest/gtest.h>

#include "data/multiplayer_database.h"
#include "engine/object/template.h"
#include "net/web_request_queue_ziz.h"
#include "online/spare/rank_name_manager.h"
#include "support/test_player.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

TEST(OnlineRaces, AreSwitchedOff) {
  TestPlayer game;
  game.Player().ObjectivesCompleted = {11001};
  EXPECT_TRUE(MultiplayerUtils::IsMultiplayerUnlocked());
  EXPECT_FALSE(MultiplayerUtils::IsMultiplayerObjectiveEnabled());
  EXPECT_FALSE(MultiplayerUtils::IsPlayingMultiplayer());
}

TEST(OnlineRaces, AreOnWhileOneOfTheirScreensIsOpen) {
  TestPlayer game;
  BuildTemplate("UI");
  VexaScreenManager& screens = *VexaScreenManager::Instance();
  screens.PushScreen(ScreenID::CarSelect);
  EXPECT_FALSE(MultiplayerUtils::IsPlayingMultiplayer());
  // CarSelect ends up on top again, as when the answer was false, so the League screen beneath it
  // must be what counts.
  screens.PushScreen(ScreenID::League);
  screens.PushScreen(ScreenID::CarSelect);
  EXPECT_TRUE(MultiplayerUtils::IsPlayingMultiplayer());
}

TEST(OnlineRaces, OpenWithATier) {
  MultiplayerDatabase& database = MultiplayerDatabase::Instance();
  // Tiers are numbered from 1; a 0 is read as TIER_1 too.
  for (const auto& [number, tier] :
       {std::pair(0, eCarTier::TIER_1), {1, eCarTier::TIER_1}, {3, eCarTier::TIER_3}}) {
    database.ProcessEventAssetDataString(Format(R"({{ "TierToUnlockMultiplayer": {0} }})", number));
    EXPECT_EQ(database.Configuration.UnlockTier(), tier);
  }
}

TEST(OnlineRaces, KnowWhetherTheServerIsThere) {
  TestPlayer game;
  EXPECT_FALSE(MultiplayerUtils::IsServerUnavailable());
  auto* queue = game.Systems().Add<WebRequestQueueZIZ>();
  // A 400 or 406 still comes from a server that is there, whereas 401 counts as unavailable just
  // as 503 does.
  for (const auto& [status, unavailable] :
       {std::pair(200, false), {400, false}, {401, true}, {406, false}, {503, true}}) {
    queue->LastStatus = status;
    EXPECT_EQ(MultiplayerUtils::IsServerUnavailable(), unavailable) << status;
  }
}

TEST(OnlineRaces, GiveEachRankATitle) {
  for (const auto& [rank, title] : {std::pair(-1, "Burner of Rubber"),
                                    {0, "Burner of Rubber"},
                                    {46, "Grease Monkey"},
                                    {100, "Fender Bender"}})
    EXPECT_STREQ(RankNameManager::GetRankName(rank), title) << rank;
}

}  // namespace
