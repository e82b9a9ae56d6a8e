/*
 * Decides what happens to a player when the season changes under him. The screens' calls meet in
 * RunSeasonEndedFlowLogic, which compares the server's seasons and standings with the season
 * stored in his profile, and then lets him go on, shows a pop-up, leads him to his results or
 * closes online play. Two marks are kept: the leaderboard of his present opponents, for the checks
 * around a race, and the last one he played, in the profile. The pop-ups carry the next step as
 * their confirm action, so the flow continues from there.
 */
#include "online/seasons/season_flow_manager.h"

#include "core/wait_clock.h"
#include "handover/guidance.h"
#include "handover/online.h"
#include "online/seasons/season_prize_system_manager.h"
#include "online/seasons/season_server_database.h"
#include "online/seasons/season_utilities.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

using Server = SeasonServerDatabase;

bool IsOn(ScreenKey screen) {
  return VexaScreenManager::Instance()->CurrentScreen() == screen;
}

bool ArePrizesWaiting() {
  return SeasonPrizeSystemManager::Instance().GetNumPrizesToAward() > 0;
}

void Show(const char* name, void (*confirmAction)()) {
  PopUp popUp = PopUp::Named(name);
  popUp.ConfirmAction = confirmAction;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

}  // namespace

// ---- What screens tell

bool SeasonFlowManager::OnReceivedPlayerList(Component* routineHost) {
  // Has to run before the flags are set below. It compares the standings with the season last
  // played, and once the profile named the new season, the change would go unnoticed.
  const bool mayGoOn = RunSeasonEndedFlowLogic(routineHost);
  EndOfRaceSeasonChangeTriggered = false;
  // The -1 makes CanContinuePlayingMultiplayer false until a list is accepted, unless season
  // changes are switched off.
  LastPlayedMultiplayerLeaderboardID = mayGoOn ? Server::GetMostRecentActiveSeasonLeaderboardID() : -1;
  if (mayGoOn) SetSeasonLastPlayedFlags();
  return mayGoOn;
}

void SeasonFlowManager::SetSeasonLastPlayedFlags() {
  const std::pair now(Server::GetMostRecentActiveSeasonEventID(),
                      Server::GetMostRecentActiveSeasonLeaderboardID());
  PlayerProfile& player = Player();
  // Both IDs are stored or neither, so the profile keeps its last complete pair while the server
  // has no active season.
  if (now.first == -1 || now.second == -1) return;
  std::tie(player.Online().SeasonLastPlayedEventID, player.Online().SeasonLastPlayedLeaderboardID) = now;
}

void SeasonFlowManager::OnRespectRankingResults(int leaderboardIDReceived) {
  if (MultiplayerUtils::ForceNoSeasonsChange) return;
  // A match leaves the flag as it was, so a change that was noticed earlier isn't forgotten here.
  if (leaderboardIDReceived == -1 || leaderboardIDReceived != LastPlayedMultiplayerLeaderboardID)
    EndOfRaceSeasonChangeTriggered = true;
}

bool SeasonFlowManager::CanContinuePlayingMultiplayer() {
  // The test against -1 matters: the server's ID can be -1 too, and two missing seasons would
  // otherwise count as the same one.
  return MultiplayerUtils::ForceNoSeasonsChange ||
         (LastPlayedMultiplayerLeaderboardID != -1 &&
          LastPlayedMultiplayerLeaderboardID == Server::GetMostRecentActiveSeasonLeaderboardID());
}

// ---- The end of a season

bool SeasonFlowManager::HasSeasonChanged() {
  if (MultiplayerUtils::ForceNoSeasonsChange || !Server::DoWeHaveStatusAndStandings()) return false;
  // Old standings can't show which season ended, so only the absence of a running one counts as a
  // change.
  if (!Server::AreStandingsUpToDate()) return !Server::IsAnySeasonActive();
  const int latestResults = Server::GetMostRecentSeasonStandingsLeaderboardID();
  // Results for the season he last played, or a later one, mean that it is over. With 7 last
  // played, standings of 7 give true and standings of 6 give false.
  return latestResults != -1 && latestResults >= Player().Online().SeasonLastPlayedLeaderboardID;
}

bool SeasonFlowManager::RunSeasonEndedFlowLogic(Component* routineHost) {
  // Until that objective is complete, and during the cutscene, nothing may interrupt him, so the
  // answer is yes before any season is looked at.
  if (!Ask::IsObjectiveComplete(ObjectiveEnum::ExplainLiveryUnlock) ||
      IsOn(ScreenID::WorkshopFeatureLiveryCutscene))
    return true;
  // Comes before the ForceNoSeasonsChange test, so out-of-date data closes online play even when
  // season changes are switched off.
  if (SeasonUtilities::IsDataOutOfDate()) {
    OnDataOutOfDate();
    return false;
  }
  if (MultiplayerUtils::ForceNoSeasonsChange) return true;
  // Asked before HasSeasonChanged, so OnNewSeason runs only while a season is active.
  if (!Server::IsAnySeasonActive()) return OnBetweenSeasons();
  if (HasSeasonChanged()) return OnNewSeason();
  OfferForgottenPrizes(routineHost);
  return true;
}

