/*
 * Has a picture made of the car that is featured now, and finds it again in the snapshot cache.
 * Generate is hooked to the feature database's Loaded event. It and the lookups in Exists and Load
 * all ask with GetCarConfig and GetSnapshotConfig, so a change to either applies to making and
 * finding alike. One static flag is held from the request until CarSnapshotFinished, so that no
 * second request starts meanwhile.
 */
#include "visuals/snapshots/feature_car_snapshot.h"

#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "cars/car_database.h"
#include "engine/base/at_start.h"
#include "visuals/snapshots/car_snapshot_manager.h"

namespace {
constexpr auto kCarSlot = AsyncBundleSlotDescription::AICar,
               kLiverySlot = AsyncBundleSlotDescription::AICarLivery;
}

AT_START {
  FeatureCarDatabase::Loaded.Add(&FeatureCarSnapshot::Generate);
}

std::optional<CarGarageInstance> FeatureCarSnapshot::GetCarConfig() {
  const FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature) return {};
  CarGarageInstance car(feature->Car);
  car.UpgradeStatus.fill({CarUpgradeData::NUM_UPGRADE_LEVELS, CarUpgradeData::NUM_UPGRADE_LEVELS});
  car.NumberPlate.Text = "FEATURE";
  car.AppliedLiveryName =
      CarInfo::LiveryAssetName(feature->Car, FeatureCarController::GetFeatureLiveryName());
  car.AppliedColourIndex = feature->PopupCarColorIndex;
  return car;
}

bool FeatureCarSnapshot::Exists() {
  const std::optional<CarGarageInstance> car = GetCarConfig();
  return car && CarSnapshotManager::Instance().SnapshotCacheExists(*car, GetSnapshotConfig());
}

Asset<Texture> FeatureCarSnapshot::Load() {
  const std::optional<CarGarageInstance> car = GetCarConfig();
  return car ? CarSnapshotManager::Instance().LoadSnapshotFromCache(*car, GetSnapshotConfig()) : nullptr;
}

void FeatureCarSnapshot::Generate() {
  // Without a manager or a ready car database it gives up silently and remembers nothing; Generate
  // has to be called again later.
  if (sGenerating || !CarSnapshotManager::IfThere() || !CarDatabase::Instance().Ready()) return;
  const std::optional<CarGarageInstance> car = GetCarConfig();
  if (!car || Exists()) return;
  // Set before the request, so that a callback which came at once would still leave it false.
  sGenerating = true;
  CarSnapshotManager::Instance().GenerateSnapshot(*car, GetSnapshotConfig(), kCarSlot, kLiverySlot,
                                                  &CarSnapshotFinished);
}

// The picture that is handed over isn't kept, since Load takes it from the cache.
void FeatureCarSnapshot::CarSnapshotFinished(Asset<Texture>) {
  AsyncSwitching::Instance()->ClearIfFree(kCarSlot);
  AsyncSwitching::Instance()->ClearIfFree(kLiverySlot);
  sGenerating = false;
}
