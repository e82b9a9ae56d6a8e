/*
 * Runs one routine for each hint that the config switches on, once the race and the profile are
 * there. WatchGears feeds samples of the car to its watcher while the race is on; when a hint is
 * due, the showing is counted in the profile and ShowPopUp holds the race until the player has
 * answered. Those counts in turn decide, through IsUsedUp, when a routine ends. The start line's
 * watchers build on the same helpers.
 */
#include "race_scene/hints/intelligent_tutorial_manager.h"

#include "career/race_event_query.h"
#include "cars/physics/car_physics.h"
#include "cars/slow_start.h"
#include "core/metrics_log.h"
#include "engine/base/random.h"
#include "engine/object/time.h"
#include "handover/race.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race/game_data_database.h"
#include "race_scene/hints/race_hint.h"
#include "race_scene/lessons/ingame_tutorial.h"
#include "race_scene/lessons/lesson_pop_up.h"
#include "race_scene/lessons/watched_race.h"
#include "race_scene/race/pause_game.h"
#include "ui/input/input_owner.h"
#include "ui/popups/pop_up_manager.h"

COMPONENT(IntelligentTutorialManager)

namespace {

GearSample SampleOf(const CarPhysics& car) {
  const GearChangeLogic::OutputState& lights = car.GearChangeState();
  return {.Gear = car.GearBox.CurrentGear,
          .Lights = lights.CalculateNumberOfActiveLights().first,
          .Revs = lights.normalisedLightsNumber,
          .LateRevs = lights.lateGearStartNumber,
          .WheelSpin = SlowStart::WheelSpin(car),
          .IsTopGear = car.GearBox.IsInTopGear(),
          .Seconds = Time::Delta()};
}

bool IsRacing() {
  return WatchedRace::State() == RaceStateEnum::race;
}

// The commonest mistake is put in two ways.
PopUp PopUpOf(const RaceHint& hint) {
  const bool inOtherWords = &hint == &RaceHints::GearTooEarly && GameRandom().Range(0, 2) == 1;
  return LessonPopUp::Named(inOtherWords ? "Hints/GearTooEarlyInOtherWords" : hint.PopUp);
}

}  // namespace

void IntelligentTutorialManager::OnStart() {
  Handover::RestartFromTutorial = false;
  StartRoutine(StartWatching());
}

Routine IntelligentTutorialManager::StartWatching() {
  using namespace RaceHints;
  // IsUsedUp answers true without a profile, so a loop begun earlier would end at its first test.
  co_await Until{
      [] { return WatchedRace::State() != RaceStateEnum::base_dont_use_this && PlayerProfile::Active(); }};
  const Config& config = GameDataDatabase::Instance().GameData().IntelligentTutorialConfig;
  std::pair<const RaceHint&, Routine> watchers[] = {
      {RevvingTooMuch, WatchOverRevving()},
      {NotPressingThrottle, WatchThrottle()},
      {LowRevsAtStart, WatchLaunch()},
      {GearTwiceTooQuickly, WatchGears(&GearTwiceTooQuickly, &mTwiceTooQuickly)},
      {GearTooEarly, WatchGears(&GearTooEarly, &mTooEarly)},
      {GearTooLate, WatchGears(&GearTooLate, &mTooLate)},
      {GearDown, WatchGears(&GearDown, &mChangeDown)},
      {NotUsingNitrous, WatchNitrous()}};
  // IsOn points to a member of the config, so this reads each hint's own switch.
  for (auto& [hint, watcher] : watchers)
    if (config.*hint.IsOn) StartRoutine(std::move(watcher));
}

// ---- What all hints share

IntelligentTutorialUsage& IntelligentTutorialManager::GetIntelligentTutorialUsage(
    const std::string& profileName) {
  // A name without a record gets one here, so even the question in IsUsedUp can add to the
  // profile.
  std::vector<IntelligentTutorialUsage>& usages = Player().Seen().IntelligentTutorialUsages;
  const auto found = std::ranges::find(usages, profileName, &IntelligentTutorialUsage::Name);
  return found != usages.end() ? *found : usages.emplace_back(IntelligentTutorialUsage{.Name = profileName});
}

