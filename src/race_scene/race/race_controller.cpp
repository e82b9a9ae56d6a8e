/*
 * Carries a race from scene start to scene change. Each fixed step polls the input, lets the state
 * machine's present state act on it, and then forgets the presses; frames poll as well, so a press
 * made between two steps waits for the next one. The same class settles what leaving costs:
 * closing the game in mid-race, a restart, the way back to the frontend and the move to another
 * race all pass through here.
 */
#include "race_scene/race/race_controller.h"

#include "career/boost_nitrous.h"
#include "cars/physics/car_physics.h"
#include "core/metrics_log.h"
#include "core/timing_manager.h"
#include "engine/app/app.h"
#include "engine/object/time.h"
#include "handover/game_systems.h"
#include "handover/guidance.h"
#include "handover/online.h"
#include "handover/race.h"
#include "metrics/metrics_calculate.h"
#include "platform/ios_events.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "race/race_event_top_level_category.h"
#include "race_scene/hud/input_manager.h"
#include "race_scene/hud/race_hud_manager.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/pause_game.h"
#include "social/vexa_video_capture.h"
#include "ui/input/input_owner.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

COMPONENT(RaceController)

bool RaceController::IsHalfMile() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  // A test run is over the quarter mile even when the current event is a half-mile one, and so is
  // a race without an event.
  return !race.IsTestRun && race.CurrentEvent && race.CurrentEvent->IsHalfMile;
}

float RaceController::RaceDistance() {
  return IsHalfMile() ? PhysicsConstants::HALF_MILE_DISTANCE : PhysicsConstants::QUARTER_MILE_DISTANCE;
}

RaceController::Finish RaceController::FinishOf(const CarPhysics& car) {
  // The timer keeps both milestones, so the time and the speed have to be taken from the same one,
  // that of this race's distance.
  const SpeedMileStoneTimer& timer = car.SpeedMileStoneTimer;
  if (IsHalfMile()) return {timer.HalfMileTime(), timer.SpeedAtHalf()};
  return {timer.QuarterMileTime(), timer.SpeedAtQuarter()};
}

void RaceController::ResetTime() {
  // Slow motion shortens the fixed step as well as the scale, so both go back to their start-up
  // values together.
  Time::SetScale(GameSystems::StartUpTimeScale);
  Time::SetFixedDelta(GameSystems::StartUpFixedDelta);
}

void RaceController::CleanDown() {
  if (sInstance) sInstance->mMachine.CleanDown();
}

void RaceController::OnCreate() {
  // The scene was opened by itself, without the game around it.
  if (!SceneLoadManager::IfThere() || !VexaScreenManager::IfThere()) SetEnabled(false);
}

void RaceController::OnStart() {
  // Initialise enters the set-up state before it returns, so that state's Enter has run before
  // anything below, and before the race counts as running.
  mMachine.Initialise(*this);
  App::Closing.Add(this, &RaceController::OnClosing);
  Window::CloseButton.Add(this, &RaceController::OnCloseButton);
  sRaceIsRunning = true;
  for (const auto& competitor : CompetitorManager::Instance()->CompetitorList())
    competitor->SetupRaceEvents();
  CommonUI::Instance()->HideAll();
}

void RaceController::OnDestroy() {
  if (const Ref local = CompetitorManager::Instance()->LocalCompetitor()) local->RemoveRaceEvents();
}

void RaceController::OnFixedStep() {
  PollInputs();
  mMachine.FixedUpdate();
  // A frame may hold several steps but is polled once. Dropping the presses here keeps the second
  // step from acting on them again.
  if (Inputs) Inputs->InputState().ForgetPresses();
  mResetInputs = true;
}

void RaceController::OnFrame() {
  PollInputs();
  // Every state up to and including the race itself counts as driving; from the end state on, or
  // in a pause, the input belongs to the screens.
  const bool isDriving = mMachine.StateBefore(RaceStateEnum::end) && !Handover::Pause.isGamePaused;
  TakeInput(this, isDriving ? InputOwner::Driving : InputOwner::Screen);
}

void RaceController::PollInputs() {
  // The frame is marked as polled only when there are Inputs, so if the HUD turns up in mid-frame
  // it can still be read in that same frame.
  if (!Inputs || std::exchange(mPolledFrame, Time::FrameCount()) == Time::FrameCount()) return;
  // Reset waits until a step has read the input. If a step ran in frame 9 and the next runs in
  // frame 12, only frame 10 resets; what it gathered is not reset in 11 or 12, and the step in 12
  // can read it.
  if (std::exchange(mResetInputs, false)) Inputs->Reset();
  Inputs->PollInputs();
}

DriverInputs RaceController::Pressed() const {
  if (!Inputs) return {};
  const InputState& pressed = Inputs->InputState();
  // The throttle is a key, not a pedal, so it is either fully down or fully up.
  return {.Throttle = pressed.Throttle ? 1.0f : 0.0f,
          .GearChangeUp = pressed.GearChangeUp,
          .GearChangeDown = pressed.GearChangeDown,
          .Nitrous = pressed.Nitrous};
}

bool RaceController::AnyPress() const {
  return Inputs && Inputs->InputState().CatchAll;
}

