// Parts for a table of results.
// Would be used by a results screen with a table of times.
#pragma once

#include "engine/object/component.h"
#include "screens/results/blocks/result_elements.h"

// One row of a table of results.
class RaceResultScreenRowData : public Component {
 public:
  Ref<TextSprite> You, Them, Last, Best;

  FIELDS(Component, You, Them, Last, Best)
};

// For each row of such a table a tick, in the column that has the best value.
class RaceResultScreenTicks final : public Component {
 public:
  void SetRaceTimeColumn(int column) { SetPos(*RaceTimeSprite, column); }
  void SetTopSpeedColumn(int column) { SetPos(*TopSpeedSprite, column); }
  void SetTimeTo60Column(int column) { SetPos(*TimeTo60Sprite, column); }
  void SetTimeTo100Column(int column) { SetPos(*TimeTo100Sprite, column); }
  void HideTimeTo60Column();
  void HideTimeTo100Column();
  void ShowAll(bool show) { Owner()->SetActive(show); }

 private:
  void OnCreate() override;
  static void SetPos(Sprite& tick, int column);

  Ref<Sprite> RaceTimeSprite, TopSpeedSprite, TimeTo60Sprite, TimeTo100Sprite;

  FIELDS(Component, RaceTimeSprite, TopSpeedSprite, TimeTo60Sprite, TimeTo100Sprite)
};

// Two bars for how far each car has come.
class RaceRewardProgress : public Component {
 public:
  void Reset();

  float RaceDistance = 0, HumanPos = 0, AIPos = 0;  // metres

 private:
  void OnStart() override { Reset(); }
  void OnFrame() override { Reset(); }
  void SetBar(Sprite& middle, Sprite& right, float fraction, float z) const;

  Ref<Sprite> HumanProgressMid, HumanProgressRight, AIProgressMid, AIProgressRight;
  Ref<Sprite> HumanProgressBackgroundMid, HumanProgressBackgroundRight, AIProgressBackgroundMid,
      AIProgressBackgroundRight;
  float MaxBarWidth = 1, MaxBarHeight = 0.1f;

  FIELDS(Component, HumanProgressMid, HumanProgressRight, AIProgressMid, AIProgressRight,
         HumanProgressBackgroundMid, HumanProgressBackgroundRight, AIProgressBackgroundMid,
         AIProgressBackgroundRight, MaxBarWidth, MaxBarHeight)
};
