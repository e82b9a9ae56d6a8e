/*
 * Describes the game's systems as rows of one table, with small helpers to write those rows, and
 * builds what a row asks for. The boot gathers the rows under the steps they name and calls Make
 * on each, which creates the object, hangs it below the lasting parent and leaves it off if it has
 * a Stops number. Later the start walks the same rows from top to bottom for Load,
 * OnProfileChanged and Begin. So the step decides when a system is made, and the place in the
 * table decides when it starts. Between rows that share a step, the place also decides which is
 * made first.
 */
#include "boot/systems.h"

#include <functional>

#include "assets/asset_database_client.h"
#include "audio/audio_manager.h"
#include "boot/asset_system_manager.h"
#include "boot/vexa_initialisation.h"
#include "boot/warm_up_shaders.h"
#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "cars/car_database.h"
#include "cars/car_loved_prices_database.h"
#include "cars/livery_unlock_database.h"
#include "cars/manufacturer_database.h"
#include "data/ad_database.h"
#include "data/currency_configuration_database.h"
#include "data/kill_switch_database.h"
#include "data/legal_database.h"
#include "data/multiplayer_database.h"
#include "economy/arrival_manager.h"
#include "economy/fuel_manager.h"
#include "economy/iap_database.h"
#include "economy/notification_manager.h"
#include "economy/rp_bonus_manager.h"
#include "economy/special_offers_database.h"
#include "engine/app/app.h"
#include "engine/app/working_memory.h"
#include "engine/base/file.h"
#include "engine/base/text.h"
#include "engine/object/asset_bundle.h"
#include "engine/object/template.h"
#include "guidance/objective_manager.h"
#include "net/server_synchronised_time.h"
#include "offers/agent_deals_database.h"
#include "offers/agent_nagger.h"
#include "offers/bundle_offer_database.h"
#include "offers/mini_store_database.h"
#include "offers/product_manager.h"
#include "offers/revenue_tracking_database.h"
#include "offers/vexa_ad_manager.h"
#include "online/asset_background_downloader.h"
#include "online/difficulty_manager.h"
#include "online/network_status_manager.h"
#include "online/seasons/season_countdown_manager.h"
#include "online/seasons/season_event_database.h"
#include "online/seasons/season_prize_database.h"
#include "online/seasons/season_prize_system_manager.h"
#include "platform/application_version.h"
#include "platform/base_device.h"
#include "platform/file_utils.h"
#include "profile/player_profile.h"
#include "race/ai_player_database.h"
#include "race/game_data_database.h"
#include "race/race_event_database.h"
#include "race_scene/race/clean_down_manager.h"
#include "race_scene/race/competitor_manager.h"
#include "social/desktop_games.h"
#include "social/kettleby_game_center_controller.h"
#include "social/services/skarn_replay_kit.h"
#include "social/social_game_platform_selector.h"
#include "texts/localisation_manager.h"
#include "ui/controls/ui_cache_manager.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "visuals/snapshots/number_plate_manager.h"
#include "widgets/car_info_ui.h"

