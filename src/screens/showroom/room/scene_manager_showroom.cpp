/*
 * Fetches a car, its livery and its maker's logo into separate slots and swaps them in together
 * while the camera can't see them. LoadCarInShowroom makes the requests, each callback sets a
 * flag, and CheckForSwitch acts once all three are set. It then switches or sends the camera to
 * the back, where CameraAtBack checks again. SwitchCarNow makes the requested car the current one,
 * and ReadyToTransitionToFront lets the camera return. A flight between the two sides uses the
 * same stop at the back to restage the car.
 */
#include "screens/showroom/room/scene_manager_showroom.h"

#include "assets/async_switching.h"
#include "cars/car_info.h"
#include "cars/car_upgrade_status.h"
#include "cars/manufacturer_database.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/object/template.h"
#include "screens/garage/camera/room_view.h"
#include "screens/showroom/room/showroom_camera_manager.h"
#include "screens/showroom/room/showroom_car_visuals.h"
#include "screens/showroom/room/showroom_manufacturer_logo.h"
#include "visuals/car/car_visuals.h"
#include "widgets/loading/fade_quad.h"

COMPONENT(SceneManagerShowroom)

namespace {

using Slot = AsyncBundleSlotDescription;

constexpr float kLovedYaw = 335.2f, kUnlovedYaw = 140;
constexpr float kSecondsStillHidden = 0.25f;  // of the flight to the front

ShowroomCameraManager& Rig() {
  return *ShowroomCameraManager::Instance();
}

}  // namespace

Ref<SceneObject> SceneManagerShowroom::CurrentCar() {
  return AsyncSwitching::Instance()->CurrentObject(Slot::ShowroomCar);
}
Ref<SceneObject> SceneManagerShowroom::CurrentLivery() {
  return AsyncSwitching::Instance()->CurrentObject(Slot::ShowroomLivery);
}
Ref<SceneObject> SceneManagerShowroom::CurrentLogo() {
  return AsyncSwitching::Instance()->CurrentObject(Slot::ManufacturerLogo);
}
bool SceneManagerShowroom::CarIsLovedOnly(const CarInfo* car) {
  return car && car->Key == "FordGT40Vexa";
}

void SceneManagerShowroom::OnCreate() {
  Rig().CameraAtBackEvent.Add(this, &SceneManagerShowroom::CameraAtBack);
}

void SceneManagerShowroom::OnEnable() {
  RoomView::ShowThroughFlatBackgrounds(true);
  // While this is false CheckForSwitch does nothing, so no car can come in before a new one has
  // loaded.
  mCarOk = false;
  SetSide(true);
  Rig().ResetToBack();
  FadeQuad::Instance()->SetColor(0, 0, 0, 1);
  FadeQuad::Instance()->FadeTo(0, 0, 0, 0, 0.3f);
}

void SceneManagerShowroom::OnDisable() {
  RoomView::ShowThroughFlatBackgrounds(false);
  mCurrentCar = nullptr;
  // If no car was asked for since the last time, there is nothing to hide and no callback to
  // withdraw.
  if (!std::exchange(mRequestedCar, nullptr)) return;
  for (SceneObject* shown : {CurrentCar(), CurrentLogo()})
    if (shown) shown->SetActive(false);
  // A load that ends later must not call into a disabled room. Only the logo's slot is emptied as
  // well.
  for (Slot slot : {Slot::ShowroomCar, Slot::ShowroomLivery, Slot::ManufacturerLogo})
    AsyncSwitching::Instance()->ClearCallbacks(slot, Owner());
  AsyncSwitching::Instance()->ClearSlot(Slot::ManufacturerLogo);
}

// ---- Fetching a car

void SceneManagerShowroom::LoadCarInShowroom(const CarInfo& car) {
  // The current car isn't loaded again. A car still on its way isn't current yet, so asking for it
  // once more does start new requests.
  if (!Owner()->IsActive() || mCurrentCar == &car) return;
  mRequestedCar = &car;
  mCurrentCar = nullptr;
  Loading = true;
  const Manufacturer* maker = ManufacturerDatabase::Instance().Get(car.ManufacturerID);
  mCarOk = false;
  // A part that the car doesn't have counts as loaded, or CheckForSwitch would wait for it in
  // vain. All three flags are set before the first request, in case a callback comes at once.
  mLiveryOk = car.DefaultLiveryBundleName.empty();
  mLogoOk = !maker;

  const Ref slots = AsyncSwitching::Instance();
  if (!Rig().IsBackCamEnabled()) Rig().TransitionToBack();
  // Without a livery of its own the car would otherwise be given the one left in the slot by the
  // car before.
  if (mLiveryOk)
    slots->ClearSlot(Slot::ShowroomLivery);
  else
    slots->RequestAsset(Slot::ShowroomLivery, car.DefaultLiveryBundleName,
                        {this, &SceneManagerShowroom::LiveryLoaded}, Owner(), true);
  if (maker)
    slots->RequestAsset(Slot::ManufacturerLogo, maker->badge, {this, &SceneManagerShowroom::LogoLoaded},
                        Owner(), true);
  slots->RequestAsset(Slot::ShowroomCar, car.ModelTemplateString, {this, &SceneManagerShowroom::CarLoaded},
                      Owner(), true);
}

void SceneManagerShowroom::CarLoaded(bool ok, const std::string&) {
  // A failed load leaves the flag false, so no switch follows and the current car stays null.
  mCarOk = ok;
  CheckForSwitch();
}

void SceneManagerShowroom::LiveryLoaded(bool ok, const std::string& name) {
  mLiveryOk = ok;
  if (SceneObject* livery = ok ? AsyncSwitching::Instance()->GetLivery(Slot::ShowroomLivery) : nullptr)
    livery->SetName(name);
  CheckForSwitch();
}

