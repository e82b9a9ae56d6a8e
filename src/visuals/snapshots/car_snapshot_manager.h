// Takes still pictures of cars, on a clear background, in a studio of its own. Each is rendered once and then
// read from the cache. It is made at the start and outlives scenes.
//
// Callbacks come inside the call or frames later, also where nothing is drawn; with none when the car can't
// be had.
#pragma once

#include "assets/async_switching.h"
#include "core/singleton.h"
#include "engine/draw/texture.h"
#include "visuals/snapshots/car_snapshot_config.h"

class CarGarageInstance;

class CarSnapshotManager : public Singleton<CarSnapshotManager> {
 public:
  using Slot = AsyncBundleSlotDescription;
  using SnapshotTaken = Callback<Asset<Texture>>;
  using ImageLoaded = Callback<Asset<Texture>, bool>;  // and whether there is one

  void OnProfileChanged();

  // Of a car that isn't in the scene. It is loaded into the slots, and stays there for the caller to clear.
  void GenerateSnapshot(const std::string& carDBKey, SnapshotTaken callback);
  void GenerateSnapshot(const CarGarageInstance& info, CarSnapshotConfig config, Slot carSlot,
                        Slot liverySlot, SnapshotTaken callback);
  // Of one that is, and is put back as it stood. It keeps the picture's paint, livery and stages.
  void GenerateSnapshot(const CarGarageInstance& info, SceneObject* car, SnapshotTaken callback) {
    GenerateSnapshot(info, {}, car, nullptr, std::move(callback));
  }
  void GenerateSnapshot(const CarGarageInstance& info, SceneObject* car, SceneObject* livery,
                        SnapshotTaken callback) {
    GenerateSnapshot(info, {}, car, livery, std::move(callback));
  }
  void GenerateSnapshot(const CarGarageInstance& info, CarSnapshotConfig config, SceneObject* car,
                        SceneObject* livery, SnapshotTaken callback);

  bool SnapshotCacheExists(const CarGarageInstance& info, CarSnapshotConfig config = {}) const;
  bool SnapshotCacheExists(const std::string& carKey) const;
  Asset<Texture> LoadSnapshotFromCache(const CarGarageInstance& info, CarSnapshotConfig config = {}) const;
  void AsyncLoadSnapshot(const CarGarageInstance& info, ImageLoaded callback) {
    AsyncLoadSnapshot(info, {}, std::move(callback));
  }
  void AsyncLoadSnapshot(const CarGarageInstance& info, CarSnapshotConfig config, ImageLoaded callback);
  void KillAsyncLoad(const ImageLoaded& callback);
  void ClearUnusedSnapshots(const CarGarageInstance& info, CarSnapshotConfig config = {}) const;
};
