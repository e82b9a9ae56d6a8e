// Sets the strip up for a quarter or a half mile: its object, the finish, stands where the nose of the player's car is
// when it has gone the distance. His opponent's nose stands level with it on the grid.
#pragma once

#include "engine/object/component.h"

class StripFinish : public Component {
 public:
  float StartLine = 2.55f;  // z

 private:
  void OnStart() override { PlaceAfter(StartLine); }
  void OnFrame() override;
  void PlaceAfter(float nose);

  FIELDS(Component, StartLine)
};
