// The first tier: its crew, and one after the other the ladder, the mechanic, upgrades, daily battles and the dealer.
#pragma once

#include "objectives/objective_hint.h"
#include "objectives/pinned_objective.h"

// Over with that race, won or lost. Until then there is no other.
class ObjectiveFirstCrewRace : public Objective {
 public:
  // Lets the popup come again and takes back the highlight; the hint is left as it is.
  void Reset() override { mIsHighlighted = mHaveShownPopUp = false; }
  void ScreenHasChanged(ScreenKey newScreen) override;
  void PopulateMapPins(CareerModeMapEventSelect& eventSelect, eCarTier tier) override;

 private:
  void PointAtMap();
  // Static, as it touches no member and so doesn't depend on the objective.
  static Routine GreyRRPin();

  ObjectiveHint mHint;
  bool mIsHighlighted = false, mHaveShownPopUp = false;
};

// Follows that race: it consoles after a defeat in the workshop, and ends at the map at the
// latest.
class ObjectiveFirstCrewRaceResult : public Objective {
 public:
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  bool mHaveConsoled = false;
};

class ObjectiveFirstLadderRaces : public PinnedObjective {
 public:
  void Reset() override { mHaveShownPopUp = false; }
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  ObjectiveHint mUpgradeHint, mShopHint;
  // Reset clears the first but not the second, so the hints come once in the object's life while
  // the popup can return.
  bool mHaveShownPopUp = false, mHaveShownHints = false;
};

class ObjectiveIntroduceMechanic : public PinnedObjective {
 public:
  void Reset() override { mHaveShownPopUp = false; }
  void ScreenHasChanged(ScreenKey newScreen) override;
  void RaceResultCheck(bool /*didWin*/) override { ObjectiveCompleted(); }  // he would rather race

 private:
  ObjectiveHint mHint;
  bool mHaveShownPopUp = false;
};

// Shows nothing itself; it adds to the waiting of its base a look at the profile on Reset.
class ObjectiveSecondLadderRaces : public ObjectiveWaitsForMilestone {
 public:
  void Reset() override;
};

// Holds the player at the upgrades until he has bought one, after filling his purse to a minimum.
class ObjectiveBuyFirstUpgrade : public Objective {
 public:
  static constexpr int MinimumCashRequiredForUpgrade = 1000;

  void ScreenHasChanged(ScreenKey newScreen) override;
  bool UpgradeCanLeaveScreen() override;
  bool UpgradeTutorialOverride() override { return true; }

 private:
  void LeadToEngines();
};

class ObjectiveDailyBattleRaces : public PinnedObjective {
 public:
  void Reset() override { mHaveShownPopUp = false; }
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  bool mHaveShownPopUp = false;
};

// It is enough that he has been told where to find it.
class ObjectiveBuyFirstBodyUpgrade : public Objective {
 public:
  void ScreenHasChanged(ScreenKey newScreen) override;
  void PositionMessage(Vector3 position) override;
  void CompleteNow() override;

 private:
  void PointAtUpgrades();

  ObjectiveHint mHint;
  bool mPopupSeen = false;
};

class ObjectiveFacebookSignIn : public Objective {
 public:
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  void OfferSignIn();

  // Set on the first visit to the workshop, even if there was nothing to offer.
  bool mHaveTriedShownPopup = false;
};

// Ends once he has seen the manufacturers and come back to the workshop, or has had the shop's
// hint before him for its full time. Enabled multiplayer objectives end it at the next screen.
class ObjectiveIntroduceCarDealer : public Objective {
 public:
  void Reset() override { mHaveShownPopUp = mHaveSeenManufacturers = false; }
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  void InWorkshop();
  void PointAtDealer();
  Routine PointAtShop();

  ObjectiveHint mHint;
  bool mHaveShownPopUp = false, mHaveSeenManufacturers = false;
};

class ObjectiveCrewRaces : public Objective {
 public:
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  static void LeadToBetterCars();
};

// A crew race that opens a harder level of the regulation races.
class ObjectiveUnlockLevel : public ObjectiveWaitsForMilestone {
 public:
  // Has to run before the first result is checked, as until then there is no popup to name. The
  // text isn't copied and must outlive the objective.
  void SetUp(int event, const char* popUp) { mEvent = event, mPopUp = popUp; }
  void RaceResultCheck(bool didWin) override;

 private:
  int mEvent = 0;
  const char* mPopUp = nullptr;
};
