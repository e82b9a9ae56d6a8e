// One hidden window for all benchmarks that draw, as the game has one.
#pragma once

#include "engine/app/window.h"
#include "engine/draw/draw.h"

inline void OpenWindow() {
  [[maybe_unused]] static const Window* window = new Window(Window::Kind::Hidden, 320, 180);
  if (!Draw::IsRunning()) Draw::Start();
}

// Waits until all is drawn.
inline void Finish() {
  Draw::ScreenTarget()->Read(0, 0, 1, 1);
}
