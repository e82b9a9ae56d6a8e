// Where each letter of a text stands, and how large the whole is. Needs no window.
#pragma once

#include <string_view>
#include <vector>

#include "engine/base/colour.h"
#include "engine/object/asset.h"

class Font;
class FontFace;

ENUM(TextAlignment, Left, Centre, Right)

struct TextFormat {
  Asset<Font> Typeface;
  float Size = 1;        // of an em, in UI units
  float MaxWidth = 0;    // lines are broken there; 0 for none
  bool OneLine = false;  // in place of breaking, what is too long ends in "…"
  TextAlignment Alignment = TextAlignment::Left;
  float CharacterSpacing = 1;  // times the usual distance
  float LineSpacing = 1.2f;    // from line to line, in ems

  bool operator==(const TextFormat&) const = default;
};

struct TextLayout {
  struct Letter {
    const FontFace* Face;
    uint32_t Glyph;
    Vector2 Place;  // of its start on the base line, counted from the upper left corner of the text
    int Colour;     // of those below; -1 for the text's own
    int Line;
  };

  std::vector<Letter> Letters;
  std::vector<Colour>
      Colours;  // set inside the text: "RGBA(1.000, 0.500, 0.000, 1.000)" colours what follows
  std::vector<float> LineWidths;
  float Width = 0, Height = 0;

  static TextLayout Make(std::string_view text, const TextFormat& format);
};
