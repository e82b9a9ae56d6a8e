// Brings one competitor's car into the race's scene, step by step as each is ready: model, livery, paint, number
// plate, its picture for the results, and last what makes it race.
#pragma once

#include <string>

#include "assets/async_switching.h"
#include "cars/car_upgrade_setup.h"
#include "profile/number_plate.h"

class CarInfo;
class CarVisuals;
class RaceCompetitor;

class RaceCarLoader : public PlainObject {
 public:
  enum class Progress { NotStarted, Loading, Ready, Failed };

  void LoadPlayer();
  void LoadOpponent(const RaceCarLoader& player);  // whose car is ready
  Progress State() const { return mProgress; }
  void Forget();  // the car itself

  // The player's set-up as it is raced: with the mechanic's work, hired help and a boss challenge's nitrous.
  static CarUpgradeSetup RaceSetupOfPlayer(CarUpgradeSetup setup, const CarInfo& car);

 private:
  using Slot = AsyncBundleSlotDescription;

  void RequestModel(const CarInfo* info);
  void OnModelLoaded(bool loadedOk);
  void DressCar(bool liveryLoaded);
  void ChoosePaint();
  void RenderPlate();
  void OnPlateRendered(NumberPlate& plate);
  void TakePicture();
  void AddRaceComponents();

  std::string LiveryOfPlayer() const;
  std::string PlateText() const;
  Slot CarSlot() const { return mIsHuman ? Slot::HumanCar : Slot::AICar; }
  Slot LiverySlot() const { return mIsHuman ? Slot::HumanCarLivery : Slot::AICarLivery; }

  Progress mProgress = Progress::NotStarted;
  bool mIsHuman = true;
  Ref<RaceCompetitor> mCompetitor;
  const CarInfo* mInfo = nullptr;
  CarUpgradeSetup mSetup;
  std::string mLiveryName;
  Colour mPlayersPaint;  // the opponent keeps away from it
  NumberPlate mPlate;
  Ref<SceneObject> mCar, mLivery;
  Ref<CarVisuals> mVisuals;
};
