// What the screen stack, the popups and the rules ask of the things that stand around the screens.
#pragma once

#include "core/question.h"
#include "engine/object/event.h"

class MenuBackground;

namespace Ask {

QUESTION(IsMapStartingRace, bool());    // the map is moving on the way into a race
QUESTION(IsShowingBackButton, bool());  // the bar at the top, for the live screen
QUESTION(MenuBands, Ref<MenuBackground>());

// ---- What covers the screen while a scene is loading
QUESTION(IsOverlayReadyToLoad, bool());
QUESTION(IsOverlayFading, bool());
QUESTION(IsShowingLoading, bool());
QUESTION(IsShowingLoadingPanel, bool());  // on the way into a race

QUESTION(IsAdvertShowing, bool());
QUESTION(IsInFrontend, bool());  // and not in a race, nor on the way

}  // namespace Ask

namespace Handover {
inline Event<> OverlayMustGo;  // at once, also in the middle of its fade
}
