// What the things on the top bar share: where they stand, and the screen under them.
#pragma once

#include "ui/stack/screen_key.h"

class SceneObject;
class VexaScreen;

namespace BarPlaces {

// At this share of the screen's width from its middle, and so much further to the right.
void PlaceAcross(SceneObject* object, float share, float offset = 0);

VexaScreen* LiveScreen();   // null without one
ScreenKey CurrentScreen();  // Invalid without one

}  // namespace BarPlaces
