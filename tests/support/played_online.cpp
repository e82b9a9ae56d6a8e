/*
 * Brings a player with online play switched on from a stored career to the online workshop, the
 * map's online panel, or straight into a race against a given replay. The stored players build on
 * each other: PlayedMap picks the career, StoreNewcomer adds money, and StorePlayer adds an online
 * past. In the running game each step includes those before it, as EnterMap calls EnterWorkshop,
 * which logs in unless the workshop is already up. Taps on the map go through PlayedMap.
 */
#include "support/played_online.h"

#include "data/kill_switch_database.h"
#include "guidance/objective_chain.h"
#include "handover/online.h"
#include "net/user_manager.h"
#include "online/multiplayer_utils.h"
#include "online/network_status_manager.h"
#include "online/season_flow_manager.h"
#include "online/seasons/season_server_database.h"
#include "online/streak_manager.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "screens/map/pane/go_race_button.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "support/played_objectives.h"
#include "ui/stack/screens/garage_screens.h"

// Fills in just the range of objectives that PlayedObjectives::StartAt leaves out. StorePlayer
// runs it after SkipIntroductions, which clears the list first, so none is entered twice and none
// is lost.
static void ExplainEverything(PlayerProfile& player) {
  for (const ObjectiveRule& rule : ObjectiveChain::Rules())
    if (rule.Number >= ObjectiveEnum::UnlockMultiplayer && rule.Number <= ObjectiveEnum::WinMultiplayerRace)
      player.ObjectivesCompleted.push_back(rule.UID);
  for (bool* hasSeen : {&player.Seen().MultiplayerTutorial_SuccessfullyCompletedStreak,
                        &player.Seen().MultiplayerTutorial_VersusRaceTeamCompleted,
                        &player.Seen().MultiplayerTutorial_ConsumablesTimeRaceTeamCompleted,
                        &player.Seen().MultiplayerTutorial_FirstSinglePrizeCompleted,
                        &player.Seen().MultiplayerTutorial_MysteryRacerPopupShown,
                        &player.Seen().MultiplayerTutorial_MysteryRacerUseItOrLoseItShown,
                        &player.Seen().MultiplayerTutorial_PayForBetterLeagueSilver,
                        &player.Seen().MultiplayerTutorial_PayForBetterLeagueGold,
                        &player.Seen().MultiplayerTutorial_FirstPrizeCompleted,
                        &player.Seen().MultiplayerTutorial_CardsButNoCarPartCompleted,
                        &player.Seen().MultiplayerTutorial_LostWinStreakCompleted,
                        &player.Seen().MultiplayerTutorial_MapRaceTeamCompleted,
                        &player.Seen().MultiplayerTutorial_FirstCarPartCompleted,
                        &player.Seen().MultiplayerTutorial_PrizeScreenCompleted,
                        &player.Seen().MultiplayerTutorial_BloggerRPInfoCompleted,
                        &player.Seen().MultiplayerTutorial_RespectBubbleDisplayed,
                        &player.Seen().MultiplayerTutorial_HasSeenRespectScreen,
                        &player.Seen().MultiplayerTutorial_HasSeenHireTeamTooltip,
                        &player.Seen().MultiplayerTutorial_HasSeenRestartRaceTooltip,
                        &player.Seen().MultiplayerTutorial_HasSeenRPBonusPopup})
    *hasSeen = true;
  player.Seen().MultiplayerTutorial_IntroduceSilver = player.Seen().MultiplayerTutorial_IntroduceGold = 10;
}

PlayedOnline::PlayedOnline(PlayedGame& game) : mGame(game) {
  // The set is shared by the whole process, and nothing here takes the entry out again.
  KillSwitchDatabase::SwitchedOnForTests.insert(KillSwitchDatabase::KS_MULTIPLAYER);
}

Computer& PlayedOnline::StoreNewcomer(Computer& computer, const std::function<void(PlayerProfile&)>& change) {
  return PlayedMap::StorePlayer(computer, eCarTier::TIER_2, [&](PlayerProfile& player) {
    // This clears the completed objectives, so it has to come before the caller's change, which
    // may add some of its own.
    PlayedObjectives::SkipIntroductions(player);
    player.AddCash(20000);
    player.AddGold(50);
    if (change) change(player);
  });
}

