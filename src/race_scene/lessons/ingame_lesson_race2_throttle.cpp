/*
 * Explains the start of the second race in small steps kept in CurrentState: wait for the grid,
 * wait for a moment to speak, show the popup unless the revs are right already, let the HUD come
 * to rest, then point at the lights until the race begins. StateUpdate makes these steps except
 * one: OnExplained moves on when the popup is confirmed. Race states are compared by their order
 * in the enum.
 */
#include "race_scene/lessons/ingame_lesson_race2_throttle.h"

#include "core/metrics_log.h"
#include "handover/race.h"
#include "race_scene/hud/gauges/gear_lights_display.h"
#include "race_scene/hud/gear_lights_hint.h"
#include "race_scene/lessons/watched_race.h"
#include "race_scene/race/pause_game.h"
#include "ui/popups/pop_up_dialogue.h"
#include "ui/popups/pop_up_manager.h"

COMPONENT(IngameLessonRace2Throttle)

bool IngameLessonRace2Throttle::StateUpdate() {
  using enum MiniStates;
  const RaceStateEnum race = WatchedRace::State();
  switch (CurrentState) {
    case WaitForGrid:  // a held pedal can skip the intro between two frames
      // A race the player has finished counts as end, so after a retry this waits until the
      // restart has taken hold.
      if (WatchedRace::IsBetween(RaceStateEnum::enter, RaceStateEnum::race)) CurrentState = WaitForPopUp;
      return false;
    case WaitForPopUp:
      if (race >= RaceStateEnum::race) return true;  // other popups have kept it waiting too long
      if (race >= RaceStateEnum::precountdown && WatchedRace::HasHUDArrived() &&
          !Handover::Pause.isGamePaused) {
        // Who has the revs in the green already isn't interrupted.
        if (RaceHUDController::Instance()->hudGearLightsDisplay2->GreenLightIsOn())
          CurrentState = WaitForHUDAnimFin;
        else
          Explain();
      }
      return false;
    case ShowingPopUp:
      // Nothing happens while the popup is up. If it was killed, it is put up again, and the pause
      // and the dimming are set once more.
      Explain();
      return false;
    case WaitForHUDAnimFin:
      // The bubble points at a part of the HUD, so that has to stand still first.
      if (WatchedRace::IsHUDMoving()) return false;
      Log::AnEvent(Events::FocusGoodStart);
      PointAtLights();
      CurrentState = WaitingForEnd;
      return false;
    case WaitingForEnd:
      // Who had to be shown the pedal first needs it now.
      if (race == RaceStateEnum::countdown && !mLightsHint) PointAtLights();
      if (race < RaceStateEnum::race) return false;
      BubbleManager::Instance()->DismissMessages();
      return true;
  }
  return false;
}

void IngameLessonRace2Throttle::Explain() {
  // Pause and dim only when the popup has really come up; otherwise the race would stand still
  // with no button to go on.
  if (!mPopUp.Offer("Lessons/GoodStart", {this, &IngameLessonRace2Throttle::OnExplained})) return;
  if (PopUpDialogue* dialogue = PopUpManager::Instance()->PopUpScreenInstance())
    dialogue->DisableBackground();
  PauseGame::Pause(false);
  Dim(true);
  CurrentState = MiniStates::ShowingPopUp;
}

void IngameLessonRace2Throttle::OnExplained() {
  PauseGame::UnPause();
  Dim(false);
  CurrentState = MiniStates::WaitForHUDAnimFin;
}

void IngameLessonRace2Throttle::PointAtLights() {
  mLightsHint = ShowGearLightsHint("TEXT_TUTORIAL_MESSAGE_RACE_THROTTLE", 0.1f, 0.15f);
}
