/*
 * Watches the wait for the start, the launch, and whether nitrous gets used. The loops look at the
 * race state once a frame, and a continue still passes through the loop's co_await, so a skipped
 * frame never blocks the game. Revs and launch are judged once the race has begun and may restart
 * it, while throttle and nitrous get a bubble. PointAtNitrous does the second half of
 * WatchNitrous's work and returns when the driving is over.
 */
#include "cars/physics/car_physics.h"
#include "engine/object/time.h"
#include "handover/race.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race_scene/hints/intelligent_tutorial_manager.h"
#include "race_scene/hints/nitrous_tutorial.h"
#include "race_scene/hints/race_hint.h"
#include "race_scene/hud/gear_lights_hint.h"
#include "race_scene/lessons/ingame_lesson_throttle.h"
#include "race_scene/lessons/watched_race.h"

using WatchedRace::Car;
using WatchedRace::State;

namespace {

bool IsDriving() {
  return WatchedRace::IsBetween(RaceStateEnum::precountdown, RaceStateEnum::race);
}

bool HasUsedNitrous() {
  return Car() && Car()->HasUsedNitrous;
}

bool IsOverRevving(const CarPhysics& car) {
  constexpr float kBelowRedLine = 500;
  // With the red line at 8000, anything above 7500 counts.
  return car.Engine.CurrentRPM > car.Engine.RedLineRPM - kBelowRedLine;
}

// Below the first blue light, within what any car needs.
bool HasTooFewRevs(const CarPhysics& car) {
  constexpr float kLeast = 1500, kMost = 2200;
  const float firstLight =
      GearChangeLogic::OutputState::NormalisedToRevs(car, car.GearChangeState().earlyGearStartNumber);
  // A first light at 3000 is brought down to 2200, one at 1000 up to 1500.
  return car.Engine.CurrentRPM < std::clamp(firstLight, kLeast, kMost);
}

}  // namespace

Routine IntelligentTutorialManager::WatchOverRevving() {
  constexpr float kWorstShare = 0.75f;  // of the countdown
  const RaceHint& hint = RaceHints::RevvingTooMuch;
  float total = 0, tooHigh = 0;
  for (; !IsUsedUp(hint); co_await NextFrame()) {
    if (!AppliesToThisRace(hint)) continue;
    if (State() == RaceStateEnum::countdown && !WatchedRace::IsHUDMoving()) {
      total += Time::Delta();
      if (IsOverRevving(*Car())) tooHigh += Time::Delta();
    }
    // The total is above 0 only after a countdown, and the exchange below empties it, so a start
    // is judged once and nothing is divided by 0.
    if (State() != RaceStateEnum::race || total <= 0) continue;
    // Too high for 2.4 of 3 seconds gives 0.8, which is enough for the hint.
    const float share = std::exchange(tooHigh, 0) / std::exchange(total, 0);
    if (share < kWorstShare || HasCrewMember2BeenDefeated()) continue;
    CountShowing(hint);
    bool wasConfirmed = false;
    co_await ShowPopUp(&hint, &wasConfirmed);
    co_await Seconds(0.05f);
    if (wasConfirmed && IsDriving()) WatchedRace::Restart();
  }
}

Routine IntelligentTutorialManager::WatchThrottle() {
  constexpr float kPatience = 5;  // seconds
  const RaceHint& hint = RaceHints::NotPressingThrottle;
  for (float waited = 0; !IsUsedUp(hint); co_await NextFrame()) {
    if (!AppliesToThisRace(hint)) continue;
    // Any other state sets this back to 0, so the five seconds have to pass within one wait before
    // the countdown.
    waited = State() == RaceStateEnum::precountdown ? waited + Time::Delta() : 0;
    if (waited < kPatience) continue;
    CountShowing(hint);
    IngameLessonThrottle::ShowNotPressingThrottleBubble();
    co_await Until{
        [] { return IngameLessonThrottle::HaveWePassed() || State() != RaceStateEnum::precountdown; }};
    IngameLessonThrottle::OnPassed();
    // Otherwise the bubble would come up again in the next frame if the countdown hasn't begun.
    waited = 0;
  }
}

Routine IntelligentTutorialManager::WatchLaunch() {
  constexpr float kTimeToFeelIt = 1.5f;
  const RaceHint& hint = RaceHints::LowRevsAtStart;
  for (bool wasOnGrid = false;; co_await NextFrame()) {
    // Skips instead of ending the loop, because IsUsedUp for this hint depends on the race as well
    // as on the count.
    if (!AppliesToThisRace(hint) || IsUsedUp(hint)) continue;
    if (State() == RaceStateEnum::countdown) wasOnGrid = true;
    // Clearing wasOnGrid leaves one look per start, as the race begins.
    if (State() != RaceStateEnum::race || !std::exchange(wasOnGrid, false) || !HasTooFewRevs(*Car()))
      continue;
    CountShowing(hint);
    co_await Seconds(kTimeToFeelIt);
    if (State() != RaceStateEnum::race) continue;  // he has left, or begun again by himself
    bool wasConfirmed = false;
    co_await ShowPopUp(&hint, &wasConfirmed);
    if (wasConfirmed) WatchedRace::Restart();
  }
}

Routine IntelligentTutorialManager::WatchNitrous() {
  constexpr int kMostRacesUnused = 3;
  const RaceHint& hint = RaceHints::NotUsingNitrous;
  for (; !IsUsedUp(hint); co_await NextFrame()) {
    if (!AppliesToThisRace(hint) || !IsDriving() || !WatchedRace::CarHasNitrous()) continue;
    // From 0, four races without nitrous make it 4, so the bubble comes in the fifth.
    if (Player().Seen().TutorialNitrousNumConsecutiveRacesNitrousUnusedFor > kMostRacesUnused) {
      Player().Seen().TutorialNitrousNumConsecutiveRacesNitrousUnusedFor = 0;
      CountShowing(hint);
      co_await PointAtNitrous();
    } else {
      bool used = false;  // asked while he drives: a restart refills the bottle
      for (; IsDriving(); co_await NextFrame()) used = HasUsedNitrous();
      int& unused = Player().Seen().TutorialNitrousNumConsecutiveRacesNitrousUnusedFor;
      unused = used ? 0 : unused + 1;
    }
  }
}

Routine IntelligentTutorialManager::PointAtNitrous() {
  co_await Until{
      [] { return !IsDriving() || (WatchedRace::HasHUDArrived() && !Handover::Pause.isGamePaused); }};
  if (!IsDriving()) co_return;
  Ref bubble = NitrousTutorial::BringUpBubbleMessage();
  co_await Until{[] { return !IsDriving() || HasUsedNitrous(); }};
  DismissHint(bubble);
  // Keeps WatchNitrous from taking the rest of this race for a new one.
  co_await Until{[] { return !IsDriving(); }};
}
