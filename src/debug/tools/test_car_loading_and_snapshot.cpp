/*
 * Takes the catalogue car by car through loading, painting, snapshot and display. The steps are
 * chained by callbacks, and mReadyToRenderNextCar holds them together: RenderNextCar clears it and
 * only OnPictureTaken sets it again. The timer therefore stands still while a car is being loaded
 * or photographed.
 */
#include "debug/tools/test_car_loading_and_snapshot.h"

#include "cars/car_database.h"
#include "engine/base/log.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "screens/showroom/room/showroom_car_visuals.h"
#include "visuals/car/car_visuals.h"
#include "visuals/snapshots/car_snapshot_manager.h"

COMPONENT(TestCarLoadingAndSnapshot)

void TestCarLoadingAndSnapshot::OnStart() {
  mAllCars = CarDatabase::Instance().GetAllCars();
  CarSnapshotManager::Instance().ClearCache();
}

void TestCarLoadingAndSnapshot::OnFrame() {
  constexpr float kSecondsShown = 3;
  if (!mReadyToRenderNextCar) return;
  // The timer starts at 10, above the limit, so the first car doesn't wait.
  if (mTimer < kSecondsShown) {
    mTimer += Time::Delta();
  } else {
    mTimer = 0;
    RenderNextCar();
  }
}

void TestCarLoadingAndSnapshot::RenderNextCar() {
  using Slot = GarageCarLoader::Slot;
  mReadyToRenderNextCar = false;
  // The flag is already cleared here, so after the last car OnFrame does nothing more.
  if (mCurrentCarIndex == mAllCars.size()) return;
  const auto car = std::make_shared<CarGarageInstance>(mAllCars[mCurrentCarIndex++]->Key);
  // Held in a member because the callbacks may come after this method has returned. The next car's
  // loader replaces it.
  mLoader = std::make_unique<GarageCarLoader>(car, Slot::HumanCar, Slot::HumanCarLivery, Owner());
  mLoader->Load({this, &TestCarLoadingAndSnapshot::OnCarLoaded},
                {this, &TestCarLoadingAndSnapshot::OnCarFailed});
}

void TestCarLoadingAndSnapshot::OnCarLoaded(CarGaragePtr info, SceneObject* car, SceneObject* livery) {
  NameText->Text = info->CarDBKey;
  const Ref visuals = car->Get<CarVisuals>();
  visuals->SetCurrentColorIndex(info->AppliedColourIndex);
  visuals->SetCurrentLiveryColorIndex(info->AppliedLiveryColorIndex);
  visuals->ApplyLivery(livery, true);
  car->Add<ShowroomCarVisuals>()->Setup(visuals, *info->CarInfo(), *Room);
  // Hides the car once its picture is taken. The Ref is checked because the car may be gone by
  // then.
  Callback<Asset<Texture>> onTaken(nullptr, [car = Ref(car)] {
    if (car) car->SetActive(false);
  });
  onTaken += {this, &TestCarLoadingAndSnapshot::OnPictureTaken};
  CarSnapshotManager::Instance().GenerateSnapshot(*info, car, onTaken);
}

void TestCarLoadingAndSnapshot::OnCarFailed(CarGaragePtr info) {
  LogError("Cannot load car: {0}", info->CarDBKey);
}

void TestCarLoadingAndSnapshot::OnPictureTaken(Asset<Texture> picture) {
  Quad->Picture = std::move(picture);
  mReadyToRenderNextCar = true;
}
