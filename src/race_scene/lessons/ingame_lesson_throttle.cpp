/*
 * Asks for the throttle before the countdown. When the HUD is in place StateUpdate puts up the
 * bubble, and from then on waits for HaveWePassed; OnPassed takes the bubble away and allows
 * pausing again. The static functions use no state of the lesson, so whoever shows the bubble
 * through them has to call OnPassed as well.
 */
#include "race_scene/lessons/ingame_lesson_throttle.h"

#include "core/metrics_log.h"
#include "handover/race.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/lessons/watched_race.h"
#include "race_scene/race/race_controller.h"
#include "ui/popups/bubble_manager.h"

COMPONENT(IngameLessonThrottle)

bool IngameLessonThrottle::StateUpdate() {
  if (mIsShowingBubble) {
    // Checked from the frame after the bubble on, so one who is on the pedal already also goes
    // through OnPassed, which undoes the block on pausing.
    if (!HaveWePassed()) return false;
    Log::AnEvent(Events::PressGas);
    OnPassed();
    return true;
  }
  if (WatchedRace::State() < RaceStateEnum::precountdown || !WatchedRace::HasHUDArrived()) return false;
  mIsShowingBubble = true;
  WatchedRace::HUD()->SetThrottleHightlight(true);
  ShowNotPressingThrottleBubble();
  Dim(!HaveWePassed());  // no dark flash for one who is on the pedal already
  return false;
}

void IngameLessonThrottle::StateOnExit() {
  ClosePopUp();
  Dim(false);
  if (const Ref hud = WatchedRace::HUD()) hud->SetThrottleHightlight(false);
}

void IngameLessonThrottle::ShowNotPressingThrottleBubble() {
  BubbleManager::Instance()->DismissMessages();  // the lights' bubble would lie over it
  const BubblePlace pedal(WatchedRace::HUD()->ThrottleButton(), {0, 0.44f, -0.2f});
  BubbleManager::Instance()->ShowMessage(WatchedRace::TextWithKeys("TEXT_POPUPS_TUTORIAL_THROTTLE_BODY"),
                                         true, pedal, true, 1);
  Handover::Pause.disablePause = true;
}

bool IngameLessonThrottle::HaveWePassed() {
  const Ref race = RaceController::IfThere();
  // The slightest throttle is enough. The countdown counts as passed even without it, so the
  // bubble doesn't stay into the race.
  return race && (race->Pressed().Throttle > 0 || WatchedRace::State() >= RaceStateEnum::countdown);
}

void IngameLessonThrottle::OnPassed() {
  BubbleManager::Instance()->DismissMessages();
  Handover::Pause.disablePause = false;
}
