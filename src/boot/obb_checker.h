// The gate in the first scene: the game goes on to the splash once its data is there and it has the
// permissions that it needs.
#pragma once

#include "engine/object/component.h"

class OBBChecker : public Component {
 public:
  static bool OBBStatusOK();  // both files of the data are there

 private:
  void OnStart() override;
  void OnFrame() override;
};
