#include "ui/input/desk_keys.h"

#include "engine/base/lists.h"
#include "engine/input/input.h"
#include "engine/object/time.h"

namespace {

// Two opposite arrows.
struct Axis {
  Key Less, More;
  int Step = 0;  // of this frame, until it is taken
  int Held = 0;
  float UntilRepeat = 0;

  void Read(Key pressed) {
    constexpr float kFirstRepeat = 0.4f, kNextRepeat = 0.12f;
    Step = (pressed == More) - (pressed == Less);
    if (Step != 0) {
      Held = Step;
      UntilRepeat = kFirstRepeat;
    } else if (Held == 0 || !Input::IsHeld(Held > 0 ? More : Less)) {
      Held = 0;
    } else if ((UntilRepeat -= Time::RealDelta()) <= 0 && pressed == Key::None) {
      Step = Held;
      UntilRepeat = kNextRepeat;
    }
  }
};

struct Presses {
  uint64_t Frame = 0;
  InputOwner Owner = InputOwner::Screen;
  bool Enter = false, Escape = false;
  float Wheel = 0;
  Axis Across{Key::LeftArrow, Key::RightArrow}, Upwards{Key::DownArrow, Key::UpArrow};
};

// Of those that mean something here.
Key FirstPressed() {
  constexpr Key kKeys[] = {Key::Return,     Key::KeypadEnter, Key::Escape, Key::LeftArrow,
                           Key::RightArrow, Key::DownArrow,   Key::UpArrow};
  for (const Key key : Input::PressedKeys())
    if (IsAmong(key, kKeys)) return key;
  return Key::None;
}

// One at a time: whoever chooses something in this frame hasn't seen yet what Enter would do to it.
Presses& OfThisFrame() {
  static Presses presses;
  if (std::exchange(presses.Frame, Time::FrameCount()) == Time::FrameCount()) return presses;
  const Key pressed = FirstPressed();
  presses.Enter = pressed == Key::Return || pressed == Key::KeypadEnter;
  presses.Escape = pressed == Key::Escape;
  presses.Wheel = pressed == Key::None ? Input::Wheel() : 0;
  // An arrow that was held for driving doesn't go on to leaf through a list.
  const InputOwner owner = WhoHasInput();
  if (std::exchange(presses.Owner, owner) != owner) presses.Across.Held = presses.Upwards.Held = 0;
  presses.Across.Read(pressed);
  presses.Upwards.Read(pressed);
  return presses;
}

template <class T>
T Take(T& press, InputOwner by) {
  return press && IsHeardBy(by) ? std::exchange(press, {}) : T();
}

}  // namespace

bool DeskKeys::TakeEnter(InputOwner by) {
  return Take(OfThisFrame().Enter, by);
}
bool DeskKeys::BackButtonPressed(InputOwner by) {
  return Take(OfThisFrame().Escape, by);
}
int DeskKeys::TakeAcross(InputOwner by) {
  return Take(OfThisFrame().Across.Step, by);
}
int DeskKeys::TakeUpwards(InputOwner by) {
  return Take(OfThisFrame().Upwards.Step, by);
}
bool DeskKeys::IsHeldAcross() {
  return OfThisFrame().Across.Held != 0;
}
float DeskKeys::TakeWheel() {
  return Take(OfThisFrame().Wheel, InputOwner::Screen);
}
