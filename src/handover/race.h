// What the rules and the controls know of the race that is being run.
#pragma once

#include <memory>

#include "core/question.h"
#include "engine/object/event.h"

class PlayerInfo;

ENUM(eRaceOpponent, None, AI, Replay)

// PauseGame writes the first two. When a race's scene begins, it clears them all.
struct PauseHandover {
  bool isGamePaused = false;
  bool hasPopup = false;      // the pause screen belongs to this pause
  bool disablePause = false;  // a lesson sets it while it must not be interrupted
};

namespace Handover {
inline Event<> RaceWanted;      // from the frontend into the race that was set up
inline Event<> FrontendWanted;  // out of the race, if there is one

inline PauseHandover Pause;
// A race has been chosen: the list of competitors is made anew. A replay's two are added when the player has
// picked one.
inline Event<eRaceOpponent> CompetitorsNeeded;
inline std::weak_ptr<const PlayerInfo> LocalCard;  // that of the player among them, while there is one
// A lesson sets it before it restarts the race, which then happens online, too. The restart clears it.
inline bool RestartFromTutorial = false;
}  // namespace Handover

namespace Ask {
QUESTION(OnlineRivalName, std::string());
}
