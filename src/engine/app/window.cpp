#include "engine/app/window.h"

#include <SDL.h>

#include <csignal>
#include <cstdlib>
#include <stdexcept>

#include "engine/app/desktop/desktop.h"
#include "engine/app/screen.h"
#include "engine/base/clock.h"
#include "engine/base/maths.h"
#include "engine/draw/draw.h"
#include "engine/draw/pictures/image.h"
#include "engine/input/input.h"
#include "engine/object/frame.h"
#include "engine/sound/sound.h"

namespace {

Window* gWindow = nullptr;

using Happened = InputEvent::Kind;

struct KeyRange {
  SDL_Keycode First, Last;
  Key As;  // the first one; the others follow
};

// Keys without a character of their own. The others have the same numbers there and here.
constexpr KeyRange kKeys[] = {
    {SDLK_F1, SDLK_F12, Key::F1},
    {SDLK_F13, SDLK_F15, Key::F13},
    {SDLK_KP_1, SDLK_KP_9, Key::Keypad1},
    {SDLK_KP_0, SDLK_KP_0, Key::Keypad0},
    {SDLK_KP_PERIOD, SDLK_KP_PERIOD, Key::KeypadPeriod},
    {SDLK_KP_DIVIDE, SDLK_KP_ENTER, Key::KeypadDivide},  // / * - + Enter
    {SDLK_KP_EQUALS, SDLK_KP_EQUALS, Key::KeypadEquals},
    {SDLK_UP, SDLK_UP, Key::UpArrow},
    {SDLK_DOWN, SDLK_DOWN, Key::DownArrow},
    {SDLK_RIGHT, SDLK_RIGHT, Key::RightArrow},
    {SDLK_LEFT, SDLK_LEFT, Key::LeftArrow},
    {SDLK_INSERT, SDLK_INSERT, Key::Insert},
    {SDLK_HOME, SDLK_HOME, Key::Home},
    {SDLK_END, SDLK_END, Key::End},
    {SDLK_PAGEUP, SDLK_PAGEUP, Key::PageUp},
    {SDLK_PAGEDOWN, SDLK_PAGEDOWN, Key::PageDown},
    {SDLK_NUMLOCKCLEAR, SDLK_NUMLOCKCLEAR, Key::Numlock},
    {SDLK_CAPSLOCK, SDLK_CAPSLOCK, Key::CapsLock},
    {SDLK_SCROLLLOCK, SDLK_SCROLLLOCK, Key::ScrollLock},
    {SDLK_RSHIFT, SDLK_RSHIFT, Key::RightShift},
    {SDLK_LSHIFT, SDLK_LSHIFT, Key::LeftShift},
    {SDLK_RCTRL, SDLK_RCTRL, Key::RightControl},
    {SDLK_LCTRL, SDLK_LCTRL, Key::LeftControl},
    {SDLK_RALT, SDLK_RALT, Key::RightAlt},
    {SDLK_LALT, SDLK_LALT, Key::LeftAlt},
    {SDLK_LGUI, SDLK_LGUI, Key::LeftWindows},
    {SDLK_RGUI, SDLK_RGUI, Key::RightWindows},
    {SDLK_MODE, SDLK_MODE, Key::AltGr},
    {SDLK_HELP, SDLK_HELP, Key::Help},
    {SDLK_PRINTSCREEN, SDLK_PRINTSCREEN, Key::Print},
    {SDLK_SYSREQ, SDLK_SYSREQ, Key::SysReq},
    {SDLK_PAUSE, SDLK_PAUSE, Key::Pause},
    {SDLK_CLEAR, SDLK_CLEAR, Key::Clear},
    {SDLK_APPLICATION, SDLK_APPLICATION, Key::Menu},
    {SDLK_MENU, SDLK_MENU, Key::Menu},
};

Key KeyFrom(const SDL_Keysym& pressed) {
  if (pressed.sym < 128) return static_cast<Key>(pressed.sym);
  for (const KeyRange& range : kKeys)
    if (pressed.sym >= range.First && pressed.sym <= range.Last)
      return static_cast<Key>(static_cast<int>(range.As) + pressed.sym - range.First);
  // On a keyboard of another script, letters and digits are known by their places.
  if (pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z)
    return static_cast<Key>(static_cast<int>(Key::A) + pressed.scancode - SDL_SCANCODE_A);
  if (pressed.scancode >= SDL_SCANCODE_1 && pressed.scancode <= SDL_SCANCODE_9)
    return static_cast<Key>(static_cast<int>(Key::Alpha1) + pressed.scancode - SDL_SCANCODE_1);
  if (pressed.scancode == SDL_SCANCODE_0) return Key::Alpha0;
  // Latin, Greek and Cyrillic: what the game's letters show.
  const bool isCharacter = pressed.sym > 0xA0 && pressed.sym < 0x530;
  return isCharacter ? static_cast<Key>(static_cast<int>(Key::FirstCharacter) + pressed.sym) : Key::None;
}

[[noreturn]] void MissDriver() {
  throw std::runtime_error(std::string("The game needs a graphics driver with OpenGL 3.3 (") +
                           SDL_GetError() + ")");
}

// A terminal that is closed asks the game to quit, as SIGTERM does, which SDL hears. The game isn't killed with it like one
// that has crashed, nor with the program that reads what it prints.
void OutliveTerminal() {
  const auto before = std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
  if (before == SIG_IGN) std::signal(SIGHUP, SIG_IGN);  // chosen by nohup
  std::signal(SIGPIPE, SIG_IGN);
}

// In its title bar, and among the desktop's windows.
void SetIcon(SDL_Window* window) {
  const std::optional<Image> picture = Image::Load("Logo/Window");
  if (!picture || picture->Empty()) return;
  Image fromAbove = picture->UpsideDown();
  SDL_Surface* icon =
      SDL_CreateRGBSurfaceWithFormatFrom(fromAbove.Pixels.data(), fromAbove.Width, fromAbove.Height, 32,
                                         4 * fromAbove.Width, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, icon);
  SDL_FreeSurface(icon);
}

}  // namespace

