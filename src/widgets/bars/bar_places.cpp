/*
 * Places objects by the width of the GUI camera's view, and asks the screen manager for the
 * current screen, with a plain answer for when there is no manager yet.
 */
#include "widgets/bars/bar_places.h"

#include "core/scene/scene_object_helper.h"
#include "ui/cameras/gui_camera.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

// Shares run from -0.5 at the left edge to 0.5 at the right. In a view 4 wide, a share of 0.25 and
// an offset of 0.1 give 1.1.
void BarPlaces::PlaceAcross(SceneObject* object, float share, float offset) {
  SceneObjectHelper::SetLocalX(object,
                               SceneObjectHelper::To2DP(GUICamera::ScreenWorldWidth() * share + offset));
}

VexaScreen* BarPlaces::LiveScreen() {
  const Ref screens = VexaScreenManager::IfThere();
  return screens ? screens->ActiveVexaScreen() : nullptr;
}

ScreenKey BarPlaces::CurrentScreen() {
  const Ref screens = VexaScreenManager::IfThere();
  return screens ? screens->CurrentScreen() : ScreenID::Invalid;
}
