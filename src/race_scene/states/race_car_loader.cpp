/*
 * Loads a car through a chain of callbacks, in which each step starts the next: RequestModel,
 * OnModelLoaded, DressCar, RenderPlate, OnPlateRendered, TakePicture and AddRaceComponents. Both
 * competitors take the same path; mIsHuman selects slots, start position, layer and where the
 * looks come from. The player's loader must be done before LoadOpponent, which reads its paint and
 * its car's tier. The outcome is seen only in mProgress, which leaves Loading for Ready at the
 * very end or for Failed on the way.
 */
#include "race_scene/states/race_car_loader.h"

#include "career/boost_nitrous.h"
#include "cars/car_database.h"
#include "engine/base/log.h"
#include "profile/player_profile.h"
#include "race/ai_player_database.h"
#include "race/race_event_info.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_car.h"
#include "race_scene/race/race_car_visuals.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/states/opponent_looks.h"
#include "race_scene/strip/race_environment_settings.h"
#include "visuals/car/car_visuals.h"
#include "visuals/snapshots/car_snapshot_manager.h"
#include "visuals/snapshots/number_plate_manager.h"

// A copy, since AddRaceComponents changes the set-up later and the shared one must not change with
// it. A null set-up becomes the null car's.
static CarUpgradeSetup CopyOf(const RaceEventInfo::Setup& setup) {
  return setup ? *setup : CarUpgradeSetup::NullCarSetup();
}

// Relies on mIsHuman still having its initial value, true.
void RaceCarLoader::LoadPlayer() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  mCompetitor = CompetitorManager::Instance()->LocalCompetitor();
  mSetup = CopyOf(race.LocalPlayerCarUpgradeSetup);
  RequestModel(CarDatabase::Instance().GetCar(race.LocalPlayerCarDBKey));
}

void RaceCarLoader::LoadOpponent(const RaceCarLoader& player) {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  const CarDatabase& cars = CarDatabase::Instance();
  // Set before RequestModel, which takes the slot from it.
  mIsHuman = false;
  mCompetitor = CompetitorManager::Instance()->OtherCompetitor();
  mSetup = CopyOf(race.OpponentCarUpgradeSetup);
  mPlayersPaint = player.mVisuals->CurrentBaseColorPrimary();
  // An unknown key is replaced by the first car of the player's tier, or by the default car if
  // that tier is empty.
  if (cars.PeekGetCar(race.OpponentCarDBKey)) return RequestModel(cars.GetCar(race.OpponentCarDBKey));
  const CarDatabase::Cars ofTier = cars.GetCarsOfTier(player.mInfo->BaseCarTier);
  RequestModel(ofTier.empty() ? cars.GetDefaultCar() : ofTier.front());
}

// Only the references to the scene's objects go. The progress, the car's info and the set-up stay
// as they were.
void RaceCarLoader::Forget() {
  mCar = mLivery = nullptr;
  mVisuals = nullptr;
}

void RaceCarLoader::RequestModel(const CarInfo* info) {
  mInfo = info;
  // A null car or a missing competitor ends the load here, without a request. OnModelLoaded uses
  // this to give up.
  mProgress = mInfo && mCompetitor ? Progress::Loading : Progress::Failed;
  if (mProgress == Progress::Failed) return;
  AsyncSwitching::Instance()->RequestAsset(CarSlot(), mInfo->ModelTemplateString,
                                           {this, [this](bool ok, const std::string&) { OnModelLoaded(ok); }},
                                           RaceController::Instance()->Owner(), mIsHuman);
}

void RaceCarLoader::OnModelLoaded(bool loadedOk) {
  if (!loadedOk) {
    LogWarning("the model of {0} can't be loaded for the race", mInfo->Key);
    const CarInfo* spare = CarDatabase::Instance().GetDefaultCar();
    // One more try, with the default car. If that was the one that failed, null goes in and the
    // state becomes Failed, so the retries can't go on for ever. As mInfo changes too, livery and
    // paint are then chosen for the spare.
    return RequestModel(mInfo != spare ? spare : nullptr);
  }
  mLiveryName = mIsHuman ? LiveryOfPlayer() : OpponentLooks::Livery(*mInfo, mSetup, *mCompetitor->PlayerInfo);
  // Without a livery to fetch, the chain goes straight on. A livery that fails to load is treated
  // alike: the car races without it rather than failing.
  if (!AsyncSwitching::IsLiveryName(mLiveryName)) return DressCar(false);
  AsyncSwitching::Instance()->RequestAsset(LiverySlot(), mLiveryName,
                                           {this, [this](bool ok, const std::string&) { DressCar(ok); }},
                                           RaceController::Instance()->Owner(), mIsHuman);
}

