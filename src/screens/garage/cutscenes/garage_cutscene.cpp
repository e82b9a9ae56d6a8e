/*
 * Runs a cutscene's script as a coroutine. Activation blackens the screen, holds the camera and
 * starts Run, which waits for the garage's car and then hands over to the subclass's Controller.
 * The script uses the helpers here for liveries, speech and the fade. Run doesn't lift the black
 * itself, so a Controller has to call FadeIn. Deactivation lets go of the camera and the overlay.
 */
#include "screens/garage/cutscenes/garage_cutscene.h"

#include "assets/asset_database_client.h"
#include "assets/asset_directory.h"
#include "assets/async_switching.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/scene_manager_garage.h"
#include "ui/popups/bubble_manager.h"
#include "visuals/car/car_visuals.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/navigation_bar.h"
#include "widgets/loading/fade_quad.h"

COMPONENT(GarageCutscene)

static constexpr auto kLiverySlot = AsyncBundleSlotDescription::HumanCarLivery;

void GarageCutscene::OnActivate(bool) {
  CommonUI::Instance()->NavBar()->ShowOverlay(true);
  GarageCameraManager::Hold(Holding::Film);
  CameraHeight = CameraStartHeight;
  FadeQuad::Instance()->SetColor(0, 0, 0, 1);
  StartRoutine(Run());
}

void GarageCutscene::OnDeactivate() {
  KillHint(mBubble);
  GarageCameraManager::Hold(Holding::Nothing);
  CommonUI::Instance()->NavBar()->ShowOverlay(false);
}

Routine GarageCutscene::Run() {
  co_await NextFrame();  // one with nothing to show can't leave while it is activated
  co_await Until{
      [] { return SceneManagerGarage::IfThere() && SceneManagerGarage::Instance()->CarIsLoaded(); }};
  GarageCameraManager::Hold(Holding::Film);  // the garage may have come after the screen
  co_await Controller();
}

Ref<CarVisuals> GarageCutscene::Car() {
  return SceneManagerGarage::Instance()->currentCarVisuals;
}

// Writes to *livery only on success, so the caller can put a fallback there beforehand. The
// pointer must stay valid until the routine ends, which it does while the caller awaits it.
Routine GarageCutscene::LoadLivery(std::string asset, Ref<SceneObject>* livery) {
  if (!AssetDatabaseClient::Instance().Directory().GetAssetDirectoryEntry(asset)) co_return;
  // Emptied before the request: an answer left from an earlier load would end the wait at once,
  // and emptying it afterwards could wipe one that came immediately.
  mLiveryLoaded.reset();
  AsyncSwitching::Instance()->RequestAsset(kLiverySlot, asset, {this, &GarageCutscene::LiveryLoaded}, Owner(),
                                           true);
  co_await Until{[this] { return mLiveryLoaded.has_value(); }};
  if (!*mLiveryLoaded) co_return;
  Car()->SetCurrentLiveryColorIndex(0);
  *livery = AsyncSwitching::Instance()->GetLivery(kLiverySlot);
}

void GarageCutscene::LiveryLoaded(bool loadedOk, const std::string&) {
  mLiveryLoaded = loadedOk;
}

Ref<BubbleMessage> GarageCutscene::Say(const std::string& text, SceneObject* anchor,
                                       float extraRightHandSpace) {
  constexpr float kTextWidth = 4;
  // The old bubble has to go before mBubble is overwritten, as that is the handle by which it is
  // dismissed.
  StopSaying();
  return mBubble = BubbleManager::Instance()->ShowMessageWithoutNipple(text, true, {anchor, {}}, kTextWidth,
                                                                       extraRightHandSpace);
}

void GarageCutscene::StopSaying() {
  DismissHint(mBubble);
}

void GarageCutscene::FadeIn() {
  // Starts from full black, whatever the quad showed before.
  FadeQuad::Instance()->SetColor(0, 0, 0, 1);
  FadeQuad::Instance()->FadeTo(0, 0, 0, 0, 0.5f);
}
