// The steps of the boot. A manager that is no component is made when it is first asked for, unless it must be
// there before. A class or a template that is named here and doesn't exist ends the start.
#include "assets/asset_database_client.h"
#include "audio/audio_manager.h"
#include "boot/asset_system_manager.h"
#include "boot/vexa_initialisation.h"
#include "boot/warm_up_shaders.h"
#include "economy/notification_manager.h"
#include "engine/app/app.h"
#include "engine/app/working_memory.h"
#include "engine/base/file.h"
#include "engine/base/text.h"
#include "engine/object/asset_bundle.h"
#include "engine/object/template.h"
#include "net/server_synchronised_time.h"
#include "platform/application_version.h"
#include "platform/base_device.h"
#include "platform/base_platform.h"
#include "platform/file_utils.h"
#include "race_scene/clean_down_manager.h"
#include "race_scene/competitor_manager.h"
#include "social/game_platform/desktop_games.h"
#include "social/social_game_platform_selector.h"
#include "social/video/skarn_replay_kit.h"
#include "ui/ui_cache_manager.h"

namespace {

// The second entry of each step in the table. Splash raises okToGoBig while its logos stand still,
// and that is the time for heavy steps, which could make a moving picture stutter.
constexpr bool kQuick = false, kHeavy = true;
// Goes in as the last argument of Make. Without it the components stay as Add left them.
constexpr bool kOff = true;  // it waits for the game's data: the game systems switch it on

// Keeps a step's name and place in the table when there is nothing to do for it at that point.
void DoNothing() {}

// If no shaders are to be warmed up, the step ends without starting anything.
void StartWorkingMemory() {
  if (WarmUpShaders::IsWanted()) WorkingMemory::Start();
}

// An object of this name with these components.
std::function<void()> Make(const char* object, std::vector<const char*> components, bool off = false) {
  // The capture is by value because the step runs after Make has returned, when references to its
  // parameters would dangle. Of the names only the pointers are copied, so they must outlive the
  // table, as string literals do.
  return [=] {
    auto* made = new SceneObject(object);
    VexaInitialisation::Instance().Persist(made);
    // The components are added in the order of the list. An empty list, as in AndroidPreprocess,
    // gives a bare object with a name.
    for (const char* name : components) {
      Component* component = made->Add(name);
      // This comes after Add, so whatever a component does while it is being added has happened by
      // now; the switch only holds back what follows.
      if (off) component->SetEnabled(false);
    }
  };
}

// A copy of a template, under its own name or another one.
std::function<void()> Copy(const char* path, const char* name = nullptr, bool active = true) {
  // Nothing is loaded while the table is built. The template is looked up when the step runs, so a
  // missing one shows at that step and not before.
  return [=] {
    const Asset<Template> found = Assets::Load<Template>(path);
    // The message carries the path: for the step MakeUI it would say that templates/UI.json is
    // missing.
    if (!found) throw std::runtime_error(Format("templates/{0}.json is missing", path));
    SceneObject* copy = found->Build();
    // With no name given, the copy keeps the one that Build() gave it.
    if (name) copy->SetName(name);
    VexaInitialisation::Instance().Persist(copy);
    // Set last, when the copy has its name and has been handed to Persist. CommonUI and the car
    // info pass false, so they are there after the boot but inactive until something else
    // activates them.
    copy->SetActive(active);
  };
}

// Downloaded bundles of an older version of the game may not fit this one.
void ClearSkarnCache() {
  // The marker lies in the temporary cache. If that folder is emptied the marker goes too, and the
  // next run of this step clears the bundles once more.
  const std::string marker = FileUtils::TemporaryCachePath() + "/LastVersionCleared";
  const std::string version = BasePlatform::ActivePlatform().GetApplicationVersion();
  const std::optional<std::string> cleared = ReadFile(marker);
  // A result of -1 means that the marker's version is the older one. With 1.2 in the marker and
  // 1.3 running, the bundles are cleared; with 1.3 in both, the function returns here. Without a
  // marker, as at a first start, they are cleared as well.
  if (cleared && ApplicationVersion::Compare(*cleared, version) != -1) return;
  // Clearing comes before the marker is written. If the game ends between the two, the old marker
  // is still there and the next start clears again; the other way round, the old bundles would
  // pass for cleared.
  BundleCache::Clear();
  WriteFile(marker, version);
}

}  // namespace

