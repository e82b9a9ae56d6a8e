// Turns the line at which a dial is cut off by the share of races won: down for none, up for all.
// Would be used by a profile with such a dial.
#pragma once

#include "engine/object/component.h"

class WinLossGraphic : public Component {
 public:
  Vector2 ClipAxis() const;
  void ShaderVariableSetUp();

  float Wins = 0, Loses = 0;

 private:
  void OnStart() override { ShaderVariableSetUp(); }

  FIELDS(Component, Wins, Loses)
};
