/*
 * Renders glyphs to white images in the atlas and finds them again by face, glyph and style. A
 * request is rounded, looked up, and on a miss goes through Make: outline, shift, optional edge,
 * coverage, optional blur, atlas. The table holds weak references only, so an entry can outlive
 * its image and is then made anew. Callers keep an image alive by holding the AtlasPlace they were
 * given.
 */
#include "engine/kit/glyph_images.h"

#include FT_STROKER_H

#include <optional>
#include <unordered_map>

#include "engine/base/maths.h"

namespace {

struct GlyphKey {
  const FontFace* Face;
  uint32_t Glyph;
  GlyphStyle Style;
  bool operator==(const GlyphKey&) const = default;
};

struct KeyHash {
  size_t operator()(const GlyphKey& key) const {
    // Takes in the same fields that equality compares, so equal keys meet in one bucket.
    size_t hash = std::hash<const void*>()(key.Face) ^ key.Glyph;
    for (const float value : {key.Style.Pixels, key.Style.Shift, key.Style.Outline, key.Style.Softness})
      hash = hash * 1000003 ^ std::hash<float>()(value);
    return hash;
  }
};

// How much of each pixel is covered; rows from the bottom up.
struct Coverage {
  int Left = 0, Bottom = 0, Width = 0, Height = 0;
  std::vector<uint8_t> Pixels;

  // With a free pixel around it, so that it can be drawn between pixels.
  Coverage(GlyphOutline& outline, int margin) {
    // Pixels stay empty here, by which Make knows a glyph without a trace.
    if (outline.Empty()) return;
    FT_Outline view = outline.View();
    FT_BBox box;
    FT_Outline_Get_CBox(&view, &box);
    // The shift rounds down, also below zero, and adding 63 first rounds up. Edges at -10 and 130
    // with a margin of 1 give Left -2 and Width 6.
    Left = static_cast<int>(box.xMin >> 6) - margin;
    Bottom = static_cast<int>(box.yMin >> 6) - margin;
    Width = static_cast<int>((box.xMax + 63) >> 6) + margin - Left;
    Height = static_cast<int>((box.yMax + 63) >> 6) + margin - Bottom;
    Pixels.resize(static_cast<size_t>(Width) * static_cast<size_t>(Height));
    // Moves the lower left of the bitmap to the origin. The points belong to the outline that was
    // passed in, so that one moves too.
    FT_Outline_Translate(&view, -Left * 64, -Bottom * 64);
    FT_Bitmap bitmap{};
    bitmap.width = static_cast<unsigned>(Width);
    bitmap.rows = static_cast<unsigned>(Height);
    // A negative pitch tells FreeType that the first row in memory is the lowest.
    bitmap.pitch = -Width;
    bitmap.buffer = Pixels.data();
    bitmap.num_grays = 256;
    bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
    FT_Outline_Get_Bitmap(FontLibrary(), &view, &bitmap);
  }

  void Blur(float radius) {
    // A bell curve whose deviation is half the radius, kept for one side as the other is the same.
    // Radius 2 gives 1, 0.61 and 0.14, which become 0.40, 0.24 and 0.05.
    std::vector<float> weights(static_cast<size_t>(radius) + 1);
    float sum = 0;
    for (size_t i = 0; i < weights.size(); ++i) {
      const float distance = static_cast<float>(i) / (radius * 0.5f);
      weights[i] = std::exp(-0.5f * distance * distance);
      // All weights but the middle one are used on both sides, so they count twice; the sum of 1
      // keeps the brightness.
      sum += weights[i] * (i ? 2.0f : 1.0f);
    }
    for (float& weight : weights) weight /= sum;
    // Rows first and then columns give the same as a blur in both directions at once, with far
    // fewer steps.
    BlurLines(weights, Width, Height, 1, Width);
    BlurLines(weights, Height, Width, Width, 1);
  }

