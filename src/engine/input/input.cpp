/*
 * Turns what devices report at any time into a state that holds still for a frame. Report only
 * queues events; Read, at the start of a frame, clears the former changes and applies the queue.
 * An event that would hide a press or release of this frame goes back into the queue, and so do
 * the later ones from its source. Changes of keys and typed text are cleared at Frame::InputOver
 * instead, and the getters just look into the shared InputState.
 */
#include "engine/input/input.h"

#include <algorithm>

#include "engine/base/lists.h"
#include "engine/object/frame.h"

namespace {

using Kind = InputEvent::Kind;

constexpr int64_t kMouseFinger = -1;  // stands among the numbers that devices give their fingers

// Buttons or keys that are down, and those that went down or up in this frame.
struct Presses {
  std::vector<int64_t> Held, Pressed, Released;

  bool HaveChanged(int64_t code) const { return IsAmong(code, Pressed) || IsAmong(code, Released); }
  void Down(int64_t code) {
    Held.push_back(code);
    Pressed.push_back(code);
  }
  void Up(int64_t code) {
    // A release of something that isn't held, such as a button that CancelMouse let go, leaves no
    // trace.
    if (std::erase(Held, code)) Released.push_back(code);
  }
  void ForgetChanges() {
    Pressed.clear();
    Released.clear();
  }
};

struct InputState {
  std::vector<InputEvent> Waiting;
  std::vector<Touch> Touches;
  // Has the same length and order as Touches, so both must grow and shrink together.
  std::vector<int64_t> Fingers;  // for each touch, its number on its device
  Presses Keys, Buttons;
  Vector2 Mouse{0}, MouseMotion{0};
  float Wheel = 0;
  std::string Text;
};

InputState& State() {
  // Not destroyed at exit, so that other statics can still use it then.
  static auto* state = new InputState;
  return *state;
}

// ---- Fingers

Touch* FindTouch(int64_t finger) {
  const auto& fingers = State().Fingers;
  const auto found = std::find(fingers.begin(), fingers.end(), finger);
  // The pointer holds until a touch is added or removed.
  return found == fingers.end() ? nullptr : &State().Touches[static_cast<size_t>(found - fingers.begin())];
}

bool HasEnded(const Touch& touch) {
  return touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Canceled;
}

void PutDown(int64_t finger, Vector2 position) {
  const std::vector<Touch>& touches = State().Touches;
  int number = 0;
  // With 0 and 2 taken, the new touch gets 1. A touch that has ended keeps its number until
  // AgeTouches removes it.
  while (
      std::any_of(touches.begin(), touches.end(), [&](const Touch& touch) { return touch.Finger == number; }))
    ++number;
  State().Touches.push_back({number, position, TouchPhase::Began});
  State().Fingers.push_back(finger);
}

// False when the finger came down or went up in this very frame: then the rest waits for the next one.
bool ApplyToFinger(Kind what, int64_t finger, Vector2 position) {
  Touch* touch = FindTouch(finger);
  if (!touch) {
    // Moves and releases of an unknown finger count as done; if they waited, they would do so
    // forever.
    if (what == Kind::FingerDown) PutDown(finger, position);
    return true;
  }
  if (touch->Phase == TouchPhase::Began || HasEnded(*touch)) return false;
  touch->Position = position;
  // A second FingerDown for a finger that is already down ends up as a move.
  touch->Phase = what == Kind::FingerUp       ? TouchPhase::Ended
                 : what == Kind::FingerCancel ? TouchPhase::Canceled
                                              : TouchPhase::Moved;
  return true;
}

void AgeTouches() {
  InputState& state = State();
  // Backwards, so that erasing doesn't shift the touches still to be visited.
  for (size_t i = state.Touches.size(); i-- > 0;) {
    if (HasEnded(state.Touches[i])) {
      state.Touches.erase(state.Touches.begin() + static_cast<std::ptrdiff_t>(i));
      state.Fingers.erase(state.Fingers.begin() + static_cast<std::ptrdiff_t>(i));
    } else {
      state.Touches[i].Phase = TouchPhase::Stationary;
    }
  }
}

// ---- The mouse, whose left button is a finger

bool ApplyToMouse(const InputEvent& event) {
  InputState& state = State();
  const bool isMove = event.What == Kind::MouseMove;
  // What follows a press would move it away from where it happened.
  if (isMove ? !state.Buttons.Pressed.empty() : state.Buttons.HaveChanged(event.Code)) return false;
  if (isMove || event.Code == 0) {
    const Kind what = isMove                          ? Kind::FingerMove
                      : event.What == Kind::MouseDown ? Kind::FingerDown
                                                      : Kind::FingerUp;
    // Tried before anything else changes, so that a refused event leaves no half-done state and
    // can be applied afresh in the next frame.
    if (!ApplyToFinger(what, kMouseFinger, event.Position)) return false;
  }
  // Several events in one frame add up here, while Mouse keeps the last place.
  state.MouseMotion += event.Position - state.Mouse;
  state.Mouse = event.Position;
  if (event.What == Kind::MouseDown) state.Buttons.Down(event.Code);
  if (event.What == Kind::MouseUp) state.Buttons.Up(event.Code);
  return true;
}

bool CancelMouse() {
  InputState& state = State();
  // Waits if a button went down in this frame, so that the press is seen before it is cancelled.
  if (!state.Buttons.Pressed.empty() || !ApplyToFinger(Kind::FingerCancel, kMouseFinger, state.Mouse))
    return false;
  // Released stays as it is, so nobody takes this for a normal release.
  state.Buttons.Held.clear();
  return true;
}

// ---- All of it

bool ApplyToKey(const InputEvent& event) {
  Presses& keys = State().Keys;
  const bool isDown = event.What == Kind::KeyDown;
  if (isDown == IsAmong(event.Code, keys.Held)) return true;  // the repeats of a held key
  // Down, up and down again between two frames take three frames: pressed, released, pressed.
  if (keys.HaveChanged(event.Code)) return false;
  if (isDown)
    keys.Down(event.Code);
  else
    keys.Up(event.Code);
  return true;
}

// False when it has to wait for the next frame.
bool Apply(const InputEvent& event) {
  switch (event.What) {
    case Kind::FingerDown:
    case Kind::FingerMove:
    case Kind::FingerUp:
    case Kind::FingerCancel:
      return ApplyToFinger(event.What, event.Code, event.Position);
    case Kind::MouseDown:
    case Kind::MouseUp:
    case Kind::MouseMove:
      return ApplyToMouse(event);
    case Kind::MouseCancel:
      return CancelMouse();
    case Kind::KeyDown:
    case Kind::KeyUp:
      return ApplyToKey(event);
    case Kind::Wheel:
      State().Wheel += event.Position.y;
      return true;
    case Kind::Text:
      State().Text += event.Text;
      return true;
  }
  return true;
}

// The events that must keep their order among themselves.
std::pair<Kind, int64_t> SourceOf(const InputEvent& event) {
  // Each finger and each key is a source of its own, but the whole mouse is one: a move must not
  // overtake a button that waits, or the click would land elsewhere. Text has its own source too
  // and isn't held up by a waiting key.
  switch (event.What) {
    case Kind::FingerMove:
    case Kind::FingerUp:
    case Kind::FingerCancel:
      return {Kind::FingerDown, event.Code};
    case Kind::MouseDown:
    case Kind::MouseUp:
    case Kind::MouseCancel:
      return {Kind::MouseMove, 0};
    case Kind::KeyUp:
      return {Kind::KeyDown, event.Code};
    default:
      return {event.What, event.Code};
  }
}

void Read() {
  InputState& state = State();
  // Has to come before the events, or new touches would turn from Began to Stationary before
  // anyone saw them.
  AgeTouches();
  state.Buttons.ForgetChanges();
  state.MouseMotion = {0, 0};
  state.Wheel = 0;

  std::vector<std::pair<Kind, int64_t>> late;
  // The queue is taken out first, because late events are put back into Waiting during the loop.
  // They keep their order and stand ahead of whatever is reported next.
  for (InputEvent& event : std::exchange(state.Waiting, {})) {
    const auto source = SourceOf(event);
    const bool waits = IsAmong(source, late);
    if (!waits && Apply(event)) continue;
    if (!waits) late.push_back(source);
    state.Waiting.push_back(std::move(event));
  }
}

// Held stays, so a key that is still down goes on counting as held.
void ForgetKeyPresses() {
  State().Keys.ForgetChanges();
  State().Text.clear();
}

}  // namespace

