// The player's run of online wins: three leagues of six races, the cash and the cards that he has won so far,
// and the opponents of the league. Nothing of it is stored. The RP wait with the NetworkReplayManager.
//
// A streak position counts the races of one league, 0 to 5; a triple position those of all three, 0 to 17.
#pragma once

#include <memory>
#include <vector>

#include "data/multiplayer_configuration.h"
#include "engine/object/event.h"

class OpponentInfo;

class StreakManager {
 public:
  CLASS_ENUM(eStreakResult, None, Won, Lost)
  using Opponent = std::shared_ptr<OpponentInfo>;  // two are the same when they are one object

  static constexpr int RacesPerLeague = 6;
  static inline Event<eStreakResult> StreakCompletedEvent;  // banked, lost, or all six won
  static const ::StreakData& StreakData();

  // ---- Where he stands. Leagues: 0 bronze, 1 silver, 2 gold.
  static int CurrentStreak() { return sCurrentStreak; }
  static bool NoStreak() { return sCurrentStreak == 0; }
  static int LastStreak() { return sLastStreak; }  // before the last reset
  static int CurrentLeague() { return sCurrentLeague; }
  static void SetCurrentLeague(int league) { sCurrentLeague = league; }
  static int CurrentTripleStreak() { return sCurrentStreak + sCurrentLeague * RacesPerLeague; }
  static std::string LeagueName(int league);  // in English, for names of things and for metrics
  static std::string CurrentLeagueName() { return LeagueName(sCurrentLeague); }
  static std::string GetLeagueLetter();
  static eStreakResult GetLastStreakResult() { return sLastStreakResult; }
  static bool HasBanked() { return sHasBanked; }

  // ---- What he has won in this league
  static int CashBank() { return sCashBank; }
  static int CardsBank() { return sCardsBank; }
  static void RemoveCardsFromBank(int count);

  // ---- Prizes: 0 beyond the table. "Accumulated" sums from the start of that position's league.
  static const ::PerTierStreakInfo* PerTierStreakInfo(eCarTier tier);  // null beyond the table
  static float RPMultiplierForTier(eCarTier tier);
  static int RPPrize(int tripleStreakPosition) { return PrizeAt(tripleStreakPosition).RP; }
  static int AccumulatedRPPrizeForStreakPosition(int tripleStreakPosition);  // for his present car
  static int CashBonus(int tripleStreakPosition) { return PrizeAt(tripleStreakPosition).Cash; }
  static int CashBonus() { return CashBonus(sCurrentStreak); }
  static int CashPrizeForStreakPosition(int tripleStreakPosition);  // for his present car, as the next
  static int AccumulatedCashPrizeForStreakPosition(int tripleStreakPosition);
  static int CardBonusForStreakPosition(int streakPosition) { return PrizeAt(streakPosition).Cards; }
  static int CardBonus() { return CardBonusForStreakPosition(sCurrentStreak); }

  // ---- What a new list of opponents costs
  static int RefreshCostCash();
  static void UpdateRefreshCost();  // the next one is dearer
  static void ResetRefreshCost() { sRefreshCount = 0; }
  static void BeginAnew();  // with an empty bank and new opponents
  static float GetConsumableCostMultiplierForTier(eCarTier tier);

  // ---- Going on, and ending
  static void UpdateStreak(bool isWinner);  // after each race; a loss leaves all as it is, for LoseStreak
  static void BankIt();  // pays the cash; the banks keep their numbers until they are reset
  static void LoseStreak(int rpBanked);
  static void ResetStreak();
  static void ResetBank();  // and the streak
  static void ResetOpponentsList();
  static void SendStreakEndedEvent(eStreakResult result) { StreakCompletedEvent(result); }

  // ---- The opponents
  static inline std::vector<Opponent> Opponents;
  static inline Opponent MysteryRacer, LastOpponentRaced;  // or null
  static inline bool RacedMysteryRacerThisStreak = false;
  static bool OpponentListIsEmpty() { return Opponents.empty(); }
  static void AddOpponent(Opponent opponent) { Opponents.push_back(std::move(opponent)); }
  static void SetDefeated(int index, bool value);
  static bool LastOpponentWasMysteryRacer() { return MysteryRacer && LastOpponentRaced == MysteryRacer; }

  // ---- Metrics
  static void ResetMetricsRaceData();
  static void UpdateMetricsOnBankit();
  static void SendMetricsStreakEndedEvent(const std::string& streakResult, int streakRaceCount,
                                          int rpInStreak, int rpBonus, int cashInStreak, int cardsInStreak,
                                          bool bloggerUsed);  // once in a streak

 private:
  struct MetricsRaceStreakData {
    std::string Result;
    int PPDifference, RPDelta;
  };

  static StreakPrize PrizeAt(int position);
  static void SendMetricsOfWinnings(const std::string& streakResult);

  static inline int sCurrentLeague = 0, sCurrentStreak = 0, sLastStreak = 0;
  static inline int sCashBank = 0, sCardsBank = 0, sRefreshCount = 0;
  static inline bool sHasBanked = false, sHasSentEndOfStreakEvent = false;
  static inline eStreakResult sLastStreakResult = eStreakResult::None;
  static inline std::vector<MetricsRaceStreakData>
      sMetricsRaceStreakData;  // by race, from the first reset on
};
