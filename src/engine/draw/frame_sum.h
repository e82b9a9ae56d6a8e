// What the graphics card is given for a frame, summed up: SamePicture adds to it, and compares it with the frame before.
#pragma once

#include <optional>
#include <vector>

#include "engine/base/maths.h"

struct FrameSum {
  using Clocks = glm::dvec4;  // exact, however many are added

  struct Sum {
    uint64_t Given = 0, Sprites = 0;  // these apart from all else
    Clocks Read{0};
    bool CanBegin = false;  // the camera that comes next needs nothing of those before it but their picture

    bool IsSame(const Sum& other) const { return Given == other.Given && Sprites == other.Sprites; }
  };
  struct Sprites {
    uint64_t Contents;
    Rect Pixels;
  };
  // Pixels that something reads and changes.
  struct Touched {
    std::optional<Rect> Pixels;  // the whole screen when nobody has said where
    size_t Cameras;              // how many had begun by then
  };

  Sum Total;
  std::vector<Sum> Cameras;  // what it had come to before each one
  std::vector<Sprites> AllSprites;
  std::vector<Touched> AllTouched;
};

// The frame that is being drawn, or reckoned.
struct FrameAtWork {
  FrameSum Now;
  // What was drawn between frames, or once in one of them, may be a picture that cameras show from then on. So all
  // sums begin with it.
  uint64_t Past = 0;
  std::vector<Rect> Parts;  // of the screen; drawing is limited to them, if there are any
  std::optional<Rect> Within;
  bool IsWantedAnyway = false;
};
extern FrameAtWork gFrameAtWork;

inline void AddToSum(uint64_t& sum, uint64_t value) {
  sum = (sum ^ value) * 0x9e3779b97f4a7c15u;
  sum ^= sum >> 29;
}

inline bool IsEmpty(const Rect& rect) {
  return rect.Width <= 0 || rect.Height <= 0;
}

inline Rect Common(const Rect& a, const Rect& b) {
  const float x = std::max(a.X, b.X), y = std::max(a.Y, b.Y);
  return {x, y, std::max(0.0f, std::min(a.X + a.Width, b.X + b.Width) - x),
          std::max(0.0f, std::min(a.Y + a.Height, b.Y + b.Height) - y)};
}
