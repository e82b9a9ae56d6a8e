/*
 * Builds a pane from sprites, once, at the start: nine pieces of frame, three of glow along the
 * top and a line for each entry of the separator list. The builders work out places from the
 * pane's size and those of the pictures; AddPiece makes the objects and notes their sprites in
 * mPieces, through which Hide reaches them.
 */
#include "screens/results/blocks/results_pane.h"

#include "engine/kit/sprite.h"

COMPONENT(ResultsPane)

using enum AnchorPoint;

static Vector2 SizeOf(const Asset<Texture>& picture) {
  // From pixels to units. The picture has to be set, as its size is read at once.
  return Vector2(picture->Width(), picture->Height()) / kPixelsPerUnit;
}

void ResultsPane::OnStart() {
  constexpr float kInset = 0.04f;
  BuildFrame();
  BuildHighlight();
  // The entries are negative, so adding one goes down from the top edge: a height of 2 and an
  // entry of -0.5 give y 0.5.
  for (const float below : horizontalSeparatorList)
    AddPiece(horizontalSeparator, MiddleCentre, {0, height / 2 + below, -0.03f},
             {width - kInset, SizeOf(horizontalSeparator).y});
}

// Each piece hangs by the corner or edge that faces the middle.
void ResultsPane::BuildFrame() {
  // The pane's middle is the origin. With a width of 4 and a corner 0.5 wide, the left corner's
  // inner edge lies at -1.5 and the corner reaches out to -2.
  const float x = width / 2, y = height / 2;
  const Vector2 tl = SizeOf(topLeft), tr = SizeOf(topRight), bl = SizeOf(bottomLeft),
                br = SizeOf(bottomRight);
  const float t = SizeOf(top).y, b = SizeOf(bottom).y, l = SizeOf(left).x, r = SizeOf(right).x;
  AddPiece(topLeft, LowerRight, {tl.x - x, y - tl.y, 0}, tl);
  // The top edge fills what the two corners leave: 4 wide with corners of 0.5 makes it 3.
  AddPiece(top, LowerCentre, {0, y - t, 0}, {width - tl.x - tr.x, t});
  AddPiece(topRight, LowerLeft, {x - tr.x, y - tr.y, 0}, tr);
  AddPiece(left, MiddleRight, {l - x, 0, 0}, {l, height - tl.y - bl.y});
  AddPiece(middle, MiddleCentre, {0, 0, 0}, {width - l - r, height - t - b});
  AddPiece(right, MiddleLeft, {x - r, 0, 0}, {r, height - tr.y - br.y});
  AddPiece(bottomLeft, UpperRight, {bl.x - x, bl.y - y, 0}, bl);
  AddPiece(bottom, UpperCentre, {0, b - y, 0}, {width - bl.x - br.x, b});
  AddPiece(bottomRight, UpperLeft, {x - br.x, br.y - y, 0}, br);
}

void ResultsPane::BuildHighlight() {
  constexpr float kZ = -0.2f;
  // The glow is laid out as the frame's top is, but around a larger half size, which is why its
  // middle piece starts from 2 * x and not from width.
  const float x = width / 2 + highlight_glow_width / kPixelsPerUnit;
  const float y = height / 2 + highlight_glow_height / kPixelsPerUnit;
  const Vector2 tl = SizeOf(highlightTopLeft), tr = SizeOf(highlightTopRight);
  const float t = SizeOf(highlightTop).y;
  AddPiece(highlightTopLeft, LowerRight, {tl.x - x, y - tl.y, kZ}, tl);
  AddPiece(highlightTop, LowerCentre, {0, y - t, kZ}, {2 * x - tl.x - tr.x, t});
  AddPiece(highlightTopRight, LowerLeft, {x - tr.x, y - tr.y, kZ}, tr);
}

// Edges are the same all along, so they are stretched.
void ResultsPane::AddPiece(const Asset<Texture>& picture, AnchorPoint anchor, Vector3 position,
                           Vector2 size) {
  auto* object = new SceneObject(picture->Path(), Owner());
  object->SetLayerOfAll(Owner()->Layer());
  object->SetLocalPosition(position);
  Sprite* piece = object->Add<Sprite>();
  if (GUIMaterial) piece->Materials = {GUIMaterial};
  piece->Picture = picture;
  piece->Anchor = anchor;
  piece->SetSize(size.x, size.y);
  mPieces.push_back(piece);
}

void ResultsPane::Hide(bool hide) {
  // Only the sprites are switched, so the pane's object stays active.
  for (Sprite* piece : mPieces) piece->SetEnabled(!hide);
}
