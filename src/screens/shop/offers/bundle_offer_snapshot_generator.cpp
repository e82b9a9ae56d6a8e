/*
 * Works through a queue of car pictures, one at a time, and leaves the results in the snapshot
 * cache. Requests come from the database's CarExpected event or from QueueSnapshot. OnFrame starts
 * the front entry once nothing else holds it up, and CarSnapshotFinished removes it. An entry
 * stays queued while it is being made, so IsWaitingFor covers both waiting and work in progress.
 */
#include "screens/shop/offers/bundle_offer_snapshot_generator.h"

#include "assets/async_switching.h"
#include "cars/car_database.h"
#include "engine/base/lists.h"
#include "handover/frontend.h"
#include "offers/bundle_offer_database.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "visuals/snapshots/feature_car_snapshot.h"

COMPONENT(BundleOfferSnapshotGenerator)

static constexpr auto kCarSlot = AsyncBundleSlotDescription::AICar,
                      kLiverySlot = AsyncBundleSlotDescription::AICarLivery;

CarGarageInstance BundleOfferCarSnapshot::GetCarConfig() const {
  // Built anew from the key and the flag on each call, so that generating, checking and loading
  // all ask the cache for the same car.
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
  BundleOfferDatabase::CarExpected.Add(this, &BundleOfferSnapshotGenerator::QueueBothSides);
}

void BundleOfferSnapshotGenerator::QueueBothSides(const std::string& carDBKey) {
  for (const bool loved : {false, true}) QueueSnapshot({carDBKey, loved});
}

void BundleOfferSnapshotGenerator::QueueSnapshot(const BundleOfferCarSnapshot& snapshot) {
  // A picture already waiting or in progress isn't queued twice.
  if (!IsWaitingFor(snapshot)) mQueue.push_back(snapshot);
}

bool BundleOfferSnapshotGenerator::IsWaitingFor(const BundleOfferCarSnapshot& snapshot) const {
  return IsAmong(snapshot, mQueue);
}

// In a race the slot is the rival's, and at the dealer's that of the car on show.
static bool IsSlotFree() {
  return Ask::IsInFrontend() && AsyncSwitching::Instance()->IsFree(kCarSlot);
}

void BundleOfferSnapshotGenerator::OnFrame() {
  // Any of these only postpones the work: the queue is untouched and the next frame tries again.
  if (mQueue.empty() || mIsGenerating || FeatureCarSnapshot::Generating() ||
      !CarDatabase::Instance().Ready() || !IsSlotFree())
    return;
  const BundleOfferCarSnapshot next = mQueue.front();
  // A cached picture is dropped without using the car slot, one a frame.
  if (next.Exists()) return mQueue.pop_front();
  // Raised before the call, so that a callback arriving at once would still be the last to set it.
  mIsGenerating = true;
  CarSnapshotManager::Instance().GenerateSnapshot(next.GetCarConfig(), next.Config(), kCarSlot, kLiverySlot,
                                                  {this, &BundleOfferSnapshotGenerator::CarSnapshotFinished});
}

void BundleOfferSnapshotGenerator::CarSnapshotFinished() {
  AsyncSwitching::Instance()->ClearIfFree(kCarSlot);
  AsyncSwitching::Instance()->ClearIfFree(kLiverySlot);
  // New entries join at the back, so the front is still the one just finished.
  mQueue.pop_front();
  mIsGenerating = false;
}
