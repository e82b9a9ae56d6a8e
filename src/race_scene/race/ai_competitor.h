// An opponent whose car drives itself. It is simulated in every state, so it revs while the player waits.
#pragma once

#include <optional>

#include "cars/physics/ai_player.h"
#include "race_scene/race/race_competitor.h"

class AICompetitor : public RaceCompetitor {
 public:
  AICompetitor() : RaceCompetitor(eRaceCompetitorType::AI_COMPETITOR) {}

  void UpdateEnterStateFixedUpdate() override { Drive(); }
  void UpdatePreCountDownFixedUpdate() override { Drive(); }
  void UpdateGridFixedUpdate() override { Drive(); }
  void UpdateRaceFixedUpdate() override { Drive(); }
  void UpdatePostRaceFixedUpdate() override { Drive(); }
  void SetUpObjectReferences(::SceneObject& car) override;
  void ResetDriver() override;
  void Destroy() override;

  std::optional<::AIPlayer> AIPlayer;  // while it has a car

 private:
  void Drive();
  void Tell(void (::AIPlayer::*news)());
};
