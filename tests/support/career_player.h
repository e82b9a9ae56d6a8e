// Plays the career by itself, over the game's own rules: buys cars and upgrades, waits for them and for fuel,
// races the real opponents down the strip off-line, collects new levels. It drives as most players do.
//
//   CareerPlayer somebody(game, 1);           // a number for his luck
//   while (somebody.PlayNextRace()) ...
//   for (const CareerPlayer::TierReport& tier : somebody.Tiers) ...
#pragma once

#include <array>

#include "career/race_event_query.h"
#include "engine/base/random.h"
#include "support/career_plan.h"
#include "support/test_player.h"

class CareerPlayer {
 public:
  // While it was the last one that had opened.
  struct TierReport {
    int Races = 0, Wins = 0;
    int CashWon = 0, GoldWon = 0;
    int CashForUpgrades = 0, Upgrades = 0;
    int CashForCars = 0, Cars = 0;
    double HoursWaited = 0;
    bool IsBossBeaten = false;

    TierReport& operator+=(const TierReport& other);
  };

  enum Account { OnANewAccount, OnThisAccount };

  static void LoadRules(TestPlayer& game);  // once, before anybody plays
  CareerPlayer(TestPlayer& game, uint64_t seed, Account account = OnANewAccount);

  // The game ends, and begins anew with what it has stored.
  void QuitAndComeBack(double hoursLater);
  // False once the last boss is beaten, or when the player is stuck.
  bool PlayNextRace();

  std::array<TierReport, 5> Tiers;

 private:
  PlayerProfile& Player() { return mGame.Player(); }
  TierReport& Tier() { return Tiers[static_cast<size_t>(mTier)]; }
  void Wait(double seconds);

  void Buy(const CarInfo& car);
  void Buy(const CarUpgradeData& upgrade);
  static CareerPlan::Race Judge(const RaceEventData& event);
  void Drive(const CareerPlan::Race& race);

  TestPlayer& mGame;
  Random mLuck;
  eCarTier mTier = eCarTier::TIER_1;  // the last one that has opened
};
