#include "engine/draw/pictures/atlas.h"

#include <algorithm>
#include <unordered_map>

namespace {

constexpr int kPageWidth = 2048, kPageHeight = 1024, kLongestSide = 512, kBorder = 1;

// A page is filled in rows from the bottom up. It is used again once nobody holds any of its pictures.
class Page {
 public:
  Page() : mTexture(std::make_shared<Texture>(Image(kPageWidth, kPageHeight), "atlas")) {}

  std::optional<AtlasPlace> Add(const Image& image) {
    if (mUsers.use_count() == 1 && !mRows.empty()) {
      mRows.clear();
      mUsers = std::make_shared<int>(0);  // whoever only remembers the old one knows that its pixels are gone
    }
    const int width = image.Width + 2 * kBorder, height = image.Height + 2 * kBorder;
    Row* best = nullptr;
    for (Row& row : mRows)
      if (row.Height >= height && row.Height <= height * 5 / 4 + 4 && row.Filled + width <= kPageWidth &&
          (!best || row.Height < best->Height))
        best = &row;
    if (!best) {
      const int bottom = mRows.empty() ? 0 : mRows.back().Bottom + mRows.back().Height;
      if (bottom + height > kPageHeight) return std::nullopt;
      best = &mRows.emplace_back(Row{bottom, height, 0});
    }
    const int x = best->Filled + kBorder, y = best->Bottom + kBorder;
    best->Filled += width;
    mTexture->SetPixels(WithBorder(image), x - kBorder, y - kBorder);
    constexpr float across = kPageWidth, up = kPageHeight;
    return AtlasPlace{mTexture,
                      {static_cast<float>(x) / across, static_cast<float>(y) / up,
                       static_cast<float>(image.Width) / across, static_cast<float>(image.Height) / up},
                      mUsers};
  }

 private:
  struct Row {
    int Bottom, Height, Filled;
  };

  // Smoothing at the edge must not mix in the neighbour.
  static Image WithBorder(const Image& image) {
    Image wide(image.Width + 2 * kBorder, image.Height + 2 * kBorder);
    for (int y = 0; y < wide.Height; ++y) {
      const int from = Clamp(y - kBorder, 0, image.Height - 1);
      std::memcpy(wide.Pixel(0, y), image.Pixel(0, from), 4);
      std::memcpy(wide.Pixel(kBorder, y), image.Pixel(0, from), static_cast<size_t>(image.Width) * 4);
      std::memcpy(wide.Pixel(wide.Width - 1, y), image.Pixel(image.Width - 1, from), 4);
    }
    return wide;
  }

  Asset<Texture> mTexture;
  std::shared_ptr<int> mUsers = std::make_shared<int>(0);
  std::vector<Row> mRows;
};

std::vector<std::unique_ptr<Page>>& Pages() {
  static auto* pages = new std::vector<std::unique_ptr<Page>>;
  return *pages;
}

// A picture that is loaded anew with each visit of a screen finds its pixels where they were, for as long as their
// page hasn't been used anew.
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
  if (std::max(image.Width, image.Height) > kLongestSide)
    return {std::make_shared<Texture>(image), {0, 0, 1, 1}, nullptr};
  for (const auto& page : Pages())
    if (std::optional<AtlasPlace> place = page->Add(image)) return *place;
  return *Pages().emplace_back(std::make_unique<Page>())->Add(image);
}

AtlasPlace Atlas::Find(const Asset<Texture>& picture) {
  const bool fits = picture->IsPicture() && picture->Format() == PixelFormat::Rgba8 &&
                    picture->Wrap() == TextureWrap::Clamp && picture->Filter() == TextureFilter::Linear &&
                    std::max(picture->PixelWidth(), picture->PixelHeight()) <= kLongestSide;
  if (!fits) return {picture, {0, 0, 1, 1}, nullptr};
  std::shared_ptr<AtlasPlace>& place = picture->mAtlasPlace;
  if (!place || place->Version != picture->mVersion) {
    place = std::make_shared<AtlasPlace>(
        picture->Path().empty() ? Add(picture->Read()) : AddLoaded(picture->Path(), picture->Read()));
    place->Version = picture->mVersion;
  }
  return *place;
}
