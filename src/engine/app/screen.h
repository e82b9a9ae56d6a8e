// The screen's size, and what the game may ask of the window that shows it.
#pragma once

#include "engine/draw/screen_size.h"

namespace Screen {

void SetWindowSize(int width, int height);

bool IsInFront();  // its window has the keys
bool IsFullScreen();
void SetFullScreen(bool fullScreen);
// Frames a second, at most; 0 leaves it to the display.
void SetFrameRate(int framesPerSecond);

}  // namespace Screen
