/*
 * Runs the cars to the finish and writes the results. FixedUpdate moves the cars, looks for the
 * player's finish, then for the opponent's, and leaves for the end state once both times are
 * settled. mHumanTime and mAiTimeSet carry that progress from step to step; until mAiTimeSet is
 * true, mAiFinishTime may be an estimate that still changes. Decide fixes the player's result in
 * the step he crosses the line. TellOfOpponent writes the opponent's there and again at the end,
 * and reads the player's, so that one must be stored first.
 */
#include "race_scene/states/race_state_race.h"

#include "audio/audio_manager.h"
#include "career/boost_nitrous.h"
#include "core/metrics_log.h"
#include "engine/base/text.h"
#include "engine/object/time.h"
#include "handover/results.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/cameras/sequence_manager.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/hud/race_hud_controller.h"
#include "race_scene/lessons/ingame_tutorial.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/network_competitor.h"
#include "race_scene/race/race_car.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/race/scene_step_time.h"
#include "race_scene/states/race_tyre_smoke.h"
#include "social/achievement_checks.h"
#include "social/screenshot_capture.h"
#include "social/vexa_video_capture.h"
#include "ui/popups/bubble_message.h"

namespace {

using eEvent = RaceEvents::eEvent;

// In a lesson and on a test run nothing is won.
bool IsForResults() {
  return PlayerProfile::Active() && !RaceEventInfo::Instance().IsTestRun && !RaceEventData::IsTutorial();
}

// What is told of both cars.
RaceResultsTracker::Result ResultOf(const RaceCompetitor& competitor, bool won, float time, float speed) {
  const CarPhysics& car = *competitor.CarPhysics;
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  // Here speed is an index, 0 for Nought60Time and 1 for Nought100Time, and hides the finishing
  // speed outside. A milestone passed after the finish doesn't count: with a time of 12.4, one
  // reached at 12.9 becomes kNotYet.
  const auto beforeTheLine = [&](size_t speed) {
    const float reached = car.SpeedMileStoneTimer.TimeToReachMilestone()[speed];
    return reached <= time ? reached : SpeedMileStoneTimer::kNotYet;
  };
  auto result = std::make_shared<RaceResultsData>();
  result->IsWinner = won;
  result->RaceTime = time;
  result->SpeedWhenCrossingFinishLine = speed;
  result->TopRaceSpeedMPH = car.MaxSpeedMPH;
  result->Nought60Time = beforeTheLine(0);
  result->Nought100Time = beforeTheLine(1);
  result->CarTierEnum = competitor.PlayerInfo->CarTier;
  result->PerformancePotential = competitor.PlayerInfo->PPIndex;
  result->UsedNitrous = car.HasUsedNitrous;
  result->EventID = event ? event->EventID : 0;
  return result;
}

// ResultOf must have filled in EventID already, as the nitrous check below reads it.
void AddHowItWasDriven(RaceResultsData& result, const CarPhysics& car) {
  const GearChangeLogic& changes = car.GearChangeLogic;
  result.WheelSpinDistance = car.WheelSpinDistance;
  result.FinishGear = car.GearBox.CurrentGear;
  result.NumberOfChanges = changes.NumGearChanges;
  result.NumberOfEarlyChanges = changes.NumEarlyChanges;
  result.NumberOfGoodChanges = changes.NumGoodChanges;
  result.NumberOfOptimalChanges = changes.NumPerfectChanges;
  result.NumberOfLateChanges = changes.NumLateChanges;
  result.GreatLaunch = changes.DidGreatLaunch;
  result.Launch = changes.Launch;
  result.HadBoostNitrousAvailable =
      BoostNitrous::IsBoostNitrousEvent(result.EventID) && BoostNitrous::HaveBoostNitrous();
}

// "TIER_2,4" for the fourth race of the second crew.
std::string ProgressionOf(const RaceEventData& event) {
  int count = 0;
  // The order counts from 0, so 3 is written as 4. With a negative one, or an event without a
  // parent, the tier is written as UNKNOWN.
  const int order = event.IsProgressionRace(count);
  return Format("{0},{1}", order >= 0 && event.Parent() ? std::string(EnumName(event.Tier)) : "UNKNOWN",
                order + 1);
}

}  // namespace

