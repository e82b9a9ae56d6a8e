/*
 * Leads a player through his first use of nitrous as a chain of states, which OnFrame moves on by
 * at most one a frame. ShouldActivate or MakeActive sets it going; Start waits until the race is
 * entered, Waiting for the introduction and the HUD, Ready for the throttle, ThrottlePressed for
 * nitrous or the end of the race. Finish records it in the profile, whereas Abandon leaves that
 * undone, so that it can run again in a later race.
 */
#include "race_scene/hints/nitrous_tutorial.h"

#include "cars/physics/car_physics.h"
#include "core/metrics_log.h"
#include "handover/race.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race/race_event_info.h"
#include "race_scene/hud/gear_lights_hint.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/lessons/watched_race.h"
#include "race_scene/race/pause_game.h"
#include "race_scene/race/race_controller.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"

COMPONENT(NitrousTutorial)

Ref<BubbleMessage> NitrousTutorial::BringUpBubbleMessage() {
  return BubbleManager::Instance()->ShowMessage(WatchedRace::TextWithKeys("TEXT_TRIGGER_NITROUS_DURING_RACE"),
                                                true, {WatchedRace::HUD()->NOSButton(), {0, 0.3f, 0}}, true,
                                                0);
}

// It may still be waiting for a race that was left before it began, with another car.
void NitrousTutorial::ShouldActivate() {
  const PlayerProfile* player = PlayerProfile::Active();
  Reset();
  mIsRunning = player && !player->Seen().HasSeenNitrousTutorial && WatchedRace::CarHasNitrous();
  RaceController::Instance()->Events.HandleEvent(RaceEvents::eEvent::RaceReset, this,
                                                 &NitrousTutorial::OnRestart);
}

// Skips what ShouldActivate checks: the profile, whether the lesson has been seen, and the car's
// nitrous.
void NitrousTutorial::MakeActive() {
  Reset();
  mIsRunning = true;
}

void NitrousTutorial::Reset() {
  mState = eState::Start;
  DismissHint(mMessage);
}

// The bubble has gone with the HUD, and comes back with it.
void NitrousTutorial::OnRestart() {
  // mIntroduction stays as it is, so after a restart the bubble returns but an introduction that
  // is over doesn't.
  if (mState != eState::Start) mState = eState::Waiting;
}

void NitrousTutorial::OnFrame() {
  if (!mIsRunning) return;
  const bool isInRace = SceneLoadManager::IsIn(SceneLoadManager::Scene::Race);
  if (!isInRace) {
    if (mState != eState::Start) Abandon();
    return;
  }
  const CarPhysics* car = WatchedRace::Car();
  switch (mState) {
    case eState::Start:
      if (WatchedRace::State() < RaceStateEnum::enter) return;
      // An abandoned race may have left this at Showing or Over.
      mIntroduction = Introduction::Due;
      mState = eState::Waiting;
      return;
    case eState::Waiting:
      Introduce();
      if (!WatchedRace::HasHUDArrived() || Handover::Pause.isGamePaused) return;
      mMessage = BringUpBubbleMessage();
      mState = eState::Ready;
      return;
    case eState::Ready:
      // Nitrous isn't looked at before the throttle has been pressed.
      if (car->Engine.Throttle > 0) mState = eState::ThrottlePressed;
      return;
    case eState::ThrottlePressed:
      if (!car->HasUsedNitrous && WatchedRace::State() != RaceStateEnum::end) return;
      DismissHint(mMessage);
      mState = eState::NitrousPressed;
      return;
    case eState::NitrousPressed:
      return Finish();
  }
}

void NitrousTutorial::Introduce() {
  const bool isDue =
      mIntroduction == Introduction::Due && WatchedRace::IsHUDMoving() && !Handover::Pause.isGamePaused;
  // Once it is Showing, the pop-up is offered again in each frame of Waiting until OnIntroduced
  // ends it, even when isDue is false.
  if (!isDue && mIntroduction != Introduction::Showing) return;
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  const char* name = event && event->IsDailyBattle() ? "Lessons/NitrousOnLoan" : "Lessons/Nitrous";
  if (!mPopUp.Offer(name, {this, &NitrousTutorial::OnIntroduced})) return;
  mIntroduction = Introduction::Showing;
  PauseGame::Pause(false);
}

void NitrousTutorial::OnIntroduced() {
  mIntroduction = Introduction::Over;
  Log::AnEvent(Events::ThisIsNitrous);
  PauseGame::UnPause();
}

void NitrousTutorial::Finish() {
  Player().Seen().HasSeenNitrousTutorial = true;
  mIsRunning = false;
}

void NitrousTutorial::Abandon() {
  Reset();
  mIsRunning = false;
  const Ref popUps = PopUpManager::Instance();
  // Another pop-up may be up by now, and that one has to stay.
  if (popUps->CurrentPopUpMatchesID(PopUpID::NitrousTutorial)) popUps->KillPopUp();
}
