// Letters from one font file: which characters it has, how they follow each other, and their outlines.
#pragma once

#include <ft2build.h>
#include FT_OUTLINE_H

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Where a glyph stands behind the one before it. Measures are in ems: 1 is the size of the font.
struct ShapedGlyph {
  uint32_t Index;
  uint32_t Start;  // the byte at which its characters begin
  float X, Y;      // how far it is moved from where the pen stands
  float Advance;
};

// The edge of a glyph at some size, in 1/64 pixels, filled where it winds around a point.
struct GlyphOutline {
  std::vector<FT_Vector> Points;
  std::vector<char> Tags;
  std::vector<short> Ends;

  void Add(const FT_Outline& outline);
  void AddEllipse(float x, float y, float radius, bool hole = false);
  void AddPolygon(const std::vector<std::pair<float, float>>& corners, bool hole = false);  // clockwise
  void Move(float x, float y);
  FT_Outline View();
  bool Empty() const { return Points.empty(); }
};

class FontFace {
 public:
  virtual ~FontFace() = default;
  // "RobotoCondensed-Bold" is fonts/RobotoCondensed-Bold.ttf of the built content. Null when there is none.
  static const FontFace* Load(const std::string& name);
  // Signs that the game draws itself: cash, gold, respect points, up and down, in the style of these letters.
  // A box stands for what nobody can draw.
  static const FontFace* Signs(const FontFace* letters);

  virtual uint32_t Find(char32_t character) const = 0;  // the glyph's index; 0 when it has none
  virtual void Shape(std::string_view text, std::vector<ShapedGlyph>& glyphs) const = 0;
  virtual GlyphOutline Outline(uint32_t glyph, float pixels) const = 0;  // with the em this large
  float CapHeight() const { return mCapHeight; }                         // in ems

 protected:
  float mCapHeight = 0.711f;
};

FT_Library FontLibrary();
