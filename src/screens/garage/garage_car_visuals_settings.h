// What the garage gives a car: its place, the light of the career's look and of the online one, and the smoke
// and sparks with which a part is fitted.
#pragma once

#include "cars/car_upgrade_data.h"
#include "core/singleton.h"
#include "engine/draw/pictures/texture.h"

class CarVisuals;
class Light;

class GarageCarVisualsSettings : public LastMade<GarageCarVisualsSettings> {
 public:
  // ---- Of the present look
  const Asset<Texture>& Lightmap() const;
  void ShowAssetsOfLook();
  void GiveLights(CarVisuals& car) const;

  void EmitUpgradeParticles(eUpgradeType type);  // on the car in the garage

  Ref<SceneObject> carPlacementNode;

 private:
  SceneObject* BodyEmitter(float length) const;

  Asset<Texture> SingleLightmap, MultiLightmap;
  Ref<SceneObject> SingleAssets, MultiAssets;
  Ref<Light> directionalLight, ambientLight, midLight, specLight;
  Ref<Light> directionalLightMulti, ambientLightMulti, midLightMulti, specLightMulti;
  // Each has smoke, and sparks on its first child.
  Ref<SceneObject> CarUpgradeEmitterSmall, CarUpgradeEmitterMedium, CarUpgradeEmitterLarge,
      CarUpgradeEmitterBonnet, CarUpgradeEmitterExhaust;
  std::vector<Ref<SceneObject>> CarUpgradeEmitterTyres;

  FIELDS(Component, carPlacementNode, SingleLightmap, MultiLightmap, SingleAssets, MultiAssets,
         directionalLight, ambientLight, midLight, specLight, directionalLightMulti, ambientLightMulti,
         midLightMulti, specLightMulti, CarUpgradeEmitterSmall, CarUpgradeEmitterMedium,
         CarUpgradeEmitterLarge, CarUpgradeEmitterBonnet, CarUpgradeEmitterExhaust, CarUpgradeEmitterTyres)
};
