// The chain of objectives that guides a new player.
//
// STAND-IN: the current objective is the last, yet none is complete. It hears of no screen and no player,
// and never leads on.
#pragma once

#include "engine/base/maths.h"
#include "engine/object/object.h"
#include "handover/guidance.h"
#include "ui/stack/screen_id.h"

class ObjectiveManager : public PlainObject {
 public:
  static Ref<ObjectiveManager> Instance() {
    static ObjectiveManager manager;
    return &manager;
  }
  void ScreenHasChanged(ScreenID /*id*/) {}
  void OnProfileChanged() {}
  void RaceResultCheck(bool /*won*/, bool /*online*/) {}  // after the race of a lesson
  ObjectiveEnum CurrentSinglePlayerObjectiveEnum() const { return ObjectiveEnum::Finished; }
  bool IsObjectiveComplete(ObjectiveEnum /*objective*/) const { return false; }
  bool OnHomeScreenNextOverride() { return false; }  // an objective leads on instead of the button

  // ---- In the workshop and at the upgrades
  ObjectiveEnum CurrentMultiplayerObjectiveEnum() const { return ObjectiveEnum::Finished; }
  void ProgressTutorialSkipCheck() {}
  void ShowFreeLiveryAreYouSurePopup() {}
  bool UpgradeCanLeaveScreen() const { return true; }
  void AnUpgradeHasBeenPurchased() {}
  void CompleteCurrentObjective() {}
  void MoveCurrentMessage(Vector3 /*position*/) {}
};
