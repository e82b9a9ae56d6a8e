/*
 * Works out the respect points of a single race or of a whole bank of races. The bank is walked
 * from its oldest race to its newest, each race is rounded by itself, and the first one that
 * wasn't won ends the walk. Both multipliers of the batch come from its last item, and each has a
 * fallback for an empty batch.
 */
#include "online/rp_calculator.h"

#include "engine/base/maths.h"
#include "online/network_replay_batch.h"
#include "online/streak_manager.h"
#include "race/race_results_data.h"

double RPCalculator::CalculateRPDouble(float winRP, float tierMultiplier, float bonusMultiplier) {
  // Widened before multiplying, so that no float rounding creeps in between the factors.
  return static_cast<double>(winRP) * static_cast<double>(tierMultiplier) *
         static_cast<double>(bonusMultiplier);
}

int RPCalculator::CalculateRP(float winRP, float tierMultiplier, float bonusMultiplier) {
  return RoundToInt(CalculateRPDouble(winRP, tierMultiplier, bonusMultiplier));
}

int RPCalculator::CalculateRP(const NetworkReplayBatch& batch, bool includeBonus) {
  if (batch.WorkItems.size() > StreakManager::RacesPerLeague) return 0;
  const float bonus = includeBonus ? BonusMultiplier(batch) : 1;
  int total = 0;
  for (const NetworkReplayWorkItem& race : batch.WorkItems) {
    // Added before the result is looked at, so the race that wasn't won is in the total that the
    // share is taken of: 100 and then 50 with a share of 0.5 give 75.
    total += CalculateRP(race.WinRP, race.TierMultiplier, bonus);
    if (!RaceResultsData::IsWin(race.PlayerReplay.replayData->finishTime,
                                race.OpponentReplay.replayData->finishTime))
      return RoundToInt(BloggerMultiplier(batch) * static_cast<float>(total));
  }
  return total;
}

float RPCalculator::BloggerMultiplier(const NetworkReplayBatch& batch) {
  const bool isHired = !batch.WorkItems.empty() && batch.WorkItems.back().IsBlogger();
  return isHired ? batch.WorkItems.back().BloggerProportion : 0;
}

float RPCalculator::BonusMultiplier(const NetworkReplayBatch& batch) {
  return batch.WorkItems.empty() ? 1 : batch.WorkItems.back().BonusMultiplier;
}