void SceneManagerShowroom::LogoLoaded(bool ok, const std::string&) {
  mLogoOk = ok;
  CheckForSwitch();
}

// Besides the back position, the start of a flight to the front counts as hidden: 0.1 seconds in
// is early enough, 0.3 is not. A flight to the other side doesn't count. Nor does a car that is
// only shown loved while the unloved side is up, since the switch would turn the room round during
// the flight.
bool SceneManagerShowroom::IsCarOutOfSight() const {
  if (Rig().IsBackCamEnabled()) return true;
  return Rig().IsTransitioningToFront() && !Rig().IsTransitioningToOtherSide() &&
         Rig().GetTransitionTime() < kSecondsStillHidden &&
         (mShowingLovedCar || !CarIsLovedOnly(mRequestedCar));
}

void SceneManagerShowroom::CheckForSwitch() {
  if (!mCarOk || !mLiveryOk || !mLogoOk) return;
  if (IsCarOutOfSight())
    SwitchCarNow();
  else
    Rig().TransitionToBack();
}

void SceneManagerShowroom::SwitchCarNow() {
  // One load gives one switch. Without this, the next arrival of the camera at the back would
  // switch again.
  mCarOk = false;
  SwitchLogoNow();
  SceneObject* car = AsyncSwitching::Instance()->GetCar(Slot::ShowroomCar);
  if (!car) return;
  mCurrentCar = mRequestedCar;
  mCarVisuals = car->Get<CarVisuals>();
  car->SetPosition(carPlacement->Position());
  // The object in the slot may already have been set up on an earlier showing, and the component
  // is added only once.
  if (!car->Get<ShowroomCarVisuals>())
    car->Add<ShowroomCarVisuals>()->Setup(mCarVisuals, *mCurrentCar, *Get<ShowroomCarVisualsSettings>());
  // This needs mCurrentCar and mCarVisuals from above, as it also stages the car. A car that is
  // only shown loved forces that side, and any other keeps the side now showing.
  SetSide(mShowingLovedCar || CurrentCarIsLovedOnly());
  if (Rig().IsZoomedIn)  // there is no row of paints to see to it
    mCarVisuals->ApplyLivery(CurrentLivery(), false, {this, &SceneManagerShowroom::ReadyToTransitionToFront});
  CarSwitched();
}

void SceneManagerShowroom::SwitchLogoNow() {
  const SceneObject* badge = AsyncSwitching::Instance()->GetLogo(Slot::ManufacturerLogo);
  const Ref logo = badge ? badge->GetBelow<ShowroomManufacturerLogo>(true) : nullptr;
  if (!logo) return;
  // Both sides get the texture now, so a later change of side only has to swap the signs.
  for (MeshRenderer* panel : {logoPanelLoved, logoPanelUnloved})
    panel->OwnMaterial()->SetMainTexture(logo->backpanelTexture);
}

void SceneManagerShowroom::ReadyToTransitionToFront() {
  // The paint may be ready only after another car has been asked for. The current car is null
  // then, and the camera has to stay at the back for the new one.
  if (!mCurrentCar) return;
  Loading = false;
  if (Rig().IsBackCamEnabled()) Rig().TransitionToFront();
}

// ---- The two sides

void SceneManagerShowroom::FlyToSide(bool loved) {
  if (loved == mShowingLovedCar || !Rig().IsFrontCamEnabled()) return;
  // Only the flag changes now. Signs and car follow in CameraAtBack, when the camera is behind the
  // wall.
  mShowingLovedCar = loved;
  Rig().TransitionToOtherSide();
}

void SceneManagerShowroom::CameraAtBack() {
  // The camera also comes here to fetch a new car. If one was requested during a flight between
  // the sides, the current car is null and the switch goes first.
  if (!Rig().IsTransitioningToOtherSide() || !mCurrentCar) return CheckForSwitch();
  SetSide(mShowingLovedCar);
  Rig().TransitionToFront();
}

void SceneManagerShowroom::SetSide(bool loved) {
  mShowingLovedCar = loved;
  Rig().CamFlipMul = loved ? 1 : -1;
  logoSignLoved->SetActive(loved);
  logoSignUnloved->SetActive(!loved);
  // Without a car only the signs and the camera's direction change. SwitchCarNow calls this again
  // when the car is there.
  if (mCurrentCar) StageForSide();
}

void SceneManagerShowroom::StageForSide() {
  if (const Ref logo = CurrentLogo()) {
    const SceneObject& place = mShowingLovedCar ? *logoPlacementLoved : *logoPlacementUnloved;
    logo->SetPosition(place.Position());
    logo->SetRotation(place.Rotation());
  }
  mCarVisuals->Owner()->SetLocalEuler({0, mShowingLovedCar ? kLovedYaw : kUnlovedYaw, 0});
  // The upgrades start out empty, which is how the car looks on the unloved side. Only the loved
  // side fills them in.
  CarUpgradeStatus::All upgrades{};
  if (mShowingLovedCar) CarUpgradeStatus::SetupLovedCarUpgrades(upgrades);
  mCarVisuals->SetupRestorationStages(upgrades);
  mCarVisuals->ApplyLivery(CurrentLivery(), false);
}

// ---- For a feature car

void SceneManagerShowroom::SetupFeatureCarShowroomTemplateAndBunting() {
  // Built only if none is held, so a second call doesn't stack another decoration on the first.
  if (!mDecoration) mDecoration = BuildTemplate("Environments/Showroom_Feature_Car_DirarIzur", Owner());
  Bunting->SetActive(true);
}

void SceneManagerShowroom::RemoveFeatureCarShowroomTemplateAndBunting() {
  DestroyNow(mDecoration);
  Bunting->SetActive(false);
}
