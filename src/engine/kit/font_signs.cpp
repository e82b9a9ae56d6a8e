/*
 * Draws the game's signs as outlines made in code, behind the same interface as a font file. Find
 * uses the character itself as the glyph's index, and Shape and Outline take their measures from
 * Width and kSide, so that the drawing fits its advance. Cuts are contours that wind against the
 * shape around them. Coins borrow their letter from the face given at construction, which must
 * outlive this one.
 */
#include <map>

#include "engine/base/maths.h"
#include "engine/base/text.h"
#include "engine/kit/font_face.h"

namespace {

constexpr char32_t kCash = U'Ⓢ', kRespect = U'Ⓡ', kGold = U'✪', kUp = U'▲', kDown = U'▼';

// Coins are full discs from which a letter or a star is cut, so that they are as strong as the bold letters
// beside them and take the text's colour.
class SignFace : public FontFace {
 public:
  explicit SignFace(const FontFace* letters) : mLetters(letters) {
    if (letters) mCapHeight = letters->CapHeight();
  }

  uint32_t Find(char32_t character) const override {
    switch (character) {
      case kCash:
      case kRespect:
      case kGold:
      case kUp:
      case kDown:
        return character;
      default:
        return 0;
    }
  }

  void Shape(std::string_view text, std::vector<ShapedGlyph>& glyphs) const override {
    for (size_t position = 0; position < text.size();) {
      const auto start = static_cast<uint32_t>(position);
      const uint32_t sign = Find(NextCharacter(text, position));
      // One glyph for each character, with 0, the box, for anything that is no sign. With capitals
      // 0.7 em high a coin is 0.798 wide and advances 0.888.
      glyphs.push_back({sign, start, 0, 0, Width(sign) + 2 * kSide});
    }
  }

  GlyphOutline Outline(uint32_t sign, float pixels) const override {
    GlyphOutline outline;
    const float middle = mCapHeight / 2 * pixels, left = kSide * pixels, width = Width(sign) * pixels;
    const float right = left + width, centre = left + width / 2;
    if (sign == kUp || sign == kDown) {
      // The triangle is 0.86 of its width high, which makes its sides nearly equal.
      const float half = width * 0.43f;
      if (sign == kUp)
        outline.AddPolygon({{left, middle - half}, {centre, middle + half}, {right, middle - half}});
      else
        outline.AddPolygon({{left, middle + half}, {right, middle + half}, {centre, middle - half}});
    } else if (sign == 0) {
      // The box's line is at least a pixel thick, or it would fade at small sizes: 10 pixels to
      // the em give 1 instead of 0.6, 50 give 3.
      const float line = std::max(1.0f, pixels * 0.06f), top = mCapHeight * pixels;
      outline.AddPolygon({{left, 0}, {left, top}, {right, top}, {right, 0}});
      outline.AddPolygon(
          {{left + line, line}, {left + line, top - line}, {right - line, top - line}, {right - line, line}},
          true);
    } else {
      outline.AddEllipse(centre, middle, width / 2);
      if (sign == kGold)
        CutStar(outline, centre, middle, width * 0.4f);
      else
        CutLetter(outline, sign == kCash ? U'S' : U'R', centre, middle, width * 0.66f);
    }
    return outline;
  }

 private:
  static constexpr float kSide = 0.045f;  // free space on both sides

  float Width(uint32_t sign) const {
    return mCapHeight * (sign == 0 ? 0.6f : sign == kUp || sign == kDown ? 0.85f : 1.14f);
  }

  static void CutStar(GlyphOutline& outline, float x, float y, float radius) {
    std::vector<std::pair<float, float>> corners;
    for (int i = 0; i < 10; ++i) {
      // Ten corners, 36 degrees apart, start at the top and go clockwise, far and near in turn.
      const float turn = kPi / 2 - static_cast<float>(i) * kPi / 5, reach = i % 2 ? radius * 0.42f : radius;
      corners.emplace_back(x + std::cos(turn) * reach, y + std::sin(turn) * reach);
    }
    outline.AddPolygon(corners, true);
  }

  void CutLetter(GlyphOutline& outline, char32_t letter, float x, float y, float height) const {
    // Without letters to borrow from, the coin stays a full disc.
    if (!mLetters) return;
    // Finds the em at which capitals get the wanted height: 14 pixels at a cap height of 0.7 need
    // an em of 20.
    GlyphOutline cut = mLetters->Outline(mLetters->Find(letter), height / mCapHeight);
    FT_Outline view = cut.View();
    FT_BBox box;
    FT_Outline_Get_CBox(&view, &box);
    // The box's middle is half the sum of its edges, and 64 units are a pixel, hence 128.
    cut.Move(x - static_cast<float>(box.xMin + box.xMax) / 128,
             y - static_cast<float>(box.yMin + box.yMax) / 128);
    view = cut.View();
    // Font letters wind the same way as the disc; turned round, they cut a hole instead of adding
    // to it.
    FT_Outline_Reverse(&view);
    outline.Add(view);
  }

  const FontFace* mLetters;
};

}  // namespace

const FontFace* FontFace::Signs(const FontFace* letters) {
  static auto* faces = new std::map<const FontFace*, std::unique_ptr<SignFace>>;
  // Null is a key like any other, for fonts in which no face was loaded.
  std::unique_ptr<SignFace>& face = (*faces)[letters];
  if (!face) face = std::make_unique<SignFace>(letters);
  return face.get();
}
