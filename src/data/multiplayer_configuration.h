// The numbers of online races and of their prizes: the asset "Multiplayer".
#pragma once

#include "cars/physics/e_car_tier.h"
#include "data/derev_a_durad_data.h"

// What one of the three leagues has: 0 is bronze, as any other number, 1 silver, 2 gold.
template <class T>
T& OfLeague(int league, T& bronze, T& silver, T& gold) {
  return league == 1 ? silver : league == 2 ? gold : bronze;
}

// ---- Prize cards

struct DerevaduradPrizeRow {  // what the amounts mean depends on the sort of prize
  float Amount = 0, LowerAmount = 0, UpperAmount = 0;
  int Duration = 0;  // minutes
  int Weight = 0;    // against all other rows of the league
  RECORD(Amount, LowerAmount, UpperAmount, Duration, Weight)
};

struct LeaguePrizes {
  using Rows = std::vector<DerevaduradPrizeRow>;
  Rows Fuel, Cash, Gold, CarParts, Consumables, FreeUpgrades, RPBoosts;
  RECORD(Fuel, Cash, Gold, CarParts, Consumables, FreeUpgrades, RPBoosts)
};

struct DerevaduradPrizes {
  LeaguePrizes BronzeLeaguePrizes, SilverLeaguePrizes, GoldLeaguePrizes;
  RECORD(BronzeLeaguePrizes, SilverLeaguePrizes, GoldLeaguePrizes)
};

struct DerevaduradPrizeData {
  std::string Type, SubType;  // "Consumable" and "Nitrous"
  float Value = 0;
  int Duration = 0;  // minutes
  std::string CarDBKey;
  RECORD(Type, Value, Duration, SubType, CarDBKey)
};

struct DerevaduradMoment {
  int NumberOfMomentsNeeded = 0;  // its number among the scripted ones of the league
  DerevaduradPrizeData PrizeData;
  RECORD(NumberOfMomentsNeeded, PrizeData)
};

struct ScriptedLeague {
  std::vector<DerevaduradMoment> ScriptedMoments;
  RECORD(ScriptedMoments)
};

struct DerevaduradScriptingData {
  ScriptedLeague ScriptedBronzeLeague, ScriptedSilverLeague, ScriptedGoldLeague;
  RECORD(ScriptedBronzeLeague, ScriptedSilverLeague, ScriptedGoldLeague)
};

// ---- Prices

struct OnlineData {
  int RestartGoldCost = 0;
  DerevADuradData DerevaDurad;
  ::DerevaduradPrizes DerevaduradPrizes;
  bool ExpressUpgradeGoldOnly = true;
  float ExpressUpgradeCashToGold = 0.01f;  // for upgrades without a gold price
  float ExpressGoldMultiplier = 1.5f;
  int DerevaduradCardCost = 5;
  int MysteryRacerMinimumStreakGap = 1, MysteryRacerMaximumStreakGap = 5;
  std::vector<int> SportsPackTierBaseGoldCosts = {5, 10, 15, 20, 25};

  RECORD(RestartGoldCost, DerevaDurad, DerevaduradPrizes, ExpressUpgradeGoldOnly, ExpressUpgradeCashToGold,
         ExpressGoldMultiplier, DerevaduradCardCost, MysteryRacerMinimumStreakGap,
         MysteryRacerMaximumStreakGap, SportsPackTierBaseGoldCosts)
};

// ---- How fast the opponents are

struct DifficultyKeyframe {
  float Time = 0, Variance = 0;  // seconds: of the player's car, and between the slowest and fastest opponent
  RECORD(Time, Variance)
};

struct DifficultySettingsSet {
  std::vector<DifficultyKeyframe> VarianceCurve;
  std::vector<float> RaceWindow;  // from the fastest (0) to the slowest (1)
  float BankStreakDelta = 0.05f, WinStreakDelta = 0.1f;
  float DifficultyMin = -1, DifficultyMax = 2;
  // By how many seconds the player is expected to lose.
  float DifficultyRatingExtreme = 0.08f, DifficultyRatingDifficult = 0, DifficultyRatingChallenging = -0.07f;

  RECORD(VarianceCurve, RaceWindow, BankStreakDelta, WinStreakDelta, DifficultyMin, DifficultyMax,
         DifficultyRatingExtreme, DifficultyRatingDifficult, DifficultyRatingChallenging)
};

struct DifficultySettings {
  float FalloffIdleTimeHours = 2, FalloffRateDifficultyPerHour = -0.1f;
  float VeryFirstStreakDifficulty = -1;
  DifficultySettingsSet Bronze, Silver, Gold;

  RECORD(FalloffIdleTimeHours, FalloffRateDifficultyPerHour, VeryFirstStreakDifficulty, Bronze, Silver, Gold)

  const DifficultySettingsSet& ForLeague(int league) const { return OfLeague(league, Bronze, Silver, Gold); }
};

// ---- What winning several races in a row gives

struct PlayerListRefreshCost {
  int Cash = 0;
  RECORD(Cash)
};

struct PerTierStreakInfo {
  float ConsumableCostMultiplier = 0, CashMultiplier = 0, RPMultiplier = 0;
  RECORD(ConsumableCostMultiplier, CashMultiplier, RPMultiplier)
};

struct StreakPrize {
  int Cash = 0, RP = 0, Cards = 0;
  RECORD(Cash, RP, Cards)
};

struct StreakData {
  std::vector<PlayerListRefreshCost> PlayerListRefreshCosts;
  std::vector<PerTierStreakInfo> PerTierStreakInfos;  // by tier
  std::vector<StreakPrize> StreakPrizes;              // by race, through all three leagues
  float Blogger = 0.1f;

  RECORD(PlayerListRefreshCosts, PerTierStreakInfos, StreakPrizes, Blogger)
};

struct MultiplayerConfiguration {
  int HoursUntilNewSeasonNotification = 6;
  int TierToUnlockMultiplayer = 0;  // from 1 in the file; 0 is the first, too
  bool LockMultiplayerForNewUsers = false;
  std::string NetworkReplayVersion = "1.0";
  int FreeBloggerDismissAmount = 1;
  ::OnlineData OnlineData;
  ::DifficultySettings DifficultySettings;
  ::StreakData StreakData;
  ::DerevaduradScriptingData DerevaduradScriptingData;

  RECORD(HoursUntilNewSeasonNotification, TierToUnlockMultiplayer, LockMultiplayerForNewUsers,
         NetworkReplayVersion, FreeBloggerDismissAmount, OnlineData, DifficultySettings, StreakData,
         DerevaduradScriptingData)

  eCarTier UnlockTier() const {
    return static_cast<eCarTier>(TierToUnlockMultiplayer > 0 ? TierToUnlockMultiplayer - 1 : 0);
  }
};
