// How far the game's systems have come, and how to have them start anew. The boot writes all of this, except
// where it says otherwise.
#pragma once

#include "core/question.h"
#include "engine/object/event.h"

// Why the systems start.
ENUM(KickbackReason, StartingUpClient, AssetDBChanged, OnUserChanged, OnAskOverwriteProfile,
     OnClientOutOfDate, ChangedServerStack, ChangedBranch, OnGameCenterChanged, OnLocaleChanged,
     OnLoadProgression)

namespace GameSystems {

inline bool SystemsReady = false;  // from the end of a start until they are shut down

// The engine's settings when the boot began, to which each race returns.
inline float StartUpTimeScale = 1, StartUpFixedDelta = 0.02f;

// A scene that can be the first of a run raises it: the boot then runs at once, unless it has begun before.
inline Event<> BootNeeded;

// ---- Starting anew: the player comes back to the splash screen

inline bool KickbackDisabled = false;  // the home screen sets it for a cutscene, whose end clears it
QUESTION(SafeToKickback, bool());      // whether the player may be interrupted now
inline Event<KickbackReason> KickBackToSafePlaceAndReload;  // raise it to ask for that; in the frontend only
inline Event<KickbackReason> JustKicked;                    // the systems have started, also the first time
QUESTION(IsClientOutOfDate, bool());  // there is data that this version of the game can't read

}  // namespace GameSystems
