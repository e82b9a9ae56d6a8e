// A white border behind one cell of a photo, with the lines that part it from its neighbours. The cell lies at
// the lower edge or in the lower left corner, unless it is flipped. Template: "Misc/PrizePieceDecoration".
// Would be used by a screen that shows the photo of a prize car, around its pieces.
#pragma once

#include "engine/object/component.h"

class Sprite;

class PrizePieceDecoration : public Component {
 public:
  void SetSize(float width, float height, float xFlip, float yFlip, bool isCorner);  // a flip is 1 or -1

 private:
  void OnCreate() override { UpdateSize(); }
  void UpdateSize();
  void Place(Sprite* sprite, Vector2 position, Vector2 size) const;

  float Width = 0.66f, Height = 0.825f, BlueBorderSize = 0.1f;
  float FlipX = 1, FlipY = 1;
  bool IsCorner = false;
  Ref<Sprite> whiteCorner, whiteVertical, whiteHorizontal, whiteMid, verticalDivider, horizontalDivider;

  FIELDS(Component, Width, Height, BlueBorderSize, FlipX, FlipY, IsCorner, whiteCorner, whiteVertical,
         whiteHorizontal, whiteMid, verticalDivider, horizontalDivider)
};
