/*
 * Fetches the car that stands in the garage and shows it when it is ready. Load starts a loader,
 * CarLoaded sets up and dresses the result, and the end of the livery's bake starts Reveal, which
 * marks the car as loaded, lifts the covers and calls OnLoadCar. Only one load counts at a time:
 * GiveUpLoad aborts the loader, stops Reveal and raises mLoadNumber, by which late callbacks are
 * recognised.
 */
#include "screens/garage/scene_manager_garage.h"

#include "engine/object/template.h"
#include "handover/garage.h"
#include "profile/player_profile.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/garage/camera/room_view.h"
#include "screens/garage/garage_car_visuals.h"
#include "screens/loading/loading_screen_manager.h"
#include "ui/backgrounds/tiled_background.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/car/car_visuals.h"
#include "visuals/car/garage_car_loader.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "visuals/snapshots/number_plate_manager.h"

COMPONENT(SceneManagerGarage)

namespace {

using Slot = AsyncBundleSlotDescription;

}  // namespace

AT_START {
  Ask::GarageShowsCarWithoutFlipPaint.AnswerWith([] {
    const Ref garage = SceneManagerGarage::IfThere();
    return garage && garage->ShowsCarWithoutFlipPaint();
  });
}

SceneManagerGarage::SceneManagerGarage() = default;
// Destroying mCarLoader needs the whole type GarageCarLoader, which is included here.
SceneManagerGarage::~SceneManagerGarage() = default;

Ref<SceneObject> SceneManagerGarage::currentCar() {
  return AsyncSwitching::Instance()->CurrentObject(Slot::GarageCar);
}
Ref<SceneObject> SceneManagerGarage::currentLivery() {
  return AsyncSwitching::Instance()->CurrentObject(Slot::GarageLivery);
}
// False while there is no car, but true for a car with no colour sets at all, as none_of holds for
// an empty list.
bool SceneManagerGarage::ShowsCarWithoutFlipPaint() const {
  return currentCarVisuals && std::ranges::none_of(currentCarVisuals->CarColors, &CarColorSet::FlipPaint);
}

void SceneManagerGarage::OnStart() {
  mStarted = true;
  LoadCurrentCar();
}

void SceneManagerGarage::OnEnable() {
  RoomView::ShowThroughFlatBackgrounds(true);
  // The first load is left to OnStart; from then on, each time the garage is switched on again the
  // player's car is fetched anew.
  if (mStarted) LoadCurrentCar();
  ShowPosters();
}

void SceneManagerGarage::OnDisable() {
  RoomView::ShowThroughFlatBackgrounds(false);
  GiveUpLoad();
  if (const Ref car = currentCar()) car->SetActive(false);
  // The load given up above won't get as far as Reveal, which would have cleared the panel.
  LoadingScreenManager::Instance()->ClearLoadingPanel();
}

void SceneManagerGarage::ShowPosters() {
  // With 2 bosses beaten and 4 posters, left runs 2, 1, 0, -1, so the first two are shown. An
  // empty entry still uses up its number, which keeps later posters tied to their place in the
  // list. Without a profile all are hidden.
  int left = PlayerProfile::Active() ? Player().GetNumBossesBeaten() : 0;
  for (SceneObject* poster : Posters) {
    if (poster) poster->SetActive(left > 0);
    --left;
  }
}

// ---- Fetching the car

void SceneManagerGarage::LoadCurrentCar() {
  if (PlayerProfile::Active()) Load(Player().GetCurrentCar(), true);
}
void SceneManagerGarage::LoadCar(const std::string& carName) {
  Load(std::make_shared<CarGarageInstance>(carName), false);
}

// Any load under way is given up first, so its callbacks can't mix with those of the new one.
// mayReuse decides whether the loader learns which car was loaded last; it is false for a car
// asked for by name.
void SceneManagerGarage::Load(CarGaragePtr car, bool mayReuse) {
  GiveUpLoad();
  mCarIsLoaded = false;
  LoadingScreenManager::Instance()->TriggerLoadingPanel("TEXT_LOADING_CAR");
  GarageCameraManager::Instance()->SetStateClear();
  mCarLoader =
      std::make_unique<GarageCarLoader>(std::move(car), Slot::GarageCar, Slot::GarageLivery, Owner());
  if (mayReuse) mCarLoader->LastCarLoaded = mLastCarLoaded;
  mCarLoader->Load({this, &SceneManagerGarage::CarLoaded}, {this, &SceneManagerGarage::CarLoadFailed});
}

