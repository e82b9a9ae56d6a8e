// The graphics card: whether there is one to draw with, and what is bound on it, so that nothing is bound twice.
#pragma once

#include <cstddef>

enum class PixelFormat;

// What it was given.
struct DrawCounts {
  int Calls = 0, Triangles = 0, Cameras = 0;
};

class GraphicsCard {
 public:
  static void Start();  // with a new context, in which nothing is bound
  static void Stop();
  static bool IsRunning();
  static bool IsInSoftware();  // there is no graphics card, whatever the driver puts around that

  static constexpr int kUnits = 16, kSpareUnit = kUnits - 1;  // the last is for changing textures
  static unsigned StoredFormat(PixelFormat format);           // as OpenGL calls it
  static void BindTexture(int unit, unsigned target, unsigned handle);
  static void DeleteTexture(unsigned handle);
  static void Sharpen(unsigned target);  // textures seen at a flat angle, where that costs little
  // Told of what it is to draw. In software it begins while the rest is being prepared, instead of at the frame's end.
  static void Took(size_t triangles);
  static void UseProgram(unsigned handle);
  static void BindArray(unsigned handle);

  // Whether blending, culling and depth are as the last pass of a shader wanted them.
  static inline bool HasStatesOfPass = false;
};
