// From the second tier to the end: each is announced, and brings a new kind of event.
#pragma once

#include "guidance/objectives/objective.h"

class ObjectiveEnterTier : public Objective {
 public:
  void SetUp(eCarTier tier) { mTier = tier; }
  void ScreenHasChanged(ScreenID newScreen) override;

 private:
  bool IsOpen() const;
  Routine LeadThere();
  void AdviseOnCars();

  eCarTier mTier = eCarTier::TIER_2;
};

class ObjectiveBuyTier2Car : public Objective {
 public:
  void ScreenHasChanged(ScreenID newScreen) override;
};

// Takes the player to the map, once in a run of the game, and shows him its new pin.
class ObjectiveNewKindOfEvent : public Objective {
 public:
  void SetUp(const char* popUp) { mPopUp = popUp; }
  void ScreenHasChanged(ScreenID newScreen) override;

 private:
  const char* mPopUp = nullptr;
  bool mShownPopup = false;
};

class ObjectiveBeatTier5 : public Objective {
 public:
  void ScreenHasChanged(ScreenID newScreen) override;
};
