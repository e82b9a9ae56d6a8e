// Who takes part in the race: the player first, and then his opponent if he has one. The list is filled when
// a race is chosen, before its scene is loaded.
//
//   const CarPhysics& car = *CompetitorManager::Instance()->LocalCompetitor()->CarPhysics;
#pragma once

#include <memory>
#include <vector>

#include "race_scene/race/race_competitor.h"

class NetworkCompetitor;

class CompetitorManager : public PlainObject {
 public:
  static Ref<CompetitorManager> Instance();  // always there
  static void Create() { Instance(); }

  void Clear();
  void AddCompetitor(std::unique_ptr<RaceCompetitor> competitor);
  void AddCompetitor(eRaceCompetitorType type);
  const std::vector<std::unique_ptr<RaceCompetitor>>& CompetitorList() const { return mCompetitors; }
  Ref<RaceCompetitor> LocalCompetitor() const { return At(0); }  // null before any race was chosen
  Ref<RaceCompetitor> OtherCompetitor() const { return At(1); }  // null without an opponent
  const NetworkCompetitor* ReplayedOpponent() const;             // null unless he is one
  std::string GetLocalPlayerName() const;

  void UpdateEnterStateFixedUpdate() { Step(&RaceCompetitor::UpdateEnterStateFixedUpdate); }
  void UpdatePreCountDownFixedUpdate() { Step(&RaceCompetitor::UpdatePreCountDownFixedUpdate); }
  void UpdateGridFixedUpdate() { Step(&RaceCompetitor::UpdateGridFixedUpdate); }
  void UpdateRaceFixedUpdate() { Step(&RaceCompetitor::UpdateRaceFixedUpdate); }
  void UpdatePostRaceFixedUpdate() { Step(&RaceCompetitor::UpdatePostRaceFixedUpdate); }

  void ResetCarVisuals();
  void SwitchToRaceWheels();
  void StopAudio();
  void DestroyCompetitorComponents();
  bool HasCleanedUp() const { return mHasCleanedUp; }

 private:
  Ref<RaceCompetitor> At(size_t index) const;
  void Step(void (RaceCompetitor::*update)());

  std::vector<std::unique_ptr<RaceCompetitor>> mCompetitors;
  bool mHasCleanedUp = false;
};
