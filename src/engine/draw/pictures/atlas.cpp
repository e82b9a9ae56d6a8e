#include "engine/draw/pictures/atlas.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <unordered_map>

#include "engine/draw/graphics_card.h"

namespace {

constexpr int kPageWidth = 1024, kPageHeight = 1024, kLongestOnPage = 512;

// Pixels around each picture. At a smooth edge, one that is drawn at a quarter of its size is read so far beyond it.
constexpr int kBorder = 2;

// With so many pages, room is used sparingly, and what nobody holds any more gives way, before another one is made.
constexpr size_t kEnoughPages = 4;

// Made by the driver alone: a picture of its size beside it would double the time that a new page takes.
class PageTexture : public Texture {
 public:
  PageTexture() {
    mName = "atlas";
    mWidth = mPixelWidth = kPageWidth;
    mHeight = mPixelHeight = kPageHeight;
    Handle();
  }

 private:
  void Upload() const override {
    glTexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(GraphicsCard::StoredFormat(mFormat)), mPixelWidth,
                 mPixelHeight, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  }
};

// A page is filled in rows from the bottom up. A row can be used again once nobody holds any of its pictures.
class Page {
 public:
  std::optional<AtlasPlace> Add(const Image& image, bool sparingly) {
    const int width = image.Width + 2 * kBorder, height = image.Height + 2 * kBorder;
    Row* row = BegunRowFor(width, height, sparingly ? kPageHeight : height * 5 / 4 + 4);
    if (!row) row = NewRow(height, sparingly);
    if (!row) return std::nullopt;
    const int x = row->Filled + kBorder, y = row->Bottom + kBorder;
    row->Filled += width;
    if (GraphicsCard::IsRunning()) mTexture->SetPixels(WithBorder(image), x - kBorder, y - kBorder);
    constexpr float across = kPageWidth, up = kPageHeight;
    return AtlasPlace{mTexture,
                      {static_cast<float>(x) / across, static_cast<float>(y) / up,
                       static_cast<float>(image.Width) / across, static_cast<float>(image.Height) / up},
                      row->Users};
  }

 private:
  struct Row {
    int Bottom, Height, Filled = 0;
    // Whoever only remembers it knows, when it has ended, that his pixels are gone.
    std::shared_ptr<int> Users = std::make_shared<int>(0);
  };

  Row* BegunRowFor(int width, int height, int mostHeight) {
    Row* best = nullptr;
    for (Row& row : mRows)
      if (row.Filled > 0 && row.Filled + width <= kPageWidth && row.Height >= height &&
          row.Height <= mostHeight && (!best || row.Height < best->Height))
        best = &row;
    return best;
  }

  // In place of the lowest free rows that are high enough together.
  Row* NewRow(int height, bool mayDisplace) {
    for (auto first = mRows.begin(), last = first; last != mRows.end(); ++last) {
      const bool isFree = last->Filled == 0 || (mayDisplace && last->Users.use_count() == 1);
      if (!isFree) {
        first = last + 1;
        continue;
      }
      const int bottom = first->Bottom, spare = last->Bottom + last->Height - bottom - height;
      if (spare < 0) continue;
      auto above = mRows.erase(first, last + 1);
      if (spare > 0) above = mRows.insert(above, {bottom + height, spare});
      return &*mRows.insert(above, {bottom, height});
    }
    return nullptr;
  }

  // Smoothing at the edge must not mix in the neighbour.
  static Image WithBorder(const Image& image) {
    Image wide(image.Width + 2 * kBorder, image.Height + 2 * kBorder);
    for (int y = 0; y < wide.Height; ++y) {
      const int from = Clamp(y - kBorder, 0, image.Height - 1);
      std::memcpy(wide.Pixel(kBorder, y), image.Pixel(0, from), static_cast<size_t>(image.Width) * 4);
      for (int x = 0; x < kBorder; ++x) {
        std::memcpy(wide.Pixel(x, y), image.Pixel(0, from), 4);
        std::memcpy(wide.Pixel(wide.Width - 1 - x, y), image.Pixel(image.Width - 1, from), 4);
      }
    }
    return wide;
  }

  Asset<Texture> mTexture = std::make_shared<PageTexture>();
  std::vector<Row> mRows{{0, kPageHeight}};  // from the bottom to the top, without a gap
};

std::vector<std::unique_ptr<Page>>& Pages() {
  static auto* pages = new std::vector<std::unique_ptr<Page>>;
  return *pages;
}

// A picture that is loaded anew with each visit of a screen finds its pixels where they were, for as long as their
// row hasn't been used anew.
AtlasPlace AddLoaded(const std::string& path, const Image& image) {
  struct Former {
    size_t Pixels = 0;  // their hash
    Asset<Texture> Page;
    Rect Area;
    std::weak_ptr<int> User;
  };
  static auto* formers = new std::unordered_map<std::string, Former>;
  Former& former = (*formers)[path];
  const size_t pixels = std::hash<std::string_view>()(
      {reinterpret_cast<const char*>(image.Pixels.data()), image.Pixels.size()});
  if (former.Pixels == pixels && !former.User.expired())
    return {former.Page, former.Area, former.User.lock()};
  const AtlasPlace place = Atlas::Add(image);
  former = {pixels, place.Page, place.Area, place.User};
  return place;
}

}  // namespace

AtlasPlace Atlas::Add(const Image& image) {
  if (image.Empty()) return {Texture::Missing(), {0, 0, 1, 1}, nullptr};
  if (std::max(image.Width, image.Height) > kLongestOnPage)
    return {std::make_shared<Texture>(image), {0, 0, 1, 1}, nullptr};
  for (const bool sparingly : {false, true}) {
    if (sparingly && Pages().size() < kEnoughPages) break;
    for (const auto& page : Pages())
      if (std::optional<AtlasPlace> place = page->Add(image, sparingly)) return *place;
  }
  return *Pages().emplace_back(std::make_unique<Page>())->Add(image, false);
}

AtlasPlace Atlas::Find(const Asset<Texture>& picture) {
  const bool fits = picture->IsPicture() && picture->Format() == PixelFormat::Rgba8 &&
                    picture->Wrap() == TextureWrap::Clamp && picture->Filter() == TextureFilter::Linear &&
                    std::max(picture->PixelWidth(), picture->PixelHeight()) <= kLongestOnPage;
  if (!fits) return {picture, {0, 0, 1, 1}, nullptr};
  std::shared_ptr<AtlasPlace>& place = picture->mAtlasPlace;
  if (!place || place->Version != picture->mVersion) {
    const Image pixels = picture->Read();
    place = std::make_shared<AtlasPlace>(picture->Path().empty() ? Add(pixels)
                                                                 : AddLoaded(picture->Path(), pixels));
    place->Version = picture->mVersion;
    if (GraphicsCard::IsRunning()) picture->mImage = {};  // they lie in the page now
  }
  return *place;
}
