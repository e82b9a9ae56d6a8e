/*
 * Drives a race by feeding the game key or mouse events, one frame at a time. DriveUntil is the
 * loop behind the driving calls: it asks its condition, lets DriveFrame turn the rev counter
 * driver's wishes into presses, and lets go of everything at the end. Hold remembers which buttons
 * are down and reports only changes. WaitFor and ReachFrontend let the game run without touching
 * anything. Start can be left out when the game's screens have led to a race.
 */
#include "support/played_race.h"

#include "cars/physics/car_physics.h"
#include "engine/input/input.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"
#include "handover/game_systems.h"
#include "handover/race.h"
#include "profile/player_profile.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/hud/race_hud_controller.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_controller.h"
#include "screens/scene_manager_frontend.h"
#include "ui/cameras/gui_camera.h"
#include "ui/input/key_mappings.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/system_screens.h"

using Action = KeyMappings::Action;

// Two minutes at 60 frames a second, which makes 7200. The limit counts frames, so at 30 a second
// it lasts four minutes.
static constexpr int kMostFrames = 120 * 60;
// A press at step 100 allows the next one from step 109 on. Without the pause he would shift again
// before the rev counter shows the new gear.
static constexpr uint64_t kStepsToReact = 8;

void PlayedRace::ReachHome() {
  // The game has got far enough, and whatever screen it is on is kept.
  if (GameSystems::SystemsReady) return;
  ASSERT_TRUE(mGame.ReachHome());
}

const RaceEventData& PlayedRace::FirstLadderRace() {
  ReachHome();
  return RaceEventDatabase::Instance().EventData()->Tier1.LadderEvents.FirstGroup()->RaceEvents.front();
}

const RaceEventData& PlayedRace::LastLadderRace() {
  ReachHome();
  return RaceEventDatabase::Instance()
      .EventData()
      ->Tier5.LadderEvents.RaceEventGroups.back()
      .RaceEvents.back();
}

void PlayedRace::TakeCarLike(const RaceEventData& event, int nitrousLevel) {
  ReachHome();
  LendCarLike(event, nitrousLevel);
}

void PlayedRace::Start(const RaceEventData& event) {
  ReachHome();
  if (!IsBeginner) HearAllHints();
  RaceEventInfo::Instance().PopulateFromRaceEvent(event);
  SceneManagerFrontend::ButtonStart();
}

RaceStateEnum PlayedRace::State() {
  const Ref race = RaceController::IfThere();
  return race ? race->Machine().currentId() : RaceStateEnum::base_dont_use_this;
}

const CarPhysics& PlayedRace::Car() {
  // There has to be a race with its competitors in place, while State can be asked at any time.
  return *CompetitorManager::Instance()->LocalCompetitor()->CarPhysics;
}

const CarPhysics& PlayedRace::OpponentsCar() {
  return *CompetitorManager::Instance()->OtherCompetitor()->CarPhysics;
}

bool PlayedRace::WaitFor(RaceStateEnum state) {
  return mGame.StepUntil([=] { return State() >= state; }, kMostFrames);
}

bool PlayedRace::ReachFrontend() {
  return mGame.StepUntil([] {
    return SceneLoadManager::Instance().CurrentScene() == SceneLoadManager::Scene::Frontend &&
           !RaceController::IfThere();
  });
}

bool PlayedRace::DriveTo(RaceStateEnum state) {
  return DriveUntil([=] { return State() >= state; });
}

bool PlayedRace::DriveLeadingBy(float metres, const std::function<bool()>& until) {
  return DriveUntil([&] {
    // The condition is asked before each frame, so the opponent is put back in place each time.
    // With a lead of 20, a car at 300 and an opponent at 250, he is moved by 30 to 280. A negative
    // lead puts him in front.
    CarPhysics& other = *CompetitorManager::Instance()->OtherCompetitor()->CarPhysics;
    // Until the car is properly under way, the opponent is left to start by himself.
    if (Car().SpeedMS > 10)
      other.DebugAddToPosition(Car().DistanceTravelled - metres - other.DistanceTravelled);
    return until();
  });
}

