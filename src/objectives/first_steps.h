// From the first start to the first race that counts: the two lessons, the first car, its livery, and the way to
// the map.
#pragma once

#include "objectives/objective_hint.h"
#include "objectives/pinned_objective.h"

// Who closes the game before he has reached the workshop takes both lessons again.
class ObjectiveNewPlayer : public PinnedObjective {
 public:
  void CompleteObjective() { mHaveCompletedTutorialRaces = true; }  // as if he had driven them

  void Reset() override { mHaveCompletedTutorialRaces = false; }
  void ScreenHasChanged(ScreenKey newScreen) override;
  bool OnHomeScreenNextOverride() override;
  void RaceResultCheck(bool didWin) override;

 private:
  static void StartLessons();

  bool mHaveCompletedTutorialRaces = false;
};

class ObjectiveBuyFirstCar : public Objective {
 public:
  static constexpr int startingCash = 25000;
  static inline bool SkipCutscenes = false;  // for testing

  void ScreenHasChanged(ScreenKey newScreen) override;
  bool ShowroomCanLeaveScreen() override;
  bool ShowroomTutorialOverride(int goldDeliveryCost) override;
};

class ObjectiveDeliverFirstCar : public Objective {
 public:
  void Reset() override { mShownDeliverNowPopUp = false; }
  void ScreenHasChanged(ScreenKey newScreen) override;
  bool ShowroomCanLeaveScreen() override;
  bool ShowroomTutorialOverrideDelivery() override;

 private:
  void PointAtDelivery();
  void ShowBackdrop(bool show);
  static void BackToTheOrder();
  static void HoldTheChoice();
  static void DeliverNow();

  ObjectiveHint mHint;
  std::optional<Vector3> mBackdropHome;  // while it is borrowed
  bool mShownDeliverNowPopUp = false;
};

class ObjectiveIntroduceGarage : public Objective {
 public:
  void Reset() override { mHaveTappedCar = false; }
  void ScreenHasChanged(ScreenKey newScreen) override;
  bool OnCarSelectCarTapOverride() override;
  bool GarageCanLeaveScreen() override;

 private:
  Routine OpenCarSelect();
  Routine PointAtCar();

  ObjectiveHint mHint;
  bool mHaveTappedCar = false;
};

class ObjectiveOfferFreeLivery : public Objective {
 public:
  void ScreenHasChanged(ScreenKey newScreen) override;
  void ShowAreYouSurePopUp(Callback<> onDecline) override;
  void CompleteNow() override;

 private:
  void PointAtCustomising();

  ObjectiveHint mHint;
};

class ObjectiveExplainLiveryUnlock : public Objective {
 public:
  void ScreenHasChanged(ScreenKey newScreen) override;
};

class ObjectiveIntroduceMap : public Objective {
 public:
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  ObjectiveHint mHint;
};

class ObjectiveRegulationRaces : public ObjectiveWaitsForMilestone {
 public:
  void Reset() override { mHaveShownPopUp = false; }
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  ObjectiveHint mHint;
  bool mHaveShownPopUp = false;
};
