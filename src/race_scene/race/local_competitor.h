// The player: drives his car by what he presses, and records it.
#pragma once

#include "race_scene/race/race_competitor.h"

class LocalCompetitor : public RaceCompetitor {
 public:
  explicit LocalCompetitor(bool uploadOnceComplete);  // online, the run goes to the server afterwards

  void SetupRaceEvents() override;
  void RemoveRaceEvents() override;
  void UpdateGridFixedUpdate() override;
  void UpdateRaceFixedUpdate() override;
  void UpdatePostRaceFixedUpdate() override;
  void SetUpObjectReferences(::SceneObject& car) override;

  void ReplayReset();
  void ResetUploadFlag() { mUploadOnceComplete = mOriginalUploadOnceComplete; }

 private:
  void RaceCountdownStarted();
  void RaceStarted();
  void RaceReset();
  void RecordReplayFinishTime();
  void BankReplays();
  void DumpReplayRecord();

  bool mUploadOnceComplete, mOriginalUploadOnceComplete;
  bool mHasDumpedReplay = false;
};
