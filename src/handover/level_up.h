// What the level-up screen celebrates.
#pragma once

// The level that the player had collected, and the one that he has reached. Whoever opens the level-up screen
// writes both.
struct LevelUpHandover {
  int BeforeLevel = 1, AfterLevel = 1;
};

namespace Handover {
inline LevelUpHandover LevelUp;
}
