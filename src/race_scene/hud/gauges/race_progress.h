// The band along the top of the screen that shows how far the player and his opponent have come.
#pragma once

#include "engine/object/component.h"

class Sprite;

// One car's bar: two caps, and a middle that grows between them.
struct ProgressBar {
  Ref<Sprite> Left, Mid, Right;

  RECORD(Left, Mid, Right)
};

class RaceProgress : public Component {
 public:
  void Reset();  // without an opponent
  void DisplayOpponentProgess(bool shown);
  void UpdateProgressAll();

  float raceDistance = 1, humanCarDistance = 0, opponentCarDistance = 0;  // metres

 private:
  void OnFrame() override { UpdateProgressAll(); }
  void LayOutFrame();
  void DrawBar(const ProgressBar& bar, float y, float metres) const;
  float MidWidth() const;

  Ref<Sprite> Left, MidLeft, Mid, MidRight, Right;  // the frame
  ProgressBar HumanProgress, AIProgress;
  Ref<SceneObject> OpponentLabel;

  float mScreenWidth = 0;  // for which the frame is laid out

  FIELDS(Component, Left, MidLeft, Mid, MidRight, Right, HumanProgress, AIProgress, OpponentLabel)
};
