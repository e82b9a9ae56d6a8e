// What the rest of the game asks about online races: are they open to the player, and is he there?
//
// STAND-IN: whether online races can be reached, leaving them, replays, challenges and the debug switches
// are missing.
#pragma once

#include "economy/e_car_consumables.h"

class MultiplayerUtils {
 public:
  static constexpr int UnlockConsumablesAfterBestStreakOf = 4;

  static bool IsMultiplayerUnlocked();          // the player has been there
  static bool IsMultiplayerObjectiveEnabled();  // he may go there
  static bool IsMultiplayerObjectiveComplete();
  static bool HasNeverTakenAMultiplayerRace();
  static bool IsServerUnavailable();   // as its last answer says
  static bool IsPlayingMultiplayer();  // an online race is on, or one of its screens is open
  static bool IsMultiplayerOnline() { return false; }
  static bool KickFromMultiplayerIfNecessary() { return false; }  // true when he had to leave

  static inline bool GarageInMultiplayerMode = false;  // the player is choosing a car for them
  static inline bool DisableMultiplayer = false;       // for testing
  // For testing: the race team as if nobody, or one of them, had been hired.
  static inline bool FakeNoComsumablesActive = false, FakeAComsumableActive = false;
  static inline eCarConsumables FakeComsumable = eCarConsumables::Tyre;
};
