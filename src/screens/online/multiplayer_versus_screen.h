// The two rivals, before an online race.
//
// STAND-IN: there is no screen; only what it would be told.
#pragma once

class MultiplayerVersusScreen {
 public:
  static inline bool Restarting = false;                              // set by who opens it
  static inline bool ShouldDisplayDifficultyDecreasedBubble = false;  // by the first hire
};
