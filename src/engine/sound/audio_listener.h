// The ear of the player: sounds on objects are heard from its place. A camera usually has it.
#pragma once

#include "engine/object/component.h"

// There is one ear: of several that are active, the one that was switched on last. Without any, sounds on
// objects are heard as if they were near.
class AudioListener : public Component {
 public:
  static AudioListener* Current();

 private:
  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override { OnDisable(); }

  FIELDS(Component)
};
