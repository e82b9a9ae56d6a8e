// Which prompts each screen may raise, and when.
#pragma once

#include "career/race_event_difficulty.h"
#include "guidance/flow_conditional.h"

class MapScreenConditional : public FlowConditionalBase {
 public:
  MapScreenConditional();
  bool IsConditionalActive() const override;
};

class LeagueScreenConditional : public FlowConditionalBase {
 public:
  LeagueScreenConditional();
  bool IsConditionalActive() const override;
};

class MultiplayerVersusScreenConditional : public FlowConditionalBase {
 public:
  explicit MultiplayerVersusScreenConditional(RaceEventDifficulty::Rating difficulty);
  bool IsConditionalActive() const override;
};

// For the race team's screen, when the player comes back to it.
class ConsumableScreenConditional : public FlowConditionalBase {
 public:
  ConsumableScreenConditional();
  bool IsConditionalActive() const override { return true; }
};
