// What SDL leaves undone between the game's window and the desktop.
#pragma once

struct SDL_Window;

namespace Desktop {

// Before the first window. `displayLost` is called when the display is gone, and the program ends right after it.
void Join(void (*displayLost)());

// How many times as large as usual letters and windows are to be. 1 on Wayland, where SDL sees to that.
float Scale(SDL_Window* window);

// As the game has asked for last, or as the desktop has switched it since by a key of its own.
bool IsFullScreen(SDL_Window* window);
void SetFullScreen(SDL_Window* window, bool fullScreen);

}  // namespace Desktop
