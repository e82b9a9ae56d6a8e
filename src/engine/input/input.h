// What the player does: fingers, mouse, keys and typed text, as they are in this frame. Places are in the
// screen's pixels (engine/app/screen.h), counted from the lower left corner.
#pragma once

#include <string>
#include <vector>

#include "engine/base/maths.h"
#include "engine/input/key.h"

ENUM(TouchPhase, Began, Moved, Stationary, Ended, Canceled)

struct Touch {
  int Finger = 0;  // the smallest number that was free when it came down
  Vector2 Position{0};
  TouchPhase Phase = TouchPhase::Began;
};

// Something that a device reports. Any number may come between two frames.
struct InputEvent {
  enum class Kind {
    FingerDown,
    FingerMove,
    FingerUp,
    FingerCancel,  // Code: whichever number the device gives the finger
    MouseDown,
    MouseUp,  // Code: 0 left, 1 right, 2 middle
    MouseMove,
    MouseCancel,  // whatever it holds is let go, and nothing clicked
    Wheel,        // Position.y: notches away from the player
    KeyDown,
    KeyUp,  // Code: the Key
    Text
  };

  Kind What;
  int64_t Code = 0;
  Vector2 Position{0};
  std::string Text;

  InputEvent(Kind what, int64_t code, Vector2 position = {0, 0})
      : What(what), Code(code), Position(position) {}
  InputEvent(Kind what, Vector2 position) : What(what), Position(position) {}
  InputEvent(Kind what, Key key) : What(what), Code(static_cast<int>(key)) {}
  explicit InputEvent(std::string text) : What(Kind::Text), Text(std::move(text)) {}
};

class Input {
 public:
  // Fingers on the screen, in the order in which they came down. The left mouse button is one, too.
  static const std::vector<Touch>& Touches();

  static Vector2 MousePosition();
  static Vector2 MouseMotion();         // since the last frame
  static float Wheel();                 // notches since the last frame, positive away from the player
  static bool IsMouseHeld(int button);  // 0 left, 1 right, 2 middle

  static bool IsHeld(Key key);
  // Whether it went down, or up, in this frame. Gone after clicks and the change of screen.
  static bool IsPressed(Key key);
  static bool IsReleased(Key key);
  static std::vector<Key> PressedKeys();  // all that went down, in their order
  // Typed in this frame, in UTF-8, with '\b' for Backspace and '\n' for Return.
  static const std::string& Text();

  // What a finger, a button or a key does between two frames arrives in as many frames as it takes to see
  // each press and each release.
  static void Report(InputEvent event);
  static void Start();  // reads from now on, at the start of each frame
};