void SceneManagerGarage::GiveUpLoad() {
  ++mLoadNumber;
  StopRoutine("Reveal");
  // Moved out of the member before Abort, so that mCarLoader is already empty if the abort calls
  // back into this class.
  if (const auto loader = std::move(mCarLoader)) loader->Abort();
}

void SceneManagerGarage::CarLoadFailed(CarGaragePtr) {
  if (!Owner()->IsActive()) return;
  mCarLoader.reset();
  // Forgotten after a failure, so the next load isn't told of a car that may no longer be there.
  mLastCarLoaded.clear();
  LoadingScreenManager::Instance()->ClearLoadingPanel();
}

void SceneManagerGarage::CarLoaded(CarGaragePtr info, SceneObject* car, SceneObject* livery) {
  if (!Owner()->IsActive()) return;
  currentCarVisuals = car->Get<CarVisuals>();
  // A car that was reused already has the component and isn't set up a second time.
  if (!car->Get<GarageCarVisuals>()) car->Add<GarageCarVisuals>()->Setup(currentCarVisuals, *info->CarInfo());
  if (PlayerProfile::Active()) Dress(info, livery);
  mCarLoader.reset();
  mLastCarLoaded = info->CarDBKey;
}

void SceneManagerGarage::Dress(const CarGaragePtr& info, SceneObject* livery) {
  const CarGaragePtr own = Player().GetCurrentCar();
  const Ref<CarVisuals> visuals = currentCarVisuals;
  visuals->SetCurrentColorIndex(own->AppliedColourIndex);
  visuals->SetCurrentLiveryColorIndex(own->AppliedLiveryColorIndex);
  visuals->SetupRestorationStages(info->UpgradeStatus);
  // The bake ends later, so the callback keeps the number of its own load. If it holds 4 and
  // GiveUpLoad has since made it 5, the bake belongs to a load given up and reveals nothing.
  visuals->ApplyLivery(livery, false, {this, [this, info, load = mLoadNumber](CarBaseTextureBaker*) {
                                         if (load == mLoadNumber) StartRoutine(Reveal(info), "Reveal");
                                       }});
  NumberPlateManager::Instance().RenderPlayerNumberPlate({this, [visuals](NumberPlate& plate) {
                                                            // The plate may be drawn after the car has gone,
                                                            // hence the test.
                                                            if (visuals)
                                                              visuals->ApplyNumberPlate(plate.Texture());
                                                          }});
}

Routine SceneManagerGarage::Reveal(CarGaragePtr info) {
  CarSnapshotManager& snapshots = CarSnapshotManager::Instance();
  // A missing snapshot is taken before the covers are lifted, which makes the first showing of a
  // car a little longer.
  if (!snapshots.SnapshotCacheExists(*info)) {
    co_await NextFrame();  // this one has had the bake
    co_await EndOfFrame();
    snapshots.GenerateSnapshot(*info, currentCar(), currentCarVisuals->CurrentlyAppliedLivery, nullptr);
  }
  co_await NextFrame();
  // Set before OnLoadCar is called, so that its listeners find the car marked as loaded.
  mCarIsLoaded = true;
  GarageCameraManager::Instance()->ResetCameraToStartPos();
  if (const Ref cover = VexaScreenManager::Instance()->GetTiledBackground())
    cover->StartFadeOut(StartFadeTime);
  LoadingScreenManager::Instance()->ClearLoadingPanel();
  OnLoadCar();
}

// ---- Decoration

void SceneManagerGarage::LoadFeatureCarTemplate() {
  // Takes down an earlier decoration first, so a second call doesn't leave two standing with a
  // handle to just one.
  UnloadFeatureCarTemplate();
  mFeatureCarObject = BuildTemplate("Environments/Workshop_Feature_Livery_DirarIzur", Owner());
}
void SceneManagerGarage::UnloadFeatureCarTemplate() {
  DestroyNow(mFeatureCarObject);
}
