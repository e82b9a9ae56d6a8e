// A row of icons for the members of the race team that a racer has hired.
//
// STAND-IN: it shows none.
#pragma once

#include "engine/object/component.h"

class PlayerInfo;

class ConsumableIconAnim : public Component {
 public:
  void SetToPlayerInfo(const PlayerInfo& /*racer*/, bool /*isRemote*/) {}
};
