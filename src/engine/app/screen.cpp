/*
 * Hands the game's wishes and questions about its window to the current one; where there is none,
 * the wishes are dropped and both questions are answered with false.
 */
#include "engine/app/screen.h"

#include "engine/app/window.h"

void Screen::SetWindowSize(int width, int height) {
  if (Window* window = Window::Current()) window->SetSize(width, height);
}
bool Screen::IsInFront() {
  return Window::Current() && Window::Current()->IsInFront();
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