std::string RaceCarLoader::LiveryOfPlayer() const {
  // A livery that belongs to the car comes before the player's choice. In a daily battle, or
  // without a profile, the livery of the player's current car isn't used.
  if (!mInfo->DefaultLiveryBundleName.empty()) return mInfo->DefaultLiveryBundleName;
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  if ((event && event->IsDailyBattle()) || !PlayerProfile::Active()) return "";
  return Player().GetCurrentCar()->AppliedLiveryName;
}

void RaceCarLoader::DressCar(bool liveryLoaded) {
  const Ref slots = AsyncSwitching::Instance();
  mCar = slots->GetCar(CarSlot());
  // A good answer to the request isn't enough: the slot itself must hold the car, or everything
  // below would work on null.
  if (!mCar) {
    mProgress = Progress::Failed;
    return;
  }
  const Ref strip = RaceEnvironmentSettings::Instance();
  mCar->SetName((mIsHuman ? "HUMAN CAR " : "AI CAR ") + mLiveryName);
  mCar->SetLocalPosition((mIsHuman ? strip->HumanStartPosition : strip->AiStartPosition)->Position());
  mCar->SetLayerOfAll(mIsHuman ? "RaceHumanCar" : "RaceAICar");
  mCar->SetActive(true);
  mVisuals = mCar->Get<CarVisuals>();
  mLivery = liveryLoaded ? slots->GetLivery(LiverySlot()) : nullptr;
  if (mLivery) mLivery->SetName(mLiveryName);
  // Needs mVisuals, set above, and comes before ApplyLivery, so that the colour indices are in
  // place when the livery goes on. mLivery may be null there.
  ChoosePaint();
  mVisuals->SetupRestorationStages(mSetup.UpgradeStatus);
  mVisuals->MakeBakeDirty();
  mVisuals->ApplyLivery(mLivery, true);
  RenderPlate();
}

void RaceCarLoader::ChoosePaint() {
  if (!mIsHuman)
    return OpponentLooks::Paint(*mVisuals, *mInfo, mLiveryName, *mCompetitor->PlayerInfo, mPlayersPaint);
  // Without an event or a profile the visuals keep the colours they have.
  if (!RaceEventInfo::Instance().CurrentEvent || !PlayerProfile::Active()) return;
  const CarGaragePtr owned = Player().GetCurrentCar();
  mVisuals->SetCurrentColorIndex(owned->AppliedColourIndex);
  mVisuals->SetCurrentLiveryColorIndex(owned->AppliedLiveryColorIndex);
}

std::string RaceCarLoader::PlateText() const {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  if (mIsHuman || race.IsOnlineEvent()) return mCompetitor->PlayerInfo->NumberPlate;
  return AIPlayerDatabase::Instance().GetDriverNumberPlateString(race.AIDriverData);
}

void RaceCarLoader::RenderPlate() {
  // Kept in a member, because TakePicture stores the plate after the rendering has called back.
  mPlate.Text = PlateText();
  const NumberPlateRendered rendered(this, &RaceCarLoader::OnPlateRendered);
  if (mIsHuman)
    NumberPlateManager::Instance().RenderPlayerNumberPlate(mPlate, rendered);
  else
    NumberPlateManager::Instance().RenderOpponentNumberPlate(mPlate, rendered);
}

void RaceCarLoader::OnPlateRendered(NumberPlate& plate) {
  // The plate goes on before the picture, which is taken of this same car.
  mVisuals->ApplyNumberPlate(plate.Texture());
  TakePicture();
}

