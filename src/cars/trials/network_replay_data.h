// A recorded run: what the driver pressed, by step, first on the grid and then in the race.
#pragma once

#include <string>
#include <vector>

struct ReplayEvent {
  bool GearUp = false;
  bool GearDown = false;
  bool NitrousDown = false;
  bool Throttle = false;
  int FrameIndex = 0;  // from 0 in each of the two phases

  bool operator==(const ReplayEvent&) const = default;
};

struct NetworkReplayData {
  NetworkReplayData() {
    GridReplayData.reserve(250);  // enough for a race, so that recording one allocates nothing
    RaceReplayData.reserve(1000);
  }

  float finishTime = 0;   // seconds
  float finishSpeed = 0;  // metres a second
  std::vector<ReplayEvent> GridReplayData, RaceReplayData;
  std::string replayVersion;
};
