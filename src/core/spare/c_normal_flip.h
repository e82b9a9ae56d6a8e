// Turns its mesh inside out, for rooms that are seen from within.
#pragma once

#include "engine/object/component.h"

class cNormalFlip : public Component {
 private:
  void OnStart() override;
};
