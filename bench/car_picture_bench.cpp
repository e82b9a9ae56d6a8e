// A car's picture from the cache, beside the bare reading of its file, and beside taking it anew.
#include <benchmark/benchmark.h>

#include "engine/base/file.h"
#include "game.h"
#include "visuals/snapshots/car_snapshot_manager.h"

namespace {

// One whose picture is in the cache.
CarGarageInstance PicturedCar() {
  // The loop below runs the game's own frames until the cache holds the picture, so the game has
  // to be there first.
  App& app = Game();
  const CarGarageInstance car("FordGT");
  CarSnapshotManager::Instance().GenerateSnapshot(car.CarDBKey, {});
  while (!CarSnapshotManager::Instance().SnapshotCacheExists(car)) app.RunFrame();
  return car;
}

void ReadCarPictureFile(benchmark::State& state) {
  const CarGarageInstance car = PicturedCar();
  // Fetched once, so that the loop times the reading and not the making of the path.
  const std::string path = CarSnapshotManager::Instance().GetSnapshotCachePath(car);
  for (auto _ : state) benchmark::DoNotOptimize(ReadFile(path));
}
BENCHMARK(ReadCarPictureFile)->Unit(benchmark::kMicrosecond);

void LoadCachedCarPicture(benchmark::State& state) {
  const CarGarageInstance car = PicturedCar();
  for (auto _ : state) benchmark::DoNotOptimize(CarSnapshotManager::Instance().LoadSnapshotFromCache(car));
}
BENCHMARK(LoadCachedCarPicture)->Unit(benchmark::kMicrosecond);

void TakeCarPicture(benchmark::State& state) {
  const CarGarageInstance car = PicturedCar();
  SceneObject* model = AsyncSwitching::Instance()->CurrentObject(AsyncBundleSlotDescription::AICar);
  // Switched on for the pictures only, and off again after the loop.
  model->SetActive(true);
  for (auto _ : state) {
    // Emptied in every round, so that no picture of the round before is left to be found.
    CarSnapshotManager::Instance().ClearCache();
    CarSnapshotManager::Instance().GenerateSnapshot(car, model, {});
  }
  model->SetActive(false);
}
// Ten rounds exactly, instead of as many as the library would choose.
BENCHMARK(TakeCarPicture)->Unit(benchmark::kMicrosecond)->Iterations(10);

}  // namespace
