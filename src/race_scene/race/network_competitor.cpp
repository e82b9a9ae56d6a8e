/*
 * Plays a recorded run on the opponent's car. LoadReplay supplies the run and its player's
 * details; race events start the playback, change its phase and reset it. While he waits before
 * the countdown, a random throttle revs the engine instead. On the grid and in the race the
 * recorded inputs are fetched and driven step by step, until close-race slow motion replaces them
 * with a glide to the line.
 */
#include "race_scene/race/network_competitor.h"

#include "engine/base/random.h"
#include "engine/object/time.h"
#include "online/network_replay_manager.h"
#include "race_scene/race/race_car.h"
#include "race_scene/race/race_controller.h"

void NetworkCompetitor::LoadReplay(const PlayerReplay& replay) {
  PlaybackReplayData = std::make_unique<NetworkReplay>();
  PlaybackReplayData->ReplayData = replay.replayData;
  PlaybackReplayData->ReplayMode = eReplayMode::PLAY_MODE;
  PlayerInfo = replay.playerInfo;
}

std::shared_ptr<PlayerReplay> NetworkCompetitor::LoadReplayFromLocalStorage() {
  const std::shared_ptr<PlayerReplay> replay = NetworkReplayManager::LoadReplay();
  if (replay) LoadReplay(*replay);
  return replay;
}

// ---- What happens in the race

template <class Visit>
void NetworkCompetitor::ForEachHandler(Visit visit) {
  // One list serves adding and removing, so the two can't drift apart, and a new event needs one
  // line here. Without a race nothing is visited.
  const Ref race = RaceController::IfThere();
  if (!race) return;
  using eEvent = RaceEvents::eEvent;
  visit(race->Events, eEvent::RaceReset, &NetworkCompetitor::RaceReset);
  visit(race->Events, eEvent::RaceCountdownStarted, &NetworkCompetitor::RaceCountdownStarted);
  visit(race->Events, eEvent::RaceStart, &NetworkCompetitor::RaceStarted);
  visit(race->Events, eEvent::RaceEnteredCloseRaceSlowMo, &NetworkCompetitor::EnterCloseRaceMode);
}

void NetworkCompetitor::SetupRaceEvents() {
  ForEachHandler(
      [&](RaceEvents& events, auto event, auto handler) { events.HandleEvent(event, this, handler); });
}

void NetworkCompetitor::RemoveRaceEvents() {
  ForEachHandler(
      [&](RaceEvents& events, auto event, auto handler) { events.StopHandlingEvent(event, this, handler); });
}

void NetworkCompetitor::RaceReset() {
  if (PlaybackReplayData) PlaybackReplayData->Reset();
  StopRevving();
  // Without this the next run would glide from its first race step instead of playing the presses.
  mSlowMoMode = false;
}

void NetworkCompetitor::RaceCountdownStarted() {
  if (PlaybackReplayData) PlaybackReplayData->Start();
  StopRevving();
}

void NetworkCompetitor::RaceStarted() {
  if (PlaybackReplayData) PlaybackReplayData->SetPhase(eReplayPhase::RACE_PHASE);
}

// ---- Steps

void NetworkCompetitor::StopRevving() {
  mUpdateThrottleStateTimer = 0;
  mPreCountdownThrottleOn = false;
}

// Only for show: the engine itself stays as it was when the run was recorded.
void NetworkCompetitor::UpdatePreCountDownRevving() {
  if (mUpdateThrottleStateTimer > 0) {
    mUpdateThrottleStateTimer -= Time::FixedDelta();
  } else {
    // The timer starts at 0 with the throttle off, so the first step presses it for 0.4 to 0.9
    // seconds. Then it is let go for 0.1 to 0.5, and so on.
    mPreCountdownThrottleOn = !mPreCountdownThrottleOn;
    mUpdateThrottleStateTimer =
        mPreCountdownThrottleOn ? GameRandom().Range(0.4f, 0.9f) : GameRandom().Range(0.1f, 0.5f);
  }
  CarPhysics->DriverInputs = {.Throttle = mPreCountdownThrottleOn ? 1.0f : 0.0f};
  CarPhysics->RunPreCountdownCarPhysics();
}

void NetworkCompetitor::UpdateGridFixedUpdate() {
  if (!PlaybackReplayData) return;
  DriverInputs inputs;
  // Fetch, drive, then advance: the recorder also adds a step's inputs before it advances. Another
  // order would give the car its presses a step off.
  PlaybackReplayData->FillCarInputsGrid(inputs);
  RaceCar->Drive(inputs);
  PlaybackReplayData->FixedUpdate();
}

void NetworkCompetitor::UpdateRaceFixedUpdate() {
  if (!PlaybackReplayData) return;
  if (mSlowMoMode) return GlideToLine();
  DriverInputs inputs;
  PlaybackReplayData->FillCarInputsRace(inputs);
  inputs.Throttle = 1;
  RaceCar->Drive(inputs);
  PlaybackReplayData->FixedUpdate();
}

// Past the line or past his time, he keeps the speed that he has.
void NetworkCompetitor::GlideToLine() {
  const float metres = RaceController::RaceDistance() - CarPhysics->DistanceTravelled;
  const float seconds =
      PlaybackReplayData->ReplayData->finishTime - CarPhysics->SpeedMileStoneTimer.CurrentTime();
  // With 50 metres and 2 seconds left he moves at 25 metres a second, worked out anew each step.
  // The test on seconds keeps the division from a zero, tiny or negative time.
  RaceCar->Glide(metres > 0 && seconds >= Time::FixedDelta() ? metres / seconds : CarPhysics->SpeedMS);
}
