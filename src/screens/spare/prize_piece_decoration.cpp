/*
 * Lays out four white sprites around a cell centred on the origin, and up to two lines on the
 * edges opposite the border. SetSize stores the measures and UpdateSize works out the layout as if
 * nothing were flipped. Place then mirrors each position and size, so the arithmetic needs no
 * flips.
 */
#include "screens/spare/prize_piece_decoration.h"

#include "engine/kit/sprite.h"

COMPONENT(PrizePieceDecoration)

void PrizePieceDecoration::SetSize(float width, float height, float xFlip, float yFlip, bool isCorner) {
  std::tie(Width, Height, FlipX, FlipY, IsCorner) = std::tie(width, height, xFlip, yFlip, isCorner);
  UpdateSize();
}

void PrizePieceDecoration::Place(Sprite* sprite, Vector2 position, Vector2 size) const {
  sprite->Owner()->SetLocalPosition(position.x * FlipX, position.y * FlipY,
                                    sprite->Owner()->LocalPosition().z);
  sprite->SetSize(size.x * FlipX, size.y * FlipY);
}

void PrizePieceDecoration::UpdateSize() {
  // Place leaves negative sizes on flipped sprites, so the thickness is read back without its
  // sign.
  const float edge = std::abs(whiteCorner->Width()), border = BlueBorderSize;
  const Vector2 outer(IsCorner ? -(Width + border) / 2 : -Width / 2, -(Height + border) / 2);
  const Vector2 inner = outer + Vector2(IsCorner ? edge : 0, edge);
  // With Width 0.66, border 0.1 and edge 0.1 a corner cell has outer.x -0.38, inner.x -0.28 and
  // middle.x 0.61, which together end at 0.33, half of Width.
  const Vector2 middle(IsCorner ? Width + border / 2 - edge : Width, Height + border / 2 - edge);
  whiteCorner->SetShown(IsCorner);
  whiteVertical->SetShown(IsCorner);
  Place(whiteCorner, outer, {edge, edge});
  Place(whiteVertical, {outer.x, inner.y}, {edge, middle.y});
  Place(whiteHorizontal, {inner.x, outer.y}, {middle.x, edge});
  Place(whiteMid, inner, middle);

  if (horizontalDivider) {
    const float line = std::abs(horizontalDivider->Height());
    Place(horizontalDivider, {Width / 2, (Height - line) / 2}, {-Width, line});
  }
  if (verticalDivider) {
    const float line = std::abs(verticalDivider->Width());
    Place(verticalDivider, {(Width - line) / 2, Height / 2}, {line, -Height});
  }
}
