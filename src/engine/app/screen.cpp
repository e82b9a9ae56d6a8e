#include "engine/app/screen.h"

#include "engine/app/window.h"
#include "engine/base/maths.h"

constinit Event<> Screen::Resized;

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
  return Window::Current() ? Window::Current()->Width() : 1280;
}
int Screen::WindowHeight() {
  return Window::Current() ? Window::Current()->Height() : 720;
}

void Screen::SetWindowSize(int width, int height) {
  if (Window* window = Window::Current()) window->SetSize(width, height);
}
bool Screen::IsFullScreen() {
  return Window::Current() && Window::Current()->IsFullScreen();
}
void Screen::SetFullScreen(bool fullScreen) {
  if (Window* window = Window::Current()) window->SetFullScreen(fullScreen);
}
void Screen::SetFrameRate(int framesPerSecond) {
  if (Window* window = Window::Current()) window->SetFrameRate(framesPerSecond);
}
