/*
 * Runs the time after the finish off one timer: win or lose after 0.1 seconds, then from 2 seconds
 * on the feature pop-ups, the taunt and the way to the results. Flags reset in Enter let each of
 * these start once, though the steps go on. A test run skips the show and finishes at the first
 * mark. FinishRace then branches to the test run's screen, the tutorial's check or the usual
 * results.
 */
#include "race_scene/states/race_state_end.h"

#include "audio/audio_manager.h"
#include "engine/object/time.h"
#include "guidance/objective_manager.h"
#include "handover/results.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/cameras/sequence_manager.h"
#include "race_scene/hud/messages/race_centre_messaging.h"
#include "race_scene/hud/quibs_flag.h"
#include "race_scene/hud/race_hud_controller.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_car_audio.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/states/chatter.h"
#include "race_scene/states/race_tyre_smoke.h"
#include "race_scene/strip/race_crowds_manager.h"
#include "social/social_controller.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

constexpr float kBeforeResultPauseTime = 0.1f, kBeforeLeaving = 2;  // seconds after the finish

}  // namespace

void RaceStateEnd::Enter() {
  mTimer = 0;
  // Means that the results are still to come; FinishRace clears it.
  mShowResults = true;
  mTriggeredWinLose = mShownTaunt = mStartedFeatureCupPopup = false;
  RaceCarAudio::FadeDownAfterRace();
}

void RaceStateEnd::FixedUpdate() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  mTimer += Time::FixedDelta();
  CompetitorManager::Instance()->UpdatePostRaceFixedUpdate();
  if (mTimer < kBeforeResultPauseTime) return;
  // True only in the first step past the pause. The flag is set before the test run returns, so it
  // can't finish again here.
  if (!std::exchange(mTriggeredWinLose, true)) {
    if (race.IsTestRun) return FinishRace();
    ShowWinOrLose();
  }
  if (mTimer < kBeforeLeaving) return;
  // The flag is exchanged last, so it is touched only for a feature car event.
  if (race.CurrentEvent && race.CurrentEvent->IsFeatureCarEvent() &&
      !std::exchange(mStartedFeatureCupPopup, true))
    mFeaturePopUps.AfterRace(RaceResultsTracker::HasWon());
  if (!race.IsTestRun && !std::exchange(mShownTaunt, true))
    Chatter::PostRace({&Controller(), &RaceController::OnTauntDismiss}, race.CurrentEvent,
                      RaceResultsTracker::HasWon());
  // Asked again in each step, so the results wait as long as a tweet is being sent or a pop-up is
  // open. It stands below the calls that may open one, so a pop-up they show in this step already
  // counts.
  if (mShowResults && !SocialController::IsSendingTweet() && !PopUpManager::Instance()->isShowingPopUp())
    FinishRace();
}

void RaceStateEnd::ShowWinOrLose() {
  const Ref flag = QuibsFlag::Instance();
  flag->FadeIn(0.5f, 0);
  flag->WinParticlesEnabled = RaceResultsTracker::HasWon();
  AudioManager::Instance()->StartWinLoseMusic(RaceResultsTracker::HasWon());
  RaceHUDController::Instance()->hudRaceCentreMessage->ShowWinLoseText(RaceResultsTracker::HasWon());
  // Online the sound follows the text by a second.
  if (RaceEventInfo::Instance().IsOnlineEvent())
    AudioManager::Instance()->PlaySoundDelayed(1, AudioEvent::HUD_ResultTextDissolve);
}

void RaceStateEnd::FinishRace() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  RaceController::ResetTime();
  RaceHUDController::Instance()->hudRaceCentreMessage->HideWinLoseText();
  RaceEvents::OnRaceFinish();
  // Keeps FixedUpdate from finishing a second time, as it goes on being called until the state
  // changes.
  mShowResults = false;
  SequenceManager::Instance()->PlaySequence("RaceEnd");
  if (race.IsTestRun) {
    QuibsFlag::Instance()->FadeOut(0.1f, 0.1f);
    VexaScreenManager::Instance()->PushScreen(ScreenID::RaceResults);
  } else if (RaceEventData::IsTutorial()) {
    // A tutorial has no results screen from here: the objective manager gets the outcome instead.
    QuibsFlag::Instance()->FadeOut(0.25f, 0.5f);
    ObjectiveManager::Instance()->RaceResultCheck(RaceResultsTracker::HasWon(), race.IsOnlineEvent());
  } else {
    LaunchRaceResultsScreen();
  }
  if (const Ref crowds = RaceCrowdsManager::IfThere()) crowds->StopFlashes();
}

// Sound and smoke end before the results take over. The other two branches of FinishRace don't
// come through here.
void RaceStateEnd::LaunchRaceResultsScreen() {
  RaceCarAudio::StopAllSounds();
  RaceTyreSmoke::Dispose();
  Handover::ResultsScreen(ResultsStep::Show);
}
