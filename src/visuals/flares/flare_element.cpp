/*
 * Cuts the element's cell out of the picture once, at the start, and then moves the element
 * whenever PlaceOn is given a line.
 */
#include "visuals/flares/flare_element.h"

#include "engine/kit/sprite.h"

COMPONENT(FlareElement)

void FlareElement::OnStart() {
  const Ref sprite = Get<Sprite>();
  sprite->Window = Cell();
  sprite->SetSize(ElementSize, ElementSize);
  // An empty cell means that the number fits no spot.
  if (sprite->Window == Rect{}) sprite->SetShown(false);
  ElementPosition = Clamp(ElementPosition, LineMinRange, LineMaxRange);
}

// The large one fills the upper half. Below it: two medium ones, and two columns of four small ones.
Rect FlareElement::Cell() const {
  // Here y is the cell's lower edge, counted from the top. In a 256 by 512 picture Small6 has
  // small = 5: x is 192, the row 2, y 256 + 2 * 64 = 384.
  const auto part = [this](float x, int row, float width) {
    const Vector2 size = PictureSize * Vector2(width, width / 2);
    return Rect{PictureSize.x * x, PictureSize.y / 2 + size.y * static_cast<float>(row), size.x, size.y};
  };
  const int number = static_cast<int>(ElementChosen),
            small = number - static_cast<int>(ElementNumber::Small1);
  if (number < 0 || ElementChosen > ElementNumber::Small8) return {};
  if (small >= 0) return part(small < 4 ? 0.5f : 0.75f, small % 4 + 1, 0.25f);
  return part(0, number, ElementChosen == ElementNumber::Large ? 1 : 0.5f);
}

void FlareElement::PlaceOn(Vector2 line, bool alongXOnly) {
  const Vector2 place = line * Clamp(ElementPosition, LineMinRange, LineMaxRange);
  Owner()->SetLocalPosition(place.x, alongXOnly ? yAxisPosition : place.y, 0);
}
