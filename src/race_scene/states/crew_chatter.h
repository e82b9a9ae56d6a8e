// What the crews of the career are called, and what they say, in the player's language. Tiers, members, races and
// messages count from 1.
#pragma once

#include <string>

#include "cars/physics/e_car_tier.h"

class CrewChatter {
 public:
  // ---- Names
  static std::string GetCrewName(int tier);
  static std::string GetTierName(int tier);  // in capitals
  static std::string GetMemberName(int tier, int member);
  static std::string GetLeaderName(int tier);
  static bool IsLeaderFemale(eCarTier tier) { return tier == eCarTier::TIER_2 || tier == eCarTier::TIER_4; }

  // ---- Around a race. It is the player who has won or lost; the taunts take turns.
  static std::string GetCrewPreRace(int tier, int member);
  static std::string GetCrewWonRace(int tier, int member);
  static std::string GetCrewLostRaceTitle(int tier);
  static std::string GetCrewLostRace(int tier);
  static std::string GetBossPreRace(int tier, int which);
  static std::string GetBossWinRace(int tier, int which);
  static std::string GetBossLoseRaceTitle(int tier);
  static std::string GetBossLoseRace(int tier);

  // ---- The story
  static std::string GetAgentStory(int tier, int which, char part);  // 'A' or 'B'
  // What a beaten boss and the next one say to each other. It ends at the first message that is missing.
  static std::string getTranslationStringForBossDefeated(int tier, int message);  // the id
  static bool DoesBossDefeatedMessageExist(int tier, int message);
  static std::string GetBossDefeatedMessage(int tier, int message);
  static std::string GetEndgameText(int index);
  static std::string GetEndTwistText(int index);

 private:
  // The taunts that were used last, whatever the tier; 0 until the first of this run.
  static inline int crewLostRaceMessageToUse = 0, bossLoseRaceMessageToUse = 0;
};
