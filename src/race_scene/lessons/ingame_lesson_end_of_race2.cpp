/*
 * Judges the second race. A win finishes the lesson and leaves Step::Won standing for Done to
 * report. A loss dims the race and offers a retry until it is confirmed, which restarts the race
 * and sends the tutorial back to the throttle lesson.
 */
#include "race_scene/lessons/ingame_lesson_end_of_race2.h"

#include "core/metrics_log.h"
#include "race/race_results_tracker.h"
#include "race_scene/lessons/ingame_lesson_race2_throttle.h"
#include "race_scene/lessons/watched_race.h"
#include "race_scene/race/race_events.h"

COMPONENT(IngameLessonEndOfRace2)

void IngameLessonEndOfRace2::StateOnEnter() {
  // The lesson can be entered again after a retry. BackToRaceStart left over from the last try
  // would finish it in its first update.
  mStep = Step::Racing;
  RaceEvents::OnRaceFinish.Add(this, &IngameLessonEndOfRace2::OnRaceFinish);
}

void IngameLessonEndOfRace2::OnRaceFinish() {
  mStep = RaceResultsTracker::You()->IsWinner ? Step::Won : Step::Lost;
  if (mStep == Step::Won) return;
  OfferRetry();
  Dim(true);
}

void IngameLessonEndOfRace2::OfferRetry() {
  mPopUp.Offer("Lessons/Retry", {this, &IngameLessonEndOfRace2::Retry});
}

void IngameLessonEndOfRace2::Retry() {
  Dim(false);
  Log::AnEvent(Events::YouCanDoBetter);
  WatchedRace::Restart();
  mStep = Step::BackToRaceStart;
}

bool IngameLessonEndOfRace2::StateUpdate() {
  if (mStep == Step::Lost) OfferRetry();
  return mStep == Step::Won || mStep == Step::BackToRaceStart;
}

// Null after a win, so the tutorial simply steps on by one.
const std::type_info* IngameLessonEndOfRace2::ForcedNextLesson() const {
  return mStep == Step::BackToRaceStart ? &typeid(IngameLessonRace2Throttle) : nullptr;
}

void IngameLessonEndOfRace2::StateOnExit() {
  RaceEvents::OnRaceFinish.Remove(this, &IngameLessonEndOfRace2::OnRaceFinish);
  Dim(false);
}
