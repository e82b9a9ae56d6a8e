// What one objective does while it is the current one. As it stands, it does nothing and allows everything.
//
// When it becomes current it hears Reset, and then ScreenHasChanged with the screen that is shown. Nothing of it is
// stored but that it was completed. After ObjectiveCompleted, the next one has had its turn already.
#pragma once

#include "cars/physics/e_car_tier.h"
#include "engine/object/component.h"
#include "guidance/objective_chain.h"
#include "metrics/log_later.h"
#include "ui/stack/screen_key.h"

class CareerModeMapEventSelect;
struct PopUp;

class Objective : public Component {
 public:
  void SetRule(const ObjectiveRule& rule) { mRule = &rule; }
  const ObjectiveRule& Rule() const { return *mRule; }
  std::string Description() const;  // translated
  void ObjectiveCompleted();

  virtual void Reset() {}
  virtual void ScreenHasChanged(ScreenKey /*newScreen*/) {}
  virtual void CompleteNow() { ObjectiveCompleted(); }  // a screen has seen it done

  // ---- As the ObjectiveManager describes them
  virtual bool OnHomeScreenNextOverride() { return false; }
  virtual bool ShowroomCanLeaveScreen() { return true; }
  virtual bool ShowroomTutorialOverride(int /*goldDeliveryCost*/) { return false; }
  virtual bool ShowroomTutorialOverrideDelivery() { return false; }
  virtual bool GarageCanLeaveScreen() { return true; }
  virtual bool OnCarSelectCarTapOverride() { return false; }
  virtual void ShowAreYouSurePopUp(Callback<> /*onDecline*/) {}
  virtual bool UpgradeCanLeaveScreen() { return true; }
  virtual bool UpgradeTutorialOverride() { return false; }
  virtual void PositionMessage(Vector3 /*position*/) {}
  virtual void PopulateMapPins(CareerModeMapEventSelect& /*map*/, eCarTier /*tier*/) {
  }  // also once it is over
  virtual void OnMapScreenPaneSelected(int /*paneIndex*/) {}
  virtual void RaceResultCheck(bool /*didWin*/) {}
  virtual bool OnlyCompleteWithMPRaces() const { return false; }
  virtual bool OnReceivedPlayerList() { return false; }
  // For the ranking after a race. True: somebody speaks, and the ranking waits for the action.
  virtual bool ExplainRespect(const Callback<>& /*onDismissed*/) { return false; }

 protected:
  bool ProfileShowsItDone() const { return mRule->CompletionState() == eObjectiveState::Complete; }

  // ---- Popups, and what their buttons do
  // Said on this screen as soon as he listens, unless he has done by then what it speaks of.
  void Show(PopUp popUp, Callback<> onConfirm = {}, Callback<> onCancel = {});
  Callback<> Completes() { return {this, &Objective::ObjectiveCompleted}; }

  static bool IsFirstTime(bool& hasHappened) { return !std::exchange(hasHappened, true); }

 private:
  const ObjectiveRule* mRule = nullptr;
};

// Over when the player comes to the workshop with it done.
class ObjectiveWaitsForMilestone : public Objective {
 public:
  void ScreenHasChanged(ScreenKey newScreen) override;
};
