// Before the first car is bought: a wreck is restored stage by stage, first its body and then its tyres. The
// showroom's cutscene follows.
#pragma once

#include "cars/car_upgrade_data.h"
#include "screens/garage/cutscenes/garage_cutscene.h"
#include "screens/garage/upgrades/car_rocking.h"
#include "ui/stack/screens/garage_screens.h"

class Sprite;

class WorkshopCutsceneScreen : public GarageCutscene {
 public:
  ScreenKey ID() const override { return ScreenID::WorkshopCutscene; }
  void OnActivate(bool alreadyOnStack) override;

 private:
  void OnFrame() override;
  Routine Controller() override;
  Routine ShowWreck();
  Routine Restore(eUpgradeType part, Ref<Sprite> icon, Ref<Sprite> glow);
  void SayWithIcon(const char* textId, SceneObject* anchor, Sprite& icon, Vector3 offset);
  void PutCarBack();

  std::string Livery;  // that the car wears meanwhile
  Ref<Sprite> BodyIcon, BodyGlow, TyreIcon, TyreGlow;
  float GlowPulseSpeed = 6;  // radians in a second

  bool mFocusOnBody = false, mFocusOnWheel = false;
  CarRocking mRocking;

  FIELDS(GarageCutscene, Livery, BodyIcon, BodyGlow, TyreIcon, TyreGlow, GlowPulseSpeed)
};
