/*
 * Drives the player's car from the controls and records the run. There is one fixed update for
 * each part of the race: on the grid nitrous is held back, in the race throttle and first gear are
 * supplied, and after the finish the controls are no longer read. The recorder starts with the
 * countdown, changes its phase at the start of the race and is replaced on a reset. Inputs are
 * altered before they are driven and recorded, so the replay holds what the car got and not what
 * was pressed.
 */
#include "race_scene/local_competitor.h"

#include "audio/audio_manager.h"
#include "engine/input/input.h"
#include "race/network_replay.h"
#include "race_scene/race_car.h"
#include "race_scene/race_controller.h"

using eEvent = RaceEvents::eEvent;

LocalCompetitor::LocalCompetitor(bool uploadOnceComplete)
    : RaceCompetitor(eRaceCompetitorType::LOCAL_COMPETITOR),
      mUploadOnceComplete(uploadOnceComplete),
      mOriginalUploadOnceComplete(uploadOnceComplete) {
  RecordableReplayData = std::make_unique<NetworkReplay>();
  PlayerInfo->PopulateFromLocalProfile();
}

void LocalCompetitor::SetUpObjectReferences(::SceneObject& car) {
  RaceCompetitor::SetUpObjectReferences(car);
  // The base class goes first, as CarPhysics is needed here. The handler captures nothing, so it
  // doesn't depend on this competitor's lifetime.
  CarPhysics->GearChangeLogic.FireGearChangeUpEvent.Add(+[](GearChangeRating rating) {
    if (const char* sound = GearChangeLogic::ShiftSound(rating)) AudioManager::Instance()->PlaySound(sound);
  });
}

// Each handler needs its match in RemoveRaceEvents, with the same object and method, or the race
// could call a competitor that is gone.
void LocalCompetitor::SetupRaceEvents() {
  RaceEvents& events = RaceController::Instance()->Events;
  events.HandleEvent(eEvent::RaceReset, this, &LocalCompetitor::RaceReset);
  events.HandleEvent(eEvent::RaceCountdownStarted, this, &LocalCompetitor::RaceCountdownStarted);
  events.HandleEvent(eEvent::RaceStart, this, &LocalCompetitor::RaceStarted);
}

void LocalCompetitor::RemoveRaceEvents() {
  const Ref race = RaceController::Instance();
  // The race may go before its competitors, and its events go with it.
  if (!race) return;
  RaceEvents& events = race->Events;
  events.StopHandlingEvent(eEvent::RaceReset, this, &LocalCompetitor::RaceReset);
  events.StopHandlingEvent(eEvent::RaceCountdownStarted, this, &LocalCompetitor::RaceCountdownStarted);
  events.StopHandlingEvent(eEvent::RaceStart, this, &LocalCompetitor::RaceStarted);
}

void LocalCompetitor::RaceCountdownStarted() {
  RecordableReplayData->Start();
}

void LocalCompetitor::RaceStarted() {
  RecordableReplayData->SetPhase(eReplayPhase::RACE_PHASE);
  RecordableReplayData->Start();
}

void LocalCompetitor::RaceReset() {
  mHasDumpedReplay = false;
  ReplayReset();
  ResetUploadFlag();
}

// A new recorder: whoever was given the last run keeps it as it was.
void LocalCompetitor::ReplayReset() {
  RecordableReplayData = std::make_unique<NetworkReplay>();
}

void LocalCompetitor::UpdateGridFixedUpdate() {
  DriverInputs inputs = RaceController::Instance()->Pressed();
  inputs.Nitrous = false;
  RaceCar->Drive(inputs);
  RecordableReplayData->AddGridFrameData(inputs);
  RecordableReplayData->FixedUpdate();
}

// The car launches by itself, and in gear the throttle is down.
void LocalCompetitor::UpdateRaceFixedUpdate() {
  DriverInputs inputs = RaceController::Instance()->Pressed();
  // In gear 0 a change up is asked for and the throttle stays as pressed. In gear 2 with the pedal
  // at 0.3 the throttle becomes 1, while the player's own gear changes and nitrous pass unchanged.
  if (CarPhysics->GearBox.CurrentGear > 0)
    inputs.Throttle = 1;
  else
    inputs.GearChangeUp = true;
  RaceCar->Drive(inputs);
  RecordableReplayData->AddRaceFrameData(inputs);
  RecordableReplayData->FixedUpdate();
}

void LocalCompetitor::UpdatePostRaceFixedUpdate() {
  // The car goes on with the inputs its physics hold, and no more frames are recorded.
  RaceCar->Drive(CarPhysics->DriverInputs);
  // Reading the flag clears it, so the finish is recorded in the first step after the race. In
  // later steps, or at once if the flag was never set, holding S is looked at instead.
  if (std::exchange(mUploadOnceComplete, false))
    BankReplays();
  else if (Input::IsHeld(Key::S))
    DumpReplayRecord();
}

void LocalCompetitor::RecordReplayFinishTime() {
  const RaceController::Finish finish = RaceController::FinishOf(*CarPhysics);
  RecordableReplayData->ReplayData->finishTime = finish.Time;
  // Stored in metres per second: 100 mph becomes about 44.7.
  RecordableReplayData->ReplayData->finishSpeed = finish.SpeedMPH * PhysicsConstants::MPH_TO_METRES_SEC;
}

// STAND-IN: there is no bank of replays, no streak, and no matchmaking that would hear of the result.
void LocalCompetitor::BankReplays() {
  RecordReplayFinishTime();
}

// STAND-IN: there is no NetworkReplayManager to save it.
void LocalCompetitor::DumpReplayRecord() {
  // A held key comes through in step after step; the flag lets the first one act and blocks the
  // rest until RaceReset.
  if (!std::exchange(mHasDumpedReplay, true)) RecordReplayFinishTime();
}
