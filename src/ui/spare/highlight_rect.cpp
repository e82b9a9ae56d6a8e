/*
 * Lays out up to four sprites as a frame and tints them, once at the start. A later change of size
 * or colour shows only after UpdateSize or UpdateColor is called.
 */
#include "ui/spare/highlight_rect.h"

#include "core/scene/scene_object_helper.h"
#include "engine/kit/sprite.h"

COMPONENT(HighlightRect)

void HighlightRect::OnStart() {
  UpdateSize();
  UpdateColor();
}

void HighlightRect::UpdateSize() {
  // Top and bottom take the corners, so the sides are two thicknesses shorter: 0.96 for a height
  // of 1 and a thickness of 0.02.
  const float thick = BorderThickness, side = Height - 2 * thick;
  const auto place = [](Sprite* sprite, float x, float y, float width, float height) {
    if (!sprite) return;
    sprite->Anchor = AnchorPoint::UpperLeft;
    SceneObjectHelper::SetLocalX(sprite->Owner(), x);
    SceneObjectHelper::SetLocalY(sprite->Owner(), y);
    sprite->SetSize(width, height);
  };
  place(TopSprite, 0, 0, Width, thick);
  place(LeftSprite, 0, -thick, thick, side);
  place(RightSprite, Width - thick, -thick, thick, side);
  // Down is negative: with the same numbers this strip starts at -0.98 and ends at -1.
  place(BottomSprite, 0, thick - Height, Width, thick);
}

void HighlightRect::UpdateColor() {
  for (Sprite* sprite : std::initializer_list<Sprite*>{TopSprite, LeftSprite, RightSprite, BottomSprite})
    if (sprite) sprite->Tint = BorderColor;
}