Computer& PlayedOnline::StorePlayer(Computer& computer, const std::function<void(PlayerProfile&)>& change) {
  return StoreNewcomer(computer, [&](PlayerProfile& player) {
    // This runs as the newcomer's change, after his introductions and money. The caller's own
    // change comes last and can overrule all of it, the race counts below included.
    ExplainEverything(player);
    player.Online().OnlineRacesWon = 9;
    player.Online().OnlineRacesLost = 3;
    // The last event, its leaderboard and the flag below belong together: he has already raced in
    // a season, and on a leaderboard that the scripted server knows.
    player.Online().SeasonLastPlayedEventID = 1;
    player.Online().SeasonLastPlayedLeaderboardID = ScriptedServer::kFirstLeaderboard;
    player.Online().SeasonFirstTimeInCurrent = false;
    if (change) change(player);
  });
}

bool PlayedOnline::LogIn() {
  if (!PlayedGarage(mGame).Enter() || !mGame.StepUntil([] { return UserManager::Instance().loggedIn; }))
    return false;
  // Being logged in is not enough. The seasons come with the status call, so the server must have
  // been asked for it at least once.
  return mGame.StepUntil([&] { return !Server.Calls("ziz_status").empty(); });
}

bool PlayedOnline::EnterWorkshop() {
  if (PlayedGame::CurrentScreen() != ScreenID::Workshop && !LogIn()) return false;
  // The garage is in the right mode already, so the switch is left alone.
  if (Handover::GarageInMultiplayerMode) return true;
  mGame.Tap("ModeSwitchButtons");
  mGame.Wait(1);
  return Handover::GarageInMultiplayerMode;
}

// The map has to open on the online panel by itself; nothing here turns to it. That is why the
// garage's mode is settled before the map is entered.
bool PlayedOnline::EnterMap() {
  return EnterWorkshop() && PlayedMap(mGame).Enter() &&
         CareerModeMapScreen::mapPaneSelected() == CareerModeMapScreen::kOnlinePanel;
}

bool PlayedOnline::PressRace() {
  PlayedMap(mGame).Tap(*PlayedMap::Pane()->RaceButton->Owner());
  // The map must be gone by the end of the half second that Tap waits. Unlike
  // PlayedMap::PressRace, this doesn't wait for an animation.
  return !PlayedMap::Screen();
}

bool PlayedOnline::PressPin(CustomType pin) {
  const Ref shown = PlayedMap::Screen()->EventSelect->GetPinFor(pin);
  // A pin can exist without being shown, and a tap at its place would then hit whatever lies
  // there.
  if (!shown || !shown->Owner()->IsActive()) return false;
  PlayedMap(mGame).Tap(*shown->Owner());
  return !PlayedMap::Screen();
}

void PlayedOnline::AskForSeasons() {
  NetworkStatusManager::Instance().ForcePollServer();
  // Gives the answer time to arrive and be taken in before the test goes on.
  mGame.Wait(1.5f);
}

void PlayedOnline::StartRaceAgainst(const PlayerReplay& replay) {
  // Everything the race reads is put in place before the last line starts it: the event, the
  // leaderboard it counts for, and the opponent.
  const RaceEventGroup& events = *RaceEventDatabase::Instance().EventData()->ZaduVadOvuzaEvents.FirstGroup();
  RaceEventInfo::Instance().PopulateFromRaceEvent(events.RaceEvents.front());
  SeasonFlowManager::LastPlayedMultiplayerLeaderboardID =
      SeasonServerDatabase::GetMostRecentActiveSeasonLeaderboardID();
  StreakManager::LastOpponentRaced = std::make_shared<OpponentInfo>();
  // The opponent gets a copy of his own, so what the streak remembers doesn't hang on the caller's
  // replay.
  StreakManager::LastOpponentRaced->PlayerReplay = std::make_shared<PlayerReplay>(replay);
  MultiplayerUtils::ZaduVadOvuza(replay);
}
