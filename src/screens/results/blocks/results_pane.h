// A framed pane around its object's place, with a glow along its top edge and lines across. It builds its pieces
// when it starts, and keeps that size.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "engine/draw/shading/material.h"
#include "engine/kit/anchor_point.h"
#include "engine/object/component.h"

class Sprite;

class ResultsPane : public Component {
 public:
  void Hide(bool hide);

 private:
  void OnStart() override;
  void BuildFrame();
  void BuildHighlight();
  void AddPiece(const Asset<Texture>& picture, AnchorPoint anchor, Vector3 position, Vector2 size);

  Asset<Texture> topLeft, top, topRight, left, middle, right, bottomLeft, bottom, bottomRight;
  Asset<Texture> horizontalSeparator;
  Asset<Texture> highlightTopLeft, highlightTop, highlightTopRight;
  Asset<Material> GUIMaterial;  // the usual one when there is none
  float height = 1, width = 1;
  float highlight_glow_width = 0, highlight_glow_height = 0;  // in pixels, beyond the frame
  std::vector<float> horizontalSeparatorList;                 // from the top edge, negative

  std::vector<Ref<Sprite>> mPieces;

  FIELDS(Component, topLeft, top, topRight, left, middle, right, bottomLeft, bottom, bottomRight,
         horizontalSeparator, highlightTopLeft, highlightTop, highlightTopRight, GUIMaterial, height, width,
         highlight_glow_width, highlight_glow_height, horizontalSeparatorList)
};
