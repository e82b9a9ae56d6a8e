// A colour as four floats from 0 to 1.
#pragma once

#include "engine/base/maths.h"

// Arithmetic goes channel by channel, alpha included, and nothing is clamped: White + Red gives
// {2, 1, 1, 2}. Whoever needs the range from 0 to 1 has to clamp the result.
struct Colour {
  float R = 0, G = 0, B = 0, A = 1;

  Colour() = default;
  constexpr Colour(float r, float g, float b, float a = 1) : R(r), G(g), B(b), A(a) {}
  explicit Colour(Vector4 v) : R(v.x), G(v.y), B(v.z), A(v.w) {}
  // Division by 255 makes 255 exactly 1, and 51 about 0.2.
  static Colour FromBytes(int r, int g, int b, int a = 255) {
    return {static_cast<float>(r) / 255.0f, static_cast<float>(g) / 255.0f, static_cast<float>(b) / 255.0f,
            static_cast<float>(a) / 255.0f};
  }
  Vector4 ToVector() const { return {R, G, B, A}; }
  Colour WithAlpha(float a) const { return {R, G, B, a}; }

  Colour operator+(const Colour& o) const { return {R + o.R, G + o.G, B + o.B, A + o.A}; }
  Colour operator-(const Colour& o) const { return {R - o.R, G - o.G, B - o.B, A - o.A}; }
  Colour operator*(const Colour& o) const { return {R * o.R, G * o.G, B * o.B, A * o.A}; }
  // This scales alpha, too; WithAlpha changes the opacity alone.
  Colour operator*(float f) const { return {R * f, G * f, B * f, A * f}; }
  // Compares the floats exactly, so colours that were computed may differ by a rounding.
  bool operator==(const Colour&) const = default;
};

namespace Colours {
inline constexpr Colour White{1, 1, 1}, Black{0, 0, 0}, Clear{0, 0, 0, 0}, Red{1, 0, 0}, Green{0, 1, 0},
    Blue{0, 0, 1}, Grey{0.5f, 0.5f, 0.5f}, Yellow{1, 0.92f, 0.016f};
}