namespace {

// The flag belongs to the row, but the wait belongs to the step: the flags of all rows with the
// same step are joined by "or", so one heavy row makes its quick neighbours wait too. It matters
// for the boot over many frames; a boot in one go doesn't look at it.
constexpr bool kQuick = false, kHeavy = true;

// ---- What a system is

// A component on an object that is named after it, or otherwise.
SystemParts Component(const char* component, const char* object = nullptr) {
  // Name is filled in either way, since Make hands it to the new object without a check.
  // Component("VideoClock", "VideoForRewardsManager") thus gives an object VideoForRewardsManager
  // that carries a VideoClock, and Component("BubbleManager") would name both alike. The row keeps
  // bare pointers and no copy of the text, so pass literals or other text that lasts as long as
  // the table.
  return {.Component = component, .Name = object ? object : component};
}
// A copy of a template, under its own name or another one.
SystemParts Copy(const char* path, const char* name = nullptr) {
  // Here the name may stay null, and Make then leaves the copy with the name it was built with.
  return {.Template = path, .Name = name};
}
// Wraps a plain function pointer, so a lambda given here can't capture anything. Whatever it makes
// isn't put into Object. Such a row therefore can't have a Stops number, because Switch would find
// nothing to switch, and the function has to call Persist itself if its object shall outlive the
// scene.
SystemParts Do(void (*make)()) {
  return {.Make = make};
}

// ---- How it starts

template <class Class, class Member>
Class* ClassOf(Member Class::*);

// Calls the method on the one instance of its class.
template <auto Method>
auto Call() {
  // Call<&CarDatabase::Ready> is itself a function without arguments, so its address fits the
  // pointers in SystemStart. ClassOf has no body and needs none, as it stands only inside decltype
  // to read the class from the method's type. Instance() is asked at each call and not while the
  // table is built, so naming a class in a row doesn't create it. std::invoke takes a reference as
  // well as a pointer, whichever Instance() returns. For an inherited method the class found is
  // the base that declares it, and Instance() is looked up there.
  return std::invoke(Method, std::remove_pointer_t<decltype(ClassOf(Method))>::Instance());
}

// Of one that is made when it is first asked for.
System OnFirstUse(SystemStart start) {
  // The parts are empty, so Make does nothing for such a row; it is there for the start, and its
  // place in the table still counts. Don't give it a Stops number: there is no object, and Make
  // would throw during the boot.
  return {BootStep::CallStaticConstructors, kQuick, {}, start};
}
// A database that reads one signed text of the game's data.
template <class Database>
System Configuration() {
  // The database is a template argument and not a captured value, which is what lets these lambdas
  // turn into plain function pointers. Unload and Load come in pairs at a kick-back, so Initialise
  // has to work again after Shutdown, and IsInitialised has to become true in the end, or the
  // start waits for it without limit.
  return OnFirstUse({.Load = [] { Database::Instance().Initialise(); },
                     .IsReady = [] { return Database::Instance().IsInitialised(); },
                     .Unload = [] { Database::Instance().Shutdown(); }});
}

// ---- Steps of several lines

void Persist(SceneObject* object) {
  // Instance() makes the lasting parent if it isn't there yet, so even the first step of the boot
  // can call this.
  VexaInitialisation::Instance().Persist(object);
}

// Downloaded bundles of an older version of the game may not fit this one.
void ClearBundles() {
  // The marker file holds the version of the game that last emptied the cache. It lies in the
  // temporary cache folder, so if the system clears that folder, the marker goes too and the
  // bundles are emptied once more, which costs a download and nothing else.
  const std::string marker = FileUtils::TemporaryCachePath() + "/LastVersionCleared";
  const std::string version = ApplicationVersion::Current();
  const std::optional<std::string> cleared = ReadFile(marker);
  // Without a marker the cache is emptied. With one, that happens only if Compare gives exactly -1
  // for the noted version against the present one; an equal version, or any other result, leaves
  // the bundles alone.
  if (cleared && ApplicationVersion::Compare(*cleared, version) != -1) return;
  BundleCache::Clear();
  // Written after the clearing: if the game ends between the two, the old marker or none is found
  // next time and the cache is cleared again. The other way round, stale bundles could stay for
  // good.
  WriteFile(marker, version);
}

// Runs as the Begin of its row, so after each start, the first as well as those after a kick-back.
// By then the wait for all IsReady is over and the rows' OnProfileChanged have been called, so the
// cars can be graded with the data just loaded. Without an active profile there is nothing to do.
// An exception is caught by the caller, but it skips the lines after it here.
void BringPlayerUpToDate() {
  PlayerProfile* profile = PlayerProfile::Active();
  if (!profile) return;
  profile->UpdateOnlineRacesWonToday();
  for (const CarGaragePtr& car : profile->CarsOwned) car->UpdatePPIndex();  // an update may grade them anew
  profile->UpdateCurrentPhysicsSetup();
}

// ---- The table

std::vector<System> MakeTable() {
  using enum BootStep;
  // clang-format off
  return {
    // They work from the moment in which they are made.
    {AndroidPreprocess,                kQuick, Do([] { Persist(new SceneObject("ApplicationManager")); })},
    {MakeCleanDownManager,             kQuick, Do([] { CleanDownManager::Instance(); })},
    {MakeMemoryTracker,                kQuick, Do([] { if (WarmUpShaders::IsWanted()) WorkingMemory::Start(); })},
    {MakeVexaApplicationManager,       kQuick, Component("AndroidApplicationManager", "ApplicationManager")},
    {MakeVexaApplicationManager,       kQuick, Component("DeviceWarnings")},
    {MakeGameCenterEventListener,      kQuick, Component("Kettleby_GameCenterEventListener", "GameCenterEventListener")},
    {MakeDummyCarPhysics,              kQuick, Component("CarStatsCalculator", "calculated car physics from upgrades dummy object")},
    {MakeSceneLoadManager,             kQuick, Component("SceneLoadManager")},
    {PlatformSpecificSetup,            kQuick, Do(NotificationManager::CreateActiveManager)},
    {MakeUICache,                      kHeavy, Do([] { UICacheManager::Create(); Persist(UICacheManager::Instance()->Owner()); })},
    {DeviceSpecificSetup,              kHeavy, Do(BaseDevice::CreateActiveDevice)},
    {WarmUpShaders1,                   kHeavy, Copy("Prefabs/WarmUpShaders1")},
    {WarmUpShaders2,                   kHeavy, Copy("Prefabs/WarmUpShaders2")},
    {MakeAssetProviderClient,          kQuick, Component("AssetProviderClient")},
    {MakeRaceOrganiser,                kQuick, Do(CompetitorManager::Create)},
    {MakeBubbleManager,                kQuick, Component("BubbleManager", "Bubble Manager")},
    {MakeAsyncSwitching,               kQuick, Component("AsyncSwitching")},
    {MakeDynamicFontManager,           kQuick, Copy("Prefabs/DynamicFontManager")},
    {MakeUI,                           kHeavy, Copy("UI", "UI")},
    {MakePerformanceStats,             kQuick, App::IsDebug() ? Copy("Debug/Tools", "DebugTools") : SystemParts()},
    {MakeInGameTutorial,               kHeavy, Copy("Prefabs/InGameTutorial")},
    {MakeAchievementsController,       kHeavy, Component("AchievementsController", "AchievementController")},
    {MakeScreenshotCapture,            kHeavy, Component("ScreenshotCapture")},
    {MakeNetworkReplayManager,         kHeavy, Component("NetworkReplayManager")},
    {MakeSocialManager,                kQuick, Component("SocialController")},
    {MakeVideoForRewardsManager,       kQuick, Component("VideoClock", "VideoForRewardsManager")},
    {MakeAssetSystemManager,           kQuick, Do([] { AssetSystemManager::Instance(); })},
    {MakeServerSynchronisedTime,       kQuick, Do(ServerSynchronisedTime::Create)},
    {MakeStarterPacks,                 kQuick, Component("StarterPackController")},
    {CheckForLaunchNotifications,      kQuick, Do([] { NotificationManager::Active().SendLaunchNotificationMetrics(); })},
    {ClearSkarnCache,                  kQuick, Do(ClearBundles)},
    {MakeBundleOfferSnapshopGenerator, kQuick, Component("BundleOfferSnapshotGenerator")},
    {MakeReplayKit,                    kQuick, Do([] { Persist(SkarnReplayKit::Instance().Initialize()); })},
    {FinishInitialisation,             kQuick, Do([] { VexaInitialisation::Instance().FinishInitialisation(); })},

    // They load the game's data, in this order.
    {MakeAssetBackgroundDownloader,    kQuick, Component("AssetBackgroundDownloader"),
        {.Load = Call<&AssetBackgroundDownloader::OnStartup>, .Unload = Call<&AssetBackgroundDownloader::StopAndClearQueue>}},
    {MakeAssetDatabaseClient,          kHeavy, Do([] { AssetDatabaseClient::Instance(); }),
        {.Load = Call<&AssetDatabaseClient::LoadDatabaseFromLocalStorageAction>}},
    {MakeManufacturerDatabase,         kQuick, Component("ManufacturerDatabase"),
        {.Load = Call<&ManufacturerDatabase::Load>, .IsReady = Call<&ManufacturerDatabase::Ready>, .Unload = Call<&ManufacturerDatabase::Shutdown>}},
    {MakeCarDatabase,                  kQuick, Component("CarDatabase"),
        {.Load = Call<&CarDatabase::OnAssetDatabaseLoaded>, .IsReady = Call<&CarDatabase::Ready>, .Unload = Call<&CarDatabase::ShutDown>}},
    OnFirstUse({.Load = Call<&GameDataDatabase::OnAssetDatabaseLoaded>, .IsReady = Call<&GameDataDatabase::Ready>, .Unload = Call<&GameDataDatabase::ShutDown>}),
    OnFirstUse({.Load = Call<&RaceEventDatabase::Load>, .IsReady = Call<&RaceEventDatabase::Ready>, .Unload = Call<&RaceEventDatabase::Unload>}),
    OnFirstUse({.Load = LocalisationManager::OnAssetSystemLoad, .IsReady = LocalisationManager::IsReady, .Unload = LocalisationManager::OnAssetSystemUnload}),
    OnFirstUse({.IsReady = Call<&AIPlayerDatabase::Ready>}),  // the career data brings its drivers, and they stay
    Configuration<KillSwitchDatabase>(),
    Configuration<SeasonPrizeDatabase>(),
    Configuration<SeasonEventDatabase>(),
    Configuration<LiveryUnlockDatabase>(),
    Configuration<CarLovedPricesDatabase>(),
    Configuration<RevenueTrackingDatabase>(),
    Configuration<SpecialOffersDatabase>(),
    Configuration<MultiplayerDatabase>(),
    Configuration<AgentDealsDatabase>(),
    Configuration<CurrencyConfigurationDatabase>(),
    Configuration<RPBonusDatabase>(),
    Configuration<LegalDatabase>(),
    Configuration<FeatureCarDatabase>(),
    Configuration<MiniStoreDatabase>(),
    Configuration<IAPDatabase>(),
    Configuration<AdDatabase>(),
    Configuration<BundleOfferDatabase>(),

    // They work with that data and for the player, and start in this order.
    OnFirstUse({.OnProfileChanged = FeatureCarController::InvalidateFeatureCarCache}),
    {MakeAudioTemplate,                kHeavy, Do([] { AudioManager::Instance(); }), {.OnProfileChanged = Call<&AudioManager::OnProfileChanged>}},
    {MakeServerProfileProductVersionProblemChecker, kQuick, Component("ServerAccountConnectActions", "serverAccountConnectActionsGO"), {.Stops = 7}},
    {MakeArrivalManager,               kQuick, Component("ArrivalManager"), {.OnProfileChanged = Call<&ArrivalManager::OnProfileChanged>, .Stops = 6}},
    {MakeArrivalManager,               kQuick, Component("ArrivalPopUps")},
    {MakeCommonUI,                     kHeavy, Copy("CommonUI", "CommonUI"), {.Stops = 5}},
    {MakeFuelSystem,                   kQuick, Component("FuelManager", "FuelSystem"),
        {.OnProfileChanged = Call<&FuelManager::OnProfileChanged>, .Stops = 4}},
    {MakeUserManager,                  kHeavy, Component("UserManager"), {.Stops = 3}},
    {MakeAssetDatabaseVersionPoll,     kQuick, Component("AssetDatabaseVersionPoll"), {.Stops = 2}},
    {MakeWebRequestQueue,              kQuick, Component("WebRequestQueue"), {.Stops = 1}},
    {MakeWebRequestQueue,              kQuick, Component("WebRequestQueueZIZ"), {.Stops = 1}},
    {MakeProductManager,               kQuick, Component("ProductManager"), {.Stops = 1, .Begin = Call<&ProductManager::Init>}},
    {MakeGameCenterController,         kQuick, Component("Kettleby_GameCenterController", "SocialGamePlatformControllers"),
        {.OnProfileChanged = Kettleby_GameCenterController::OnProfileChanged, .Stops = 6}},
    {MakeGameCenterController,         kQuick, Do([] { DesktopGames::Install(); SocialGamePlatformSelector::Instance(); })},
    {MakePlayerProfileManager,         kQuick, Component("PlayerProfileManager"), {.Stops = 6}},
    {MakeCarInfoUI,                    kHeavy, Copy("CommonUI/CarInfo", "Runtime Car Info UI"),
        {.Stops = 5, .Begin = [] { CarInfoUI::Instance()->ShowCarStats(false); }}},
    OnFirstUse({.Begin = BringPlayerUpToDate}),
    {MakeMetricsIntegration,           kHeavy, Component("MetricsIntegration"), {.Stops = 7}},
    {MakeNetworkStatusManager,         kHeavy, Component("NetworkStatusManager", "MakeNetworkStatusManager"),
        {.Stops = 7, .Begin = Call<&NetworkStatusManager::ForcePollServer>}},
    {MakeObjectiveManager,             kHeavy, Component("ObjectiveManager"), {.OnProfileChanged = Call<&ObjectiveManager::OnProfileChanged>}},
    {MakeNumberPlateManager,           kHeavy, Copy("Prefabs/NumberPlateManager"),
        {.OnProfileChanged = [] { NumberPlateManager::Instance().RenderPlayerNumberPlate(); }}},
    {MakeCarSnapshotManager,           kHeavy, Copy("Prefabs/CarSnapshotManager"), {.OnProfileChanged = Call<&CarSnapshotManager::OnProfileChanged>}},
    OnFirstUse({.OnProfileChanged = DifficultyManager::OnProfileChanged}),
    OnFirstUse({.OnProfileChanged = AgentNagger::OnProfileChanged}),
    OnFirstUse({.OnProfileChanged = Call<&SeasonPrizeSystemManager::OnUserChanged>}),
    OnFirstUse({.OnProfileChanged = SeasonCountdownManager::ConnectToSeasonServerDatabase}),
    OnFirstUse({.Begin = RPBonusManager::Initialise, .Unload = RPBonusManager::Unload}),
    {MakeAdManager,                    kHeavy, Component("AdvertClock", "VexaAdManager"), {.Begin = Call<&VexaAdManager::Initialise>}},
  };
  // clang-format on
}

}  // namespace