// Each entry holds a name, its weight and its work. Calling Make or Copy here only prepares a
// function, and the object comes into being when the step runs. App::IsDebug() is the exception:
// it is asked while the table is built. FinishInitialisation has to stay last, since a step behind
// it would run after the boot was declared finished.
std::vector<VexaIDInfo> VexaInitialisation::Initialisers() {
  return {
      {"AndroidPreprocess", kQuick, Make("ApplicationManager", {})},
      {"MakeCleanDownManager", kQuick, [] { CleanDownManager::Instance(); }},
      {"MakeMemoryTracker", kQuick, StartWorkingMemory},
      {"MakeVexaApplicationManager", kQuick,
       Make("ApplicationManager", {"AndroidApplicationManager", "DeviceWarnings"})},
      {"InitJson", kQuick, DoNothing},   // the object mapper knows colours and numbers by itself
      {"MakePreUI", kQuick, DoNothing},  // its two managers are made when they are first asked for
      {"MakePlayerProfileManager", kQuick, Make("PlayerProfileManager", {"PlayerProfileManager"}, kOff)},
      {"MakeGameCenterController", kQuick,
       [] {
         // The second pair of brackets runs the step at once. Make alone would only return a
         // function, and nothing would be created.
         Make("SocialGamePlatformControllers", {"Kettleby_GameCenterController"}, kOff)();
         DesktopGames::Install();
         SocialGamePlatformSelector::Instance();  // it signs him in when the systems have started
       }},
      {"MakeGameCenterEventListener", kQuick,
       Make("GameCenterEventListener", {"Kettleby_GameCenterEventListener"})},
      {"MakeWebRequestQueue", kQuick,
       [] {
         // Two queues on two objects, both switched off, so each has to be switched on separately.
         Make("WebRequestQueue", {"WebRequestQueue"}, kOff)();
         Make("WebRequestQueueZIZ", {"WebRequestQueueZIZ"}, kOff)();
       }},
      {"MakeArrivalManager", kQuick,
       [] {
         Make("ArrivalManager", {"ArrivalManager"}, kOff)();
         // Unlike the manager above, this component isn't switched off, so it doesn't wait for the
         // game's data.
         Make("ArrivalPopUps", {"ArrivalPopUps"})();
       }},
      {"MakeDummyCarPhysics", kQuick,
       Make("calculated car physics from upgrades dummy object", {"CarStatsCalculator"})},
      {"MakeSceneLoadManager", kQuick, Make("SceneLoadManager", {"SceneLoadManager"})},
      {"MakeCurrencyDatabase", kQuick,
       DoNothing},  // made when they are first asked for, like all databases below
      {"MakeSocialDatabase", kQuick, DoNothing},
      {"MakeRaceEventQuery", kQuick, DoNothing},
      {"MakeProductManager", kQuick, Make("ProductManager", {"ProductManager"}, kOff)},
      {"PlatformSpecificSetup", kQuick, &NotificationManager::CreateActiveManager},
      {"MakeUserManager", kHeavy, Make("UserManager", {"UserManager"}, kOff)},
      {"MakeUICache", kHeavy,
       [] {
         // Create() goes first, because the next line reaches the object through Instance(). Make
         // isn't used here, so the object must be handed to Persist by hand to be kept like the
         // others.
         UICacheManager::Create();
         VexaInitialisation::Instance().Persist(UICacheManager::Instance()->Owner());
       }},
      {"MakeAssetDatabaseClient", kHeavy, [] { AssetDatabaseClient::Instance(); }},
      {"MakeMetricsIntegration", kHeavy, Make("MetricsIntegration", {"MetricsIntegration"})},
      {"DeviceSpecificSetup", kHeavy, [] { BaseDevice::CreateActiveDevice(); }},
      {"WarmUpShaders1", kHeavy, Copy("Prefabs/WarmUpShaders1")},
      {"WarmUpShaders2", kHeavy, Copy("Prefabs/WarmUpShaders2")},
      {"MakeAssetDatabaseVersionPoll", kQuick,
       Make("AssetDatabaseVersionPoll", {"AssetDatabaseVersionPoll"}, kOff)},
      {"MakeAssetProviderClient", kQuick, Make("AssetProviderClient", {"AssetProviderClient"})},
      {"MakeAIPlayerDatabase", kQuick, DoNothing},
      {"MakeRaceOrganiser", kQuick, CompetitorManager::Create},
      {"MakeManufacturerDatabase", kQuick, Make("ManufacturerDatabase", {"ManufacturerDatabase"})},
      {"MakeCarDatabase", kQuick, Make("CarDatabase", {"CarDatabase"})},
      {"MakeRaceEventDatabase", kQuick, DoNothing},
      {"MakeXPDatabase", kQuick, DoNothing},
      {"MakeSeasonsDebugManager", kQuick, DoNothing},
      {"MakeBubbleManager", kQuick, Make("Bubble Manager", {"BubbleManager"})},
      {"MakeGameDataDatabase", kQuick, DoNothing},
      {"MakeAsyncSwitching", kQuick, Make("AsyncSwitching", {"AsyncSwitching"})},
      {"MakeDynamicFontManager", kQuick, Copy("Prefabs/DynamicFontManager")},
      {"MakeFuelSystem", kQuick, Make("FuelSystem", {"FuelManager"}, kOff)},
      {"MakeUI", kHeavy, Copy("UI", "UI")},
      {"MakePerformanceStats", kQuick, App::IsDebug() ? Copy("Debug/Tools", "DebugTools") : DoNothing},
      {"MakeCommonUI", kHeavy, Copy("CommonUI", "CommonUI", false)},
      {"MakeInGameTutorial", kHeavy, Copy("Prefabs/InGameTutorial")},
      {"MakeCarInfoUI", kHeavy, Copy("CommonUI/CarInfo", "Runtime Car Info UI", false)},
      {"MakeAchievementsController", kHeavy, Make("AchievementController", {"AchievementsController"})},
      {"MakeAdManager", kHeavy, Make("VexaAdManager", {"AdvertClock"})},
      {"MakeAudioTemplate", kHeavy, [] { AudioManager::Instance(); }},
      {"MakeObjectiveManager", kHeavy, Make("ObjectiveManager", {"ObjectiveManager"})},
      {"MakeNumberPlateManager", kHeavy, Copy("Prefabs/NumberPlateManager")},
      {"MakeCarSnapshotManager", kHeavy, Copy("Prefabs/CarSnapshotManager")},
      {"MakeScreenshotCapture", kHeavy, Make("ScreenshotCapture", {"ScreenshotCapture"})},
      {"MakeNetworkReplayManager", kHeavy, Make("NetworkReplayManager", {"NetworkReplayManager"})},
      {"MakeNetworkStatusManager", kHeavy, Make("MakeNetworkStatusManager", {"NetworkStatusManager"})},
      {"MakeSocialManager", kQuick, Make("SocialController", {"SocialController"})},
      {"MakeServerProfileProductVersionProblemChecker", kQuick,
       Make("serverAccountConnectActionsGO", {"ServerAccountConnectActions"}, kOff)},
      {"MakeAssetBackgroundDownloader", kQuick,
       Make("AssetBackgroundDownloader", {"AssetBackgroundDownloader"})},
      {"MakeVideoForRewardsManager", kQuick, Make("VideoForRewardsManager", {"VideoClock"})},
      {"MakeAssetSystemManager", kQuick, [] { AssetSystemManager::Instance(); }},
      {"MakeServerSynchronisedTime", kQuick, &ServerSynchronisedTime::Create},
      {"CallStaticConstructors", kQuick, DoNothing},
      {"MakeStarterPacks", kQuick, Make("StarterPackController", {"StarterPackController"})},
      {"MakeMiniStore", kQuick, DoNothing},  // it keeps nothing
      {"InitKeyboard", kQuick, DoNothing},
      {"CheckForLaunchNotifications", kQuick,
       [] { NotificationManager::Active().SendLaunchNotificationMetrics(); }},
      {"ClearSkarnCache", kQuick, ClearSkarnCache},
      {"MakeBundleOfferSnapshopGenerator", kQuick,
       Make("BundleOfferSnapshotGenerator", {"BundleOfferSnapshotGenerator"})},
      {"MakeReplayKit", kQuick,
       [] { VexaInitialisation::Instance().Persist(SkarnReplayKit::Instance().Initialize()); }},
      {"FinishInitialisation", kQuick, [] { VexaInitialisation::Instance().FinishInitialisation(); }},
  };
}