Window* Window::Current() {
  return gWindow;
}

Window::Window(Kind kind, int width, int height) : mKind(kind), mWantedWidth(width), mWantedHeight(height) {
  Screen::TakeWindowSize(width, height);
  if (kind != Kind::None) {
    if (kind == Kind::Hidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // Asked for a display where there can't be one, Wayland's library complains on its own.
    if (kind == Kind::Shown && !std::getenv("XDG_RUNTIME_DIR")) SDL_SetHint(SDL_HINT_VIDEODRIVER, "x11");
    SDL_SetHint(SDL_HINT_APP_NAME, "Vexa");
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");         // fingers and mouse are told apart here
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "1");         // but for the left button: see HandleMouse
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");   // the click to the front acts, as on Wayland
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // a wish to quit comes from outside, then
    // When it finds no display, SDL takes a driver whose windows nobody sees.
    const std::string_view driver = SDL_Init(SDL_INIT_VIDEO) == 0 ? SDL_GetCurrentVideoDriver() : "dummy";
    if (kind == Kind::Shown && (driver == "offscreen" || driver == "dummy"))
      throw std::runtime_error("There is no display: start the game from a desktop, or with --headless");
    if (kind == Kind::Shown) {
      OutliveTerminal();
      Desktop::Join([] { DisplayLost(); });
    }
    SDL_GL_LoadLibrary(nullptr);  // graphics drivers leave things behind when they are unloaded
    Create(width, height);
    if (kind == Kind::Shown) SetIcon(mWindow);
  }
  gWindow = this;
}

Window::~Window() {
  gWindow = nullptr;
  if (mKind == Kind::None) return;
  SDL_GL_DeleteContext(mContext);
  SDL_DestroyWindow(mWindow);
}