void RaceCarLoader::TakePicture() {
  // Describes the car as it stands: colours and livery are read back from the visuals, so a livery
  // that failed to load isn't recorded as worn by what was asked for. It is stored for the race
  // even if no new picture is needed.
  const auto shown = std::make_shared<CarGarageInstance>(mInfo->Key);
  shown->AppliedColourIndex = mVisuals->CurrentColorIndex();
  shown->AppliedLiveryColorIndex = mVisuals->CurrentLiveryColorIndex();
  shown->AppliedLiveryName = mVisuals->CurrentlyAppliedLiveryObjName();
  shown->NumberPlate = mPlate;
  shown->UpgradeStatus = mSetup.UpgradeStatus;
  RaceEventInfo& race = RaceEventInfo::Instance();
  (mIsHuman ? race.HumanCarGarageInstance : race.AICarGarageInstance) = shown;

  CarSnapshotManager& pictures = CarSnapshotManager::Instance();
  const CarSnapshotConfig config{.IsRivals = !mIsHuman};
  if (config.IsRivals) pictures.ClearOldRivals();
  // Both ways lead to AddRaceComponents: at once if the picture exists, otherwise by callback when
  // it has been made. Dropping either would leave the car in Loading.
  if (pictures.SnapshotCacheExists(*shown, config)) return AddRaceComponents();
  pictures.GenerateSnapshot(*shown, config, mCar, mLivery, {this, &RaceCarLoader::AddRaceComponents});
}

// Works on its own copy and returns it, so the caller decides what to replace. Without a profile
// only the tuning is switched on.
CarUpgradeSetup RaceCarLoader::RaceSetupOfPlayer(CarUpgradeSetup setup, const CarInfo& car) {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  setup.ApplyTuning = true;
  if (!PlayerProfile::Active()) return setup;
  // Hired help counts online only and the mechanic's work offline only, so a race never has both.
  const auto hasHired = [&](eCarConsumables help) {
    return race.IsOnlineEvent() && Player().IsConsumableActive(help);
  };
  const int ppIndex = Player().GetCurrentCar()->CurrentPPIndex;
  setup.IsFettled = !race.IsOnlineEvent() && Player().GetMechanicServicesAvailable();
  setup.EngineConsumableActive = hasHired(eCarConsumables::EngineTune);
  setup.NitrousConsumableActive = hasHired(eCarConsumables::Nitrous);
  setup.TyreConsumableActive = hasHired(eCarConsumables::Tyre);
  // Both fettle values lie on a straight line over the PP index. The tyres' is cut to a whole
  // number: slope 0.5, index 5 and intercept 1 give 3.5, hence 3.
  setup.FettleEnginePercent = car.MechanicEngineFettleGraphSlope * static_cast<float>(ppIndex) +
                              car.MechanicEngineFettleGraphIntercept;
  setup.FettleTyreAdd = TruncateToInt(car.MechanicTyreGripFettleGraphSlope * static_cast<float>(ppIndex) +
                                      car.MechanicTyreGripFettleGraphIntercept);
  setup.SetupConsumableParams(car, ppIndex);
  // A reference, so the assignment below changes the set-up that is returned. The boost only fills
  // an empty place; a fitted level stays.
  int& nitrous = setup.StatusOf(eUpgradeType::NITROUS).levelFitted;
  if (nitrous == 0 && !race.IsTestRun && race.IsHighStakesEvent() && BoostNitrous::HaveBoostNitrous())
    nitrous = 1;
  return setup;
}

void RaceCarLoader::AddRaceComponents() {
  PlayerInfo& card = *mCompetitor->PlayerInfo;
  if (mIsHuman) {
    // A copy: the one that was there is the profile's own.
    mSetup = RaceSetupOfPlayer(mSetup, *mInfo);
    RaceEventInfo::Instance().LocalPlayerCarUpgradeSetup = std::make_shared<CarUpgradeSetup>(mSetup);
    card.PopulatePostRaceSetup(mVisuals->CurrentBaseColorPrimary(), mVisuals->CurrentColorIndex(),
                               mVisuals->CurrentLiveryColorIndex(),
                               mVisuals->CurrentlyAppliedLiveryObjName());
  } else {
    // The opponent gets neither mechanic nor tuning, and his parameters follow the PP index on his
    // card.
    mSetup.IsFettled = mSetup.ApplyTuning = false;
    mSetup.SetupConsumableParams(*mInfo, card.PPIndex);
  }
  // RaceCar is added first because the visuals' Setup takes a pointer to it. Ready is set last, so
  // whoever polls State() finds a car with all its parts.
  RaceCar* car = mCar->Add<RaceCar>();
  mCar->Add<RaceCarVisuals>()->Setup(mVisuals, car, mIsHuman);
  car->Initialise(*mInfo, mVisuals, mIsHuman, mSetup);
  mCompetitor->SetUpObjectReferences(*mCar);
  mProgress = Progress::Ready;
}
