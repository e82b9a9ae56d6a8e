#include "social/kettleby_game_center_controller.h"

#include "data/events/race_event_data.h"
#include "profile/player_profile.h"

// STAND-IN: there are no leaderboards, so the records of his cars of that tier answer.
float KettlebyGameCenterController::GetBestScoreForEvent(const RaceEventData* event) {
  constexpr float kWithoutRecord = 360;
  if (!event || event->IsDailyBattle() || RaceEventData::IsTutorial()) return 0;
  const eCarTier tier = Player().GetCurrentCar()->GetBaseCarTier();
  float best = kWithoutRecord;
  for (const CarGaragePtr& car : Player().CarsOwned) {
    const float time = event->IsHalfMile ? car->BestHalfMileTime : car->BestQuarterMileTime;
    if (time > 0 && car->GetBaseCarTier() == tier) best = std::min(best, time);
  }
  return best;
}
