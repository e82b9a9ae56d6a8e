// A row of icons for the members of the race team that a racer has hired.
#pragma once

#include "engine/object/component.h"

class PlayerInfo;
class Sprite;

class ConsumableIconAnim : public Component {
 public:
  void SetToPlayerInfo(const PlayerInfo& racer, bool isRemote);

 private:
  Ref<Sprite> Engine, PRAgent, Nitrous, Tyre;
  std::string AnimationName = "Hired";  // its frame 0 shows him absent, and 1 at work

  FIELDS(Component, Engine, PRAgent, Nitrous, Tyre, AnimationName)
};