bool IntelligentTutorialManager::HasCrewMember2BeenDefeated() {
  const RaceEventDatabaseData* career = RaceEventDatabase::Instance().EventData();
  if (!career) return false;
  const RaceEventData* next = RaceEventQuery::GetCrewBattleEvent(career->Tier1, false);
  // No event left counts as beaten, and so does a crew battle whose order is 2 or more; with order
  // 1 the answer is false.
  return !next || (next->IsCrewBattle() && next->EventOrder > 1);
}

bool IntelligentTutorialManager::IsUsedUp(const RaceHint& hint) {
  if (!PlayerProfile::Active()) return true;
  if (hint.Lessons == RaceHint::InSecondWithoutLimit && IngameTutorial::IsIn2ndTutorialRace()) return false;
  // Showings in lessons go into another counter, so with MostShowings 2 it takes two outside them
  // to use up the hint.
  return GetIntelligentTutorialUsage(hint.Name).TriggerCount >= hint.MostShowings;
}

bool IntelligentTutorialManager::AppliesToThisRace(const RaceHint& hint) {
  return hint.Lessons == RaceHint::InNone ? !IngameTutorial::IsInTutorial()
                                          : !IngameTutorial::IsIn1stTutorialRace();
}

void IntelligentTutorialManager::CountShowing(const RaceHint& hint) {
  IntelligentTutorialUsage& usage = GetIntelligentTutorialUsage(hint.Name);
  ++(IngameTutorial::IsInTutorial() ? usage.TutorialTriggerCount : usage.TriggerCount);
  // The log gets both counters together: one showing in a lesson and two outside it are logged as
  // 3.
  const int count = usage.TriggerCount + usage.TutorialTriggerCount;
  Log::AnEvent(Events::IntelligentTutorial, {{Parameters::IntelligentTutorial, hint.Name},
                                             {Parameters::IntelligentTutorialCount, std::to_string(count)}});
}

// What takes a hint's place, such as the question whether he quits, only puts it off. Until that is answered the race
// stands still, and as soon as he drives on, the hint comes back.
Routine IntelligentTutorialManager::ShowPopUp(const RaceHint* hint, bool* wasConfirmed) {
  const PopUp popUp = PopUpOf(*hint);
  const auto answer = std::make_shared<PopUpExitState>();
  bool isPutOff = false;
  do {
    const bool wasPaused = PauseGame::Pause(false);
    co_await PopUpManager::Instance()->TryShowPopUpRoutine(popUp, PopUpFeatures::Confirm, answer);
    isPutOff = answer->Value == PopUpExit::Killed;
    if (isPutOff) co_await PopUpManager::NoPopUp();
    const bool isPausedAnew = Handover::Pause.hasPopup;  // the question leads to the pause screen
    // Only a pause that began here is lifted; one that was there before, or that the pause screen
    // now needs, stays.
    if (!wasPaused && !isPausedAnew) PauseGame::UnPause();
    if (isPutOff) co_await Until{[] { return WhoHasInput() == InputOwner::Driving || !IsRacing(); }};
  } while (isPutOff && IsRacing());
  // A hint that was put off and then dropped because the race ended counts as not confirmed.
  if (wasConfirmed) *wasConfirmed = answer->Value == PopUpExit::Confirm;
}

// ---- Under way

Routine IntelligentTutorialManager::WatchGears(const RaceHint* hint, GearChangeWatcher* watcher) {
  for (; !IsUsedUp(*hint); co_await NextFrame()) {
    // Looked up anew in each frame, because a record added for another hint can move this one.
    // Nothing uses it after the wait in ShowPopUp.
    IntelligentTutorialUsage& usage = GetIntelligentTutorialUsage(hint->Name);
    if (watcher->HasBeenLearnt(usage)) co_return;
    const CarPhysics* car = WatchedRace::Car();
    if (!car || !IsRacing() || !AppliesToThisRace(*hint)) {
      // The forgotten sample has gear 0, so a restart from fourth into first isn't taken for a
      // change down.
      watcher->Forget();
    } else if (watcher->Watch(SampleOf(*car), usage) && !HasCrewMember2BeenDefeated()) {
      // Watch stands before the crew question in the condition, so the sample is kept up to date
      // even when no hint may show.
      watcher->OnShown(usage);
      CountShowing(*hint);
      co_await ShowPopUp(hint);
    }
  }
}
