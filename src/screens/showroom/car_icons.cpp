/*
 * Fetches the tiles' pictures from the snapshot cache and has the missing ones taken, one at a
 * time. Provide makes an entry for each tile; its provider asks the cache and marks the entry when
 * there is no picture. TakeNext later looks for such a mark and hands the new picture to the
 * callback that the fetch left behind.
 */
#include "screens/showroom/car_icons.h"

#include "cars/car_info.h"
#include "visuals/snapshots/car_snapshot_manager.h"

COMPONENT(CarIcons)

static constexpr CarSnapshotConfig kIcon{.Type = CarSnapshotType::PrizeCar, .Size = 184};

// Shared by the list, the provider and the callbacks under way, so it outlives whichever goes
// first.
struct CarIcons::Icon {
  CarGarageInstance Car;
  Callback<Asset<Texture>> WhenReady{};
  bool IsMissing = false;
};

class CarIcons::Provider : public ITextureProvider {
 public:
  explicit Provider(std::shared_ptr<Icon> icon) : mIcon(std::move(icon)) {}

  void StartFetch(Callback<Asset<Texture>> whenReady) override {
    mIcon->WhenReady = std::move(whenReady);
    CarSnapshotManager::Instance().AsyncLoadSnapshot(
        mIcon->Car, kIcon, {nullptr, [icon = mIcon](Asset<Texture> picture, bool isThere) {
                              icon->IsMissing = !isThere;
                              if (isThere) icon->WhenReady(picture);
                            }});
  }
  void CancelFetch() override { mIcon->WhenReady = nullptr; }

 private:
  std::shared_ptr<Icon> mIcon;
};

std::unique_ptr<ITextureProvider> CarIcons::Provide(const CarInfo& car) {
  const auto& icon = mIcons.emplace_back(std::make_shared<Icon>(Icon{CarGarageInstance(car.Key)}));
  CarUpgradeStatus::SetupLovedCarUpgrades(icon->Car.UpgradeStatus);
  return std::make_unique<Provider>(icon);
}

// The showroom's slots hold the car on show, and the garage fetches its own again.
void CarIcons::TakeNext(int chosenTile) {
  using Slot = CarSnapshotManager::Slot;
  const int count = static_cast<int>(mIcons.size());
  for (int step = 0; step < count && !mIsTaking; ++step) {
    // Goes 0, 1, -1, 2, -2 from the chosen tile and wraps at the ends: with five tiles and tile 0
    // chosen, the order is 0, 1, 4, 2, 3.
    const int away = step % 2 == 0 ? -step / 2 : (step + 1) / 2;
    const std::shared_ptr<Icon> icon = mIcons[static_cast<size_t>((chosenTile + away + count) % count)];
    // The mark is cleared before the picture is taken, so one that fails isn't tried again on each
    // call.
    if (!std::exchange(icon->IsMissing, false)) continue;
    mIsTaking = true;
    return CarSnapshotManager::Instance().GenerateSnapshot(
        icon->Car, kIcon, Slot::GarageCar, Slot::GarageLivery, {this, [this, icon](Asset<Texture> picture) {
                                                                  mIsTaking = false;
                                                                  if (picture) icon->WhenReady(picture);
                                                                }});
  }
}
