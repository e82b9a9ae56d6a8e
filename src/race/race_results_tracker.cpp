/*
 * Keeps the player's latest result, the one before and the best so far. SetYou drops them when
 * car, distance or daily battle changes, or when it is given null. Best is improved value by
 * value, so it may mix several races.
 */
#include "race/race_results_tracker.h"

#include <algorithm>

#include "race/race_event_info.h"

void RaceResultsTracker::NullTrackingData() {
  LastBest = Best = Last = sYou = nullptr;
}

void RaceResultsTracker::NullResultTrackingDataIfNeeded() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  if (!race.CurrentEvent) return;
  const std::shared_ptr<CarUpgradeSetup>& driven = race.LocalPlayerCarUpgradeSetup;
  const std::string car = driven ? driven->CarDBKey : "";
  if (car == sCarUsedToSetBest && race.CurrentEvent->IsHalfMile == sWasBestHalfMile &&
      race.IsDailyBattleEvent() == sWasDailyRace)
    return;
  NullTrackingData();
  sCarUsedToSetBest = car;
  sWasBestHalfMile = race.CurrentEvent->IsHalfMile;
  sWasDailyRace = race.IsDailyBattleEvent();
}

void RaceResultsTracker::SetYou(Result result) {
  if (!result) return NullTrackingData();
  NullResultTrackingDataIfNeeded();
  Last = sYou;
  // Copied before Best changes below, so LastBest keeps the old values.
  if (Best) LastBest = std::make_shared<RaceResultsData>(*Best);
  if (!Best) Best = std::make_shared<RaceResultsData>(*result);
  // What the car never reached, or the player gave up, has no time.
  const auto lower = [](float& best, float value) {
    // A value of -1 never replaces a best, while a best of -1 gives way to the first positive
    // time.
    if (value > 0 && (value < best || !(best > 0))) best = value;
  };
  lower(Best->Nought60Time, result->Nought60Time);
  lower(Best->Nought100Time, result->Nought100Time);
  lower(Best->RaceTime, result->RaceTime);
  Best->SpeedWhenCrossingFinishLine =
      std::max(Best->SpeedWhenCrossingFinishLine, result->SpeedWhenCrossingFinishLine);
  sYou = std::move(result);
}
