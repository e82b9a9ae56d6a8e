/*
 * Loads the data of all systems, waits until they are ready and the splash screen is showing, then
 * tells them of the player and sets them to work. ShutDownGameSystems undoes this, after which
 * StartUpGameSystems can run again.
 */
#include "boot/vexa_system_order.h"

#include <algorithm>

#include "assets/asset_database_client.h"
#include "assets/asset_loader_pool.h"
#include "assets/corrupted_data.h"
#include "assets/memory_asset_pool.h"
#include "boot/systems.h"
#include "boot/vexa_initialisation.h"
#include "platform/device_quality_database.h"
#include "ui/popups/bubble_manager.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

void VexaSystemOrder::StartUpGameSystems() {
  BeenTriggered = true;
  VexaInitialisation& boot = VexaInitialisation::Instance();
  boot.StartRoutine(boot.RunStartUpAsynchronousGameSystems(), "GameSystems");
}

int VexaSystemOrder::CountAsynchSystemsNotReady() {
  // Counts rows whose Load hasn't been called yet as well; a row without IsReady never holds
  // anybody up.
  return static_cast<int>(std::ranges::count_if(
      Systems(), [](const System& system) { return system.Start.IsReady && !system.Start.IsReady(); }));
}

// Loads are begun in their order, all in one frame where nothing holds them back: a logo that is moving, or
// data that can't be read.
Routine VexaInitialisation::RunStartUpAsynchronousGameSystems() {
  for (const System& system : Systems()) {
    // Skipped before the waits below, so a row without Load costs no frame.
    if (!system.Start.Load) continue;
    while (!okToGoBig && VexaSystemOrder::CountAsynchSystemsNotReady() > 2) co_await EndOfFrame();
    while (AssetDatabaseClient::Instance().IsCorrupted()) co_await EndOfFrame();
    try {
      system.Start.Load();
    } catch (...) {
      ReportError(this, "the start of the game's systems");
      CorruptedData::Found("data", CorruptedData::GameEnds);
    }
  }
  while (VexaSystemOrder::CountAsynchSystemsNotReady() > 0 || !VexaScreenManager::IfThere() ||
         VexaScreenManager::Instance()->CurrentScreen() != ScreenID::Splash)
    co_await EndOfFrame();
  VexaSystemOrder::CompleteGameSystemStartup();
}

// What is wrong in one of them doesn't keep the player out of the game.
static void Try(const auto& step) {
  try {
    step();
  } catch (...) {
    ReportError(nullptr, "the start of the game's systems");
  }
}

void VexaSystemOrder::CompleteGameSystemStartup() {
  for (const System& system : Systems())
    if (system.Start.OnProfileChanged) Try(system.Start.OnProfileChanged);
  for (const System& system : Systems()) {
    // Each system is on before its own Begin runs, and both come before the next row's turn. They
    // are tried apart, so a failed switch doesn't cost the Begin.
    if (system.Start.Stops) Try([&] { system.Switch(true); });
    if (system.Start.Begin) Try(system.Start.Begin);
  }
  GameSystems::JustKicked(reasonForShutdown);
  GameSystems::SystemsReady = true;
  BeenTriggered = false;
}

void VexaSystemOrder::ShutDownGameSystems(KickbackReason reason) {
  // Does nothing unless the start has finished, so a second kick-back, or one during the start, is
  // dropped along with its reason.
  if (!std::exchange(GameSystems::SystemsReady, false)) return;
  reasonForShutdown = reason;
  BubbleManager::Instance()->KillAllMessages();
  // A copy, since the table's own order is that of the start. Rows with equal numbers keep their
  // order: both web request queues go off before ProductManager, all with 1. Rows with 0 come
  // first and are passed over.
  std::vector<System> systems = Systems();
  std::ranges::stable_sort(systems, {}, [](const System& system) { return system.Start.Stops; });
  for (const System& system : systems)
    if (system.Start.Stops) system.Switch(false);
  for (const System& system : Systems())
    if (system.Start.Unload) system.Start.Unload();
  DeviceQualityDatabase::Instance().Shutdown();
  AssetLoaderPool::Instance().Clear();
  MemoryAssetPool::Instance().DeleteAllAssetsFromMemory();
  if (reason == KickbackReason::ChangedServerStack || reason == KickbackReason::ChangedBranch)
    AssetDatabaseClient::Instance().CleanCache();
}
