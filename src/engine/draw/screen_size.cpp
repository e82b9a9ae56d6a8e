/*
 * Keeps the window's size and derives from it the game's own 720-high units, the pixels drawn and
 * the black bars. The rest follows from what TakeWindowSize stored last. A 1920 by 1080 window
 * gives a Width of 720 * 1920 / 1080 = 1280.
 */
#include "engine/draw/screen_size.h"

#include <algorithm>

#include "engine/base/maths.h"
#include "engine/draw/graphics_card.h"

constinit Event<> Screen::Resized;

static int gWindowWidth = 1280, gWindowHeight = 720, gBarHeight = 0;

int Screen::Width() {
  return RoundToInt(static_cast<float>(Height() * WindowWidth()) / static_cast<float>(WindowHeight()));
}
int Screen::Height() {
  return 720;
}
float Screen::Scale() {
  return static_cast<float>(DrawnHeight()) / static_cast<float>(Height());
}

int Screen::WindowWidth() {
  return gWindowWidth;
}
int Screen::WindowHeight() {
  return gWindowHeight;
}
int Screen::BarHeight() {
  return gBarHeight;
}

// Both sides go by the same test on the whole area, so they are halved together and the picture
// keeps its shape.
static int Drawn(int side) {
  constexpr int kMostInSoftware = 2560 * 1600;
  const bool isTooLarge = GraphicsCard::IsInSoftware() && gWindowWidth * gWindowHeight > kMostInSoftware;
  return isTooLarge ? side / 2 : side;
}
int Screen::DrawnWidth() {
  return Drawn(gWindowWidth);
}
int Screen::DrawnHeight() {
  return Drawn(gWindowHeight);
}

// A window of 600 by 1000 has room for a picture 450 high: each bar gets (1000 - 450) / 2 = 275.
// An odd pixel left over goes to the picture.
void Screen::TakeWindowSize(int width, int height) {
  gBarHeight = std::max(0, height - std::max(width * 3 / 4, 1)) / 2;
  gWindowWidth = width;
  gWindowHeight = height - 2 * gBarHeight;
}