const std::vector<Touch>& Input::Touches() {
  return State().Touches;
}
Vector2 Input::MousePosition() {
  return State().Mouse;
}
Vector2 Input::MouseMotion() {
  return State().MouseMotion;
}
float Input::Wheel() {
  return State().Wheel;
}
bool Input::IsMouseHeld(int button) {
  return IsAmong(button, State().Buttons.Held);
}
bool Input::IsHeld(Key key) {
  return IsAmong(static_cast<int>(key), State().Keys.Held);
}
bool Input::IsPressed(Key key) {
  return IsAmong(static_cast<int>(key), State().Keys.Pressed);
}
bool Input::IsReleased(Key key) {
  return IsAmong(static_cast<int>(key), State().Keys.Released);
}
std::vector<Key> Input::PressedKeys() {
  std::vector<Key> keys;
  for (int64_t code : State().Keys.Pressed) keys.push_back(static_cast<Key>(code));
  return keys;
}
const std::string& Input::Text() {
  return State().Text;
}

void Input::Report(InputEvent event) {
  // Read before the event is moved from.
  const Key key = event.What == Kind::KeyDown ? static_cast<Key>(event.Code) : Key::None;
  State().Waiting.push_back(std::move(event));
  // Added for each reported KeyDown, including the repeats that ApplyToKey ignores, so a held
  // Backspace goes on deleting.
  if (key == Key::Backspace) State().Waiting.push_back(InputEvent("\b"));
  if (key == Key::Return || key == Key::KeypadEnter) State().Waiting.push_back(InputEvent("\n"));
}

void Input::Start() {
  static bool started = false;
  // A second subscription would run Read twice in a frame, and the second run would clear the
  // presses that the first has just applied.
  if (std::exchange(started, true)) return;
  Frame::Input.Add(Callback<>(&Read));
  Frame::InputOver.Add(Callback<>(&ForgetKeyPresses));
}