 private:
  void BlurLines(const std::vector<float>& weights, int length, int lines, int step, int nextLine) {
    std::vector<float> line(static_cast<size_t>(length));
    for (int k = 0; k < lines; ++k) {
      uint8_t* pixels = &Pixels[static_cast<size_t>(k * nextLine)];
      // Reads from a copy, because pixels already written would otherwise flow into their
      // neighbours. What lies beyond the ends counts as 0.
      for (int i = 0; i < length; ++i) line[static_cast<size_t>(i)] = pixels[i * step];
      for (int i = 0; i < length; ++i) {
        float value = line[static_cast<size_t>(i)] * weights[0];
        for (int d = 1; d < static_cast<int>(weights.size()); ++d)
          value += ((i >= d ? line[static_cast<size_t>(i - d)] : 0) +
                    (i + d < length ? line[static_cast<size_t>(i + d)] : 0)) *
                   weights[static_cast<size_t>(d)];
        pixels[i * step] = static_cast<uint8_t>(value + 0.5f);
      }
    }
  }
};

// Traces both sides of the outline, so that the result is a band twice as wide as `width`. When
// the stroker fails it is empty.
GlyphOutline EdgeOf(GlyphOutline& outline, float width) {
  GlyphOutline edge;
  FT_Stroker stroker = nullptr;
  if (FT_Stroker_New(FontLibrary(), &stroker) != 0) return edge;
  FT_Stroker_Set(stroker, std::lround(width * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
  FT_Outline view = outline.View();
  FT_UInt points = 0, contours = 0;
  if (FT_Stroker_ParseOutline(stroker, &view, false) == 0 &&
      FT_Stroker_GetCounts(stroker, &points, &contours) == 0) {
    edge.Points.resize(points);
    edge.Tags.resize(points);
    edge.Ends.resize(contours);
    FT_Outline made = edge.View();
    // The export appends behind the points the outline claims to have, so the counts go to zero
    // while the room stays.
    made.n_points = made.n_contours = 0;
    FT_Stroker_Export(stroker, &made);
  }
  FT_Stroker_Done(stroker);
  return edge;
}

GlyphImage Make(const FontFace& face, uint32_t glyph, const GlyphStyle& style) {
  GlyphOutline outline = face.Outline(glyph, style.Pixels);
  outline.Move(style.Shift, 0);
  if (style.Outline > 0 && !outline.Empty()) outline = EdgeOf(outline, style.Outline);
  // The blur needs room to fade out: a softness of 1.5 gives a margin of 3.
  Coverage coverage(outline, 1 + static_cast<int>(std::ceil(style.Softness)));
  if (coverage.Pixels.empty()) return {};
  if (style.Softness > 0) coverage.Blur(style.Softness);
  Image image(coverage.Width, coverage.Height, Colour(1, 1, 1, 0));
  // Only alpha carries the coverage; the white takes on whatever tint it is drawn with.
  for (size_t i = 0; i < coverage.Pixels.size(); ++i) image.Pixels[i * 4 + 3] = coverage.Pixels[i];
  return {Atlas::Add(image), coverage.Left, coverage.Bottom, coverage.Width, coverage.Height};
}

// An image that stays only while somebody draws with it, so that its row can be used anew.
class KnownImage {
 public:
  KnownImage() = default;
  explicit KnownImage(const GlyphImage& image)
      : mImage(image),
        mPage(image.Place.Page.Shared()),
        mUser(image.Place.User),
        mIsMade(true),
        mIsEmpty(!image.Place.Page),
        mIsShared(image.Place.User != nullptr) {
    // The strong references are dropped, or this table itself would keep the page and its row in
    // use.
    mImage.Place.Page = nullptr;
    mImage.Place.User = nullptr;
  }

  std::optional<GlyphImage> Get() const {
    if (!mIsMade) return {};
    GlyphImage image = mImage;
    image.Place.Page.SetShared(mPage.lock());
    image.Place.User = mUser.lock();
    // An empty image is good forever. Others need their page, and those that came with a user need
    // that one alive as well.
    const bool isThere = mIsEmpty || (image.Place.Page && (image.Place.User || !mIsShared));
    return isThere ? std::optional(image) : std::nullopt;
  }

 private:
  GlyphImage mImage;
  std::weak_ptr<Resource> mPage;
  std::weak_ptr<int> mUser;
  bool mIsMade = false, mIsEmpty = false, mIsShared = false;
};

}  // namespace

GlyphImage FindGlyphImage(const FontFace& face, uint32_t glyph, GlyphStyle style) {
  static auto* images = new std::unordered_map<GlyphKey, KnownImage, KeyHash>;
  // Differences that nobody sees make no new image.
  const auto quarters = [](float value) { return std::round(value * 4) / 4; };
  // 16.1 pixels become 16 and 16.13 become 16.25. The shift stays exact, so each different shift
  // makes its own image.
  style = {quarters(style.Pixels), style.Shift, quarters(style.Outline), quarters(style.Softness)};
  KnownImage& known = (*images)[{&face, glyph, style}];
  if (std::optional<GlyphImage> image = known.Get()) return *std::move(image);
  GlyphImage image = Make(face, glyph, style);
  known = KnownImage(image);
  return image;
}
