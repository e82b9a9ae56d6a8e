// The tree between the lanes: lamps that tell each driver where he stands, and when to go. It shows what it
// is told.
#pragma once

#include "core/singleton.h"

ENUM(TreeLamp, PreStage, Stage, Amber1, Amber2, Amber3, Green, Red)
ENUM(TreeLane, Left, Right)  // as seen by the drivers

class StartTree : public LastMade<StartTree> {
 public:
  void Light(TreeLane lane, TreeLamp lamp, bool on = true);
  void Light(TreeLamp lamp, bool on = true);  // in both lanes
  void Clear();                               // all dark

 private:
  FIELDS(Component)
};
