// What a player does, written down: for ./play --input and for tests. Each line is one thing, and begins when
// the one above is over, or at the time before it, if that is later. Blank lines and lines that begin with #
// are skipped.
//
//   tap 640,360
//   tap Play                        an object by its name, or by its path, wherever it is at that time
//   wait HomeScreen                 until there is an active object of this name
//   30 tap 640,360                  not before frame 30
//   2.5s drag 900,360 300,360       not before 2.5 seconds; in half a second, or the time at its end: 2s
//   +10 flick 900,360 300,360       10 frames after the line above is over; +0.5s: half a second after it
//   press 640,360                   and from there: move 700,360, and release
//   key Escape                      pressed and let go; or by halves: key down UpArrow, key up UpArrow
//   wheel -1                        a notch towards the player
//   text Hello, world
//   resize 1920x1080
//   fullscreen on
//   screenshot home.png             of this frame
//
// Places are x,y in the game's screen: 720 pixels high, 1280 wide at 16:9, counted from the lower left
// corner. Keys have the names that stand in engine/input/key.h.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

class InputScript {
 public:
  // Throws std::runtime_error, with the number of the line, when one can't be read.
  explicit InputScript(std::string_view text);

  // Does what is due. Called before each frame, with the seconds that have passed since the last call.
  // Throws, with the number of the line, when what it names isn't there.
  void Step(double seconds);
  bool IsDone() const { return mNext == mLines.size(); }
  int LineNumber() const { return mLines[mNext].Number; }  // of what isn't done yet

 private:
  struct Time {
    int Frames = 0;
    double Seconds = 0;
    Time operator+(Time other) const { return {Frames + other.Frames, Seconds + other.Seconds}; }
    Time operator-(Time other) const { return {Frames - other.Frames, Seconds - other.Seconds}; }
    bool operator>=(Time other) const {
      return Frames >= other.Frames && Seconds >= other.Seconds - 1e-6;  // sums of frames fall a little short
    }
  };
  // Called in each frame with the time since it began, until it answers that it is over.
  using Action = std::function<bool(Time)>;
  struct Line {
    Time NotBefore;
    bool AfterLast = false;  // the time counts from the end of the line above
    Action Do;
    int Number = 0;  // in the text
  };
  friend struct ScriptReader;

  std::vector<Line> mLines;
  size_t mNext = 0;
  Time mNow, mBegan, mLastOver;
  bool mRunning = false;
};
