// Experience: what gives it, how much of it a level takes, and what a new level pays.
//
// The level that the profile stores lags behind: the player collects a new one, and its gold, by himself.
#pragma once

#include <array>

#include "race/xp_event_data.h"

class CarUpgradeData;

class XPDatabase {
 public:
  static constexpr int maxPlayerLevel = 999;

  static XPDatabase& Instance() {
    static XPDatabase database;
    return database;
  }

  void SetXPEvents(const XPEventData& inEvents);  // comes with the career data
  const XPEventData& XPEvents() const { return mXPEvents; }

  int XPPerLevel(int inLevel) const { return mXPPerLevel.at(Place(inLevel)); }
  int XPTotalAtEndOfLevel(int inLevel) const { return mXPTotalAtEndOfLevel.at(Place(inLevel)); }
  int CurrentLevelForXP(int xpAmount) const;
  float ProgressThroughLevelForXP(int xpAmount, int level) const;  // from 0 to 1

  // ---- The player; 0 without one
  int GetPlayerLevel() const;  // as stored
  int GetPlayerXP() const;
  int GetLevelForPlayerXP() const { return CurrentLevelForXP(GetPlayerXP()); }
  void AddPlayerXP(int newXP);
  int CalculateGoldReward() const;  // for all levels that he hasn't collected yet
  void LevelUpPlayerToXP(int& gold);

  // ---- What gives experience
  int GetXPPrizeForRaceComplete(bool raceWon = true) const;  // the race just run
  int GetXPPrizeForPurchase() const { return mXPEvents.XPForPurchase; }
  int GetXPPrizeForUpgradePurchase(const CarUpgradeData& upgrade) const;  // for the current car
  int GetXPPrizeForAchievement() const { return mXPEvents.XPForAchievement; }
  int GetXPPrizeForEvent() const { return mXPEvents.XPForEvent; }

 private:
  static size_t Place(int level) {
    return static_cast<size_t>(level < maxPlayerLevel ? level : maxPlayerLevel);
  }

  XPEventData mXPEvents;
  std::array<int, maxPlayerLevel + 1> mXPPerLevel{}, mXPTotalAtEndOfLevel{};  // by level; the first is 1
};
