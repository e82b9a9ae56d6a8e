/*
 * Stores inputs as a sparse list of events, each stamped with the step in which it happened, and
 * plays them back by comparing the stamps with the same counter. The grid and the race have a list
 * each, and the counter restarts with each phase, so a stamp means something only within its own
 * phase. Recording and playing share the throttle flag and the counter.
 */
#include "cars/replay/network_replay.h"

NetworkReplay::NetworkReplay(std::string replayVersion) : ReplayData(std::make_shared<NetworkReplayData>()) {
  ReplayData->replayVersion = std::move(replayVersion);
}

void NetworkReplay::Start() {
  running = true;
  physicsFrameIndex = 0;
}

// The throttle counts as released again, so the first press on the grid is seen as a change.
void NetworkReplay::SetPhase(eReplayPhase phase) {
  mPhase = phase;
  physicsFrameIndex = 0;
  mReplayBufferIndex = 0;
  mThrottleToggle = false;
  HasWarnedOutOfData = false;
}

void NetworkReplay::Reset() {
  SetPhase(eReplayPhase::GRID_PHASE);
  running = false;
}

// The throttle shrinks to a flag: 0.4 is stored as held and played back as 1.
void NetworkReplay::Add(const DriverInputs& inputs) {
  CurrentData().push_back({.GearUp = inputs.GearChangeUp,
                           .GearDown = inputs.GearChangeDown,
                           .NitrousDown = inputs.Nitrous,
                           .Throttle = inputs.Throttle > 0,
                           .FrameIndex = physicsFrameIndex});
}

void NetworkReplay::AddGridFrameData(const DriverInputs& inputs) {
  const bool throttle = inputs.Throttle > 0;
  // A throttle of 0, 0, 1, 1, 0 in steps 0 to 4 leaves two events, at 2 and 4.
  if (!running || throttle == mThrottleToggle) return;
  mThrottleToggle = throttle;
  Add(inputs);
}

void NetworkReplay::AddRaceFrameData(const DriverInputs& inputs) {
  if (running && (inputs.GearChangeUp || inputs.GearChangeDown || inputs.Nitrous)) Add(inputs);
}

bool NetworkReplay::CheckHaveReplayData() {
  const bool have = mReplayBufferIndex < CurrentData().size();
  // Stays set until the next SetPhase.
  if (!have) HasWarnedOutOfData = true;
  return have;
}

// One in each step. Others may have recorded several for one: each comes a step after the one before it.
const ReplayEvent* NetworkReplay::TakeDueEvent() {
  if (!CheckHaveReplayData()) return nullptr;
  const ReplayEvent& event = CurrentData()[mReplayBufferIndex];
  // Two events stamped 10 come out in steps 10 and 11, since a late one still counts as due.
  if (event.FrameIndex > physicsFrameIndex) return nullptr;
  mReplayBufferIndex++;
  // Points into the list, so it holds only until something is added there.
  return &event;
}

void NetworkReplay::FillCarInputsGrid(DriverInputs& inputs) {
  inputs = {};
  if (!running) return;
  // Between events the last state of the throttle goes on.
  if (const ReplayEvent* event = TakeDueEvent()) mThrottleToggle = event->Throttle;
  if (mThrottleToggle) inputs.Throttle = 1;
}

void NetworkReplay::FillCarInputsRace(DriverInputs& inputs) {
  // Unlike on the grid, nothing is held over: an event acts for one step.
  inputs = {};
  const ReplayEvent* event = TakeDueEvent();
  if (!event) return;
  inputs = {.Throttle = event->Throttle ? 1.0f : 0.0f,
            .GearChangeUp = event->GearUp,
            .GearChangeDown = event->GearDown,
            .Nitrous = event->NitrousDown};
}
