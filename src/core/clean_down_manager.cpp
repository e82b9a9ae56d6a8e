/*
 * Gives memory back, either after warnings from the system or when the player moves between
 * screens. Warnings are only counted as they arrive, and the pool is cleared when
 * RespondToMemoryWarnings is called. The screen hooks each drop what the next screen can do
 * without, and some then clear the pool, which also settles the warnings counted so far.
 */
#include "core/clean_down_manager.h"

#include <algorithm>

#include "assets/async_switching.h"
#include "assets/memory_asset_pool.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "platform/ios_events.h"
#include "race/race_controller.h"
#include "race_presentation/race_hud_manager.h"
#include "screens/career/map_screen_cache.h"
#include "screens/garage/background_manager.h"
#include "visuals/base_device.h"

namespace {

using Slot = AsyncBundleSlotDescription;

// What stays of a race whose screens go on.
void FreeRace() {
  for (const char* path : {"/RaceTrack/CombinedMeshes", "/RaceTrack/Environment"})
    Destroy(World::Find(path, true));
  AsyncSwitching::Instance()->ClearSlot(Slot::HumanCar);
  AsyncSwitching::Instance()->ClearSlot(Slot::AICar);
  RaceHUDManager::Instance()->DestroyHUD();
}

void DestroyOfTrack(std::string_view partOfName) {
  // Without a track there is nothing to do, so this may be called when it has already gone.
  const SceneObject* track = World::Find("/RaceTrack", true);
  if (!track) return;
  const auto& parts = track->Children();
  // Searches from the last child backwards and destroys one match only; earlier parts with a
  // similar name stay.
  const auto found = std::find_if(parts.rbegin(), parts.rend(), [&](const SceneObject* part) {
    return part->Name().find(partOfName) != std::string::npos;
  });
  if (found != parts.rend()) Destroy(*found);
}

}  // namespace

CleanDownManager* CleanDownManager::Instance() {
  // Built on the first call, and only from then on does it hear the system's events. It lives
  // until the program ends, so the handlers are not removed.
  static CleanDownManager manager;
  return &manager;
}

CleanDownManager::CleanDownManager() {
  iOSEvents::ApplicationDidRecieveMemoryWarningEvent.Add(this, &CleanDownManager::OnMemoryWarning);
  iOSEvents::ApplicationWillResignActiveEvent.Add(this, &CleanDownManager::OnWillResignActive);
}

// ---- Warnings

void CleanDownManager::OnMemoryWarning() {
  constexpr double kSecondsBetweenHandledWarnings = 10;
  // Warnings within ten seconds of the last counted one are dropped and don't extend the wait:
  // after one at 100, those at 105 and 110 are ignored and one at 111 counts.
  if (Time::Now() <= mLastHandledMemoryWarning + kSecondsBetweenHandledWarnings) return;
  ++mMemoryWarningCount;
  mLastHandledMemoryWarning = Time::Now();
}
void CleanDownManager::OnWillResignActive() {
  ClearPoolIfLow();
}

void CleanDownManager::RespondToMemoryWarnings() {
  if (mMemoryWarningCount > 0) ClearPool();
}
void CleanDownManager::ClearPool() {
  MemoryAssetPool::Instance().ClearCache();
  // Any clearing answers all warnings so far, so RespondToMemoryWarnings won't clear again for
  // them.
  mMemoryWarningCount = 0;
}
void CleanDownManager::ClearPoolIfLow() {
  if (BaseDevice::ActiveDevice()->IsLowMemoryDevice()) ClearPool();
}

// ---- Moments at which more can go

void CleanDownManager::OnSinglePlayerRaceFinished() {
  FreeRace();
  RaceController::CleanDown();
  // Comes after the race has let go of its cars, HUD and scenery.
  ClearPool();
}

void CleanDownManager::OnEnterLeagueFromRaceResults() {
  FreeRace();
  // The track itself stays, without its environment and meshes; these two parts are taken out of
  // it by name.
  DestroyOfTrack("Multiplayer_vfx");
  DestroyOfTrack("LightRig_Multiplayer");
  ClearPool();
}

void CleanDownManager::OnEnterLeagueFromMapScreen() {
  BackgroundManager::Instance()->UnloadAll();
  AsyncSwitching::Instance()->ClearSlot(Slot::HumanCar);
  MapScreenCache::Unload();
  ClearPool();
}

void CleanDownManager::OnEnterMultiplayerVersus() {
  // Lighter than the other hooks: only the garage background and the map go, and the pool is kept.
  BackgroundManager::Instance()->UnloadGarage();
  MapScreenCache::Unload();
}

void CleanDownManager::OnShowroomSlotClear() {
  AsyncSwitching::Instance()->ClearSlot(Slot::ManufacturerLogo);
}

void CleanDownManager::OnEnterShowroom() {
  // Other devices keep the player's car loaded through the showroom.
  if (BaseDevice::ActiveDevice()->IsLowMemoryDevice()) AsyncSwitching::Instance()->ClearSlot(Slot::HumanCar);
}