void Window::Create(int width, int height) {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // the picture is put together elsewhere and only shown here
  const Uint32 flags =
      SDL_WINDOW_OPENGL | (mKind == Kind::Shown ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : 0);
  SDL_Window* window =
      SDL_CreateWindow("Vexa", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, flags);
  if (!window) MissDriver();
  if (!mContext) mContext = SDL_GL_CreateContext(window);
  if (!mContext || SDL_GL_MakeCurrent(window, mContext) != 0) {
    SDL_DestroyWindow(window);
    MissDriver();
  }
  if (mWindow) SDL_DestroyWindow(mWindow);
  mWindow = window;
  SDL_GL_SetSwapInterval(mKind == Kind::Shown ? 1 : 0);
  if (mKind == Kind::Shown) SDL_SetWindowMinimumSize(mWindow, 640, 360);
  SDL_GL_GetDrawableSize(mWindow, &width, &height);
  Screen::TakeWindowSize(width, height);
}

// ---- Size

void Window::SetSize(int width, int height) {
  mWantedWidth = std::max(width, 1);
  mWantedHeight = std::max(height, 1);
  if (mKind == Kind::Shown) SDL_SetWindowSize(mWindow, mWantedWidth, mWantedHeight);
}

void Window::FitDesktop() {
  if (mKind != Kind::Shown) return;
  // Drawn in software, a frame of the race takes a third longer at this one, and twice as long at twice the width.
  constexpr float kLargestInSoftware = 1.5f;
  const float scale = Desktop::Scale(mWindow);
  mFitsDesktop = true;
  StayWithinDesktop(Draw::IsInSoftware() ? std::min(scale, kLargestInSoftware) : scale);
  FitOnceFramed();
}

// On X11 the frame is known only a while after the window was shown, or has come back from the full screen. Until then the
// size may still be the screen's.
void Window::FitOnceFramed() {
  constexpr double kSecondsUntilFramed = 1;
  if (mFitsDesktop) mFramedAt = SecondsSinceStart() + kSecondsUntilFramed;
}

void Window::StayWithinDesktop(float scale) {
  SDL_Rect now, free;
  if (mFullScreen || SDL_GetWindowFlags(mWindow) & SDL_WINDOW_MAXIMIZED ||
      SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(mWindow), &free) != 0)
    return;
  SDL_GetWindowSize(mWindow, &now.w, &now.h);
  SDL_GetWindowPosition(mWindow, &now.x, &now.y);
  // Any other size was given to it by the player, or by a desktop that places its windows itself.
  if (now.w != mWantedWidth || now.h != mWantedHeight) return;
  // Wayland tells of neither panels nor frames.
  if (std::string_view(SDL_GetCurrentVideoDriver()) == "wayland") free.h -= free.h / 8;
  int top = 0, left = 0, bottom = 0, right = 0;
  SDL_GetWindowBordersSize(mWindow, &top, &left, &bottom, &right);
  const SDL_Rect fit =
      Fit(now, scale, {free.x + left, free.y + top, free.w - left - right, free.h - top - bottom});
  if (fit.w != now.w || fit.h != now.h) SetSize(fit.w, fit.h);
  if (fit.x != now.x || fit.y != now.y) SDL_SetWindowPosition(mWindow, fit.x, fit.y);
}

SDL_Rect Window::Fit(const SDL_Rect& now, float scale, const SDL_Rect& free) {
  const auto size = [scale](int wanted, int room) {
    return static_cast<int>(std::min(static_cast<float>(wanted) * scale, static_cast<float>(room)));
  };
  const int width = size(now.w, free.w), height = size(now.h, free.h);
  return {std::clamp(now.x + (now.w - width) / 2, free.x, free.x + free.w - width),
          std::clamp(now.y + (now.h - height) / 2, free.y, free.y + free.h - height), width, height};
}

void Window::SetFullScreen(bool fullScreen) {
  if (fullScreen == mFullScreen) return;
  if (mKind == Kind::Shown) Desktop::SetFullScreen(mWindow, fullScreen);
  mFullScreen = fullScreen;
  FitOnceFramed();
}

void Window::TakeSize() {
  int width = mWantedWidth, height = mWantedHeight;
  if (mKind == Kind::Shown) SDL_GL_GetDrawableSize(mWindow, &width, &height);
  if (width == Screen::WindowWidth() && height == Screen::WindowHeight() + 2 * Screen::BarHeight()) return;
  if (mKind == Kind::Hidden) Create(width, height);  // one of these can't change its size
  Screen::TakeWindowSize(width, height);
  mHasLostPicture = true;  // also where as many pixels are drawn as before
  Screen::Resized();
}

