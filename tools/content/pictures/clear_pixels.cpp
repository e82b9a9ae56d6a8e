/*
 * Gives fully clear pixels the mean colour of the known ones among their eight neighbours, and
 * leaves their alpha at 0. Each pass reaches one pixel further out from the visible shape, up to
 * eight, and it ends early when a pass fills nothing, as in a picture that is all clear or has no
 * clear pixels.
 */
#include "content/pictures/clear_pixels.h"

void SpreadEdges(Image& image) {
  const int width = image.Width, height = image.Height;
  // Ring after ring, as far as smaller copies of the picture mix pixels.
  std::vector<uint8_t> known(static_cast<size_t>(width) * height);
  for (size_t i = 0; i < known.size(); ++i) known[i] = image.Pixels[i * 4 + 3] != 0;
  for (int ring = 0; ring < 8; ++ring) {
    std::vector<size_t> filled;
    for (int y = 0; y < height; ++y)
      for (int x = 0; x < width; ++x) {
        const size_t i = static_cast<size_t>(y) * width + x;
        if (known[i]) continue;
        int sum[3] = {}, count = 0;
        for (int ny = std::max(0, y - 1); ny <= std::min(height - 1, y + 1); ++ny)
          for (int nx = std::max(0, x - 1); nx <= std::min(width - 1, x + 1); ++nx) {
            const size_t n = static_cast<size_t>(ny) * width + nx;
            if (!known[n]) continue;
            for (size_t c = 0; c < 3; ++c) sum[c] += image.Pixels[n * 4 + c];
            ++count;
          }
        if (!count) continue;
        for (size_t c = 0; c < 3; ++c) image.Pixels[i * 4 + c] = static_cast<uint8_t>(sum[c] / count);
        filled.push_back(i);
      }
    if (filled.empty()) return;
    // Marked only after the whole pass; otherwise colours would run on to the right and downwards
    // within one ring.
    for (size_t i : filled) known[i] = 1;
  }
}
