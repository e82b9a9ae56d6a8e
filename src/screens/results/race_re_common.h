// What the buttons after a race do: where Next leads, what a restart costs, and the advice that may come between
// (race_re_common_advice.cpp).
#pragma once

#include "engine/object/component.h"
#include "ui/stack/screen_key.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/shop_screens.h"

class DummyTextButton;
class TextSprite;

class RaceReCommon : public Component {
 public:
  // ---- The buttons
  void OnNextButton();
  void OnRetry();
  void OnMechanicButton();
  void OnNextRaceCallback();  // the next event of the same pin

  void SetButtonFunctionality() { SetMechanicText(); }
  bool ShouldBlockLeaveScreen() const { return mWaitingForFuelAnim; }  // a restart has been paid for
  void HasBloggerConsumable(bool blogger) { mHasBloggerConsumable = blogger; }

  // ---- For other screens, too
  static void GoBackToFrontEnd();  // nothing outside a race
  static bool IsAfterRaceMechanicAvailable();
  static int GetMultiplayerRestartCost();  // gold; it rises with each loss in a row

  // ---- Counting losses
  static void ResetEventLoseTracking();
  static void ResetNags();     // after a win
  static void FirstCrewNag();  // the same

 private:
  void OnFrame() override;
  void OnDestroy() override;

  void SetMechanicText();
  static bool ReplaceAdvanceWithLevelUpCheck();
  static bool OnExitScreenTakeControl();
  void LeaveOnlineRace();
  void OnGoOnAwardMysteryRacerCard();
  static void UseUpPromptedBlogger();

  // ---- Ways out
  static void LeaveFor(ScreenKey screen);
  void GoToGarage() { GoBackToFrontEnd(); }
  void GoToMechanic() { LeaveFor(ScreenID::Mechanic); }
  void GoToShop() { LeaveFor(ScreenID::ShopOverview); }
  void GoToUpgrade() { LeaveFor(ScreenID::Tuning); }
  void GoCustomise();
  void GoGetFuel();
  static void GotoMultiplayerVersus();
  static void ShowPopUpIneligible(const std::string& restrictedReason);

  // ---- Restarting
  bool ShowPopUpIfShortOfFuel();  // true when he is
  bool ShowPopUpIfShortOfGold() const;
  void OnRestartCallback_Complete();
  void TakeRestartMoneyCost();
  void TakeRestartFuelCost();
  static void ActuallyRestartTheRace();

  // ---- Advice. True when it has taken the press: its popup's buttons go on from there.
  using Answer = void (RaceReCommon::*)();
  void Advise(const std::string& popUp, Answer declined, Answer accepted);
  bool FailureNag();
  void CheckHasLostThreeSameEvents();
  bool DoCrewLoseUpsell(Answer onIgnore);
  void DoProgressionNag();
  void DoUpgradeNag();
  void DoMechanicNag();
  bool TryMechanicForce();
  bool TryCustomiseCarNag();
  bool TryMechanicIntro();

  // Restarts of one event in a row. A win resets them, and so does the end of an online streak.
  static inline int RepeatedEventId = -1, RepeatedEventLoseCount = 0, RepeatedEventMultiplayerLoseCount = 0;

  Ref<TextSprite> MechanicText;
  OptionalRef<DummyTextButton> CentralButton;  // where a screen has one in that text's place

  bool mWaitingForFuelAnim = false;
  float mWaitingForFuelAnimTime = 0;
  bool mHasBloggerConsumable = false;
  int mUpsellsLeft = 2;

  FIELDS(Component, MechanicText, CentralButton)
  METHODS(Component, OnNextRaceCallback)
};
