// Where the picture of a room, the garage or the showroom, lies on the screen.
#pragma once

#include "engine/base/maths.h"

namespace RoomView {

// Between the bar and the rows of tiles, in parts of the screen: where a click or a drag means the room; or where its
// picture is drawn, which goes on behind the bar's lower half and all rows but the biggest.
Rect AboveTiles(bool isForPicture);
Vector2 PartOfScreen(Vector2 pixels);

// What a field of view is multiplied by, so that a narrow window shows as much from side to side as one of 16:9.
float Widening();

// Rooms are drawn before the flat backgrounds, so that one of those can cover them.
void ShowThroughFlatBackgrounds(bool show);

}  // namespace RoomView
