// Takes the pictures of the cars that offers show, one at a time, and ahead of their popups where it can. It is
// made at the start and outlives scenes.
#pragma once

#include <deque>

#include "core/singleton.h"
#include "engine/draw/pictures/texture.h"
#include "profile/car_garage_instance.h"
#include "visuals/snapshots/car_snapshot_config.h"

// As found, on the left; or restored, on the right.
struct BundleOfferCarSnapshot {
  static constexpr int Size = 500;

  std::string CarDBKey;
  bool IsLoved = false;

  CarGarageInstance GetCarConfig() const;
  CarSnapshotConfig Config() const;
  bool Exists() const;
  Asset<Texture> Load() const;
  bool operator==(const BundleOfferCarSnapshot&) const = default;
};

class BundleOfferSnapshotGenerator : public Singleton<BundleOfferSnapshotGenerator> {
 public:
  void QueueSnapshot(const BundleOfferCarSnapshot& snapshot);
  bool IsWaitingFor(const BundleOfferCarSnapshot& snapshot) const;

 private:
  void OnCreate() override;
  void OnFrame() override;
  void QueueBothSides(const std::string& carDBKey);
  void CarSnapshotFinished();

  std::deque<BundleOfferCarSnapshot> mQueue;
  bool mIsGenerating = false;  // the first of them
};
