/*
 * Turns a loaded car into one that stands in the garage. Setup links car and component both ways,
 * then lights, places and parks the car; OnDestroy cuts the link and clears the reflections and
 * rotations. mCarVisuals is empty until Setup has run, which is why the engine's callbacks test it
 * first.
 */
#include "screens/garage/garage_car_visuals.h"

#include "cars/car_info.h"
#include "engine/draw/collider.h"
#include "engine/object/world.h"
#include "handover/online.h"
#include "platform/car_quality_settings.h"
#include "screens/garage/garage_car_visuals_settings.h"
#include "visuals/car/car_visuals.h"
#include "visuals/effects/car_light_flare.h"
#include "visuals/reflections/car_reflection_map_manager.h"
#include "visuals/snapshots/number_plate_manager.h"

COMPONENT(GarageCarVisuals)

void GarageCarVisuals::Setup(CarVisuals* visuals, const CarInfo& info) {
  mCarVisuals = visuals;
  // Looked up by name, so their types needn't be known here. They go at once, before the car is
  // lit and placed.
  for (const char* companion : {"RaceCarVisuals", "ShowroomCarVisuals"}) DestroyNow(Owner()->Get(companion));
  visuals->GarageVisuals = this;
  SetupLighting();
  visuals->SetShaderLod(CarQualitySettings::GarageLod());

  const Ref<SceneObject> place = GarageCarVisualsSettings::Instance()->carPlacementNode;
  Owner()->SetLocalPosition(place->Position());
  Owner()->SetLocalRotation(place->Rotation());
  visuals->SetRandom3DWheelRotations(info.DisplayCarWheelAngle);
  HideFlaresBehindBody();
  Park();
  // A stale plate is passed over. SceneManagerGarage::Dress asks for a fresh one and applies it
  // when it is drawn.
  if (const auto& plate = NumberPlateManager::Instance().PlayerNumPlate; plate && !plate->StaleTexture())
    visuals->ApplyNumberPlate(plate->Texture());
}

// The lights must be handed over before UpdateLighting, so that it works with those of the present
// mode. GarageModeSwitch calls this again after each switch.
void GarageCarVisuals::SetupLighting() {
  GarageCarVisualsSettings::Instance()->GiveLights(*mCarVisuals);
  mCarVisuals->UpdateLighting();
  mCarVisuals->SetReflectionCubemap(CarReflectionMapManager::GetLoadedCubemap(
      Handover::GarageInMultiplayerMode ? ReflectionTexType::WorkshopMulti : ReflectionTexType::Workshop));
}

void GarageCarVisuals::HideFlaresBehindBody() {
  if (!mCarVisuals->BodyCollider()) return;
  // Goes through the flares of the whole world, not just this car's. Each list is cleared first,
  // so that it ends with this body alone and keeps none of an earlier car.
  for (CarLightFlare* flare : World::FindAll<CarLightFlare>()) {
    flare->ClearColliders();
    flare->AddColliders({mCarVisuals->BodyCollider()});
  }
}

void GarageCarVisuals::Park() {
  mCarVisuals->SwitchToFrontendWheels();
  mCarVisuals->ShowDriver(false);
  mCarVisuals->ShowForSaleSign(false);
  mCarVisuals->UpdateWheelBlurMaterials(0);
}

// Parks the car again whenever it is switched back on.
void GarageCarVisuals::OnEnable() {
  if (mCarVisuals) Park();
}

void GarageCarVisuals::OnDestroy() {
  if (!mCarVisuals) return;
  mCarVisuals->GarageVisuals = nullptr;
  mCarVisuals->ClearReflectionTextures();
  Owner()->SetLocalEuler({0, 0, 0});
  mCarVisuals->Reset3DWheelRotations();
}