bool PlayedRace::DriveToResult() {
  // The finish alone is not enough: the screen is still Dummy until the results come up.
  return DriveUntil(
      [] { return State() >= RaceStateEnum::end && PlayedGame::CurrentScreen() != ScreenID::Dummy; });
}

bool PlayedRace::DriveUntil(const std::function<bool()>& condition) {
  // A condition that holds at the start costs no frame. It is asked once more after letting go, so
  // it has to bear being asked again.
  for (int frames = 0; !condition() && frames < kMostFrames; ++frames) DriveFrame();
  LetGo();
  return condition();
}

void PlayedRace::DriveFrame() {
  if (PopUpManager::Instance()->PopUpScreenInstance()) {
    // Buttons are let go before the popup is answered, so that none stays down while he isn't
    // driving.
    LetGo();
    return mGame.CloseNotices();
  }
  if (State() < RaceStateEnum::enter || State() > RaceStateEnum::race) {
    LetGo();
    return RunFrame();
  }
  DriverInputs wanted = WatchRevCounter(Car(), How);
  // Before the countdown the throttle goes down for ten frames and up for ten. The intro is
  // skipped by a press, and a button held throughout would give only one.
  if (State() < RaceStateEnum::countdown) wanted.Throttle = Time::FrameCount() % 20 < 10 ? 1 : 0;
  // A lesson that stops the game for a shift waits for the press itself, so neither the rev
  // counter nor the pause after the last shift is heeded.
  const bool lessonWaitsForShift =
      State() == RaceStateEnum::race && Handover::Pause.isGamePaused && !Handover::Pause.hasPopup;
  const bool wantsGearUp =
      lessonWaitsForShift || (wanted.GearChangeUp && Time::StepCount() > mStepOfGearUp + kStepsToReact);
  // One button at a time, and each let go before its next press.
  const bool gearUp = wantsGearUp && !mGearUp && !mNitrous && !mThrottle;
  // When both are wanted the gear goes first. A press of either lasts one frame, since a button
  // that is down is not wanted in the next.
  const bool nitrous = wanted.Nitrous && !gearUp && !mGearUp && !mNitrous;
  const RaceHUDAnimator& hud = *RaceHUDController::Instance()->HUDAnimator;
  Hold(mThrottle, wanted.Throttle > 0, Action::THROTTLE, hud.GetThrottleButtonPosition());
  Hold(mGearUp, gearUp, Action::GEAR_UP, hud.GetGearUpButtonPosition());
  Hold(mNitrous, nitrous, Action::NITRO, hud.GetNOSButtonPosition());
  if (gearUp) {
    ++GearUpPresses;
    mStepOfGearUp = Time::StepCount();
  }
  RunFrame();
}

void PlayedRace::RunFrame() {
  if (FramesASecond == 60)
    mGame.Step();
  else
    Frame::Run(1 / FramesASecond);
}

void PlayedRace::Hold(bool& isHeld, bool hold, KeyMappings::Action action, Vector3 button) {
  using Kind = InputEvent::Kind;
  // Stores the new state and compares the old one with it. Without a change nothing is reported,
  // so LetGo can be called in every frame.
  if (std::exchange(isHeld, hold) == hold) return;
  if (mControls == Keys)
    return Input::Report({hold ? Kind::KeyDown : Kind::KeyUp, KeyMappings::Instance()->GetMapping(action)});
  // During the intro the buttons are out of sight, and a click anywhere will do.
  const Vector2 place = !hold                             ? Input::MousePosition()
                        : State() == RaceStateEnum::enter ? Vector2(640, 360)
                                                          : GUICamera::Instance()->WorldToScreenSpace(button);
  // The mouse moves first, so that the press lands on the button. A release happens wherever the
  // mouse is.
  Input::Report({Kind::MouseMove, place});
  Input::Report({hold ? Kind::MouseDown : Kind::MouseUp, 0, place});
}

void PlayedRace::LetGo() {
  // The position is left empty because a release doesn't look at it.
  Hold(mThrottle, false, Action::THROTTLE, {});
  Hold(mGearUp, false, Action::GEAR_UP, {});
  Hold(mNitrous, false, Action::NITRO, {});
}
