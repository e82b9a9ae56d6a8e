// Letters as they are drawn: made when first needed, at the very size at which they appear, and kept in an
// atlas for as long as anybody uses its page.
#pragma once

#include "engine/draw/pictures/atlas.h"
#include "engine/kit/font_face.h"

struct GlyphImage {
  AtlasPlace Place;  // without a page for what leaves no trace, such as a space
  int Left = 0, Bottom = 0, Width = 0, Height = 0;  // in pixels, from where the pen stands
};

struct GlyphStyle {
  float Pixels = 0;    // of an em
  float Shift = 0;     // to the right, less than a pixel
  float Outline = 0;   // the edge alone, this far to both sides
  float Softness = 0;  // blurred this far
  bool operator==(const GlyphStyle&) const = default;
};

GlyphImage FindGlyphImage(const FontFace& face, uint32_t glyph, GlyphStyle style);
