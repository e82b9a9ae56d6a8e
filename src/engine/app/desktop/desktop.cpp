#include "engine/app/desktop/desktop.h"

#include <SDL.h>
#include <SDL_syswm.h>

// These give common names to types and macros, such as Window and None. So the file stands in a folder of its own, since
// sources of one folder are compiled together, and it includes little else of the game.
#include <X11/Xatom.h>
#include <X11/Xlib.h>

#include "engine/base/text.h"

namespace {

void (*gDisplayLost)() = nullptr;

// On X11:
bool gIsFullScreen = false;
bool gHasNews = false;  // the window's states have changed since that was read
Uint64 gAskedAt = 0;

bool IsOnX11() {
  return std::string_view(SDL_GetCurrentVideoDriver()) == "x11";
}

// X11's library ends the program at any error. Some, such as that of a missing graphics driver, SDL reports, too. When the
// display is gone, as after logging out, nothing can keep the program, but the game hears of it first.
void OutliveErrors() {
  XSetErrorHandler([](Display*, XErrorEvent*) { return 0; });
  XSetIOErrorHandler([](Display*) {
    gDisplayLost();
    return 0;
  });
}

Atom States(Display* display) {
  return XInternAtom(display, "_NET_WM_STATE", False);
}
Atom FullScreen(Display* display) {
  return XInternAtom(display, "_NET_WM_STATE_FULLSCREEN", False);
}

// Among a window's states, or what the desktop supports.
bool ListsFullScreen(Display* display, Window window, Atom list) {
  constexpr long kMostAtoms = 1024;
  Atom type;
  int bits;
  unsigned long count = 0, rest;
  unsigned char* found = nullptr;
  XGetWindowProperty(display, window, list, 0, kMostAtoms, False, XA_ATOM, &type, &bits, &count, &rest,
                     &found);
  const Atom* const first = reinterpret_cast<const Atom*>(found);
  const bool isListed = std::find(first, first + count, FullScreen(display)) != first + count;
  if (found) XFree(found);
  return isListed;
}

bool KnowsFullScreen(Display* display) {
  return ListsFullScreen(display, DefaultRootWindow(display), XInternAtom(display, "_NET_SUPPORTED", False));
}

// Sees all events before the game does, and keeps those that only X11 has.
int HearNews(void*, SDL_Event* event) {
  if (event->type != SDL_SYSWMEVENT) return 1;
  const XEvent& happened = event->syswm.msg->msg.x11.event;
  if (happened.type == PropertyNotify && happened.xproperty.atom == States(happened.xany.display))
    gHasNews = true;
  return 0;
}

auto OnX11(SDL_Window* window) {
  SDL_SysWMinfo info;
  SDL_VERSION(&info.version);
  SDL_GetWindowWMInfo(window, &info);
  return info.info.x11;
}

// Not by SDL, which doesn't notice when the desktop switches it back, and would undo that at some later time. The answer
// is a change of the window's states.
void AskForFullScreen(Display* display, Window window, bool fullScreen) {
  XEvent wish{};
  wish.xclient.type = ClientMessage;
  wish.xclient.window = window;
  wish.xclient.message_type = States(display);
  wish.xclient.format = 32;
  wish.xclient.data.l[0] = fullScreen;  // 1 adds it to them, 0 takes it away
  wish.xclient.data.l[1] = static_cast<long>(FullScreen(display));
  XSendEvent(display, DefaultRootWindow(display), False, SubstructureNotifyMask | SubstructureRedirectMask,
             &wish);
}

// Where windows draw their own frames, as on GNOME, one that comes back maximised would be too high by its title, and more
// so each time. It comes back as it was before, and is maximised then.
void SwitchOnWayland(SDL_Window* window, bool fullScreen) {
  const bool comesBackMaximised = !fullScreen && SDL_GetWindowFlags(window) & SDL_WINDOW_MAXIMIZED;
  if (comesBackMaximised) SDL_RestoreWindow(window);
  SDL_SetWindowFullscreen(window, fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
  if (comesBackMaximised) SDL_MaximizeWindow(window);
}

}  // namespace

void Desktop::Join(void (*displayLost)()) {
  if (!IsOnX11()) return;
  gDisplayLost = displayLost;
  OutliveErrors();
  SDL_SetEventFilter(&HearNews, nullptr);
  SDL_EventState(SDL_SYSWMEVENT, SDL_ENABLE);
}

float Desktop::Scale(SDL_Window* window) {
  if (!IsOnX11()) return 1;
  constexpr float kUsualDotsPerInch = 96;
  const char* const dotsPerInch = XGetDefault(OnX11(window).display, "Xft", "dpi");
  return std::max(1.0f, ParseFloat(dotsPerInch ? dotsPerInch : "").value_or(0) / kUsualDotsPerInch);
}

bool Desktop::IsFullScreen(SDL_Window* window) {
  if (!IsOnX11()) return SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN;
  // Asked several times in a row, the desktop still answers the first time.
  constexpr Uint64 kMillisecondsToAnswer = 500;
  if (gHasNews && SDL_GetTicks64() > gAskedAt + kMillisecondsToAnswer) {
    gHasNews = false;
    const auto x11 = OnX11(window);
    gIsFullScreen = ListsFullScreen(x11.display, x11.window, States(x11.display));
  }
  return gIsFullScreen;
}

void Desktop::SetFullScreen(SDL_Window* window, bool fullScreen) {
  if (!IsOnX11()) return SwitchOnWayland(window, fullScreen);
  if (fullScreen == gIsFullScreen || !KnowsFullScreen(OnX11(window).display)) return;
  AskForFullScreen(OnX11(window).display, OnX11(window).window, fullScreen);
  gIsFullScreen = fullScreen;
  gAskedAt = SDL_GetTicks64();
}
