/*
 * Drives the player's car by his inputs, records them as a replay and hands the finished run on.
 * The race's events steer the recorder: the countdown starts it, the start of the race switches
 * its phase, and a reset replaces it. On the grid and in the race each step adjusts the inputs
 * first, then drives the car and records those same inputs, so that playing them back can repeat
 * the run. After the race the first step banks the run if it was marked for upload.
 */
#include "race_scene/race/local_competitor.h"

#include "audio/audio_manager.h"
#include "cars/trials/network_replay.h"
#include "data/multiplayer_database.h"
#include "engine/input/input.h"
#include "online/difficulty_manager.h"
#include "online/network_replay_manager.h"
#include "online/streak_manager.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/network_competitor.h"
#include "race_scene/race/race_car.h"
#include "race_scene/race/race_controller.h"

using eEvent = RaceEvents::eEvent;

// Null when the rating has none.
static const char* ShiftSound(GearChangeRating rating) {
  // A launch sounds like a gear change of the same quality. Ratings not listed stay silent, since
  // the caller plays nothing on null.
  switch (rating) {
    case GearChangeRating::GoodLaunch:
    case GearChangeRating::Good:
      return AudioEvent::HUD_ShiftGood;
    case GearChangeRating::PerfectLaunch:
    case GearChangeRating::Perfect:
      return AudioEvent::HUD_ShiftPerfect;
    case GearChangeRating::VeryEarly:
    case GearChangeRating::Early:
    case GearChangeRating::Late:
      return AudioEvent::HUD_ShiftBad;
    default:
      return nullptr;
  }
}

LocalCompetitor::LocalCompetitor(bool uploadOnceComplete)
    : RaceCompetitor(eRaceCompetitorType::LOCAL_COMPETITOR),
      mUploadOnceComplete(uploadOnceComplete),
      mOriginalUploadOnceComplete(uploadOnceComplete) {
  ReplayReset();
  PlayerInfo->PopulateFromLocalProfile();
}

void LocalCompetitor::SetUpObjectReferences(::SceneObject& car) {
  RaceCompetitor::SetUpObjectReferences(car);
  // The + turns the lambda into a plain function pointer. It captures nothing, so the handler
  // holds no pointer to this competitor.
  CarPhysics->GearChangeLogic.FireGearChangeUpEvent.Add(+[](GearChangeRating rating) {
    if (const char* sound = ShiftSound(rating)) AudioManager::PlaySound(sound);
  });
}

void LocalCompetitor::SetupRaceEvents() {
  RaceEvents& events = RaceController::Instance()->Events;
  events.HandleEvent(eEvent::RaceReset, this, &LocalCompetitor::RaceReset);
  events.HandleEvent(eEvent::RaceCountdownStarted, this, &LocalCompetitor::RaceCountdownStarted);
  events.HandleEvent(eEvent::RaceStart, this, &LocalCompetitor::RaceStarted);
}

void LocalCompetitor::RemoveRaceEvents() {
  // Unlike the setup, this may run when the race controller has already gone, and then does
  // nothing.
  const Ref race = RaceController::IfThere();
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
  // A run can be dumped once and, if the constructor was told so, banked once; both chances come
  // back here.
  mHasDumpedReplay = false;
  ReplayReset();
  ResetUploadFlag();
}

// A new recorder: whoever was given the last run keeps it as it was.
void LocalCompetitor::ReplayReset() {
  RecordableReplayData =
      std::make_unique<NetworkReplay>(MultiplayerDatabase::Instance().Configuration.NetworkReplayVersion);
}

void LocalCompetitor::UpdateGridFixedUpdate() {
  DriverInputs inputs = RaceController::Instance()->Pressed();
  // Switched off before driving and recording, so the replay holds no nitrous that the car didn't
  // get.
  inputs.Nitrous = false;
  RaceCar->Drive(inputs);
  RecordableReplayData->AddGridFrameData(inputs);
  RecordableReplayData->FixedUpdate();
}

// The car launches by itself, and in gear the throttle is down.
void LocalCompetitor::UpdateRaceFixedUpdate() {
  DriverInputs inputs = RaceController::Instance()->Pressed();
  // At gear 0 a shift up is asked for whatever is pressed. From gear 1 on the shifts are the
  // player's, and only the throttle is forced.
  if (CarPhysics->GearBox.CurrentGear > 0)
    inputs.Throttle = 1;
  else
    inputs.GearChangeUp = true;
  RaceCar->Drive(inputs);
  RecordableReplayData->AddRaceFrameData(inputs);
  RecordableReplayData->FixedUpdate();
}

void LocalCompetitor::UpdatePostRaceFixedUpdate() {
  RaceCompetitor::UpdatePostRaceFixedUpdate();
  // The exchange clears the flag as it reads it, so a run is banked in one step only. The key
  // counts from the next step on, or at once if no upload was due.
  if (std::exchange(mUploadOnceComplete, false))
    BankReplays();
  else if (Input::IsHeld(Key::S))
    DumpReplayRecord();
}

void LocalCompetitor::RecordReplayFinishTime() {
  const RaceController::Finish finish = RaceController::FinishOf(*CarPhysics);
  RecordableReplayData->ReplayData->finishTime = finish.Time;
  // The replay keeps metres per second: 100 mph is stored as about 44.7.
  RecordableReplayData->ReplayData->finishSpeed = finish.SpeedMPH * PhysicsConstants::MPH_TO_METRES_SEC;
}

void LocalCompetitor::BankReplays() {
  RecordReplayFinishTime();
  // Without a recorded opponent there is no second run to pair with this one, so nothing is
  // banked. The difficulty is still told, if the event is online and a result exists.
  if (const NetworkCompetitor* opponent = CompetitorManager::Instance()->ReplayedOpponent())
    NetworkReplayManager::Instance().AddReplayToBank(
        {PlayerInfo, RecordableReplayData->ReplayData},
        {opponent->PlayerInfo, opponent->PlaybackReplayData->ReplayData}, StreakManager::StreakData().Blogger,
        StreakManager::CurrentTripleStreak());
  if (const auto& result = RaceResultsTracker::You(); result && RaceEventInfo::Instance().IsOnlineEvent())
    DifficultyManager::OnMultiplayerFinishedRace(result->RaceTime, result->IsWinner);
}

void LocalCompetitor::DumpReplayRecord() {
  // Steps go on while the key is held, so only the first one saves the run.
  if (std::exchange(mHasDumpedReplay, true)) return;
  RecordReplayFinishTime();
  NetworkReplayManager::SaveReplay({PlayerInfo, RecordableReplayData->ReplayData});
}
