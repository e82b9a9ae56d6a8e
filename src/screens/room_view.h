// Where the picture of a room, the garage or the showroom, lies on the screen.
#pragma once

#include "engine/base/maths.h"

namespace RoomView {

// Between the bar and the rows of tiles, in parts of the screen. The picture goes on behind all rows but the biggest.
Rect AboveTiles(bool biggestRowOnly);
Vector2 PartOfScreen(Vector2 pixels);

// Rooms are drawn before the flat backgrounds, so that one of those can cover them.
void ShowThroughFlatBackgrounds(bool show);

}  // namespace RoomView
