/*
 * Starts the traffic lights and goes on to the race once they signal the start. The HUD's event
 * only raises a flag, and the next FixedUpdate acts on it, so the state changes inside a fixed
 * step and not in the middle of the HUD's work. Exit takes back the subscription made in Enter.
 */
#include "race_scene/states/race_state_countdown.h"

#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "race_scene/cameras/race_start_names.h"
#include "race_scene/hints/nitrous_tutorial.h"
#include "race_scene/hud/gear_lights_hint.h"
#include "race_scene/hud/messages/race_centre_messaging.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/hud/race_hud_banner.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"

void RaceStateCountdown::Enter() {
  Controller().Events.FireEvent(RaceEvents::eEvent::RaceCountdownStarted);
  const Ref hud = RaceHUDController::Instance();
  hud->hudRaceCentreMessage->FireStartRaceFromTrafficLightsEvent.Add(
      this, &RaceStateCountdown::RaceStartFromTrafficLightsEventHandler);
  hud->hudRaceCentreMessage->StartCountdown();
  if (const Ref names = RaceStartNames::IfThere()) names->FadeOff();
  hud->Banner->Hide();
  // A signal left over from an earlier countdown would otherwise start the race in the first step.
  mShownInstruction = mStartRaceFromTrafficLightSignal = false;
}

void RaceStateCountdown::FixedUpdate() {
  CompetitorManager::Instance()->UpdateGridFixedUpdate();
  if (!mShownInstruction && !RaceHUDController::Instance()->HUDAnimator->IsAnimating()) ShowThrottleHint();
  // Reads and clears the signal at once, so one signal changes the state once.
  if (std::exchange(mStartRaceFromTrafficLightSignal, false)) mMachine.SetState(RaceStateEnum::race);
}

// In a player's first races, unless a lesson does the talking.
void RaceStateCountdown::ShowThrottleHint() {
  constexpr int kLastRaceWithHint = 3;
  // Set whether or not the hint is due, so the conditions are tested once per countdown. A player
  // with 3 races entered still gets the hint, one with 4 doesn't.
  mShownInstruction = true;
  const PlayerProfile* player = PlayerProfile::Active();
  if (player && player->RacesEntered <= kLastRaceWithHint && RaceEventInfo::Instance().CurrentEvent &&
      !RaceEventData::IsTutorial() && !NitrousTutorial::Instance()->IsActive())
    mThrottleMessage = ShowGearLightsHint("TEXT_TUTORIAL_MESSAGE_RACE_THROTTLE", 0.1f, 0.15f);
}

void RaceStateCountdown::Exit() {
  // The HUD may be gone by now, and its event with it.
  if (const Ref hud = RaceHUDController::IfThere())
    hud->hudRaceCentreMessage->FireStartRaceFromTrafficLightsEvent.Remove(
        this, &RaceStateCountdown::RaceStartFromTrafficLightsEventHandler);
  DismissHint(mThrottleMessage);
}
