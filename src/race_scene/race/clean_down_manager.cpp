/*
 * Frees memory when the game leaves something behind, such as a race, a screen or a popup.
 * AT_START ties the manager to events of the interface, its constructor to those of the system. A
 * memory warning is merely counted when it comes; RespondToMemoryWarnings later empties the pool
 * of render targets if one is pending. The moments further down go from a single bundle slot to
 * nearly the whole race.
 */
#include "race_scene/race/clean_down_manager.h"

#include <algorithm>

#include "assets/async_switching.h"
#include "engine/base/at_start.h"
#include "engine/draw/render_target.h"
#include "engine/object/time.h"
#include "engine/object/world.h"
#include "offers/ad_manager.h"
#include "platform/base_device.h"
#include "platform/ios_events.h"
#include "race_scene/hud/race_hud_manager.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"
#include "social/social_controller.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screen_manager.h"

namespace {

using Slot = AsyncBundleSlotDescription;

// What stays of a race whose screens go on.
void FreeRace() {
  // The track object itself stays, so DestroyOfTrack can still find its other parts afterwards.
  for (const char* path : {"/RaceTrack/CombinedMeshes", "/RaceTrack/Environment"})
    Destroy(World::Find(path, true));
  AsyncSwitching::Instance()->ClearSlot(Slot::HumanCar);
  AsyncSwitching::Instance()->ClearSlot(Slot::AICar);
  RaceHUDManager::Instance()->DestroyHUD();
}

// Removes one child at most: when several names contain the text, the last of them goes and the
// others stay.
void DestroyOfTrack(std::string_view partOfName) {
  const Ref<SceneObject> track = World::Find("/RaceTrack", true);
  if (!track) return;
  SceneObject* last = nullptr;
  for (SceneObject* part : track->Children())
    if (part->Name().find(partOfName) != std::string::npos) last = part;
  // Destroyed after the loop, so the list of children doesn't change while it is walked.
  Destroy(last);
}

}  // namespace

// The manager is fetched when an event fires, so adding these handlers doesn't yet create it.
AT_START {
  ScreenManager::ScreenClosed.Add(
      +[](ScreenKey old, ScreenKey next) { CleanDownManager::Instance()->OnScreenPopped(old, next); });
  AdManager::AdvertStarting.Add(+[] { CleanDownManager::Instance()->OnShowInterstitialAd(); });
  PopUpManager::PopUpClosed.Add(+[] { CleanDownManager::Instance()->OnKillPopup(); });
  SocialController::TweetStarted.Add(+[] { CleanDownManager::Instance()->OnTwitterStart(); });
  SocialController::TweetEnded.Add(+[] { CleanDownManager::Instance()->OnTwitterCompletion(); });
}

Ref<CleanDownManager> CleanDownManager::Instance() {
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
  // A warning that comes too soon is dropped and doesn't move the time. Of warnings at 100, 105
  // and 111 seconds the first and last count, as 111 is measured from 100.
  if (Time::Now() <= mLastHandledMemoryWarning + kSecondsBetweenHandledWarnings) return;
  ++mMemoryWarningCount;
  mLastHandledMemoryWarning = Time::Now();
}
void CleanDownManager::OnWillResignActive() {
  ClearPoolIfLow();
}

void CleanDownManager::RespondToMemoryWarnings() {
  // One warning or five lead to a single emptying, since ClearPool sets the count back to zero.
  if (mMemoryWarningCount > 0) ClearPool();
}
void CleanDownManager::ClearPool() {
  RenderTarget::EmptyPool();
  mMemoryWarningCount = 0;
}
void CleanDownManager::ClearPoolIfLow() {
  // Leaving the app is no sign of a shortage, so devices with more memory keep their pool.
  if (BaseDevice::ActiveDevice()->IsLowMemoryDevice()) ClearPool();
}

// ---- Moments at which more can go

void CleanDownManager::OnSinglePlayerRaceFinished() {
  // Here the race itself is over, so its controller is cleaned down too. On the way from the
  // results to the league it keeps running, and the competitors' components are removed instead.
  FreeRace();
  RaceController::CleanDown();
  ClearPool();
}

void CleanDownManager::OnEnterLeagueFromRaceResults() {
  CompetitorManager::Instance()->DestroyCompetitorComponents();  // the race would go on rolling their cars
  FreeRace();
  DestroyOfTrack("Multiplayer_vfx");
  DestroyOfTrack("LightRig_Multiplayer");
  ClearPool();
}

void CleanDownManager::OnEnterLeagueFromMapScreen() {
  FrontendNotNeeded();
  // The AI car's slot isn't touched here, unlike in FreeRace.
  AsyncSwitching::Instance()->ClearSlot(Slot::HumanCar);
  ClearPool();
}

void CleanDownManager::OnEnterMultiplayerVersus() {
  GarageNotNeeded();
}

void CleanDownManager::OnShowroomSlotClear() {
  AsyncSwitching::Instance()->ClearSlot(Slot::ManufacturerLogo);
}

void CleanDownManager::OnEnterShowroom() {
  // Other devices keep the player's car in its slot while the showroom is open.
  if (BaseDevice::ActiveDevice()->IsLowMemoryDevice()) AsyncSwitching::Instance()->ClearSlot(Slot::HumanCar);
}
