// What the rules of online races need of the screens and the race scene, which listen and answer.
#pragma once

#include "core/question.h"
#include "engine/object/event.h"

class CarInfo;
struct PlayerReplay;

namespace Handover {
inline Event<const PlayerReplay&> ReplayChosen;  // the competitors are the player and this run
inline Event<> StreakOver;                       // losses in a row are counted anew
inline Event<> OnlinePlayClosed;                 // the player is taken back to his career

// He is choosing a car for them. The garage's switch writes it; whoever closes online play clears it.
inline bool GarageInMultiplayerMode = false;

// He has hired the first of his race team. The screen of the two rivals says what that is worth, and clears it.
inline bool ShouldDisplayDifficultyDecreasedBubble = false;
}  // namespace Handover

namespace Ask {
QUESTION(HasOnlineObjective, bool());    // online play is still being explained to the player
QUESTION(IsPlayingMultiplayer, bool());  // an online race is on, or one of its screens is open
QUESTION(CanCarBeUnlockedBySeason, bool(const CarInfo&));
}  // namespace Ask
