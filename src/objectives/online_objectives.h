// How online play is introduced: Verazaz opens it, and leads the player from the workshop to his first win.
#pragma once

#include "guidance/objective.h"
#include "objectives/objective_hint.h"

class OnlineObjective : public Objective {
 protected:
  // The topic is the middle of the names of title and text.
  void VerazazSays(const char* topic, const Callback<>& onDismissed);

 private:
  void OnStart() override;
};

class ObjectiveUnlockMultiplayer : public OnlineObjective {
 public:
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  void Unlock();
};

// The workshop's button that changes the garage.
class ObjectivePressOnlineWorld : public OnlineObjective {
 public:
  void Reset() override;
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  void OnModeSwitch(bool isMultiplayer);
  Routine CompleteSoon();

  ObjectiveHint mHint;
  bool mButtonHandled = false;
};

// From there to the map.
class ObjectivePressOnlineNext : public OnlineObjective {
 public:
  void Reset() override { mHint.Dismiss(); }
  void ScreenHasChanged(ScreenKey newScreen) override;

 private:
  ObjectiveHint mHint;
};

class ObjectiveCompleteMultiplayerRace : public OnlineObjective {
 public:
  void Reset() override { mDisplayedMapPopup = mDisplayedLeaguePopup = mDisplayedListPopup = false; }
  void ScreenHasChanged(ScreenKey newScreen) override;
  bool OnReceivedPlayerList() override;
  void RaceResultCheck(bool didWin) override;
  bool OnlyCompleteWithMPRaces() const override { return true; }

 private:
  void OnMap();

  ObjectiveHint mHint;
  bool mDisplayedMapPopup = false, mDisplayedLeaguePopup = false, mDisplayedListPopup = false;
};

class ObjectiveWinMultiplayerRace : public OnlineObjective {
 public:
  void Reset() override { mDisplayedRespectPopup = mDisplayedImprovePopup = false; }
  void ScreenHasChanged(ScreenKey newScreen) override;
  bool ExplainRespect(const Callback<>& onDismissed) override;

 private:
  bool mDisplayedRespectPopup = false, mDisplayedImprovePopup = false;
};
