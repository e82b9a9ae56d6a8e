// Reading a picture, beside a bare copy of its pixels. A new screen reads dozens within a frame.
#include <benchmark/benchmark.h>

#include <cstring>

#include "engine/draw/pictures/image.h"

namespace {

// A disc with a soft edge and a shaded face: about as busy as a button.
Image Disc() {
  constexpr int kSide = 128;
  Image image(kSide, kSide);
  for (int y = 0; y < kSide; ++y)
    for (int x = 0; x < kSide; ++x) {
      const float distance = std::hypot(static_cast<float>(x - kSide / 2), static_cast<float>(y - kSide / 2));
      const float shade = static_cast<float>(y) / kSide;
      image.Set(x, y, Colour(1, shade, 0, Clamp01((50 - distance) / 8)));
    }
  return image;
}

void CopyPixels(benchmark::State& state) {
  const Image image = Disc();
  for (auto _ : state) {
    Image copy = image;
    benchmark::DoNotOptimize(copy.Pixels.data());
  }
}
BENCHMARK(CopyPixels);

void ReadPackedPicture(benchmark::State& state) {
  const std::string file = Disc().Pack();
  for (auto _ : state) benchmark::DoNotOptimize(Image::Unpack(file));
}
BENCHMARK(ReadPackedPicture);

void ReadPngPicture(benchmark::State& state) {
  const std::string file = Disc().ToPng();
  for (auto _ : state) benchmark::DoNotOptimize(Image::Decode(file));
}
BENCHMARK(ReadPngPicture);

}  // namespace
