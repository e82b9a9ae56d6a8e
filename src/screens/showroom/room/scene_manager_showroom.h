// The showroom. It fetches the car that is asked for, and changes it while the camera is behind the wall. From one
// side of the room the car is seen restored ("loved"), from the other as it was found.
#pragma once

#include "core/singleton.h"

class CarInfo;
class CarVisuals;
class MeshRenderer;

class SceneManagerShowroom : public LastMade<SceneManagerShowroom> {
 public:
  void LoadCarInShowroom(const CarInfo& car);
  void ReadyToTransitionToFront();  // the car has its paint
  Event<> CarSwitched;
  bool Loading = false;  // from a request until the camera may come to the front

  const CarInfo* RequestedCarInfo() const { return mRequestedCar; }
  const CarInfo* CurrentCarInfo() const { return mCurrentCar; }  // null while another one is on its way
  const Ref<CarVisuals>& CurrentCarVisuals() const { return mCarVisuals; }
  static Ref<SceneObject> CurrentCar();
  static Ref<SceneObject> CurrentLivery();
  static Ref<SceneObject> CurrentLogo();

  // ---- The two sides
  bool ShowingLovedCar() const { return mShowingLovedCar; }
  void FlyToSide(bool loved);  // from the front
  void SetSide(bool loved);    // at once, while nobody sees the car
  bool CurrentCarIsLovedOnly() const { return CarIsLovedOnly(mCurrentCar); }
  static bool CarIsLovedOnly(const CarInfo* car);

  // ---- For a feature car
  void SetupFeatureCarShowroomTemplateAndBunting();
  void RemoveFeatureCarShowroomTemplateAndBunting();

 private:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  void CarLoaded(bool ok, const std::string&);
  void LiveryLoaded(bool ok, const std::string&);
  void LogoLoaded(bool ok, const std::string&);
  void CameraAtBack();
  bool IsCarOutOfSight() const;
  void CheckForSwitch();
  void SwitchCarNow();
  void SwitchLogoNow();
  void StageForSide();

  Ref<SceneObject> carPlacement, logoPlacementLoved, logoPlacementUnloved, logoSignLoved, logoSignUnloved;
  Ref<MeshRenderer> logoPanelLoved, logoPanelUnloved;
  Ref<SceneObject> Bunting;

  const CarInfo *mRequestedCar = nullptr, *mCurrentCar = nullptr;
  Ref<CarVisuals> mCarVisuals;
  bool mCarOk = false, mLiveryOk = false, mLogoOk = false;
  bool mShowingLovedCar = true;
  Ref<SceneObject> mDecoration;

  FIELDS(Component, carPlacement, logoPlacementLoved, logoPlacementUnloved, logoSignLoved, logoSignUnloved,
         logoPanelLoved, logoPanelUnloved, Bunting)
};