// ---- Events

void Window::ReadEvents() {
  if (mKind != Kind::None) {
    SDL_Event event;
    while (SDL_PollEvent(&event)) Handle(event);
    while (mMinimised && !mClosed) SDL_WaitEventTimeout(&event, 1000) ? Handle(event) : Asleep();
    if (mKind == Kind::Shown) SetFullScreen(Desktop::IsFullScreen(mWindow));  // it may have a key of its own
    if (mFramedAt > 0 && SecondsSinceStart() > mFramedAt) {
      mFramedAt = 0;
      StayWithinDesktop();
    }
  }
  TakeSize();
}

// In the pixels that the game sees, from shares of the whole window.
static Vector2 PlaceOf(Vector2 fromBelow, Vector2 windowSize) {
  const float bar =
      static_cast<float>(Screen::BarHeight() * Screen::Height()) / static_cast<float>(Screen::WindowHeight());
  const Vector2 drawn(Screen::Width(), static_cast<float>(Screen::Height()) + 2 * bar);
  return fromBelow * (drawn / windowSize) - Vector2(0, bar);
}

static void ReportFinger(const SDL_TouchFingerEvent& finger) {
  const Happened what = finger.type == SDL_FINGERDOWN ? Happened::FingerDown
                        : finger.type == SDL_FINGERUP ? Happened::FingerUp
                                                      : Happened::FingerMove;
  Input::Report({what, finger.fingerId, PlaceOf({finger.x, 1 - finger.y}, Vector2(1))});
}

void Window::Handle(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT:
      mClosed = true;
      return;
    case SDL_WINDOWEVENT:
      return HandleWindowEvent(event.window.event);
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      return HandleKey(event);
    case SDL_TEXTINPUT:
      return Input::Report(InputEvent(event.text.text));
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return HandleMouse(event);
    case SDL_MOUSEWHEEL:
      return Input::Report({Happened::Wheel, Vector2(event.wheel.preciseX, event.wheel.preciseY)});
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return event.tfinger.touchId == SDL_MOUSE_TOUCHID ? HandleMouse(event) : ReportFinger(event.tfinger);
    default:
      return;
  }
}

// The left button counts as the finger that SDL makes of it. Of the button itself SDL swallows the next press when it went
// up over another window: on X11 nobody has told it of that.
void Window::HandleMouse(const SDL_Event& event) {
  // Mouse events count in the window's units, of which a dense display has fewer.
  int width, height;
  SDL_GetWindowSize(mWindow, &width, &height);
  const Vector2 size(std::max(width, 1), std::max(height, 1));
  const auto place = [size](Vector2 fromAbove) {
    return PlaceOf({fromAbove.x + 0.5f, size.y - fromAbove.y - 0.5f}, size);
  };
  const bool isDown = event.type == SDL_FINGERDOWN || event.type == SDL_MOUSEBUTTONDOWN;
  const Happened press = isDown ? Happened::MouseDown : Happened::MouseUp;
  switch (event.type) {
    case SDL_MOUSEMOTION:  // tells what SDL_FINGERMOTION does, too
      return Input::Report({Happened::MouseMove, place({event.motion.x, event.motion.y})});
    case SDL_FINGERDOWN:
    case SDL_FINGERUP:
      return Input::Report({press, 0, place(Vector2(event.tfinger.x, event.tfinger.y) * size)});
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.button == SDL_BUTTON_RIGHT || event.button.button == SDL_BUTTON_MIDDLE)
        Input::Report({press, event.button.button == SDL_BUTTON_RIGHT ? 1 : 2,
                       place({event.button.x, event.button.y})});
      return;
    default:
      return;
  }
}

