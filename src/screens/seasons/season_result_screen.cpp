// A season has ended: where the player finished among his neighbours, before he gets his prizes.
#include "engine/kit/text_sprite.h"
#include "online/leaderboard_manager.h"
#include "online/network_replay_manager.h"
#include "online/season_flow_manager.h"
#include "online/seasons/season_event_metadata.h"
#include "online/seasons/season_server_database.h"
#include "profile/player_profile.h"
#include "screens/online/ranking/respect_ranking_screen.h"
#include "texts/localisation_manager.h"
#include "texts/number_format.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

// Fits the ranking screen to a closed season by overriding which leaderboard it asks for, how the
// request is made, what the titles say and where the player goes next.
class SeasonResultScreen : public RespectRankingScreen {
 public:
  ScreenKey ID() const override { return ScreenID::SeasonResult; }

  void OnDeactivate() override {
    // Undoes the HideAll() of SetupUI(); without it the bars would stay hidden on the screens that
    // follow.
    CommonUI::Instance()->ShowAll();
    RespectRankingScreen::OnDeactivate();
  }

 private:
  void StartNetworkRequest(int leaderboardId) override {
    NetworkReplayManager::Instance().Leaderboard.RequestPastTopTenLeaderboard(leaderboardId);
  }

  int GetRealLeaderboardId() const override {
    return SeasonServerDatabase::GetMostRecentCompetedSeasonStandingsLeaderboardID();
  }

  void SetupUI(int leaderboardId) override {
    CommonUI::Instance()->HideAll();
    HideRankChangeArrow();
    ButtonNext->SetText("TEXT_BUTTON_GETPRIZE", false, true);
    // The bare text keys are put up here, so this branch needs no player name, event or standing.
    if (IsDebugging()) {
      SetTitleText("TEXT_EVENT_END_CONGRATULATIONS");
      SubtitleText->Text = "TEXT_EVENT_NOW_CLOSED\nTEXT_EVENT_END_RANK";
      return;
    }
    SetTitleText(
        LocalisationManager::Format("TEXT_EVENT_END_CONGRATULATIONS", ToUpper(Player().DisplayName())));
    const SeasonEventMetadata* event = SeasonServerDatabase::GetEventForLeaderboard(leaderboardId);
    const ZizLeaderboardStanding* standing = SeasonServerDatabase::GetStandingsForLeaderboard(leaderboardId);
    // The congratulations are already in place by now; without an event or a standing only the
    // subtitle is left as it was.
    if (!event || !standing) return;
    // The event's title is itself a text key, so it is translated and put in capitals before it
    // goes into the sentence. The rank follows on a second line.
    SubtitleText->Text =
        LocalisationManager::Format("TEXT_EVENT_NOW_CLOSED",
                                    ToUpper(LocalisationManager::Translate(event->EventTitle))) +
        "\n" + LocalisationManager::Format("TEXT_EVENT_END_RANK", NumberFormat::Thousands(standing->rank));
  }

  void OnNetworkRequestFinished() override {
    PopulateEntries();
    GetLeaderboardData() ? AnimPlay() : ShowUnavailablePopUp();
  }

  // Falls back on the board of the last multiplayer season played. If that is not there either the
  // result is null, and OnNetworkRequestFinished() shows the popup instead of the animation.
  const EventLeaderboard* GetLeaderboardData() const override {
    const LeaderboardManager& boards = NetworkReplayManager::Instance().Leaderboard;
    const EventLeaderboard* board = boards.GetLeaderboard(GetLeaderboardId());
    return board ? board : boards.GetLeaderboard(SeasonFlowManager::LastPlayedMultiplayerLeaderboardID);
  }

  void OnGotoNextScreen() override { VexaScreenManager::Instance()->SwapScreen(ScreenID::SeasonPrize); }
};
COMPONENT(SeasonResultScreen)