void RaceStateRace::Enter() {
  const Ref opponent = CompetitorManager::Instance()->OtherCompetitor();
  mHuman = CompetitorManager::Instance()->LocalCompetitor()->CarPhysics;
  mOpponent = opponent ? opponent->CarPhysics : nullptr;
  const Ref sequences = SequenceManager::Instance();
  if (sequences->ActiveSequence() != sequences->GetSequence("RaceGo")) sequences->PlaySequence("RaceGo");
  mRaceDistance = RaceController::RaceDistance();
  // Clears what an earlier run left, so a second entry starts without a finish time or a stopped
  // tension loop.
  mHumanTime.reset();
  mRaceStarted = mAiTimeSet = mStartedTensionLoop = mStoppedTensionLoop = false;
  mFinishTimer = mAiFinishTime = mAiFinishSpeed = 0;
  // Exit takes this handler off again with the same arguments; the two must match.
  Controller().Events.HandleEvent(eEvent::RaceReset, this, &RaceStateRace::StopTension);
}

void RaceStateRace::Exit() {
  Controller().Events.StopHandlingEvent(eEvent::RaceReset, this, &RaceStateRace::StopTension);
  StopTension();
  DismissHint(mShiftTutorialMessage);
}

void RaceStateRace::FixedUpdate() {
  // The flag is true from the first step on, so RaceStart goes out once, before the cars are
  // moved.
  if (!std::exchange(mRaceStarted, true)) Controller().Events.FireEvent(eEvent::RaceStart);
  CompetitorManager::Instance()->UpdateRaceFixedUpdate();
  // Kept in a variable because HumanFinishes sets mHumanTime: the same test would be false further
  // down, where Decide must run in this step.
  const bool finishesNow = !mHumanTime && mHuman->DistanceTravelled > mRaceDistance;
  if (finishesNow) HumanFinishes();
  RaceHUDController::Instance()->SetRaceTime(mHumanTime.value_or(mHuman->SpeedMileStoneTimer.CurrentTime()));
  RaceTyreSmoke::Step();
  UpdateTension();
  if (!mHumanTime) return;
  // Comes before Decide, which compares the times and so needs at least an estimate for the
  // opponent.
  WatchOpponentFinish();
  if (finishesNow) {
    Decide();
    GrabScreenshot();
  }
  // Later steps come back to this point until the opponent's time is final. Without an opponent
  // the race ends in the step in which the player finishes.
  if (!mAiTimeSet) return;
  Controller().Events.FireEvent(eEvent::RaceEnd);
  TellOfOpponent();
  if (IsForResults()) AchievementChecks::CheckForMarginAchievements();
  mMachine.SetState(RaceStateEnum::end);
}

// It swells over the second half, and breaks off at the line.
void RaceStateRace::UpdateTension() {
  const float half = mRaceDistance * 0.5f;
  // The share is 0 at half distance and 1 at the line: over a distance of 400, a car at 300 gives
  // (300 - 200) / 200 = 0.5. The distance curve is then read at 2500 and the volume curve at 0.5.
  const float share = (mHuman->DistanceTravelled - half) / half;
  if (!mStartedTensionLoop) {
    mStartedTensionLoop = share >= 0;
    if (mStartedTensionLoop) AudioManager::PlaySound(AudioEvent::Atmosphere_TensionLoop, 0.0f);
  } else if (mStoppedTensionLoop) {
    return;
  } else if (share > 1) {
    // Only crossing the line plays the release; a reset or Exit stops the loop without it.
    StopTension();
    AudioManager::PlaySound(AudioEvent::Atmosphere_TensionRelease);
  } else {
    const Ref audio = AudioManager::Instance();
    AudioManager::SetParameter(AudioEvent::Atmosphere_TensionLoop, "distance",
                               audio->TensionLoopDistanceCurve.At(share * 5000));
    AudioManager::SetVolume(AudioEvent::Atmosphere_TensionLoop, audio->TensionLoopVolumeCurve.At(share));
  }
}

// The exchange lets the sound be stopped once per race, however often this is called from the
// finish, a reset or Exit. Before the loop has started it does nothing, and leaves the flag alone.
void RaceStateRace::StopTension() {
  if (mStartedTensionLoop && !std::exchange(mStoppedTensionLoop, true))
    AudioManager::StopSound(AudioEvent::Atmosphere_TensionLoop);
}

void RaceStateRace::HumanFinishes() {
  mHumanTime = RaceController::FinishOf(*mHuman).Time;
  RaceHUDController::Instance()->HUDAnimator->DismissHUDNextFrame();
  Controller().PauseOnLowBattery(false);
}

