// The picture of the car that is featured, fully restored and in the feature's livery.
#pragma once

#include <optional>

#include "engine/draw/pictures/texture.h"
#include "profile/car_garage_instance.h"
#include "visuals/snapshots/car_snapshot_config.h"

class FeatureCarSnapshot {
 public:
  static constexpr int Size = 500;

  static void Generate();  // in the background, when there is none yet
  static bool Generating() { return sGenerating; }
  static bool Exists();
  static Asset<Texture> Load();  // none while there is none
  static float Scale() { return static_cast<float>(Size) / static_cast<float>(GetSnapshotConfig().Size); }

  static CarSnapshotConfig GetSnapshotConfig() { return {CarSnapshotType::VSScreenLeft, Size}; }
  static std::optional<CarGarageInstance> GetCarConfig();  // nothing while no car is featured

 private:
  static void CarSnapshotFinished(Asset<Texture> picture);

  static inline bool sGenerating = false;
};