void Window::HandleWindowEvent(int what) {
  if (mKind != Kind::Shown && (what == SDL_WINDOWEVENT_HIDDEN || what == SDL_WINDOWEVENT_SHOWN)) return;
  switch (what) {
    case SDL_WINDOWEVENT_MINIMIZED:
    case SDL_WINDOWEVENT_HIDDEN:
      return SetMinimised(true);
    case SDL_WINDOWEVENT_RESTORED:
    case SDL_WINDOWEVENT_MAXIMIZED:
    case SDL_WINDOWEVENT_SHOWN:
      return SetMinimised(false);
    case SDL_WINDOWEVENT_FOCUS_LOST:
    case SDL_WINDOWEVENT_FOCUS_GAINED:
      mIsInFront = what == SDL_WINDOWEVENT_FOCUS_GAINED;
      if (!mIsInFront) Input::Report({Happened::MouseCancel, 0});  // it may go up where nobody hears of it
      mHasLostPicture = true;  // on Wayland its title bar changes with the next one
      return Frame::SetFocus(mIsInFront);
    case SDL_WINDOWEVENT_CLOSE:
      return PressCloseButton();
    case SDL_WINDOWEVENT_EXPOSED:
    case SDL_WINDOWEVENT_SIZE_CHANGED:
      mHasLostPicture = true;
      return;
    default:
      return;
  }
}

void Window::HandleKey(const SDL_Event& event) {
  const Key key = KeyFrom(event.key.keysym);
  const bool isDown = event.type == SDL_KEYDOWN;
  // As everywhere on the desktop. Enter may have been down before Alt: that it goes up counts all the same.
  if (isDown && (key == Key::F11 || (key == Key::Return && (event.key.keysym.mod & KMOD_ALT)))) {
    if (!event.key.repeat) SetFullScreen(!mFullScreen);
    return;
  }
  if (key != Key::None) Input::Report({isDown ? Happened::KeyDown : Happened::KeyUp, key});
}

void Window::SetMinimised(bool minimised) {
  if (minimised == mMinimised) return;
  mMinimised = minimised;
  Frame::SetPaused(minimised);
  Sound::SetPaused(minimised);
  minimised ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
}

void Window::PressCloseButton() {
  bool closes = true;
  CloseButton(closes);
  if (closes)
    mClosed = true;
  else if (mMinimised)
    SDL_RestoreWindow(mWindow);  // or he wouldn't see what he is asked
}

// ---- Showing

int Window::TurnsOfFrame(int display, int limit) {
  return limit > 0 ? std::max(1, RoundToInt(1.0 * display / limit)) : 1;
}

// Asks the driver to hold each frame for its turns of the display. Answers the seconds that a frame has to take anyway: a
// little less than those turns, and waiting for the display takes the rest.
double Window::KeepPace() {
  SDL_DisplayMode mode{};
  SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(mWindow), &mode);
  const int rate = mode.refresh_rate > 0 ? mode.refresh_rate : 60;
  const int turns = TurnsOfFrame(rate, mFrameRate);
  if (turns != mTurns) SDL_GL_SetSwapInterval(mTurns = turns);
  return (turns - 0.05) / rate;
}

void Window::Show() {
  if (mKind == Kind::None) return;
  SDL_GL_SwapWindow(mWindow);
  mHasLostPicture = false;
  if (mKind != Kind::Hidden) Rest();
}

void Window::Rest() {
  // Windows that nobody sees, and some drivers, don't wait for the display, or not for all of its turns.
  const double early = mShownAt + KeepPace() - SecondsSinceStart();
  if (early > 0) SDL_Delay(static_cast<Uint32>(early * 1000));
  // Nothing tells that a window is covered, but then another one has the keys. It rests for most of the time,
  // and wakes with whatever happens to it.
  constexpr double kShortestRest = 0.05, kLongestRest = 0.3;
  const double worked = static_cast<double>(std::clock() - mWorkedUntil) / CLOCKS_PER_SEC;  // on all cores
  mWorkedUntil = std::clock();
  const double rest = std::clamp(4 * worked, kShortestRest, kLongestRest);
  if (!mIsInFront) SDL_WaitEventTimeout(nullptr, static_cast<int>(rest * 1000));
  mShownAt = SecondsSinceStart();
}
