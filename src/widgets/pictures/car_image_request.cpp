/*
 * Describes a car and how to picture it, and has CarSnapshotManager make the picture. OfModel
 * builds the car from its key alone, OfOpponent from a racer's card. Send then delivers the
 * texture to a callback, and Await wraps Send for a routine that has to wait.
 */
#include "widgets/pictures/car_image_request.h"

#include "cars/car_info.h"
#include "online/replays/player_info.h"
#include "visuals/snapshots/car_snapshot_manager.h"

CarImageRequest CarImageRequest::OfModel(const std::string& carDBKey, bool loved, CarSnapshotConfig config) {
  constexpr int kBest = CarUpgradeData::NUM_UPGRADE_LEVELS;
  CarGarageInstance car(carDBKey);
  // A loved car is shown with each of its upgrades at the highest level.
  if (loved) car.UpgradeStatus.fill({kBest, kBest});
  return {car, config};
}

CarImageRequest CarImageRequest::OfOpponent(const PlayerInfo& racer, CarSnapshotConfig config) {
  CarGarageInstance car(racer.CarDBKey);
  car.AppliedColourIndex = racer.AppliedColourIndex;
  car.AppliedLiveryColorIndex = racer.AppliedLiveryColorIndex;
  car.UpgradeStatus = racer.CarUpgradeStatus;
  car.AppliedLiveryName =
      racer.AppliedLivery.empty() ? "" : CarInfo::LiveryAssetName(racer.CarDBKey, racer.AppliedLivery);
  if (!racer.NumberPlate.empty()) {
    car.NumberPlate.Text = NumberPlate::SafeString(racer.NumberPlate);
    car.NumberPlate.SetToDefaultColours();
  }
  // The config is a copy, so the caller's stays as it was. Send picks the AI car's slots by this
  // flag.
  config.IsRivals = true;
  return {car, config};
}

void CarImageRequest::Send(Callback<Asset<Texture>> whenTaken) const {
  using Slot = CarSnapshotManager::Slot;
  CarSnapshotManager::Instance().GenerateSnapshot(Car, Config, Config.IsRivals ? Slot::AICar : Slot::HumanCar,
                                                  Config.IsRivals ? Slot::AICarLivery : Slot::HumanCarLivery,
                                                  std::move(whenTaken));
}

// The answer may outlast the routine that waits for it.
Routine CarImageRequest::Await(Asset<Texture>& picture) const {
  // The optional tells "no answer yet" from an answer of null, so the wait also ends when there is
  // no picture. The caller's variable has to live until then.
  const auto answer = std::make_shared<std::optional<Asset<Texture>>>();
  Send({nullptr, [answer](Asset<Texture> taken) { *answer = std::move(taken); }});
  co_await Until{[answer] { return answer->has_value(); }};
  picture = **answer;
}
