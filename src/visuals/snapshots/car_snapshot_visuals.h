// For as long as it lives, a car stands in the studio where its pictures are taken; then all is put back.
#pragma once

#include <array>

#include "engine/draw/pictures/texture.h"
#include "engine/object/scene_object.h"
#include "platform/car_quality_settings.h"

class CarSnapshotManager;
class CarVisuals;
class Light;

class CarSnapshotVisuals {
 public:
  CarSnapshotVisuals(CarVisuals& car, float frontWheelAngle, const CarSnapshotManager& studio);
  ~CarSnapshotVisuals();
  CarSnapshotVisuals(const CarSnapshotVisuals&) = delete;
  CarSnapshotVisuals& operator=(const CarSnapshotVisuals&) = delete;

 private:
  // All in which the studio differs from where the car came from.
  struct Setting {
    Vector3 Position;
    Quaternion Rotation;
    int Layer;
    std::array<Ref<Light>, 5> Lights;  // ambient, directional, second directional, mid, spec
    CarShaderLod Lod;
    Asset<Texture> Cubemap, Plate;
    bool Paraboloids, RaceWheels, Driver, ForSale;
  };
  static Setting SettingOf(const CarVisuals& car);
  void Apply(const Setting& setting) const;

  CarVisuals& mCar;
  const Setting mOriginal;
  std::vector<Ref<SceneObject>> mHidden;
};
