/*
 * Sets its object's local x and y from the screen's present size, once on each call of Place,
 * which the resize signal also triggers.
 */
#include "engine/kit/screen_anchor.h"

#include "engine/app/screen.h"
#include "engine/kit/ui_piece.h"

COMPONENT(ScreenAnchor)

Vector2 ScreenSizeInUnits() {
  return Vector2(Screen::Width(), Screen::Height()) / kPixelsPerUnit;
}

void ScreenAnchor::OnCreate() {
  Screen::Resized.Add(this, &ScreenAnchor::Place);
}

void ScreenAnchor::Place() {
  const Vector2 place = FromMiddle(Edge) * ScreenSizeInUnits() + Offset;
  Owner()->SetLocalPosition(place.x, place.y, Owner()->LocalPosition().z);
}
