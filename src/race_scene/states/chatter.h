// What is said at the strip: by the official around the last two races of a ladder, and by a crew's leader when the
// player has lost. `dismissed` runs when the player has read it.
#pragma once

#include <string>

#include "cars/physics/e_car_tier.h"
#include "engine/object/callback.h"

class RaceEventData;

class Chatter {
 public:
  static bool PreRace(const Callback<>& dismissed, const RaceEventData* event);
  static bool PostRace(const Callback<>& dismissed, const RaceEventData* event, bool playerWon);

  // The first tier's for what is no tier.
  static std::string GetCrewLeaderName(eCarTier tier);     // a text id
  static std::string GetCrewLeaderGraphic(eCarTier tier);  // for PopUpManager::GetAdvisorTexture
};

class CrewTauntChatter {
 public:
  // False for all but a lost race against a crew.
  static bool PostRace(const Callback<>& dismissed, const RaceEventData* event, bool playerWon);
};

// Its tiers count from 1.
class LadderChatter {
 public:
  // The race stands still while the official speaks.
  static bool PreRace(const Callback<>& dismissed, const RaceEventData* event);
  static bool PostRace(const Callback<>& dismissed, const RaceEventData* event, bool playerWon);

  static std::string GetTitle(bool isFinal);
  static std::string GetPreRace(int tier, bool isFinal);
  static std::string GetWinRace(int tier, bool isFinal);
  static std::string GetLoseRace(bool isFinal);  // never the same twice in a row

 private:
  static inline int lastUsed = -1;  // of the consolations, in this run
};
