#include "engine/draw/screen_size.h"

#include "engine/base/maths.h"

constinit Event<> Screen::Resized;

static int gWindowWidth = 1280, gWindowHeight = 720;

int Screen::Width() {
  return RoundToInt(static_cast<float>(Height() * WindowWidth()) / static_cast<float>(WindowHeight()));
}
int Screen::Height() {
  return 720;
}
float Screen::Scale() {
  return static_cast<float>(WindowHeight()) / static_cast<float>(Height());
}

int Screen::WindowWidth() {
  return gWindowWidth;
}
int Screen::WindowHeight() {
  return gWindowHeight;
}
void Screen::TakeWindowSize(int width, int height) {
  gWindowWidth = width;
  gWindowHeight = height;
}
