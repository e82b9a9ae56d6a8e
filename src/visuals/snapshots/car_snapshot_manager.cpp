// STAND-IN: no picture is made, and none is cached.
#include "visuals/snapshots/car_snapshot_manager.h"

COMPONENT(CarSnapshotManager)

void CarSnapshotManager::OnProfileChanged() {}
void CarSnapshotManager::GenerateSnapshot(const std::string&, SnapshotTaken callback) {
  callback(nullptr);
}
void CarSnapshotManager::GenerateSnapshot(const CarGarageInstance&, CarSnapshotConfig, Slot, Slot,
                                          SnapshotTaken callback) {
  callback(nullptr);
}
void CarSnapshotManager::GenerateSnapshot(const CarGarageInstance&, CarSnapshotConfig, SceneObject*,
                                          SceneObject*, SnapshotTaken callback) {
  callback(nullptr);
}
bool CarSnapshotManager::SnapshotCacheExists(const CarGarageInstance&, CarSnapshotConfig) const {
  return false;
}
bool CarSnapshotManager::SnapshotCacheExists(const std::string&) const {
  return false;
}
Asset<Texture> CarSnapshotManager::LoadSnapshotFromCache(const CarGarageInstance&, CarSnapshotConfig) const {
  return nullptr;
}
void CarSnapshotManager::AsyncLoadSnapshot(const CarGarageInstance&, CarSnapshotConfig,
                                           ImageLoaded callback) {
  callback(nullptr, false);
}
void CarSnapshotManager::KillAsyncLoad(const ImageLoaded&) {}
void CarSnapshotManager::ClearUnusedSnapshots(const CarGarageInstance&, CarSnapshotConfig) const {}
