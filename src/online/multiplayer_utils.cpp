/*
 * Tells whether online races are open to the player, whether the server can be reached and whether
 * he is in them now, from the profile, the kill switch, the last web status and the screen stack.
 * Being unlocked is simply having one completed objective, which the toggle for testing can add or
 * erase. KickFromMultiplayerIfNecessary sends the player out when the connection or the season is
 * gone. SetUpReplayData puts the opponent's car into RaceEventInfo, and ZaduVadOvuza then asks for
 * the race.
 */
#include "online/multiplayer_utils.h"

#include <algorithm>

#include "career/race_event_query.h"
#include "data/kill_switch_database.h"
#include "data/multiplayer_database.h"
#include "engine/base/lists.h"
#include "handover/game_systems.h"
#include "handover/guidance.h"
#include "handover/online.h"
#include "handover/race.h"
#include "net/web_request_queue_ziz.h"
#include "online/replays/player_replay.h"
#include "online/replays/strangers_replay.h"
#include "online/season_flow_manager.h"
#include "online/seasons/season_countdown_manager.h"
#include "online/seasons/season_server_database.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_seen.h"
#include "race/race_event_info.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_screen_manager.h"

AT_START {
  Ask::IsPlayingMultiplayer.AnswerWith(&MultiplayerUtils::IsPlayingMultiplayer);
}

static constexpr int kUnlockMultiplayer = 11001;  // the objective

bool MultiplayerUtils::IsMultiplayerUnlocked() {
  return IsAmong(kUnlockMultiplayer, Player().ObjectivesCompleted);
}

bool MultiplayerUtils::IsMultiplayerObjectiveEnabled() {
  // The kill switch comes first, so it shuts out even players who have unlocked online races.
  if (KillSwitchDatabase::Instance().IsSwitchedOffAtRuntime(KillSwitchDatabase::KS_MULTIPLAYER)) return false;
  const MultiplayerConfiguration& configuration = MultiplayerDatabase::Instance().Configuration;
  return IsMultiplayerUnlocked() || (!configuration.LockMultiplayerForNewUsers &&
                                     RaceEventQuery::IsTierUnlocked(configuration.UnlockTier()));
}
bool MultiplayerUtils::IsMultiplayerObjectiveComplete() {
  return Ask::IsObjectiveComplete(ObjectiveEnum::WinMultiplayerRace);
}
// Not to be taken for the opposite of HasPlayedAtLeastOneMultiplayerRace: the two ask the profile
// different questions.
bool MultiplayerUtils::HasNeverTakenAMultiplayerRace() {
  return !PlayerProfile::Active()->HasCompletedAnOnlineRace();
}
bool MultiplayerUtils::HasPlayedAtLeastOneMultiplayerRace() {
  return PlayerProfile::Active()->HasPlayedMultiplayer();
}

// The server refuses a call (400), or somebody has changed its answer (406): it is there all the same.
bool MultiplayerUtils::IsServerUnavailable() {
  // Without a request queue the status is 0, which doesn't count as unavailable; 404 or 503 does.
  const int status = WebRequestQueueZIZ::IfThere() ? WebRequestQueueZIZ::Instance().LastStatus : 0;
  return status > 400 && status != 406;
}

static constexpr ScreenKey kOnlineScreens[] = {
    ScreenID::PlayerList,    ScreenID::MultiplayerVSDummy, ScreenID::RespectRanking, ScreenID::League,
    ScreenID::DerevADurad,   ScreenID::PrizePieceGive,     ScreenID::SportsPack,     ScreenID::PrizeList,
    ScreenID::SeasonInfo,    ScreenID::SeasonIntro,        ScreenID::SeasonResult,   ScreenID::SeasonPrize,
    ScreenID::SeasonRPChange};

bool MultiplayerUtils::IsOnlineScreen(ScreenKey screen) {
  return IsAmong(screen, kOnlineScreens);
}

