/*
 * Prepares what the frontend's screens share, then chooses the first screen by the scene that came
 * before: the splash screen, or the workshop after a race. On the way to a race, GoToRace takes
 * down much of what OnCreate set up and loads the other scene. The two are a pair: what one
 * creates for the frontend alone, the other should release. The Dummy screen that GoToRace leaves
 * on the stack is where ShowFirstScreen starts clearing up on the return.
 */
#include "screens/scene_manager_frontend.h"

#include "career/race_event_query.h"
#include "cars/car_stats_calculator.h"
#include "core/metrics_log.h"
#include "economy/currency_utils.h"
#include "engine/app/working_memory.h"
#include "handover/game_systems.h"
#include "metrics/metrics_calculate.h"
#include "net/web_request_queue.h"
#include "net/web_request_queue_ziz.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "screens/background_manager.h"
#include "screens/map/map_screen_cache.h"
#include "screens/story/crew_progression_setup.h"
#include "ui/popups/attention.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "ui/ui_cache_manager.h"
#include "visuals/reflections/car_reflection_map_manager.h"
#include "widgets/bars/common_ui.h"

COMPONENT(SceneManagerFrontend)

void SceneManagerFrontend::OnCreate() {
  GameSystems::BootNeeded();  // only when this is the first scene of the run
  WorkingMemory::KeepReserve();
  UICacheManager::Instance()->CreateInstances();
  for (const ReflectionTexType place :
       {ReflectionTexType::Workshop, ReflectionTexType::WorkshopMulti, ReflectionTexType::Showroom})
    CarReflectionMapManager::LoadCubemap(place);
  CommonUI::Instance()->ShowAll();
  BackgroundManager::Instance()->Load();
  // Passes false for the first frontend of the run and true for every later one.
  SceneLoadManager::Instance().CompleteLoadingScene(!std::exchange(FirstTime, false));
  const bool fromRace = SceneLoadManager::Instance().LastScene() == SceneLoadManager::Scene::Race;
  if (fromRace && PlayerProfile::Active()) Player().UpdateCurrentPhysicsSetup();
  MapScreenCache::Load();
  // Comes last, so that the screens find the caches and backgrounds in place.
  ShowFirstScreen();
}

void SceneManagerFrontend::ShowFirstScreen() {
  const Ref<VexaScreenManager> screens = VexaScreenManager::Instance();
  const bool fromRace = SceneLoadManager::Instance().LastScene() == SceneLoadManager::Scene::Race;
  if (screens->ActiveScreen()) {
    // A hasty click may have put a screen over the race's while it was being left.
    if (fromRace) {
      // Drops whatever lies above the Dummy that GoToRace pushed. The loop then takes out screens
      // left further down, and the PopScreen after it removes the Dummy itself.
      screens->PopToScreen(ScreenID::Dummy);
      for (ScreenKey gone : {ScreenID::CareerModeMap, ScreenID::PlayerList, ScreenID::MultiplayerVSDummy})
        if (screens->IsScreenOnStack(gone)) screens->RemoveScreenFromStack(gone);
    }
    screens->PopScreen();
  }
  if (!fromRace) return screens->PushScreen(ScreenID::Splash);
  // Removing the Dummy may lead back to the workshop by itself; a second one isn't put on top.
  if (screens->NominalNextScreen() != ScreenID::Workshop) screens->PushScreen(ScreenID::Workshop);
  // Cleared as it is read, so that a wish is granted once and not again after the next race. The
  // screen goes over the workshop, which stays beneath it.
  const ScreenKey wanted = std::exchange(VexaScreenManager::ScreenToPushWhenInFrontend, ScreenID::Invalid);
  if (wanted != ScreenID::Invalid) screens->PushScreen(wanted);
  CrewProgressionSetup::GoOn();
  ShowDailyBattleNotice();
}

// After the last daily battle of the day: what tomorrow's bring.
void SceneManagerFrontend::ShowDailyBattleNotice() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  PlayerProfile* profile = PlayerProfile::Active();
  // Past this line the last race was a daily battle, which is why CurrentEvent is used below
  // without a test.
  if (!race.IsDailyBattleEvent() || !profile || profile->NumDailyBattleEventsAvailable() > 0) return;
  const float tomorrow = RaceEventQuery::GetDailyBattleRewardMultiplier(true);
  const float today = RaceEventQuery::GetDailyBattleRewardMultiplier(false);
  const int gold = RoundToInt(tomorrow * static_cast<float>(race.CurrentEvent->RaceReward.GoldPrize));
  const int cash = RoundToInt(tomorrow * static_cast<float>(race.CurrentEvent->RaceReward.CashPrize));
  Log::AnEvent(Events::MoreDailyBattles);
  // The sum for three battles. With a multiplier of 1.5 and a cash prize of 1000, one battle
  // brings 1500 and the popup names 4500, with a gain of 50 percent.
  const std::string prize = CurrencyUtils::GetCostStringBrief(3 * cash, 3 * gold);
  PopUp popUp = PopUp::Named("Home/DailyBattles");
  popUp.BodyText =
      tomorrow != today ? "TEXT_POPUPS_DAILY_BATTLES_BODY" : "TEXT_POPUPS_DAILY_BATTLES_BODY_NOGAIN";
  popUp.FillBody(prize, TruncateToInt((tomorrow - 1) * 100));
  popUp.ConfirmAction = {this, &SceneManagerFrontend::DismissDriverBattleDialog};
  Attention::Await({.Says = popUp});
}

void SceneManagerFrontend::ButtonStart() {
  MetricsCalculate::SetTimeToNow();
  BackgroundManager::Instance()->UnloadAll();
  GoToRace();
}

// The screen goes first, then what it used.
void SceneManagerFrontend::GoToRace() {
  // The change of screen has to happen at once and not at some later update: the old screen must
  // not be left standing while the caches are destroyed below.
  VexaScreenManager::Instance()->PushScreen(ScreenID::Dummy);
  VexaScreenManager::Instance()->UpdateImmediately();
  CarStatsCalculator::Instance().DestroyFrontendPhysics();
  MapScreenCache::Unload();
  CarReflectionMapManager::UnloadCubemap(ReflectionTexType::Showroom);
  CarReflectionMapManager::UnloadCubemap(ReflectionTexType::WorkshopMulti);
  UICacheManager::Instance()->DestroyInstances();
  WebRequestQueue::Instance().ResetQueue();
  WebRequestQueueZIZ::Instance().ResetQueue();
  SceneLoadManager::Instance().LoadScene(SceneLoadManager::Scene::Race);
}
