// How the list gets its opponents from the race server. Whatever goes wrong ends in one popup: quit, or try again.
#include "net/polled_network_state.h"
#include "net/race_server.h"
#include "net/server_synchronised_time.h"
#include "net/web_request_queue_ziz.h"
#include "online/multiplayer_utils.h"
#include "online/replays/player_replay.h"
#include "online/season_flow_manager.h"
#include "online/seasons/season_server_database.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "race/race_event_info.h"
#include "screens/online/opponents/opponent_search.h"
#include "screens/online/opponents/player_list_screen.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "ui/timelines/tween.h"
#include "widgets/bars/common_ui.h"

// Clears away what an earlier try may have left in the queues before asking anew, since "try
// again" swaps this same screen in and comes back here.
void PlayerListScreen::FetchNewOpponents() {
  ServerSynchronisedTime::Instance().ForceKillPendingRequests();
  for (const char* call : {"ziz_status", OpponentSearch::kCall})
    WebRequestQueueZIZ::Instance().RemoveItems(call, true);
  OpponentCards->Reset();
  ShowStatus("TEXT_CONTACTING_MULTIPLAYER_SERVERS");
  FetchOpponentsFromServer();
}

// Runs in up to two passes. Without a valid server time it asks for that and returns;
// OnServerTimeRequestFinished then calls it again, and the second pass goes on to the match
// request.
void PlayerListScreen::FetchOpponentsFromServer() {
  ServerSynchronisedTime& serverTime = ServerSynchronisedTime::Instance();
  if (!serverTime.ServerTimeValid()) {
    // The phase is set before the request goes out, because the handler drops an answer that finds
    // another phase.
    Await(Phase::RequestingServerTime);
    if (!serverTime.RequestServerTime({this, &PlayerListScreen::OnServerTimeRequestFinished}))
      DisplayNetworkErrorDialog();
    return;
  }
  Player().UpdateConsumablesFromNetworkTime();
  if (!PolledNetworkState::IsNetworkConnected()) return DisplayNetworkErrorDialog();
  Log::AnEvent(Events::RequestMatches);
  Await(Phase::RequestingMatches);
  RaceServer::Call(OpponentSearch::kCall, OpponentSearch::Request(),
                   {this, &PlayerListScreen::OnPlayerMatchResults});
}

// Each request gets its own 20 seconds, as Enter stops the timer of the one before. A time answer
// after 15 seconds still leaves the matches a full 20.
void PlayerListScreen::Await(Phase answer) {
  constexpr float kPatience = 20;
  Enter(answer);
  StartRoutine(Tween::Play({.Delay = kPatience, .OnEnd = [this] { DisplayNetworkErrorDialog(); }}),
               "TimeOut");
}

void PlayerListScreen::OnServerTimeRequestFinished(bool success, DateTime) {
  // After the time limit the phase is Failed, so a late answer can't start a second fetch behind
  // the popup.
  if (mPhase != Phase::RequestingServerTime) return;
  success ? FetchOpponentsFromServer() : DisplayNetworkErrorDialog();
}

void PlayerListScreen::OnPlayerMatchResults(const ServerReply& reply) {
  if (mPhase != Phase::RequestingMatches) return;  // he has been told that it takes too long
  Enter(Phase::Failed);                            // until there are cards
  ShowStatus({});
  // An empty answer closes the streak without a popup, so it is told apart before the general
  // check for failure.
  if (reply.Result == ServerReply::Outcome::Empty) return Bankit();
  if (!reply) return DisplayNetworkErrorDialog();
  SeasonServerDatabase::SetLeaderboardStandings(ZizLeaderboardStandings::FromDict(reply.Body),
                                                ZizLeaderboardStatus::FromDict(reply.Body));
  // The standings are stored before the season flow is asked. If it says no, the opponents are not
  // read and the phase stays Failed, which still lets him leave.
  if (SeasonFlowManager::OnReceivedPlayerList(this)) TakeOpponents(OpponentSearch::ReadOpponents(reply.Body));
}

void PlayerListScreen::TakeOpponents(std::vector<Opponent> opponents) {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  // A quick race event uses just the first opponent and adds nothing to the streak. An empty list
  // falls through to the error below.
  if (event && event->IsOnlineQuickRaceEvent() && !opponents.empty())
    return MultiplayerUtils::ZaduVadOvuza(*opponents.front()->PlayerReplay);
  // Checked before anything is added, so too short a list never leaves the streak partly filled.
  if (opponents.size() < StreakManager::RacesPerLeague) return DisplayNetworkErrorDialog();
  for (Opponent& opponent : opponents) StreakManager::AddOpponent(std::move(opponent));
  // Needs the streak's opponents in place, and has to come before the cards, which are given
  // MysteryRacer.
  OpponentSearch::UpdateMysteryRacer();
  CreateOpponentCards();
}

// He keeps his league: its screen gives it back to him.
void PlayerListScreen::DisplayNetworkErrorDialog() {
  // Also stops the running time limit and makes both answer handlers ignore what still arrives.
  Enter(Phase::Failed);
  ShowStatus({});
  CommonUI::Instance()->NavBar()->EnableAllButtonOperability();
  Player().Online().KickedOutOfLeague = StreakManager::CurrentLeague();

  PopUp popUp = PopUp::Named("Opponents/NetworkError");
  if (MultiplayerUtils::IsServerUnavailable()) popUp.BodyText = "TEXT_MULTIPLAYER_UNAVAILABLE";
  popUp.CancelAction = {this, &PlayerListScreen::OnQuitAfterError};
  popUp.ConfirmAction = {this, [] { VexaScreenManager::Instance()->SwapScreen(ScreenID::PlayerList); }};
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

// Bankit doesn't touch KickedOutOfLeague, so the league noted by the dialog survives; confirming
// DontLeaveMe sets it to 0 instead.
void PlayerListScreen::OnQuitAfterError() {
  Bankit();
  VexaScreenManager::Instance()->PopToScreen(ScreenID::Workshop);
}
