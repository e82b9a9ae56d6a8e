/*
 * Blurs each row of a picture on its own, so that it smears sideways only. DrawOut weights colours
 * by alpha, sends the row twice through a moving mean and divides the alpha out again. Two passes
 * weight near pixels more than far ones: 80 pixels give a reach of 20 a pass, so 40 to each side
 * in all.
 */
#include "content/pictures/drawn_out.h"

#include <array>
#include <cmath>

#include "engine/base/maths.h"

namespace {

using Pixel = std::array<float, 4>;  // its colour times its alpha, and that

// The mean of each pixel's neighbours.
std::vector<Pixel> Smooth(const std::vector<Pixel>& row, int reach, bool repeats) {
  const int width = static_cast<int>(row.size());
  std::vector<Pixel> smooth(row.size());
  Pixel sum{};
  const auto add = [&](int at, float sign) {
    // The second remainder is for places left of the row: with a width of 10, -3 becomes 7.
    const Pixel& pixel = row[repeats ? ((at % width) + width) % width : Clamp(at, 0, width - 1)];
    for (size_t c = 0; c < 4; ++c) sum[c] += pixel[c] * sign;
  };
  for (int x = -reach; x < reach; ++x) add(x, 1);
  for (int x = 0; x < width; ++x) {
    add(x + reach, 1);
    // Rounding in the running sum can leave it slightly below zero.
    for (size_t c = 0; c < 4; ++c) smooth[x][c] = std::max(sum[c], 0.0f) / static_cast<float>(2 * reach + 1);
    add(x - reach, -1);
  }
  return smooth;
}

}  // namespace

void DrawOut(Image& image, int pixels, bool repeats) {
  std::vector<Pixel> row(image.Width);
  for (int y = 0; y < image.Height; ++y) {
    for (int x = 0; x < image.Width; ++x) {
      const uint8_t* from = image.Pixel(x, y);
      for (size_t c = 0; c < 4; ++c) row[x][c] = static_cast<float>(c < 3 ? from[c] * from[3] : from[3]);
    }
    for (int pass = 0; pass < 2; ++pass) row = Smooth(row, pixels / 4, repeats);
    const auto byte = [](float value) {
      return static_cast<uint8_t>(std::lround(Clamp(value, 0.0f, 255.0f)));
    };
    for (int x = 0; x < image.Width; ++x) {
      uint8_t* to = image.Pixel(x, y);
      to[3] = byte(row[x][3]);
      // Where alpha rounds to 0 the colour is set to black, which also avoids a division by zero.
      for (size_t c = 0; c < 3; ++c) to[c] = to[3] ? byte(row[x][c] / row[x][3]) : 0;
    }
  }
}
