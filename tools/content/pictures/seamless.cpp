/*
 * Makes a picture repeat by blending each pixel with the one half a length away, first across and
 * then down on the result. At the edges nearly all comes from the middle, where the two pixels
 * that meet at the seam were neighbours: of 100, places 99 and 0 take from 49 and 50.
 */
#include "content/pictures/seamless.h"

#include <array>
#include <cmath>

#include "engine/base/maths.h"

namespace {

void JoinEdges(Image& image, bool isAcross) {
  const Image from = image;
  const int length = isAcross ? image.Width : image.Height;
  std::array<double, 4> mean{};
  for (size_t i = 0; i < from.Pixels.size(); ++i) mean[i % 4] += from.Pixels[i];
  for (double& channel : mean) channel /= static_cast<double>(from.Pixels.size() / 4);
  for (int y = 0; y < image.Height; ++y)
    for (int x = 0; x < image.Width; ++x) {
      const int at = isAcross ? x : y, other = (at + length / 2) % length;
      const float fromEdge =
          (0.5f + static_cast<float>(std::min(at, length - 1 - at))) / static_cast<float>(length);
      // Mixing two unrelated noises flattens them: half of each leaves 0.71 of the contrast.
      // Dividing by that restores it.
      const float own = glm::smoothstep(0.0f, 0.25f, fromEdge), rough = std::hypot(own, 1 - own);
      const uint8_t* middle = isAcross ? from.Pixel(other, y) : from.Pixel(x, other);
      for (size_t c = 0; c < 4; ++c) {
        const auto average = static_cast<float>(mean[c]);
        const float mixed = Lerp(static_cast<float>(middle[c]), static_cast<float>(from.Pixel(x, y)[c]), own);
        image.Pixel(x, y)[c] =
            static_cast<uint8_t>(std::lround(Clamp(average + (mixed - average) / rough, 0.0f, 255.0f)));
      }
    }
}

}  // namespace

void JoinEdges(Image& image) {
  for (const bool isAcross : {true, false}) JoinEdges(image, isAcross);
}
