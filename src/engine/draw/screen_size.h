// The screen as the game sees it: 720 pixels high whatever the window's size, and 1280 wide at 16:9. x counts
// from the left and y from the bottom.
#pragma once

#include "engine/object/event.h"

namespace Screen {

int Width();
int Height();
float Scale();  // pixels that are drawn for one of these

extern Event<> Resized;  // between two frames

// The window's own pixels. Where it is narrower than 4:3, there is a black bar above the picture and one below it, which
// don't count.
int WindowWidth();
int WindowHeight();
int BarHeight();
// Those in which the picture is drawn: as many, or half as many each way where software would be too slow for a race.
// The window shows it stretched then.
int DrawnWidth();
int DrawnHeight();
void TakeWindowSize(int width, int height);  // for the owner of the window, who then calls Resized

}  // namespace Screen
