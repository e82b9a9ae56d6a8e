// What the controls, the popups and the rules ask of the screens, and of the things that stand around them.
#pragma once

#include "core/question.h"
#include "engine/object/event.h"

class Component;
class MenuBackground;

namespace Ask {

QUESTION(IsMapStartingRace, bool());    // the map is moving on the way into a race
QUESTION(IsShowingBackButton, bool());  // the bar at the top, for the live screen
QUESTION(MenuBands, Ref<MenuBackground>());

// ---- Who has the input
QUESTION(HasPopUp, bool());
QUESTION(IsPartOfPopUp, bool(const Component&));
QUESTION(IsScreenChanging, bool());  // in this frame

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
// The home screen signs in there as it opens, and clears it. The workshop asks for it before it goes there.
inline bool TriggerFacebookSignInOnLoad = false;
}  // namespace Handover
