#include "online/multiplayer_utils.h"

#include <algorithm>

#include "data/events/race_event_query.h"
#include "data/kill_switch_database.h"
#include "handover/guidance.h"
#include "net/web_request_queue_ziz.h"
#include "online/multiplayer_database.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/vexa_screen_manager.h"

bool MultiplayerUtils::IsMultiplayerUnlocked() {
  constexpr int kUnlockMultiplayer = 11001;  // the objective
  const std::vector<int>& completed = PlayerProfile::Active()->ObjectivesCompleted;
  return std::ranges::find(completed, kUnlockMultiplayer) != completed.end();
}

bool MultiplayerUtils::IsMultiplayerObjectiveEnabled() {
  if (KillSwitchDatabase::Instance().IsSwitchedOffAtRuntime(KillSwitchDatabase::KS_MULTIPLAYER)) return false;
  const MultiplayerConfiguration& configuration = MultiplayerDatabase::Instance().Configuration;
  return IsMultiplayerUnlocked() || (!configuration.LockMultiplayerForNewUsers &&
                                     RaceEventQuery::IsTierUnlocked(configuration.UnlockTier()));
}
bool MultiplayerUtils::IsMultiplayerObjectiveComplete() {
  return Ask::IsObjectiveComplete(ObjectiveEnum::WinMultiplayerRace);
}
bool MultiplayerUtils::HasNeverTakenAMultiplayerRace() {
  return !PlayerProfile::Active()->HasCompletedAnOnlineRace();
}

// The server refuses a call (400), or somebody has changed its answer (406): it is there all the same.
bool MultiplayerUtils::IsServerUnavailable() {
  const int status = WebRequestQueueZIZ::Instantiated() ? WebRequestQueueZIZ::Instance().LastStatus : 0;
  return status > 400 && status != 406;
}

bool MultiplayerUtils::IsPlayingMultiplayer() {
  static constexpr ScreenID kScreens[] = {
      ScreenID::PlayerList,    ScreenID::MultiplayerVSDummy, ScreenID::RespectRanking, ScreenID::League,
      ScreenID::DerevADurad,   ScreenID::PrizePieceGive,     ScreenID::SportsPack,     ScreenID::PrizeList,
      ScreenID::SeasonInfo,    ScreenID::SeasonIntro,        ScreenID::SeasonResult,   ScreenID::SeasonPrize,
      ScreenID::SeasonRPChange};
  using Scene = SceneLoadManager::Scene;
  const Scene scene =
      SceneLoadManager::Instantiated() ? SceneLoadManager::Instance().CurrentScene() : Scene::Frontend;
  if (scene != Scene::Frontend) return scene == Scene::Race && RaceEventInfo::Instance().IsOnlineEvent;
  const Ref<VexaScreenManager> screens = VexaScreenManager::Instance();
  return screens && std::ranges::any_of(kScreens, [&](ScreenID id) { return screens->IsScreenOnStack(id); });
}
