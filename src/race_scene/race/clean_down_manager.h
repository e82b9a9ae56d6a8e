// Frees memory at the moments when nobody notices. Who reaches such a moment calls its hook. Assets go with
// their last holder; what is left to free is what the game keeps in reserve: spare render targets,
// and things that the next screen won't need.
#pragma once

#include "engine/object/event.h"
#include "ui/stack/screen_key.h"

class CleanDownManager : public PlainObject {
 public:
  static Ref<CleanDownManager> Instance();  // counts the system's warnings from the first call on

  // The frontend's rooms and its map can go; or of the rooms the garage only.
  static inline Event<> FrontendNotNeeded, GarageNotNeeded;

  // ---- Ends of races
  void OnSinglePlayerRaceFinished();
  void OnEnterLeagueFromRaceResults();

  // ---- Ways to the next thing
  void OnEnterLeagueFromMapScreen();
  void OnEnterMultiplayerVersus();
  void OnOpponentCardCreated() { ClearPool(); }
  void OnShowroomSlotClear();
  void OnEnterShowroom();

  // ---- Good moments to answer the system's warnings
  void OnScreenPopped(ScreenKey /*oldScreen*/, ScreenKey /*newScreen*/) { RespondToMemoryWarnings(); }
  void OnKillPopup() { RespondToMemoryWarnings(); }
  void OnShowroomSwitchCar() { RespondToMemoryWarnings(); }
  void OnMultiplayerVersusFirstCarRendered() { RespondToMemoryWarnings(); }
  void OnMultiplayerVersusSecondCarRendered() { RespondToMemoryWarnings(); }
  void OnConfirmedEventStartMultiplayer() { RespondToMemoryWarnings(); }
  void OnTwitterCompletion() { RespondToMemoryWarnings(); }
  void OnShowInterstitialAd() { RespondToMemoryWarnings(); }
  void OnRaceStateEnter() { RespondToMemoryWarnings(); }
  void OnRaceStateExit() { RespondToMemoryWarnings(); }
  void OnRaceStateSetupUpdate() { RespondToMemoryWarnings(); }
  void OnCarSort() {
    ClearPoolIfLow();
    RespondToMemoryWarnings();
  }

  // ---- Only for a device with little memory
  void OnTwitterStart() { ClearPoolIfLow(); }
  void OnCrewProgressionDeactivate() { ClearPoolIfLow(); }
  void OnConfirmedEventStart() { ClearPoolIfLow(); }

  int MemoryWarningCount() const { return mMemoryWarningCount; }  // not answered yet

 private:
  CleanDownManager();
  void OnMemoryWarning();
  void OnWillResignActive();
  void RespondToMemoryWarnings();
  void ClearPool();
  void ClearPoolIfLow();

  int mMemoryWarningCount = 0;
  double mLastHandledMemoryWarning = 0;  // in the game's time
};
