// The garage. Whenever it is shown it fetches the player's car, paints it, and reveals it.
#pragma once

#include <memory>

#include "core/singleton.h"
#include "profile/car_garage_instance.h"

class CarVisuals;
class GarageCarLoader;

class SceneManagerGarage : public LastMade<SceneManagerGarage> {
 public:
  // A load that is under way is given up.
  void LoadCurrentCar();
  void LoadCar(
      const std::string& carName);  // any car, as it leaves the factory, in the current car's colours

  bool CarIsLoaded() const { return mCarIsLoaded; }  // from its reveal to the next load
  Event<> OnLoadCar;                                 // it has been revealed
  Ref<CarVisuals> currentCarVisuals;
  static Ref<SceneObject> currentCar();
  static Ref<SceneObject> currentLivery();
  // The car in the garage is there, and has no paint that changes with the light.
  bool ShowsCarWithoutFlipPaint() const;

  // The decoration for a feature car's livery.
  void LoadFeatureCarTemplate();
  void UnloadFeatureCarTemplate();

 private:
  template <class T, auto VisitFields, auto... Hooks>
  friend struct ComponentClass;
  SceneManagerGarage();
  ~SceneManagerGarage() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

  void Load(CarGaragePtr car, bool mayReuse);
  void GiveUpLoad();
  void CarLoaded(CarGaragePtr info, SceneObject* car, SceneObject* livery);
  void CarLoadFailed(CarGaragePtr info);
  void Dress(const CarGaragePtr& info, SceneObject* livery);
  Routine Reveal(CarGaragePtr info);
  void ShowPosters();

  float StartFadeTime = 0.25f;
  std::vector<Ref<SceneObject>> Posters;  // one for each boss that was beaten

  std::unique_ptr<GarageCarLoader> mCarLoader;
  int mLoadNumber = 0;  // tells the answers to an earlier load from those to this one
  std::string mLastCarLoaded;
  bool mCarIsLoaded = false, mStarted = false;
  Ref<SceneObject> mFeatureCarObject;

  FIELDS(Component, StartFadeTime, Posters)
};
