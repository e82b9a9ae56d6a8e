// Leads the player along the chain of objectives (objectives/objective_chain.cpp). One objective of the career is
// current at a time, and one of online play. They hear what happens on the screens, and may answer with a popup, a
// bubble or another screen. One that is completed makes the next one current at once, inside the same call.
//
// STAND-IN: the current objective is the last, yet none is complete.
#pragma once

#include "data/cars/e_car_tier.h"
#include "engine/base/maths.h"
#include "engine/object/callback.h"
#include "engine/object/object.h"
#include "handover/guidance.h"
#include "ui/stack/screen_id.h"

class CareerModeMapEventSelect;

class ObjectiveManager : public PlainObject {
 public:
  static Ref<ObjectiveManager> Instance() {
    static ObjectiveManager manager;
    return &manager;
  }

  // ---- Where the player stands. `Finished` stands for none.
  ObjectiveEnum CurrentSinglePlayerObjectiveEnum() const { return ObjectiveEnum::Finished; }
  ObjectiveEnum CurrentMultiplayerObjectiveEnum() const { return ObjectiveEnum::Finished; }
  bool IsObjectiveComplete(ObjectiveEnum /*objective*/) const { return false; }
  bool ShouldUnlockAllPins() const { return true; }
  std::string GetCurrentObjectiveDescription() const { return ""; }  // translated

  void OnProfileChanged() {}
  void ScreenHasChanged(ScreenID /*id*/) {}
  void FindCompletedObjectives() {}

  // ---- At home
  bool OnHomeScreenNextOverride() { return false; }  // an objective leads on instead of the button

  // ---- At the dealer's
  bool ShowroomCanLeaveScreen() { return true; }
  bool ShowroomTutorialOverride(int /*goldDeliveryCost*/) { return false; }  // it sees to the delivery
  bool ShowroomTutorialOverrideDelivery() { return false; }

  // ---- Among his own cars
  bool GarageCanLeaveScreen() { return true; }
  bool OnCarSelectCarTapOverride() { return false; }

  // ---- While the free livery is on offer. The action runs when he declines it.
  void ShowFreeLiveryAreYouSurePopup(Callback<> /*onDecline*/ = {}) {}
  void CompleteCurrentObjective() {}  // he has taken it; or he has found the body's upgrades

  // ---- At the upgrades
  bool UpgradeCanLeaveScreen() { return true; }
  void AnUpgradeHasBeenPurchased() {}
  void MoveCurrentMessage(Vector3 /*position*/) {}

  // ---- On the map
  bool PopulateMapPins(CareerModeMapEventSelect* /*eventSelect*/, eCarTier /*tier*/) { return true; }
  void OnMapScreenPaneSelected(int /*paneIndex*/) {}

  // ---- After a race
  void RaceResultCheck(bool /*didWin*/, bool /*isOnlineRace*/) {}
  void ProgressTutorialSkipSet() {}    // a crew race was won
  void ProgressTutorialSkipCheck() {}  // back in the workshop
};
