// The ways to more fuel: gold, patience, friends, a bigger tank. The first time that the player runs dry, his
// agent pays.
#pragma once

#include "ui/controls/dummy_text_button.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen.h"

// Declares a stack screen where the player gets more fuel, with its buttons partly governed by
// data. A ConditionalButton ties a button to a condition, and GetButtonState turns such a
// condition into a control state. The press handlers and the layout's references are listed in
// METHODS and FIELDS, while the tutorial flags and the discount are in neither list.
class Sprite;
class WindowPaneBatched;

ENUM(ButtonCondition, None, TankNotFull, UpgradeAvailable, UnlimitedFuelAvailable,
     FuelAdvertOrTwitterAvailable)

struct ConditionalButton {
  Ref<DummyTextButton> Button;
  // None until the record is filled, so an entry has a defined condition from the start.
  ButtonCondition Condition = ButtonCondition::None;

  RECORD(Button, Condition)
};

class GetMoreFuelScreen : public VexaScreen {
 public:
  using State = BaseRuntimeControl::State;

  static bool IsInTutorialMode();

  ScreenKey ID() const override { return ScreenID::GetMoreFuel; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void RequestBackup() override;

  int GetCostToFillTank() const;  // in gold
  State GetButtonState(ButtonCondition condition) const;

 private:
  void OnFrame() override;
  void ShowMechanic();
  void BuildScreen();
  void ShowOffer();
  void UpdateWaitButton();
  void UpdateFillTankButton();
  void ShowFillPrice(const std::string& price);

  void OnFillTankButton();
  void OnFreeFuelButtonPressed();
  void OnWaitButton();
  void OnUnlimitedFuelButton();
  void OnUpgradeButton();

  // ---- The lesson
  void BeginTutorial();
  // The follow-up is a pointer to a member without arguments, so a step of the lesson has to be a
  // method of this class.
  void Advise(const char* popUp, void (GetMoreFuelScreen::*then)());
  void OfferFreeRefill();
  void OnTutorialClickButton();

  Ref<TextSprite> MechanicName;
  Ref<DummyTextButton> FillTankButton, WaitButton;
  Ref<Sprite> Mechanic, NewBadge;
  std::vector<ConditionalButton> ConditionalButtonList;
  float ListItemOffset = 0;
  Ref<SceneObject> ScreenTopLevel;
  Ref<WindowPaneBatched> Window;

  // Both start false and, unlike the members above, are kept out of FIELDS.
  bool mInTutorial = false, mTutorialWaitsForPopUp = false;
  int mDiscount = 0;  // per cent

  FIELDS(VexaScreen, MechanicName, FillTankButton, WaitButton, Mechanic, NewBadge, ConditionalButtonList,
         ListItemOffset, ScreenTopLevel, Window)
  METHODS(VexaScreen, OnFillTankButton, OnFreeFuelButtonPressed, OnWaitButton, OnUnlimitedFuelButton,
          OnUpgradeButton, OnTutorialClickButton)
};
