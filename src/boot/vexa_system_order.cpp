#include "boot/vexa_system_order.h"

#include <algorithm>

#include "assets/asset_database_client.h"
#include "assets/asset_loader_pool.h"
#include "assets/configuration_asset_loader.h"
#include "assets/corrupted_data.h"
#include "assets/memory_asset_pool.h"
#include "audio/audio_manager.h"
#include "boot/vexa_initialisation.h"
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
#include "economy/rp_bonus_manager.h"
#include "economy/special_offers_database.h"
#include "engine/base/log.h"
#include "guidance/objective_manager.h"
#include "handover/game_systems.h"
#include "offers/agent_deals_database.h"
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
#include "platform/device_quality_database.h"
#include "profile/player_profile_manager.h"
#include "race/ai_player_database.h"
#include "race/game_data_database.h"
#include "race/race_event_database.h"
#include "social/kettleby_game_center_controller.h"
#include "texts/localisation_manager.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "visuals/snapshots/number_plate_manager.h"
#include "widgets/car_info_ui.h"

namespace {

// Each reads one signed text of the game's data.
std::vector<ConfigurationAssetLoader*> Loaders() {
  return {&KillSwitchDatabase::Instance(),
          &SeasonPrizeDatabase::Instance(),
          &SeasonEventDatabase::Instance(),
          &LiveryUnlockDatabase::Instance(),
          &CarLovedPricesDatabase::Instance(),
          &RevenueTrackingDatabase::Instance(),
          &SpecialOffersDatabase::Instance(),
          &MultiplayerDatabase::Instance(),
          &AgentDealsDatabase::Instance(),
          &CurrencyConfigurationDatabase::Instance(),
          &RPBonusDatabase::Instance(),
          &LegalDatabase::Instance(),
          &FeatureCarDatabase::Instance(),
          &MiniStoreDatabase::Instance(),
          &IAPDatabase::Instance(),
          &AdDatabase::Instance(),
          &BundleOfferDatabase::Instance()};
}

// The other systems: how they start, and whether they are ready.
struct System {
  void (*Start)();
  bool (*IsReady)();
};
const System kSystems[] = {
    {[] { AssetBackgroundDownloader::Instance().OnStartup(); }, nullptr},
    {[] { AssetDatabaseClient::Instance().LoadDatabaseFromLocalStorageAction(); }, nullptr},
    {[] { ManufacturerDatabase::Instance().Load(); },
     [] { return ManufacturerDatabase::Instance().Ready(); }},
    {[] { CarDatabase::Instance().OnAssetDatabaseLoaded(); }, [] { return CarDatabase::Instance().Ready(); }},
    {[] { GameDataDatabase::Instance().OnAssetDatabaseLoaded(); },
     [] { return GameDataDatabase::Instance().Ready(); }},
    {[] { RaceEventDatabase::Instance().Load(); }, [] { return RaceEventDatabase::Instance().Ready(); }},
    {[] { LocalisationManager::OnAssetSystemLoad(); }, [] { return LocalisationManager::IsReady(); }},
    {nullptr, [] { return AIPlayerDatabase::Instance().Ready(); }},
};

// A manager that the boot has made. Throws when there is none of that class.
Component& Manager(const char* name) {
  const ClassInfo* type = ClassInfo::Find(std::string_view(name));
  for (Component* component : VexaInitialisation::Instance().Owner()->GetAllBelow<Component>(true))
    if (type && type->IsInstance(component)) return *component;
  throw std::logic_error(Format("the boot has made no {0}", name));
}

void Switch(std::initializer_list<const char*> managers, bool on) {
  for (const char* name : managers) Manager(name).SetEnabled(on);
}

void SwitchObject(const char* name, bool on) {
  Manager(name).Owner()->SetActive(on);
}

}  // namespace

void VexaSystemOrder::StartUpGameSystems() {
  BeenTriggered = true;
  VexaInitialisation& boot = VexaInitialisation::Instance();
  boot.StartRoutine(boot.RunStartUpAsynchronousGameSystems(), "GameSystems");
}

int VexaSystemOrder::CountAsynchSystemsNotReady() {
  const std::vector<ConfigurationAssetLoader*> loaders = Loaders();
  return static_cast<int>(
      std::count_if(std::begin(kSystems), std::end(kSystems),
                    [](const System& system) { return system.IsReady && !system.IsReady(); }) +
      std::count_if(loaders.begin(), loaders.end(),
                    [](const ConfigurationAssetLoader* loader) { return !loader->IsInitialised(); }));
}

