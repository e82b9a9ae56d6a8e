/*
 * Lends a car to the studio for as long as one object lives. The constructor notes the car's
 * setting, applies the studio's, turns the wheels and hides what belongs to the road; the
 * destructor undoes this, using the same Apply for the way back. What is neither in a Setting nor
 * noted otherwise, such as paint and livery, isn't put back. The car must outlive the object,
 * which keeps a reference to it.
 */
#include "visuals/snapshots/car_snapshot_visuals.h"

#include "engine/draw/shading/light.h"
#include "engine/draw/shading/material.h"
#include "ui/stack/scene_load_manager.h"
#include "visuals/car/car_visuals.h"
#include "visuals/reflections/car_reflection_map_manager.h"
#include "visuals/snapshots/car_snapshot_manager.h"

CarSnapshotVisuals::CarSnapshotVisuals(CarVisuals& car, float frontWheelAngle,
                                       const CarSnapshotManager& studio)
    : mCar(car), mOriginal(SettingOf(car)) {
  // The studio has no second directional light, so the car gets null for it. The plate stays the
  // car's own until the picture's is applied.
  Apply({.Position = studio.PlacementNode->Position(),
         .Rotation = studio.PlacementNode->Rotation(),
         .Layer = Layers::Named("CarSnapshot"),
         .Lights = {studio.AmbientLight, studio.DirectionalLight, nullptr, studio.MidLight, studio.SpecLight},
         .Lod = CarQualitySettings::ShowroomLod(),
         .Cubemap = CarReflectionMapManager::GetLoadedCubemap(ReflectionTexType::Workshop),
         .Plate = mOriginal.Plate});
  // The wheels' stand is saved before it is changed, for the destructor to restore.
  car.Save3DWheelRotations();
  car.SetRandom3DWheelRotations(frontWheelAngle);
  // There is no road for its lamps to light, or for it to be mirrored in.
  for (const char* name : {"CarLightSetup", "ImageInRoad"})
    if (const Ref<SceneObject> onRoad = car.Owner()->Child(name); onRoad && onRoad->ActiveFlag()) {
      onRoad->SetActive(false);
      // Just the parts that were switched on are noted, so the destructor doesn't show one that
      // was hidden before.
      mHidden.push_back(onRoad);
    }
}

CarSnapshotVisuals::~CarSnapshotVisuals() {
  for (const Ref<SceneObject>& hidden : mHidden) hidden->SetActive(true);
  mCar.Restore3DWheelRotations();
  mCar.ShowroomVisuals = nullptr;
  Apply(mOriginal);
  if (SceneLoadManager::IfThere() &&
      SceneLoadManager::Instance().CurrentScene() != SceneLoadManager::Scene::Frontend)
    CarReflectionMapManager::UnloadCubemap(ReflectionTexType::Showroom);
}

CarSnapshotVisuals::Setting CarSnapshotVisuals::SettingOf(const CarVisuals& car) {
  // The first reflective material's cubemap speaks for them all, and Apply gives it back to the
  // whole car. A car without such materials or without a plate notes null.
  return {
      .Position = car.Owner()->Position(),
      .Rotation = car.Owner()->Rotation(),
      .Layer = car.Owner()->Layer(),
      .Lights = {car.AmbientLight, car.DirectionalLight, car.DirectionalLight2, car.MidLight, car.SpecLight},
      .Lod = CarVisuals::CurrentShaderLod(),
      .Cubemap = car.ReflectiveMaterials.empty() ? nullptr : car.ReflectiveMaterials[0]->GetTexture("_Cube"),
      .Plate = car.NumberPlateMaterial ? car.NumberPlateMaterial->MainTexture() : nullptr,
      .Paraboloids = car.MainBodyMaterial && car.MainBodyMaterial->HasFeature("PARABOLOID"),
      .RaceWheels = car.ShowingRaceWheels(),
      .Driver = car.ShowingDriver(),
      .ForSale = car.ShowingForSale()};
}

void CarSnapshotVisuals::Apply(const Setting& setting) const {
  mCar.Owner()->SetPosition(setting.Position);
  mCar.Owner()->SetRotation(setting.Rotation);
  mCar.SetLayer(setting.Layer);
  // The lights go by position: ambient, directional, second directional, mid, spec. Both places
  // that fill a Setting must keep this order. tuple_cat turns the list into a tuple that can be
  // assigned to the tie.
  std::tie(mCar.AmbientLight, mCar.DirectionalLight, mCar.DirectionalLight2, mCar.MidLight, mCar.SpecLight) =
      std::tuple_cat(setting.Lights);
  // The lighting is updated after the lights are exchanged, or the car would still show the former
  // ones.
  mCar.UpdateLighting();
  mCar.SetShaderLod(setting.Lod);
  mCar.SetReflectionCubemap(setting.Cubemap);
  for (const Asset<Material>& material : mCar.ReflectiveMaterials)
    material->SetFeature("PARABOLOID", setting.Paraboloids);
  mCar.ApplyNumberPlate(setting.Plate);
  // The wheels are of one kind or the other, so both cases need a call; skipping one would leave
  // the former wheels on.
  if (setting.RaceWheels)
    mCar.SwitchToRaceWheels();
  else
    mCar.SwitchToFrontendWheels();
  mCar.ShowDriver(setting.Driver);
  mCar.ShowForSaleSign(setting.ForSale);
}
