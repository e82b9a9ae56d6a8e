// Takes still pictures of cars, on a clear background, in a studio of its own. Each is rendered once and then
// read from the cache. It is made at the start and outlives scenes.
//
// Callbacks come inside the call or frames later, also where nothing is drawn; with none when the car can't
// be had. In a large window a picture has more pixels than its size says.
#pragma once

#include <deque>

#include "assets/async_switching.h"
#include "core/singleton.h"
#include "engine/base/background.h"
#include "engine/draw/pictures/texture.h"
#include "profile/car_garage_instance.h"
#include "visuals/snapshots/car_snapshot_config.h"

class CarVisuals;
class Light;

class CarSnapshotManager : public Singleton<CarSnapshotManager> {
 public:
  using Slot = AsyncBundleSlotDescription;
  using SnapshotTaken = Callback<Asset<Texture>>;
  using ImageLoaded = Callback<Asset<Texture>, bool>;  // and whether there is one

  // ---- Taking pictures
  // Of a car that isn't in the scene. It is loaded into the slots, and stays there, inactive, for the caller
  // to clear. Such requests take turns.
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

  // ---- The cache (car_snapshot_manager_cache.cpp). A file that turns out to be damaged is deleted.
  const std::string& CachePath() const { return mCachePath; }
  // Takes over the folder that this player once had, and deletes what another build of the content has left.
  void SetCachePath(const std::string& profileName);
  void OnProfileChanged();
  std::string GetSnapshotCacheName(const CarGarageInstance& info, CarSnapshotConfig config = {}) const;
  std::string GetSnapshotCachePath(const CarGarageInstance& info, CarSnapshotConfig config = {}) const;

  bool SnapshotCacheExists(const CarGarageInstance& info, CarSnapshotConfig config = {}) const;
  bool SnapshotCacheExists(const std::string& carKey) const;
  Asset<Texture> LoadSnapshotFromCache(const CarGarageInstance& info, CarSnapshotConfig config = {}) const;
  void AsyncLoadSnapshot(const CarGarageInstance& info, ImageLoaded callback) {
    AsyncLoadSnapshot(info, {}, std::move(callback));
  }
  void AsyncLoadSnapshot(const CarGarageInstance& info, CarSnapshotConfig config, ImageLoaded callback);
  void KillAsyncLoad(const ImageLoaded& callback);

  // Deletes the car's other pictures, but for those of offers and features.
  void ClearUnusedSnapshots(const CarGarageInstance& info, CarSnapshotConfig config = {}) const;
  void ClearOldRivals() const;  // all but the newest
  void ClearCache() const;

  // ---- The studio. Its lights are switched off: they are only lent to the car.
  Ref<SceneObject> PlacementNode;
  Ref<Light> DirectionalLight, AmbientLight, MidLight, SpecLight;

 private:
  struct CarLoad {
    CarGarageInstance Info;
    CarSnapshotConfig Config;
    Slot CarSlot, LiverySlot;
    SnapshotTaken Done;
    Asset<Texture> Picture{};
  };
  struct AsyncJob {
    ImageLoaded Done;
    std::string FilePath;
    int Size = 0;
    Background<Image> Reading;
  };

  void OnCreate() override;
  void OnFrame() override;

  Routine LoadCars();
  void OnCarLoaded(CarGaragePtr info, SceneObject* car, SceneObject* livery);
  Asset<Texture> TakePicture(const CarGarageInstance& info, CarSnapshotConfig config, SceneObject* car,
                             SceneObject* livery);
  Image Render(CarSnapshotConfig config, const CarVisuals& car) const;
  Camera& CameraFor(CarSnapshotType type) const;
  void FlipSnapshotDirectionalLight() const;

  void TakeOver(const std::string& old) const;
  static Asset<Texture> ToTexture(Image image, int size, std::string name);
  static Asset<Texture> FromCache(Image image, int size, const std::string& path);
  void CacheSnapshotOnDisk(const CarGarageInstance& info, CarSnapshotConfig config, const Image& image) const;

  Ref<Camera> SnapshotCamera, VsSnapshotCameraRight, VsSnapshotCameraLeft, PrizeCarCamera,
      BundleOfferCarCameraLeft, BundleOfferCarCameraRight;

  std::string mCachePath, mBuild;  // and the build of the content that the pictures show
  std::deque<CarLoad> mCarLoads;   // the first one is under way
  std::vector<AsyncJob> mAsyncJobs;

  FIELDS(Component, PlacementNode, DirectionalLight, AmbientLight, MidLight, SpecLight, SnapshotCamera,
         VsSnapshotCameraRight, VsSnapshotCameraLeft, PrizeCarCamera, BundleOfferCarCameraLeft,
         BundleOfferCarCameraRight)
};
