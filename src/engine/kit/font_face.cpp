/*
 * Opens font files and turns their characters into shaped glyphs and outlines. Both libraries read
 * the same bytes: HarfBuzz picks and places glyphs, FreeType looks up characters and gives
 * outlines, and the glyph indices of one are valid in the other. GlyphOutline collects contours
 * from glyphs and from drawn shapes in FreeType's own layout. A FileFace reuses one buffer and one
 * sized FreeType face even in const methods, so calls on the same face must not overlap.
 */
#include "engine/kit/font_face.h"

#include <hb-ot.h>
#include <hb.h>

#include <map>
#include <optional>

#include FT_FREETYPE_H
#include FT_TRUETYPE_TABLES_H

#include "engine/base/log.h"
#include "engine/base/maths.h"
#include "engine/object/content.h"

FT_Library FontLibrary() {
  static const FT_Library library = [] {
    FT_Library made = nullptr;
    if (FT_Init_FreeType(&made) != 0) throw std::runtime_error("the font library can't start");
    return made;
  }();
  return library;
}

// ---- Outlines

void GlyphOutline::Add(const FT_Outline& outline) {
  // Ends hold the index of each contour's last point, so they move up by the points already here:
  // behind 4 points, an end of 2 becomes 6.
  const auto first = static_cast<short>(Points.size());
  Points.insert(Points.end(), outline.points, outline.points + outline.n_points);
  Tags.insert(Tags.end(), outline.tags, outline.tags + outline.n_points);
  for (short i = 0; i < outline.n_contours; ++i)
    Ends.push_back(static_cast<short>(first + outline.contours[i]));
}

void GlyphOutline::AddPolygon(const std::vector<std::pair<float, float>>& corners, bool hole) {
  for (size_t i = 0; i < corners.size(); ++i) {
    // A hole runs through its corners backwards, so that its winding cancels that of the shape
    // around it.
    const auto [x, y] = corners[hole ? corners.size() - 1 - i : i];
    Points.push_back({std::lround(x * 64), std::lround(y * 64)});
    Tags.push_back(FT_CURVE_TAG_ON);
  }
  Ends.push_back(static_cast<short>(Points.size() - 1));
}

void GlyphOutline::AddEllipse(float x, float y, float radius, bool hole) {
  // Eight arcs, each bent by a point outside of the circle.
  const float outside = radius / std::cos(kPi / 8);
  for (int i = 0; i < 16; ++i) {
    // Negative turns run clockwise like the filled polygons; a hole runs the other way.
    const float turn = static_cast<float>(hole ? i : -i) * kPi / 8, reach = i % 2 ? outside : radius;
    Points.push_back(
        {std::lround((x + std::cos(turn) * reach) * 64), std::lround((y + std::sin(turn) * reach) * 64)});
    Tags.push_back(i % 2 ? FT_CURVE_TAG_CONIC : FT_CURVE_TAG_ON);
  }
  Ends.push_back(static_cast<short>(Points.size() - 1));
}

void GlyphOutline::Move(float x, float y) {
  for (FT_Vector& point : Points) {
    point.x += std::lround(x * 64);
    point.y += std::lround(y * 64);
  }
}

// The view points into the three vectors, so adding points makes it stale, and whatever FreeType
// does to its points happens to this outline. Without flags the fill is by non-zero winding, which
// lets opposite contours cut holes.
FT_Outline GlyphOutline::View() {
  return {static_cast<short>(Ends.size()),
          static_cast<short>(Points.size()),
          Points.data(),
          Tags.data(),
          Ends.data(),
          FT_OUTLINE_NONE};
}

// ---- Files

namespace {

class FileFace : public FontFace {
 public:
  // Neither library copies the bytes, so mBytes has to live as long as the face.
  explicit FileFace(std::string bytes) : mBytes(std::move(bytes)) {
    const auto* start = reinterpret_cast<const FT_Byte*>(mBytes.data());
    if (FT_New_Memory_Face(FontLibrary(), start, static_cast<FT_Long>(mBytes.size()), 0, &mFace) != 0)
      throw std::runtime_error("this is no font");
    hb_blob_t* blob = hb_blob_create(mBytes.data(), static_cast<unsigned>(mBytes.size()),
                                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    mShaper = hb_font_create(face);
    mUnits = static_cast<float>(hb_face_get_upem(face));
    // The font keeps its own reference to the face, and the face to the blob, so these two can be
    // let go.
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    mBuffer = hb_buffer_create();
    const auto* table = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(mFace, FT_SFNT_OS2));
    // Without a usable height in the table, the default of FontFace stays.
    if (table && table->sCapHeight > 0) mCapHeight = static_cast<float>(table->sCapHeight) / mUnits;
  }

  uint32_t Find(char32_t character) const override { return FT_Get_Char_Index(mFace, character); }

  void Shape(std::string_view text, std::vector<ShapedGlyph>& glyphs) const override {
    hb_buffer_clear_contents(mBuffer);
    const int length = static_cast<int>(text.size());
    // For UTF-8 a cluster is a byte offset into the text, which becomes the glyph's Start.
    hb_buffer_add_utf8(mBuffer, text.data(), length, 0, length);
    hb_buffer_guess_segment_properties(mBuffer);
    // The guess may choose right to left; glyphs are wanted in the order in which the pen moves
    // right.
    hb_buffer_set_direction(mBuffer, HB_DIRECTION_LTR);
    hb_shape(mShaper, mBuffer, nullptr, 0);
    unsigned count = 0;
    const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(mBuffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(mBuffer, &count);
    for (unsigned i = 0; i < count; ++i)
      glyphs.push_back({infos[i].codepoint, infos[i].cluster, InEms(places[i].x_offset),
                        InEms(places[i].y_offset), InEms(places[i].x_advance)});
  }

  GlyphOutline Outline(uint32_t glyph, float pixels) const override {
    GlyphOutline outline;
    // At 72 dots per inch a point is a pixel, and sizes are in 1/64: 16 pixels are passed as 1024.
    FT_Set_Char_Size(mFace, 0, std::lround(pixels * 64), 72, 72);
    // Light hinting moves edges up and down only, so that letters stay as wide as they were measured.
    if (FT_Load_Glyph(mFace, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP) == 0)
      outline.Add(mFace->glyph->outline);
    return outline;
  }

 private:
  // A HarfBuzz font whose scale isn't set measures in the font's own units: 512 of 1024 are 0.5
  // em.
  float InEms(hb_position_t units) const { return static_cast<float>(units) / mUnits; }

  std::string mBytes;
  FT_Face mFace = nullptr;
  hb_font_t* mShaper = nullptr;
  hb_buffer_t* mBuffer = nullptr;
  float mUnits = 1000;
};

}  // namespace

const FontFace* FontFace::Load(const std::string& name) {
  static auto* faces = new std::map<std::string, std::unique_ptr<FontFace>>;
  // The entry is made before the file is read, so a font that fails stays null and is logged once.
  const auto [place, isNew] = faces->emplace(name, nullptr);
  if (isNew) {
    try {
      std::optional<std::string> bytes = Content::Read("fonts/" + name + ".ttf");
      if (!bytes) throw std::runtime_error("there is no such file");
      place->second = std::make_unique<FileFace>(*std::move(bytes));
    } catch (const std::runtime_error& error) {
      LogError("fonts/{0}.ttf: {1}", name, error.what());
    }
  }
  return place->second.get();
}
