// Turns its mesh inside out, for rooms that are seen from within.
// Would be used by scenes with a room that is modelled from outside.
#pragma once

#include "engine/object/component.h"

class cNormalFlip : public Component {
 private:
  void OnStart() override;
};
