// The window with its OpenGL context, and all that the player's devices report to it.
#pragma once

#include <ctime>

#include "engine/object/event.h"

struct SDL_Rect;
struct SDL_Window;
union SDL_Event;

class Window {
 public:
  enum class Kind {
    Shown,
    Hidden,  // drawn into, but on no display
    None     // nothing is drawn; it has a size all the same
  };

  // Throws std::runtime_error with a sentence for the player.
  Window(Kind kind, int width, int height);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;
  static Window* Current();  // null without one

  // Between two frames: hands on what has come since the last call. While the window is minimised, it waits
  // there.
  void ReadEvents();
  bool IsClosed() const { return mClosed; }
  bool IsMinimised() const { return mMinimised; }
  bool IsInFront() const { return mIsInFront && !mMinimised; }
  static inline Event<> Asleep;  // about once a second while it is minimised, and no frame runs
  // The player has pressed the button that closes it. Whoever must ask him first keeps it open by a false.
  static inline Event<bool&> CloseButton;
  static inline Event<> DisplayLost;                       // the program ends right after it
  void Show();                                             // what was drawn, at the display's next turn
  void Rest();                                             // as long as that would have taken
  bool HasLostPicture() const { return mHasLostPicture; }  // it is to be shown again, even the same

  void SetSize(int width, int height);  // from the next frame on
  // It appears in the size that the desktop's scale asks for, and within its free part, also when it comes back from the
  // full screen. A size that the player or the desktop has given it stays.
  void FitDesktop();
  // `scale` times as large as far as there is room, and round the same middle.
  static SDL_Rect Fit(const SDL_Rect& now, float scale, const SDL_Rect& free);
  bool IsFullScreen() const { return mFullScreen; }
  void SetFullScreen(bool fullScreen);
  void SetFrameRate(int framesPerSecond) { mFrameRate = framesPerSecond; }
  // How many of the display's turns each frame stays, so that frames come evenly and as near to the limit as that allows.
  // Both count by the second; a limit of 0 is none.
  static int TurnsOfFrame(int display, int limit);

 private:
  void Create(int width, int height);
  void Handle(const SDL_Event& event);
  void HandleWindowEvent(int what);
  void HandleKey(const SDL_Event& event);
  void HandleMouse(const SDL_Event& event);
  void SetMinimised(bool minimised);
  void PressCloseButton();
  void FitOnceFramed();
  void StayWithinDesktop(float scale = 1);
  void TakeSize();
  double KeepPace();

  Kind mKind;
  SDL_Window* mWindow = nullptr;
  void* mContext = nullptr;
  int mWantedWidth, mWantedHeight;
  int mFrameRate = 0, mTurns = 1;
  bool mFitsDesktop = false;
  double mFramedAt = 0;  // by then the desktop has given it a frame; 0 when nothing is left to fit
  bool mFullScreen = false, mMinimised = false, mClosed = false, mIsInFront = true, mHasLostPicture = false;
  double mShownAt = 0;
  std::clock_t mWorkedUntil = 0;
};
