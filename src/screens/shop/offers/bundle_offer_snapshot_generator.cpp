#include "screens/shop/offers/bundle_offer_snapshot_generator.h"

#include "assets/async_switching.h"
#include "cars/car_database.h"
#include "engine/base/lists.h"
#include "offers/bundle_offer_database.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "visuals/snapshots/feature_car_snapshot.h"

COMPONENT(BundleOfferSnapshotGenerator)

static constexpr auto kCarSlot = AsyncBundleSlotDescription::AICar,
                      kLiverySlot = AsyncBundleSlotDescription::AICarLivery;

CarGarageInstance BundleOfferCarSnapshot::GetCarConfig() const {
  CarGarageInstance car(CarDBKey);
  if (IsLoved) CarUpgradeStatus::SetupLovedCarUpgrades(car.UpgradeStatus);
  return car;
}

CarSnapshotConfig BundleOfferCarSnapshot::Config() const {
  return {IsLoved ? CarSnapshotType::BundleOfferCarRight : CarSnapshotType::BundleOfferCarLeft, Size};
}

bool BundleOfferCarSnapshot::Exists() const {
  return CarSnapshotManager::Instance().SnapshotCacheExists(GetCarConfig(), Config());
}

Asset<Texture> BundleOfferCarSnapshot::Load() const {
  return CarSnapshotManager::Instance().LoadSnapshotFromCache(GetCarConfig(), Config());
}

void BundleOfferSnapshotGenerator::OnCreate() {
  Singleton::OnCreate();
  BundleOfferDatabase::CarExpected.Add(this, &BundleOfferSnapshotGenerator::QueueBothSides);
}

void BundleOfferSnapshotGenerator::QueueBothSides(const std::string& carDBKey) {
  for (const bool loved : {false, true}) QueueSnapshot({carDBKey, loved});
}

void BundleOfferSnapshotGenerator::QueueSnapshot(const BundleOfferCarSnapshot& snapshot) {
  if (!IsWaitingFor(snapshot)) mQueue.push_back(snapshot);
}

bool BundleOfferSnapshotGenerator::IsWaitingFor(const BundleOfferCarSnapshot& snapshot) const {
  return IsAmong(snapshot, mQueue);
}

void BundleOfferSnapshotGenerator::OnFrame() {
  if (mQueue.empty() || mIsGenerating || FeatureCarSnapshot::Generating() || !CarDatabase::Instance().Ready())
    return;
  const BundleOfferCarSnapshot next = mQueue.front();
  if (next.Exists()) return mQueue.pop_front();
  mIsGenerating = true;
  CarSnapshotManager::Instance().GenerateSnapshot(next.GetCarConfig(), next.Config(), kCarSlot, kLiverySlot,
                                                  {this, &BundleOfferSnapshotGenerator::CarSnapshotFinished});
}

void BundleOfferSnapshotGenerator::CarSnapshotFinished() {
  AsyncSwitching::Instance()->ClearSlot(kCarSlot);
  AsyncSwitching::Instance()->ClearSlot(kLiverySlot);
  mQueue.pop_front();
  mIsGenerating = false;
}