bool MultiplayerUtils::IsPlayingMultiplayer() {
  using Scene = SceneLoadManager::Scene;
  // Without a scene manager the game counts as being in the front end, where the screen stack
  // decides.
  const Scene scene =
      SceneLoadManager::IfThere() ? SceneLoadManager::Instance().CurrentScene() : Scene::Frontend;
  if (scene != Scene::Frontend) return scene == Scene::Race && RaceEventInfo::Instance().IsOnlineEvent();
  const Ref<VexaScreenManager> screens = VexaScreenManager::IfThere();
  // Anywhere on the stack will do, so another screen on top of an online one changes nothing.
  return screens &&
         std::ranges::any_of(kOnlineScreens, [&](ScreenKey id) { return screens->IsScreenOnStack(id); });
}

bool MultiplayerUtils::IsMultiplayerOnline() {
  // The status must be exactly 200. After a 400 this is false, and so is IsServerUnavailable, so
  // neither is the opposite of the other.
  return SeasonServerDatabase::DoWeHaveStatusAndStandings() &&
         WebRequestQueueZIZ::Instance().LastStatus == 200 && BasePlatform::ActivePlatform().IsOnline();
}

bool MultiplayerUtils::IsAppOutOfDate() {
  return GameSystems::IsClientOutOfDate();
}

bool MultiplayerUtils::KickFromMultiplayerIfNecessary() {
  const bool isOnline = IsMultiplayerOnline();
  const int season = SeasonServerDatabase::GetMostRecentActiveSeasonEventID();
  // A season of -1 means that there is none, so HasEventEnded isn't asked about it.
  if (isOnline && season != -1 && !SeasonCountdownManager::HasEventEnded(season)) return false;
  // Being offline decides the reason first; being online without a season is reported as a season
  // that has ended.
  SeasonFlowManager::KickOutOfMultiplayer(isOnline ? MultiplayerKickReason::SeasonEnded
                                                   : MultiplayerKickReason::MultiplayerUnavailable);
  return true;
}

void MultiplayerUtils::SetUpReplayData(const PlayerReplay& replay) {
  Handover::ReplayChosen(replay);
  // The pointer is followed without a check, so the replay must have its playerInfo.
  const PlayerInfo& card = *replay.playerInfo;
  const auto setup = std::make_shared<CarUpgradeSetup>();
  setup->CarDBKey = card.CarDBKey;
  setup->UpgradeStatus = card.CarUpgradeStatus;
  // Only 1 switches a consumable on; any other number leaves it off.
  setup->EngineConsumableActive = card.ConsumableEngine == 1;
  setup->NitrousConsumableActive = card.ConsumableN2O == 1;
  setup->TyreConsumableActive = card.ConsumableTyre == 1;
  RaceEventInfo::Instance().OpponentCarDBKey = card.CarDBKey;
  RaceEventInfo::Instance().OpponentCarUpgradeSetup = setup;
}

void MultiplayerUtils::ZaduVadOvuza(const PlayerReplay& replay) {
  SetUpReplayData(replay);
  // Comes last, so that the opponent's car is in place when the race is asked for.
  Handover::RaceWanted();
}

void MultiplayerUtils::ToggleMultiplayerDisabled(bool andUnlock) {
  PlayerProfile& player = Player();
  DisableMultiplayer = !DisableMultiplayer;
  if (!DisableMultiplayer) {
    // The check keeps the objective from being listed twice. Nothing else that switching off has
    // erased is brought back.
    if (andUnlock && !IsMultiplayerUnlocked()) player.ObjectivesCompleted.push_back(kUnlockMultiplayer);
    return;
  }
  for (const int objective : {kUnlockMultiplayer, 12003, 12004, 11002, 11003})
    std::erase(player.ObjectivesCompleted, objective);
  player.Online().OnlineRacesWon = player.Online().OnlineRacesLost =
      player.Online().BestEverMultiplayerWinStreak = 0;
  player.Seen().MultiplayerTutorial_MysteryRacerPopupShown =
      player.Seen().MultiplayerTutorial_VersusRaceTeamCompleted = false;
  player.Seen().MultiplayerTutorial_BloggerRPInfoCompleted =
      player.Seen().MultiplayerTutorial_RespectBubbleDisplayed = false;
}
