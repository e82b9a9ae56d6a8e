#include "support/played_online.h"

#include "data/events/race_event_database.h"
#include "data/kill_switch_database.h"
#include "guidance/objectives/objective_chain.h"
#include "online/multiplayer_utils.h"
#include "online/network_status_manager.h"
#include "online/seasons/season_flow_manager.h"
#include "online/seasons/season_server_database.h"
#include "online/streak_manager.h"
#include "online/user_manager.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "screens/map/pane/go_race_button.h"
#include "support/played_garage.h"
#include "support/played_map.h"
#include "support/played_objectives.h"

static void ExplainEverything(PlayerProfile& player) {
  for (const ObjectiveRule& rule : ObjectiveChain::Rules())
    if (rule.Number >= ObjectiveEnum::UnlockMultiplayer && rule.Number <= ObjectiveEnum::WinMultiplayerRace)
      player.ObjectivesCompleted.push_back(rule.UID);
  for (bool* hasSeen : {&player.MultiplayerTutorial_SuccessfullyCompletedStreak,
                        &player.MultiplayerTutorial_VersusRaceTeamCompleted,
                        &player.MultiplayerTutorial_ConsumablesTimeRaceTeamCompleted,
                        &player.MultiplayerTutorial_FirstSinglePrizeCompleted,
                        &player.MultiplayerTutorial_MysteryRacerPopupShown,
                        &player.MultiplayerTutorial_MysteryRacerUseItOrLoseItShown,
                        &player.MultiplayerTutorial_PayForBetterLeagueSilver,
                        &player.MultiplayerTutorial_PayForBetterLeagueGold,
                        &player.MultiplayerTutorial_FirstPrizeCompleted,
                        &player.MultiplayerTutorial_CardsButNoCarPartCompleted,
                        &player.MultiplayerTutorial_LostWinStreakCompleted,
                        &player.MultiplayerTutorial_MapRaceTeamCompleted,
                        &player.MultiplayerTutorial_FirstCarPartCompleted,
                        &player.MultiplayerTutorial_PrizeScreenCompleted,
                        &player.MultiplayerTutorial_BloggerRPInfoCompleted,
                        &player.MultiplayerTutorial_RespectBubbleDisplayed,
                        &player.MultiplayerTutorial_HasSeenRespectScreen,
                        &player.MultiplayerTutorial_HasSeenHireTeamTooltip,
                        &player.MultiplayerTutorial_HasSeenRestartRaceTooltip,
                        &player.MultiplayerTutorial_HasSeenRPBonusPopup})
    *hasSeen = true;
  player.MultiplayerTutorial_IntroduceSilver = player.MultiplayerTutorial_IntroduceGold = 10;
}

PlayedOnline::PlayedOnline(PlayedGame& game) : mGame(game) {
  KillSwitchDatabase::SwitchedOnForTests.insert(KillSwitchDatabase::KS_MULTIPLAYER);
}

Computer& PlayedOnline::StoreNewcomer(Computer& computer, const std::function<void(PlayerProfile&)>& change) {
  return PlayedMap::StorePlayer(computer, eCarTier::TIER_2, [&](PlayerProfile& player) {
    PlayedObjectives::SkipIntroductions(player);
    player.AddCash(20000);
    player.AddGold(50);
    if (change) change(player);
  });
}

Computer& PlayedOnline::StorePlayer(Computer& computer, const std::function<void(PlayerProfile&)>& change) {
  return StoreNewcomer(computer, [&](PlayerProfile& player) {
    ExplainEverything(player);
    player.OnlineRacesWon = 9;
    player.OnlineRacesLost = 3;
    player.SeasonLastPlayedEventID = 1;
    player.SeasonLastPlayedLeaderboardID = ScriptedServer::kFirstLeaderboard;
    player.SeasonFirstTimeInCurrent = false;
    if (change) change(player);
  });
}

bool PlayedOnline::LogIn() {
  if (!PlayedGarage(mGame).Enter() || !mGame.StepUntil([] { return UserManager::Instance().loggedIn; }))
    return false;
  return mGame.StepUntil([&] { return !Server.Calls("ziz_status").empty(); });
}

bool PlayedOnline::EnterWorkshop() {
  if (PlayedGame::CurrentScreen() != ScreenID::Workshop && !LogIn()) return false;
  if (MultiplayerUtils::GarageInMultiplayerMode) return true;
  mGame.Tap("ModeSwitchButtons");
  mGame.Wait(1);
  return MultiplayerUtils::GarageInMultiplayerMode;
}

bool PlayedOnline::EnterMap() {
  return EnterWorkshop() && PlayedMap(mGame).Enter() &&
         CareerModeMapScreen::mapPaneSelected() == CareerModeMapScreen::kOnlinePanel;
}

bool PlayedOnline::PressRace() {
  PlayedMap(mGame).Tap(*PlayedMap::Pane()->RaceButton->Owner());
  return !PlayedMap::Screen();
}

bool PlayedOnline::PressPin(CustomType pin) {
  const Ref shown = PlayedMap::Screen()->EventSelect->GetPinFor(pin);
  if (!shown || !shown->Owner()->IsActive()) return false;
  PlayedMap(mGame).Tap(*shown->Owner());
  return !PlayedMap::Screen();
}

void PlayedOnline::AskForSeasons() {
  NetworkStatusManager::Instance().ForcePollServer();
  mGame.Wait(1.5f);
}

void PlayedOnline::StartRaceAgainst(const PlayerReplay& replay) {
  const RaceEventGroup& events = *RaceEventDatabase::Instance().EventData()->ZaduVadOvuzaEvents.FirstGroup();
  RaceEventInfo::Instance().PopulateFromRaceEvent(events.RaceEvents.front());
  SeasonFlowManager::LastPlayedMultiplayerLeaderboardID =
      SeasonServerDatabase::GetMostRecentActiveSeasonLeaderboardID();
  StreakManager::LastOpponentRaced = std::make_shared<OpponentInfo>();
  StreakManager::LastOpponentRaced->PlayerReplay = std::make_shared<PlayerReplay>(replay);
  MultiplayerUtils::ZaduVadOvuza(replay);
}
