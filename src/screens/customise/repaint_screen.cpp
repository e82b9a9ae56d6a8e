/*
 * Repaints the car in the garage once the player's choice has stood still for a moment. A change
 * in a row starts a timer; when it runs out, OnSettled gives the derived screen its chance to ask
 * for a bake, which waits in a single slot until the one under way has finished. Leaving goes
 * through the same chain: the wish is kept as a flag, and OnBackup follows when timer, slot and
 * bake are clear and no popup is up.
 */
#include "screens/customise/repaint_screen.h"

#include <algorithm>
#include "ui/popups/pop_up_manager.h"

#include "engine/draw/draw.h"
#include "engine/object/time.h"
#include "profile/player_profile.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/scene_manager_garage.h"
#include "ui/lists/horizontal_list.h"
#include "visuals/car/car_visuals.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/car_info_ui.h"

void RepaintScreen::OnActivate(bool alreadyOnStack) {
  const Ref camera = GarageCameraManager::Instance();
  if (!camera->IsCurrentlySwiping()) camera->SwitchToSwiping();
  GarageCameraManager::Hold(Holding::Film);
  // Selections that come while the base activates its rows aren't the player's and must not start
  // the timer.
  mIgnoreSelection = true;
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  mIgnoreSelection = false;
  if (const Ref panel = CarInfoUI::IfThere()) panel->SetCurrentCarIDKey(Player().CurrentlySelectedCarDBKey());
}

void RepaintScreen::OnDeactivate() {
  GarageCameraManager::Hold(Holding::Nothing);
  RenewCarPicture();
  CommonUI::Instance()->HideBackMessage();
  VexaCarouselScreen::OnDeactivate();
}

void RepaintScreen::RenewCarPicture() {
  const CarGaragePtr car = Player().GetCurrentCar();
  CarSnapshotManager& snapshots = CarSnapshotManager::Instance();
  if (const Ref visuals = GarageCar(); visuals && !snapshots.SnapshotCacheExists(*car))
    Draw::AddWork("snapshot for " + car->CarDBKey, {visuals.Get(), [car, visuals] {
                                                      // The work may run after the screen has gone, so it
                                                      // checks again that the car is still active.
                                                      if (visuals->Owner()->IsActive())
                                                        CarSnapshotManager::Instance().GenerateSnapshot(
                                                            *car, visuals->Owner(),
                                                            visuals->CurrentlyAppliedLivery, nullptr);
                                                    }});
  snapshots.ClearUnusedSnapshots(*car);
}

// Without a carousel on show there is nothing to wait for, so the base leaves directly.
void RepaintScreen::RequestBackup() {
  if (IsCarouselShowing())
    mBackupRequested = true;
  else
    VexaCarouselScreen::RequestBackup();
}

HorizontalList* RepaintScreen::ColourList() const {
  // The cast is unchecked: there must be at least one row, and the last must be a HorizontalList.
  return static_cast<HorizontalList*>(CarouselLists.back().Get());
}

Ref<CarVisuals> RepaintScreen::GarageCar() {
  const Ref garage = SceneManagerGarage::IfThere();
  return garage && garage->CarIsLoaded() ? garage->currentCarVisuals : nullptr;
}

bool RepaintScreen::IsBusy() const {
  return mIdleTimer > 0 || mNextBake || mIsBaking;
}

void RepaintScreen::SelectedItemChanged(ListItem* item) {
  if (item && !mIgnoreSelection) mIdleTimer = TimeToWaitBeforeChangingSelection;
}

void RepaintScreen::RequestBake(SceneObject* livery, Callback<> done) {
  // Overwriting also discards the waiting request's callback, which then never runs. A bake
  // already under way is left alone.
  mNextBake = {livery, std::move(done)};
}

// ---- Each frame

void RepaintScreen::Update() {
  VexaCarouselScreen::Update();
  // Settling comes first, so a bake that OnSettled asks for can begin in this same frame.
  UpdateSettling();
  UpdateNextBake();
  // A question that came up while the coat dried is answered to this screen.
  if (IsBusy() || PopUpManager::Instance()->isShowingPopUp()) return;
  if (std::exchange(mBackupRequested, false)) OnBackup();
}

// What he has chosen just before he goes still counts.
void RepaintScreen::UpdateSettling() {
  if (mIdleTimer <= 0) return;
  const bool isDragged = std::ranges::any_of(
      CarouselLists, [](BaseList* list) { return static_cast<HorizontalList*>(list)->IsBeingDragged(); });
  // A wish to leave cuts the wait to zero, while a finger on a row starts the full wait again.
  mIdleTimer = mBackupRequested ? 0
               : isDragged      ? TimeToWaitBeforeChangingSelection
                                : mIdleTimer - Time::Delta();
  if (mIdleTimer <= 0) OnSettled();
}

void RepaintScreen::UpdateNextBake() {
  if (!mNextBake || mIsBaking) return;
  // The slot is emptied before the bake begins, so a newer choice can wait there meanwhile.
  const Bake bake = *std::exchange(mNextBake, std::nullopt);
  const Ref car = GarageCar();
  if (!car) return;
  mIsBaking = true;
  car->ApplyLivery(bake.Livery, false, {this, [this, done = bake.Done](CarBaseTextureBaker*) {
                                          // Cleared before the callback, which thus finds no bake
                                          // under way.
                                          mIsBaking = false;
                                          done();
                                        }});
}