// Builds the table at the first call and hands out the same one from then on, by reference,
// because Make writes the finished Object into its row. The boot's steps hold pointers to these
// rows, so nobody may add, remove or sort rows in place; who needs another order sorts a copy.
// Conditions inside the table, such as App::IsDebug(), are asked that one time.
std::vector<System>& Systems() {
  static std::vector<System> systems = MakeTable();
  return systems;
}

// A class or a template that is named above and doesn't exist ends the start.
void System::Make() {
  // The three kinds are tested one after the other, and a row with none of them passes through
  // without effect, as the debug tools do in a game that isn't a debug one. What is thrown here
  // goes up to the boot, which in its run over many frames shows the name of the step and ends.
  if (Parts.Make) Parts.Make();
  if (Parts.Component) {
    // A new object is made even if one of that name exists: the row of AndroidApplicationManager
    // adds a second "ApplicationManager" beside that of AndroidPreprocess. Looking an object up by
    // name can therefore find the wrong one; use the row's Object.
    Object = new SceneObject(Parts.Name);
    // Before Add, so that the component joins an object that already has its lasting parent.
    Persist(Object);
    Object->Add(Parts.Component);
  }
  if (Parts.Template) {
    const Asset<Template> found = Assets::Load<Template>(Parts.Template);
    // Found->Build() below needs a template, and the text tells which file to look for:
    // "Prefabs/InGameTutorial" gives "templates/Prefabs/InGameTutorial.json is missing".
    if (!found) throw std::runtime_error(Format("templates/{0}.json is missing", Parts.Template));
    Object = found->Build();
    if (Parts.Name) Object->SetName(Parts.Name);
    Persist(Object);
  }
  // Any number but 0 leaves the system off from here until the start has all data and switches it
  // on. The size of the number matters at a kick-back, where 1 goes off before 2, and so on up to
  // 7. As this calls Switch at once, a row that has a number but no object shows itself in the
  // first boot.
  if (Start.Stops) Switch(false);
}

// Used in three places: by Make to hold a system back, by the start to let it go, and by a
// kick-back to stop it. It can be const because it changes the object in the scene and not the
// row.
void System::Switch(bool on) const {
  if (!Object)
    throw std::logic_error(Format("{0} makes nothing that Stops could switch off", EnumName(Step)));
  // For a component only the component is switched, and its object stays active with whatever else
  // is on it. A copy of a template is switched as a whole, with its object.
  if (Parts.Component)
    Object->Get(Parts.Component)->SetEnabled(on);
  else
    Object->SetActive(on);
}
