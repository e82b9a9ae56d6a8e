#include "reference_picture.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "engine/base/file.h"
#include "engine/base/text.h"
#include "engine/object/content.h"

namespace {

// References are stored at a quarter of the width and height, in steps of 8 of 255, which keeps their files small.
constexpr int kStoredPixel = 4;
constexpr int kStep = 8;

// Squares of 8 by 8 pixels are compared. A wholly different driver (GALLIUM_DRIVER=softpipe) changes up to 12 of their
// 14,400 visibly, and spokes that are missing from the wheels change some 60.
constexpr int kSquare = 2;  // in stored pixels
constexpr int kVisible = 32;
constexpr int kMostOf1000 = 2;

// Each pixel is the mean of a square.
Image Shrink(const Image& picture, int by) {
  Image small(picture.Width / by, picture.Height / by);
  for (int y = 0; y < small.Height; ++y)
    for (int x = 0; x < small.Width; ++x)
      for (int channel = 0; channel < 4; ++channel) {
        int sum = 0;
        for (int i = 0; i < by * by; ++i) sum += picture.Pixel(x * by + i % by, y * by + i / by)[channel];
        small.Pixel(x, y)[channel] = static_cast<uint8_t>(sum / (by * by));
      }
  return small;
}

Image ToReference(const Image& picture) {
  Image reference = Shrink(picture, kStoredPixel);
  for (uint8_t& value : reference.Pixels)
    value = static_cast<uint8_t>(std::min(255, (value + kStep / 2) / kStep * kStep));
  return reference;
}

// White where the two differ, and as small as there are squares.
Image Compare(const Image& before, const Image& now) {
  const Image a = Shrink(before, kSquare), b = Shrink(now, kSquare);
  Image differences(b.Width, b.Height, Colours::Black);
  for (int y = 0; y < b.Height; ++y)
    for (int x = 0; x < b.Width; ++x)
      for (int channel = 0; channel < 3; ++channel)
        if (std::abs(a.Pixel(x, y)[channel] - b.Pixel(x, y)[channel]) > kVisible)
          differences.Set(x, y, Colours::White);
  return differences;
}

// Before on the left, now on the right, and dark what has stayed the same.
Image SideBySide(const Image& before, const Image& now, const Image& differences) {
  constexpr int kZoom = 2;
  Image both(2 * kZoom * now.Width, kZoom * now.Height);
  for (int y = 0; y < both.Height; ++y)
    for (int x = 0; x < both.Width; ++x) {
      const int fromX = x / kZoom % now.Width, fromY = y / kZoom;
      const bool differs = differences.Pixel(fromX / kSquare, fromY / kSquare)[0] > 0;
      const Colour colour = (x / kZoom < now.Width ? before : now).At(fromX, fromY);
      both.Set(x, y, (differs ? colour : colour * 0.4f).WithAlpha(1));
    }
  return both;
}

}  // namespace

void ExpectLikeReference(const std::string& name, const Image& picture) {
  const std::filesystem::path build = std::filesystem::path(Content::Folder()).parent_path();
  const std::string file = build.parent_path() / "tests/play/pictures" / (name + ".png");
  const Image now = ToReference(picture);
  const Image before = Image::Decode(ReadFile(file).value_or("")).value_or(Image(now.Width, now.Height));
  ASSERT_EQ(std::pair(before.Width, before.Height), std::pair(now.Width, now.Height)) << file;
  const Image differences = Compare(before, now);
  int changed = 0;
  for (size_t i = 0; i < differences.Pixels.size(); i += 4) changed += differences.Pixels[i] > 0;
  const int squares = differences.Width * differences.Height;
  if (std::getenv("VEXA_RENEW_PICTURES")) {
    if (changed > 0) EXPECT_TRUE(WriteFile(file, now.ToPng()));
    return;
  }
  if (changed * 1000 <= kMostOf1000 * squares) return;
  const std::string shown = build / "pictures" / name;
  WriteFile(shown + ".png", picture.ToPng());
  WriteFile(shown + "-difference.png", SideBySide(before, now, differences).ToPng());
  ADD_FAILURE() << Format("{0} differs in {1} of {2} squares, and {3} would be allowed.\n", name, changed,
                          squares, kMostOf1000 * squares / 1000)
                << "  now:                 " << shown << ".png\n"
                << "  before beside now:   " << shown << "-difference.png\n"
                << "If it should look like that: ./check --renew-pictures";
}
