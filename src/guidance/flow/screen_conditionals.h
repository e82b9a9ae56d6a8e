// Which prompts each screen may raise, and when.
#pragma once

#include "guidance/flow/flow_conditional.h"

class MapScreenConditional : public FlowConditionalBase {
 public:
  MapScreenConditional();
  bool IsConditionalActive() const override;
};
