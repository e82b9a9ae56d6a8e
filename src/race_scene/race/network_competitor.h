// An opponent who is another player's recorded run: the same car is given the same presses at the same steps.
#pragma once

#include "cars/trials/network_replay.h"
#include "online/replays/player_replay.h"
#include "race_scene/race/race_competitor.h"

class NetworkCompetitor : public RaceCompetitor {
 public:
  NetworkCompetitor() : RaceCompetitor(eRaceCompetitorType::NETWORK_COMPETITOR) {}

  void LoadReplay(const PlayerReplay& replay);
  std::shared_ptr<PlayerReplay> LoadReplayFromLocalStorage();  // null, and nothing changes, without one
  // Slow motion shortens the steps, so the presses no longer fit: he is moved to the line on time instead.
  void EnterCloseRaceMode() { mSlowMoMode = true; }
  bool SlowMoMode() const { return mSlowMoMode; }

  void SetupRaceEvents() override;
  void RemoveRaceEvents() override;
  void UpdateEnterStateFixedUpdate() override { UpdatePreCountDownRevving(); }
  void UpdatePreCountDownFixedUpdate() override { UpdatePreCountDownRevving(); }
  void UpdateGridFixedUpdate() override;
  void UpdateRaceFixedUpdate() override;

  std::unique_ptr<NetworkReplay> PlaybackReplayData;  // null until one is loaded

 private:
  template <class Visit>
  static void ForEachHandler(Visit visit);
  void RaceReset();
  void RaceCountdownStarted();
  void RaceStarted();
  void UpdatePreCountDownRevving();
  void StopRevving();
  void GlideToLine();

  bool mSlowMoMode = false;
  float mUpdateThrottleStateTimer = 0;  // until his foot moves again, while he waits
  bool mPreCountdownThrottleOn = false;
};
