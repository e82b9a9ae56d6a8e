#include "guidance/flow/screen_conditionals.h"

// STAND-IN: it has no prompts.
MapScreenConditional::MapScreenConditional() = default;

bool MapScreenConditional::IsConditionalActive() const {
  return false;
}
