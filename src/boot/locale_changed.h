// Starts the game anew in the player's language after the device's language was changed, as soon as that is
// safe.
#pragma once

#include "engine/object/component.h"

class LocaleChanged : public Component {
 public:
  static void DeferredLocaleChangedKickback();

 private:
  void OnFrame() override;
};
