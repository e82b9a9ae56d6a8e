/*
 * Hands the scene over from the start-line introduction to the player: Enter swaps the camera
 * sequence, banner, audio and wheels once, and FixedUpdate then steps the cars until a throttle
 * press moves the machine on.
 */
#include "race_scene/states/race_state_pre_countdown.h"

#include "engine/base/log.h"
#include "race_scene/cameras/race_start_names.h"
#include "race_scene/cameras/sequence_manager.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/hud/race_hud_banner.h"
#include "race_scene/hud/race_hud_controller.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/states/race_state_enter.h"

void RaceStatePreCountdown::Enter() {
  const Ref intro = SequenceManager::Instance()->ActiveSequence();
  // After another sequence RaceGo isn't started here; RaceStateRace::Enter looks for it again and
  // plays it if it isn't the active one.
  if (intro && intro->Owner()->Name().starts_with("PreLights"))
    SequenceManager::Instance()->PlaySequence("RaceGo");
  else
    LogWarning("WRONG CAMERA SEQUENCE IN PRECOUNTDOWN - WAT?");
  if (const Ref names = RaceStartNames::IfThere()) names->GridSideView();
  RaceHUDController::Instance()->Banner->Hide();
  RaceHUDController::Instance()->HUDAnimator->IntroduceHUD();
  RaceStateEnter::EndStartLineAudio();
  RaceStateEnter::ShowCrowds(true);
  CompetitorManager::Instance()->SwitchToRaceWheels();
}

void RaceStatePreCountdown::FixedUpdate() {
  CompetitorManager::Instance()->UpdatePreCountDownFixedUpdate();
  if (Controller().Pressed().Throttle > 0) mMachine.SetState(RaceStateEnum::countdown);
}
