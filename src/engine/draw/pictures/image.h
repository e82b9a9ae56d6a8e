// Pixels in memory: decoded from a PNG or JPEG file, read back from what was drawn, or made by code.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/colour.h"

struct Image {
  int Width = 0, Height = 0;
  std::vector<uint8_t> Pixels;  // red, green, blue, alpha; rows from the bottom up

  Image() = default;
  Image(int width, int height, Colour fill = Colours::Clear);

  bool Empty() const { return Pixels.empty(); }
  uint8_t* Pixel(int x, int y) { return &Pixels[(static_cast<size_t>(y) * Width + x) * 4]; }
  const uint8_t* Pixel(int x, int y) const { return &Pixels[(static_cast<size_t>(y) * Width + x) * 4]; }
  Colour At(int x, int y) const;  // beyond the edges, the nearest pixel
  void Set(int x, int y, Colour colour);

  static constexpr int kLongestSide = 16384;
  // Nothing when it is neither PNG nor JPEG, or larger than that.
  static std::optional<Image> Decode(std::string_view file, int longestSide = kLongestSide);
  // Of the built content: "Icons/Play" is textures/Icons/Play.pixels, .png or .jpg. Nothing when there is
  // none; empty when it is damaged, which is reported.
  static std::optional<Image> Load(const std::string& path);
  // What the content builder stores: larger than a PNG, and read many times as fast.
  std::string Pack() const;
  static std::optional<Image> Unpack(std::string_view file);  // nothing when it is damaged, or something else
  Image UpsideDown() const;
  std::string ToPng() const;
  std::string ToJpeg(int quality = 90) const;  // without alpha
};
