// The title of a feature car's race, shown before its start.
//
// STAND-IN: it shows nothing.
#pragma once

#include "engine/object/component.h"

class RaceHUDBanner : public Component {
 public:
  void Show() {}
  void Hide() {}
};
