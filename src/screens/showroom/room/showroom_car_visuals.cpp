/*
 * Links a car's visuals to the room: Setup gives them the room's lights and reflections, frontend
 * wheels turned by the car's own display angle, and the default number plate. On destruction the
 * link is cut, and the reflections, wheel turns and lamp flares are reset.
 */
#include "screens/showroom/room/showroom_car_visuals.h"

#include "cars/car_info.h"
#include "engine/draw/collider.h"
#include "engine/draw/shading/light.h"
#include "platform/car_quality_settings.h"
#include "visuals/car/car_visuals.h"
#include "visuals/effects/car_light_flare.h"
#include "visuals/reflections/car_reflection_map_manager.h"
#include "visuals/snapshots/number_plate_manager.h"

COMPONENT(ShowroomCarVisualsSettings)
COMPONENT(ShowroomCarVisuals)

void ShowroomCarVisuals::Setup(CarVisuals* visuals, const CarInfo& info,
                               const ShowroomCarVisualsSettings& room) {
  // SetupLighting works on mCarVisuals, so this is set before it.
  mCarVisuals = visuals;
  // These go before the settings below, so that nothing they do on leaving can overwrite those.
  for (const char* companion : {"RaceCarVisuals", "GarageCarVisuals"}) DestroyNow(Owner()->Get(companion));
  visuals->ShowroomVisuals = this;
  SetupLighting(room);
  visuals->SetRandom3DWheelRotations(info.DisplayCarWheelAngle);
  visuals->SwitchToFrontendWheels();
  visuals->UpdateWheelBlurMaterials(0);
  visuals->SetLayer("Car");
  for (SceneObject* flare : visuals->Flares()) flare->SetLayerOfAll("Default");
  visuals->ShowDriver(false);
  visuals->ApplyNumberPlate(NumberPlateManager::Instance().DefaultNumberPlateTexture);
}

void ShowroomCarVisuals::SetupLighting(const ShowroomCarVisualsSettings& room) {
  CarVisuals& car = *mCarVisuals;
  car.AmbientLight = room.ambientLight;
  car.DirectionalLight = room.directionalLight;
  car.MidLight = room.midLight;
  car.SpecLight = room.specLight;
  // The room has a single directional light, and a second one from elsewhere would stay set.
  car.DirectionalLight2 = nullptr;
  car.UpdateLighting();
  car.SetShaderLod(CarQualitySettings::ShowroomLod());
  car.SetReflectionCubemap(CarReflectionMapManager::GetLoadedCubemap(ReflectionTexType::Showroom));
  ShowGroundFlares(false);
  for (CarLightFlare* flare : car.HeadlightFlares()) {
    // Emptied first, so that a second Setup doesn't add the same colliders twice.
    flare->ClearColliders();
    if (car.BodyCollider()) flare->AddColliders({car.BodyCollider()});
    flare->AddColliders(room.flareColliders);
  }
}

void ShowroomCarVisuals::ShowGroundFlares(bool show) {
  if (const Ref flares = Owner()->Child("CarLightSetup")) flares->SetActive(show);
}

void ShowroomCarVisuals::OnDestroy() {
  // Without a car there is nothing to undo, as when Setup has not run.
  if (!mCarVisuals) return;
  mCarVisuals->ShowroomVisuals = nullptr;
  mCarVisuals->ClearReflectionTextures();
  Owner()->SetLocalEuler({0, 0, 0});
  mCarVisuals->Reset3DWheelRotations();
  ShowGroundFlares(true);
  for (CarLightFlare* flare : mCarVisuals->HeadlightFlares())
    if (flare) flare->ClearColliders();
}
