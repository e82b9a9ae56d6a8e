// The reward screen's table: speed at the line, and the times to 60 and 100 mph, of the player and his rival. A
// star marks what the player has never done better in this car.
#pragma once

#include "engine/object/component.h"

class Animation;
class CarStatsElem;
class TextSprite;
struct RaceResultsData;
struct RaceSummary;

class RaceRewards_StatsColumn : public Component {
 public:
  void Set(const std::string& name, const RaceResultsData& result, const RaceResultsData& best);

 private:
  Ref<CarStatsElem> CarStats;
  Ref<TextSprite> Name, FinishSpeed, To60, To100;
  Ref<SceneObject> NewFinishSpeed, New0to60, New0to100;

  FIELDS(Component, CarStats, Name, FinishSpeed, To60, To100, NewFinishSpeed, New0to60, New0to100)
};

class RaceRewards_Stats : public Component {
 public:
  void SetStatsText(const RaceSummary& race);
  void WarmupAnimatedItems();
  void Anim_StatsIn();
  void CooldownAnimatedItems();

 private:
  Ref<Animation> Moving;
  Ref<RaceRewards_StatsColumn> PlayerColumn, RivalColumn;

  FIELDS(Component, Moving, PlayerColumn, RivalColumn)
};
