// From the second tier to the end: each is announced, and brings a new kind of event.
#pragma once

#include "objectives/pinned_objective.h"

class ObjectiveEnterTier : public Objective {
 public:
  void SetUp(eCarTier tier) { mTier = tier; }
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  bool IsOpen() const;
  Routine LeadThere();
  void AdviseOnCars();

  eCarTier mTier = eCarTier::TIER_2;
};

class ObjectiveBuyTier2Car : public Objective {
 public:
  void ScreenHasChanged(ScreenKey newScreen) override;
};

// Takes the player to the map, once in a run of the game, and shows him its new pin.
class ObjectiveNewKindOfEvent : public PinnedObjective {
 public:
  void SetUp(const char* popUp) { mPopUp = popUp; }
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  const char* mPopUp = nullptr;
  bool mShownPopup = false;
};

class ObjectiveBeatTier5 : public Objective {
 public:
  void ScreenHasChanged(ScreenKey newScreen) override;
};
