/*
 * Checks when the game asks the server for the season status, and whose answers it listens to. The
 * fixture catches requests in Sent, so a test decides when and how they are answered, and Heard
 * notes the first event ID whenever SeasonServerDatabase reports an update. Time passes through
 * Game.Step, 60 steps to the second.
 */
#include "online/network_status_manager.h"

#include <gtest/gtest.h>

#include "online/seasons/season_server_database.h"
#include "support/test_player.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"

namespace {

class ServerStatus : public testing::Test {
 protected:
  ServerStatus() {
    Game.Systems().Add<SceneLoadManager>();
    Game.Systems().Add<WebRequestQueueZIZ>();
    Game.Systems().Add<NetworkStatusManager>();
    WebRequest::Transport = [this](WebRequest& request) { Sent.push_back(request.shared_from_this()); };
    SeasonServerDatabase::ServerLeaderboardStatusesUpdated.Add(
        nullptr, [this] { Heard.push_back(SeasonServerDatabase::GetAllEventIDsFromServer().at(0)); });
    UserManager::Instance().ResetState();
    UserManager::Instance().loggedIn = true;
    Game.PlayersAccount().MPToken = "token";
  }
  size_t AskedAfter(int seconds) {
    Game.Step(60 * seconds);
    return Sent.size();
  }
  void Answer(int season) {
    // Signed for Server_ZIZ; the two steps after it let the answer get through before a test looks
    // at Heard.
    AnswerSigned(*Sent.back(), Format(R"({{"leaderboard_status":[{{"event_id":{0}}}]}})", season),
                 eSigningType::Server_ZIZ);
    Game.Step(2);
  }

  TestPlayer Game;
  std::vector<WebRequestPtr> Sent;
  std::vector<int> Heard;
};

TEST_F(ServerStatus, IsAskedForNowAndThen) {
  NetworkStatusManager::PollFrequency = 5;
  NetworkStatusManager::Instance().ForcePollServer();
  EXPECT_EQ(AskedAfter(2), 1u);
  EXPECT_EQ(AskedAfter(20), 1u) << "one at a time";
  Answer(1);
  // Counted from the answer, 4 seconds are short of PollFrequency's 5; 2 more make 6, and the
  // second request goes out. The 500 below doesn't end the polling either.
  EXPECT_EQ(AskedAfter(4), 1u);
  EXPECT_EQ(AskedAfter(2), 2u);
  Sent.back()->Answer(500, "");
  EXPECT_EQ(AskedAfter(7), 3u);

  // The answer comes for a player who has gone.
  Game.PlayersAccount().Username = "abcd42";
  Answer(2);
  EXPECT_EQ(Heard, std::vector{1});
  // The dropped answer also stops the polling: 20 seconds bring nothing, until LoggedInEvent
  // starts it again.
  EXPECT_EQ(AskedAfter(20), 3u);
  UserManager::LoggedInEvent();
  EXPECT_EQ(AskedAfter(2), 4u);
}

TEST_F(ServerStatus, IsOfNoInterestToEverybody) {
  const std::pair<const char*, std::function<void()>> reasons[] = {
      {"a popup", [] { PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Home/QuitApp")); }},
      {"banned", [this] { Game.PlayersAccount().IsBanned = true; }},
      {"no token", [this] { Game.PlayersAccount().MPToken.clear(); }},
      {"not logged in", [] { UserManager::Instance().loggedIn = false; }}};
  EXPECT_TRUE(NetworkStatusManager::ShouldPoll());
  for (const auto& [name, happens] : reasons) {
    happens();
    EXPECT_FALSE(NetworkStatusManager::ShouldPoll()) << name;
    // All four are put back whatever the reason was, so that each is tested alone.
    PopUpManager::Instance()->KillPopUp();
    Game.PlayersAccount().IsBanned = false;
    Game.PlayersAccount().MPToken = "token";
    UserManager::Instance().loggedIn = true;
    Game.Step();
    EXPECT_TRUE(NetworkStatusManager::ShouldPoll()) << name;
  }
}

}  // namespace
