#include "ui/input/desk_keys.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/object/time.h"
#include "ui/popups/pop_up_manager.h"

namespace {

// Two opposite arrows.
struct Axis {
  Key Less, More;
  int Step = 0;  // of this frame, until it is taken
  int Held = 0;
  float UntilRepeat = 0;

  void Read() {
    constexpr float kFirstRepeat = 0.4f, kNextRepeat = 0.12f;
    Step = Input::IsPressed(More) - Input::IsPressed(Less);
    if (Step != 0) {
      Held = Step;
      UntilRepeat = kFirstRepeat;
    } else if (Held == 0 || !Input::IsHeld(Held > 0 ? More : Less)) {
      Held = 0;
    } else if ((UntilRepeat -= Time::RealDelta()) <= 0) {
      Step = Held;
      UntilRepeat = kNextRepeat;
    }
  }
};

struct Presses {
  uint64_t Frame = 0;
  bool Enter = false;
  float Wheel = 0;
  Axis Across{Key::LeftArrow, Key::RightArrow}, Upwards{Key::DownArrow, Key::UpArrow};
};

Presses& OfThisFrame() {
  static Presses presses;
  if (std::exchange(presses.Frame, Time::FrameCount()) == Time::FrameCount()) return presses;
  presses.Enter = Input::IsPressed(Key::Return) || Input::IsPressed(Key::KeypadEnter);
  presses.Wheel = Input::Wheel();
  presses.Across.Read();
  presses.Upwards.Read();
  return presses;
}

std::vector<Ref<Object>> gSuspenders;

template <class T>
T Take(T& press) {
  if (!press || DeskKeys::IsSuspended() || PopUpManager::Instance()->isShowingPopUp()) return {};
  return std::exchange(press, {});
}

}  // namespace

bool DeskKeys::TakeEnter() {
  return Take(OfThisFrame().Enter);
}
bool DeskKeys::TakeEnterForPopUp() {
  return std::exchange(OfThisFrame().Enter, false);
}
int DeskKeys::TakeAcross() {
  return Take(OfThisFrame().Across.Step);
}
int DeskKeys::TakeAcrossForPopUp() {
  return std::exchange(OfThisFrame().Across.Step, 0);
}
bool DeskKeys::IsHeldAcross() {
  return OfThisFrame().Across.Held != 0;
}
int DeskKeys::TakeUpwards() {
  return Take(OfThisFrame().Upwards.Step);
}
float DeskKeys::TakeWheel() {
  return Take(OfThisFrame().Wheel);
}

// An arrow that was held for driving doesn't go on to leaf through a list.
void DeskKeys::SetSuspended(Object* by, bool suspended) {
  std::erase_if(gSuspenders, [by](const Ref<Object>& other) { return !other || other == by; });
  if (suspended) gSuspenders.emplace_back(by);
  OfThisFrame().Across.Held = OfThisFrame().Upwards.Held = 0;
}

bool DeskKeys::IsSuspended() {
  return std::ranges::any_of(gSuspenders, [](const Ref<Object>& by) { return by != nullptr; });
}
