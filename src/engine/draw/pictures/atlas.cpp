#include "engine/draw/pictures/atlas.h"

#include <algorithm>

namespace {

constexpr int kPageSize = 2048, kLongestSide = 512, kBorder = 1;

// A page is filled in rows from the bottom up. It is used again once nobody holds any of its pictures.
class Page {
 public:
  Page() : mTexture(std::make_shared<Texture>(Image(kPageSize, kPageSize), "atlas")) {}

  std::optional<AtlasPlace> Add(const Image& image) {
    if (mUsers.use_count() == 1 && !mRows.empty()) {
      mRows.clear();
      mUsers = std::make_shared<int>(0);  // whoever only remembers the old one knows that its pixels are gone
    }
    const int width = image.Width + 2 * kBorder, height = image.Height + 2 * kBorder;
    Row* best = nullptr;
    for (Row& row : mRows)
      if (row.Height >= height && row.Height <= height * 5 / 4 + 4 && row.Filled + width <= kPageSize &&
          (!best || row.Height < best->Height))
        best = &row;
    if (!best) {
      const int bottom = mRows.empty() ? 0 : mRows.back().Bottom + mRows.back().Height;
      if (bottom + height > kPageSize) return std::nullopt;
      best = &mRows.emplace_back(Row{bottom, height, 0});
    }
    const int x = best->Filled + kBorder, y = best->Bottom + kBorder;
    best->Filled += width;
    mTexture->SetPixels(WithBorder(image), x - kBorder, y - kBorder);
    constexpr float size = kPageSize;
    return AtlasPlace{mTexture,
                      {static_cast<float>(x) / size, static_cast<float>(y) / size,
                       static_cast<float>(image.Width) / size, static_cast<float>(image.Height) / size},
                      mUsers};
  }

 private:
  struct Row {
    int Bottom, Height, Filled;
  };

  // Smoothing at the edge must not mix in the neighbour.
  static Image WithBorder(const Image& image) {
    Image wide(image.Width + 2 * kBorder, image.Height + 2 * kBorder);
    for (int y = 0; y < wide.Height; ++y)
      for (int x = 0; x < wide.Width; ++x)
        std::memcpy(
            wide.Pixel(x, y),
            image.Pixel(Clamp(x - kBorder, 0, image.Width - 1), Clamp(y - kBorder, 0, image.Height - 1)), 4);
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
    place = std::make_shared<AtlasPlace>(Add(picture->Read()));
    place->Version = picture->mVersion;
  }
  return *place;
}
