// Sets the strip up for a quarter or a half mile: its object, the finish, stands where the cars' noses are when they
// have gone the distance.
#pragma once

#include "engine/object/component.h"

class StripFinish : public Component {
 public:
  float StartLine = 2.55f;  // z

 private:
  void OnStart() override;

  FIELDS(Component, StartLine)
};
