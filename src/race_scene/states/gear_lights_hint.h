// A bubble that points to the gear lights of the HUD.
//
// STAND-IN: there are no bubbles.
#pragma once

#include "core/text/localisation_manager.h"
#include "race_scene/hud/race_hud_controller.h"

inline Ref<BubbleMessage> ShowGearLightsHint(const TextId& /*text*/, float /*raisedBy*/, float /*fontSize*/) {
  return nullptr;
}
inline void DismissHint(Ref<BubbleMessage>& /*hint*/) {}