// Loads are begun in their order, all in one frame where nothing holds them back: a logo that is moving, or
// data that can't be read.
Routine VexaInitialisation::RunStartUpAsynchronousGameSystems() {
  std::vector<std::function<void()>> starts;
  for (const System& system : kSystems)
    if (system.Start) starts.emplace_back(system.Start);
  for (ConfigurationAssetLoader* loader : Loaders()) starts.emplace_back([loader] { loader->Initialise(); });

  for (const auto& start : starts) {
    while (!okToGoBig && VexaSystemOrder::CountAsynchSystemsNotReady() > 2) co_await EndOfFrame();
    while (AssetDatabaseClient::Instance().IsCorrupted()) co_await EndOfFrame();
    try {
      start();
    } catch (...) {
      ReportError(this, "the start of the game's systems");
      CorruptedData::Found("data", CorruptedData::GameEnds);
    }
  }
  while (VexaSystemOrder::CountAsynchSystemsNotReady() > 0 || !VexaScreenManager::Instance() ||
         VexaScreenManager::Instance()->CurrentScreen() != ScreenID::Splash)
    co_await EndOfFrame();
  VexaSystemOrder::CompleteGameSystemStartup();
}

void VexaSystemOrder::CompleteGameSystemStartup() {
  void (*const steps[])() = {
      // Who depends on the player hears that there is one.
      &FeatureCarController::InvalidateFeatureCarCache,
      [] { AudioManager::Instance()->OnProfileChanged(); },
      [] { ArrivalManager::Instance().OnProfileChanged(); },
      [] { FuelManager::Instance().OnProfileChanged(); },
      &Kettleby_GameCenterController::OnProfileChanged,
      [] { ObjectiveManager::Instance()->OnProfileChanged(); },
      [] { NumberPlateManager::Instance().RenderPlayerNumberPlate(); },
      [] { CarSnapshotManager::Instance().OnProfileChanged(); },
      &DifficultyManager::OnProfileChanged,
      [] { SeasonPrizeSystemManager::Instance().OnUserChanged(); },
      &SeasonCountdownManager::ConnectToSeasonServerDatabase,

      [] { Switch({"ServerAccountConnectActions", "ArrivalManager"}, true); },
      [] { SwitchObject("CommonUI", true); },
      [] {
        Switch({"FuelManager", "UserManager", "AssetDatabaseVersionPoll", "WebRequestQueue",
                "WebRequestQueueZIZ", "ProductManager"},
               true);
      },
      [] { ProductManager::Instance().Init(); },
      [] { Switch({"Kettleby_GameCenterController", "PlayerProfileManager"}, true); },
      [] { SwitchObject("CarInfoUI", true); },
      [] {
        if (const Ref<CarInfoUI> carInfo = CarInfoUI::Instance()) carInfo->ShowCarStats(false);
      },
      [] {
        PlayerProfile* profile = PlayerProfile::Active();
        if (!profile) return;
        profile->UpdateOnlineRacesWonToday();
        profile->UpdateCurrentPhysicsSetup();
      },
      [] { Switch({"MetricsIntegration", "NetworkStatusManager"}, true); },
      [] { NetworkStatusManager::Instance().ForcePollServer(); },
      &RPBonusManager::Initialise,
      [] { VexaAdManager::Instance()->Initialise(); },
  };
  for (void (*step)() : steps) {
    try {
      step();
    } catch (...) {  // what is wrong in one of them doesn't keep the player out of the game
      ReportError(nullptr, "the start of the game's systems");
    }
  }
  GameSystems::JustKicked(reasonForShutdown);
  GameSystems::SystemsReady = true;
  BeenTriggered = false;
}

void VexaSystemOrder::ShutDownGameSystems(KickbackReason reason) {
  if (!std::exchange(GameSystems::SystemsReady, false)) return;
  reasonForShutdown = reason;
  BubbleManager::Instance()->KillAllMessages();
  Switch({"WebRequestQueue", "WebRequestQueueZIZ", "ProductManager", "AssetDatabaseVersionPoll",
          "UserManager", "FuelManager"},
         false);
  SwitchObject("CommonUI", false);
  SwitchObject("CarInfoUI", false);
  Switch({"ArrivalManager", "Kettleby_GameCenterController", "PlayerProfileManager",
          "ServerAccountConnectActions", "MetricsIntegration", "NetworkStatusManager"},
         false);
  GameDataDatabase::Instance().ShutDown();
  CarDatabase::Instance().ShutDown();
  ManufacturerDatabase::Instance().Shutdown();
  RaceEventDatabase::Instance().Unload();
  LocalisationManager::OnAssetSystemUnload();
  for (ConfigurationAssetLoader* loader : Loaders()) loader->Shutdown();
  DeviceQualityDatabase::Instance().Shutdown();
  AssetBackgroundDownloader::Instance().StopAndClearQueue();
  RPBonusManager::Unload();
  AssetLoaderPool::Instance().Clear();
  MemoryAssetPool::Instance().DeleteAllAssetsFromMemory();
  if (reason == KickbackReason::ChangedServerStack || reason == KickbackReason::ChangedBranch)
    AssetDatabaseClient::Instance().CleanCache();
}