// An opponent who is further behind than a moment isn't waited for.
void RaceStateRace::WatchOpponentFinish() {
  constexpr float kLongestWait = 0.2f;
  if (!mOpponent || RaceEventInfo::Instance().IsTestRun) {
    mAiTimeSet = true;
    return;
  }
  mFinishTimer += Time::FixedDelta();
  if (mOpponent->DistanceTravelled >= mRaceDistance) {
    const RaceController::Finish finish = RaceController::FinishOf(*mOpponent);
    mAiFinishTime = finish.Time;
    mAiFinishSpeed = finish.SpeedMPH;
    mAiTimeSet = true;
  } else {
    const SceneStepTime stepTime;
    // Worked out anew in each step that he is short of the line, and final once the wait exceeds
    // 0.2 seconds. Only the final one is passed to his milestone timer.
    mAiFinishTime = CarPhysicsCalculations::ExtrapolateApproximateFinishTime(
        *mOpponent, RaceController::IsHalfMile(), mAiFinishSpeed);
    mAiTimeSet = mFinishTimer > kLongestWait;
    if (mAiTimeSet) mOpponent->SpeedMileStoneTimer.SetExtrapolatedFinish(mAiFinishTime, mAiFinishSpeed);
  }
  // For a replayed opponent in slow motion the recorded time replaces the measured or estimated
  // one; the speed stays as worked out above.
  if (const NetworkCompetitor* replayed = CompetitorManager::Instance()->ReplayedOpponent();
      replayed && replayed->SlowMoMode())
    mAiFinishTime = replayed->PlaybackReplayData->ReplayData->finishTime;
}

// Of a winner on the line, for him to share.
void RaceStateRace::GrabScreenshot() const {
  if (!ScreenshotCapture::ScreenGrabberLoaded() || VexaVideoCapture::IsRecording()) return;
  if (!RaceResultsTracker::HasWon()) return;
  RaceHUDController::Instance()->HideBottomObjects();
  ScreenshotCapture::GrabScreenshot();
}

// Takes aiTime by reference and may raise it: if 12.3405 wins against 12.3400, both become
// 12.3405. The callers pass mAiFinishTime, so the change stays there.
bool RaceStateRace::IsWinner(float humanTime, float& aiTime) {
  const bool won = RaceResultsData::IsWin(humanTime, aiTime);
  if (won) aiTime = std::max(aiTime, humanTime);  // the results don't show a winner who was slower
  return won;
}

// Who is still on his way when the player crosses the line has lost. What he has won is his at once.
void RaceStateRace::Decide() {
  const bool won = !mOpponent || IsWinner(*mHumanTime, mAiFinishTime);
  const auto you = ResultOf(*CompetitorManager::Instance()->LocalCompetitor(), won, *mHumanTime,
                            RaceController::FinishOf(*mHuman).SpeedMPH);
  AddHowItWasDriven(*you, *mHuman);
  RaceResultsTracker::SetYou(you);
  TellOfOpponent();
  if (PlayerProfile::Active() && !RaceEventInfo::Instance().IsTestRun) UpdateProfile(won);
  if (IsForResults()) Handover::ResultsScreen(ResultsStep::Book);
}

// Once more when he is there, too.
void RaceStateRace::TellOfOpponent() {
  if (!mOpponent) {
    RaceResultsTracker::Them = nullptr;
    return;
  }
  const RaceResultsData& you = *RaceResultsTracker::You();
  const bool won = IsWinner(you.RaceTime, mAiFinishTime);
  const auto them =
      ResultOf(*CompetitorManager::Instance()->OtherCompetitor(), !won, mAiFinishTime, mAiFinishSpeed);
  // Overwrites what ResultOf took from the opponent's own car, so the two records agree on tier
  // and index.
  if (RaceEventInfo::Instance().IsDailyBattleEvent()) {
    them->CarTierEnum = you.CarTierEnum;
    them->PerformancePotential = you.PerformancePotential;
  }
  RaceResultsTracker::Them = them;
}

// Called from Decide in the finishing step, so the distance includes the little that the car is
// past the line, but not how far it rolls on.
void RaceStateRace::UpdateProfile(bool won) const {
  PlayerProfile& player = Player();
  player.TotalDistanceTravelled += mHuman->DistanceTravelled;
  player.GetCurrentCar()->DistanceTravelled += mHuman->DistanceTravelled;
  if (IngameTutorial::IsIn2ndTutorialRace()) ++player.TutorialRacesEntered;
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  if (won && event && event->IsCrewBattle()) player.MetricsProgression = ProgressionOf(*event);
  if (IngameTutorial::IsInTutorial()) Log::AnEvent(Events::CompleteRace);
}