bool SeasonFlowManager::OnNewSeason() {
  // Someone who competed and has prizes waiting hears of the results first, and the rest follows
  // when he dismisses that. On the player list without prizes he is told that the season has
  // ended. In the other cases the step after the dialog is taken at once.
  const bool hasCompeted = Server::GetMostRecentCompetedSeasonStandingsLeaderboardID() != -1;
  if (hasCompeted && ArePrizesWaiting())
    SeasonUtilities::ShowChangeOfSeason("Seasons/ResultsAreIn",
                                        Server::GetMostRecentActiveSeasonLeaderboardID(),
                                        &OnDismissSeasonEndedDialog);
  else if (hasCompeted && IsOn(ScreenID::PlayerList))
    KickOutOfMultiplayer(MultiplayerKickReason::SeasonEnded);
  else
    OnDismissSeasonEndedDialog();
  return !hasCompeted;
}

bool SeasonFlowManager::OnBetweenSeasons() {
  if (HasSeasonChanged()) {
    // In the workshop he is left in peace, though the answer is still no.
    if (!IsOn(ScreenID::Workshop)) KickOutOfMultiplayer(MultiplayerKickReason::SeasonEnded);
    return false;
  }
  // Without a change to report, the player list is the one screen he has to leave, as there is no
  // season to find opponents in.
  if (!IsOn(ScreenID::PlayerList)) return true;
  if (Server::AreStandingsUpToDate())
    KickOutOfMultiplayer(MultiplayerKickReason::SeasonEnded);
  else
    Show("Seasons/InvalidState", &KickOutOfMultiplayerInternal);
  return false;
}

// In the workshop, where he comes all the time, he is told once a day.
void SeasonFlowManager::OnDataOutOfDate() {
  const DateTime now = WaitClock::Now();
  // The day's pause holds only in the workshop, but a showing on any screen starts it: told on the
  // map at 10:00, he hears nothing in the workshop until 10:00 the next day. Online play is closed
  // either way, only without the pop-up.
  if (IsOn(ScreenID::Workshop) && now < sLastShownDataOutOfDateTime.AddDays(1))
    return KickOutOfMultiplayerInternal();
  SeasonUtilities::ShowDataOutOfDatePopUp(&KickOutOfMultiplayerInternal);
  sLastShownDataOutOfDateTime = now;
}

void SeasonFlowManager::OnDismissSeasonEndedDialog() {
  // Prizes come before everything else, whatever the screen. Without them, a screen that is
  // neither the career map nor the player list stays as it is.
  if (ArePrizesWaiting())
    Show("Seasons/PrizeGiving", &ShowSeasonResultScreen);
  else if (IsOn(ScreenID::CareerModeMap))
    IntroduceNewSeasonFlow();
  else if (IsOn(ScreenID::PlayerList))
    KickOutOfMultiplayerInternal();
}

void SeasonFlowManager::IntroduceNewSeasonFlow() {
  VexaScreenManager::Instance()->PushScreen(ScreenID::SeasonRPChange);
  VexaScreenManager::Instance()->UpdateImmediately();
}

void SeasonFlowManager::ShowSeasonResultScreen() {
  Handover::FrontendWanted();
  const Ref screens = VexaScreenManager::Instance();
  // The result screen is to lie directly on the workshop. If there is no workshop on the stack,
  // one is put on top of Home; if there is, whatever lies above it is taken off.
  if (!screens->IsScreenOnStack(ScreenID::Workshop)) {
    screens->PopToScreen(ScreenID::Home);
    screens->PushScreen(ScreenID::Workshop);
  }
  screens->PopToScreen(ScreenID::Workshop);
  screens->PushScreen(ScreenID::SeasonResult);
  screens->UpdateImmediately();
}

// He has begun the new season without them.
void SeasonFlowManager::OfferForgottenPrizes(Component* routineHost) {
  const PlayerProfile* player = PlayerProfile::Active();
  // Offered only when the last prize check is older than the season last played: checked at 6 and
  // played 7, he is asked; checked at 7, he isn't. The host may be null, and then there is nothing
  // to run the routine on.
  if (routineHost && player && IsOn(ScreenID::Workshop) && ArePrizesWaiting() &&
      player->Online().SeasonLastPlayedLeaderboardID != -1 &&
      player->Online().SeasonLastPrizeCheckLeaderboardID < player->Online().SeasonLastPlayedLeaderboardID)
    routineHost->StartRoutine(DoBackupPrizeGive());
}

Routine SeasonFlowManager::DoBackupPrizeGive() {
  // Waits at least one frame, and then until no pop-up is showing, so the prize screen doesn't
  // arrive in the middle of one.
  do co_await NextFrame();
  while (PopUpManager::Instance()->isShowingPopUp());
  VexaScreenManager::Instance()->PushScreen(ScreenID::SeasonPrize);
}

// ---- The way out

void SeasonFlowManager::KickOutOfMultiplayer(MultiplayerKickReason reason) {
  // Both pop-ups are handed the same way out; online play isn't closed here but when they call it.
  if (reason == MultiplayerKickReason::SeasonEnded)
    SeasonUtilities::ShowSeasonEndedPopUp(&KickOutOfMultiplayerInternal);
  else
    SeasonUtilities::ShowMultiplayerUnavailablePopup(&KickOutOfMultiplayerInternal);
}

void SeasonFlowManager::KickOutOfMultiplayerInternal() {
  // Cleared first, so the flag is already off when OnlinePlayClosed runs.
  Handover::GarageInMultiplayerMode = false;
  Handover::OnlinePlayClosed();
}