bool RaceController::HasHumanTimeBeenSet() const {
  // Only the race state knows the moment of crossing. Outside it the order of states answers:
  // false during the countdown, true at the end.
  if (!mMachine.StateIs(RaceStateEnum::race)) return mMachine.StateAfter(RaceStateEnum::race);
  return mMachine.GetState(RaceStateEnum::race).HasHumanTimeBeenSet();
}

void RaceController::PauseOnLowBattery(bool pauses) {
  // Removing first keeps it to a single subscription however often this is called with true.
  iOSEvents::ApplicationDidReceiveLowBatteryWarningEvent.Remove(this, &RaceController::OnLowBattery);
  if (pauses) iOSEvents::ApplicationDidReceiveLowBatteryWarningEvent.Add(this, &RaceController::OnLowBattery);
}

void RaceController::OnLowBattery() {
  PauseGame::Pause();
}

// Who ends the game once the lights are green gives up. A game that can't go on is none of his doing.
bool RaceController::GivesUpByClosing() const {
  return mMachine.StateIs(RaceStateEnum::race) && !HasHumanTimeBeenSet() && App::Failure().empty();
}

// A boss's car is raced for once only, so nothing but his own yes gives that race up: he may have logged out, or closed
// the terminal.
void RaceController::OnClosing() {
  if (GivesUpByClosing() && !RaceEventInfo::Instance().IsHighStakesEvent()) GiveUp();
}

void RaceController::OnCloseButton(bool& closes) {
  // Leaving closes untouched lets the window go. An ordinary race then gets its loss from
  // OnClosing, without a question.
  if (!GivesUpByClosing() || !RaceEventInfo::Instance().IsHighStakesEvent()) return;
  // With the window kept open, the way out is the popup's confirmation, which calls GiveUpAndQuit.
  closes = false;
  // A hint may have stopped the race, and gives way to the question.
  if (!Handover::Pause.hasPopup) PauseGame::UnPause();
  PauseGame::Pause();
  PopUp popUp = PopUp::Named("Race/LeaveStake");
  popUp.ConfirmAction = {this, &RaceController::GiveUpAndQuit};
  popUp.SpendsGold = true;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void RaceController::GiveUpAndQuit() {
  // Asked again, because the conditions are read at the moment of the answer, not of the question.
  // OnClosing passes over high-stakes races, so the loss is booked only here.
  if (GivesUpByClosing()) GiveUp();
  App::Quit();
}

void RaceController::GiveUp() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  // Daily battles and online races don't use up a tuned race. Otherwise 3 remaining become 2, and
  // the check for more than 0 keeps the count from going negative.
  if (Player().MechanicTuningRacesRemaining > 0 && !race.IsDailyBattleEvent() && !race.IsOnlineEvent())
    --Player().MechanicTuningRacesRemaining;
  if (race.IsHighStakesEvent()) BoostNitrous::DoRaceReward(false);
  if (race.IsOnlineEvent()) Player().Online().KickedOutOfLeague = 0;  // he has had his race there
}

void RaceController::ResetRace() {
  VexaVideoCapture::StopRecording({});
  VexaScreenManager::Instance()->PopToScreen(ScreenID::Dummy);
  CommonUI::Instance()->HideAll();
  RaceHUDManager::Instance()->ResetHUD();
  // Set before the event is fired, so that whoever handles RaceReset already finds the race marked
  // as a restart.
  RaceIsRestart = true;
  Events.FireEvent(RaceEvents::eEvent::RaceReset);
  CompetitorManager::Instance()->ResetCarVisuals();
  // Read and cleared in one go, so that a later restart isn't taken for one that a lesson asked
  // for.
  const bool isForLesson = std::exchange(Handover::RestartFromTutorial, false);
  // In multiplayer mode the state stays as it is, unless a lesson wants the restart. SetState does
  // nothing if the race is in the enter state already.
  if (isForLesson || !Handover::GarageInMultiplayerMode) mMachine.SetState(RaceStateEnum::enter);
  PauseGame::UnPause();
}

void RaceController::BackToFrontend() {
  // Further calls end here, so the scene is requested and the HUD destroyed just once.
  if (std::exchange(mReturningToFrontend, true)) return;
  mMachine.SetState(RaceStateEnum::exit);
  SceneLoadManager::Instance().RequestScene(SceneLoadManager::Scene::Frontend);
  RaceHUDManager::Instance()->DestroyHUD();
  MetricsCalculate::SetTimeToNow();
  TimingManager::Start("Race to Frontend");
}

void RaceController::GoToRace(const RaceEventData& event) {
  // The scene is requested by the first call only; a later call merely puts its event in place of
  // the one before. Just the address is kept, so the event must outlive its use through NextRace.
  if (std::exchange(mNextRace, &event)) return;
  mMachine.SetState(RaceStateEnum::exit);
  SceneLoadManager::Instance().RequestScene(SceneLoadManager::Scene::Race);
}

void RaceController::OnTauntDismiss() {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  // These conditions decide only whether the event is logged; the pause ends in either case.
  if (event && event->IsCrewRace() && event->Parent() && event->Tier == eCarTier::TIER_1 &&
      Ask::CurrentObjective() == ObjectiveEnum::FirstCrewRace)
    Log::AnEvent(::Events::PapaGrief);
  PauseGame::UnPause();
}
