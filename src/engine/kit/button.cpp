/*
 * Finds the button under a place by sending rays from the cameras, and turns touches into presses,
 * looks and clicks. ButtonTouches::Handle runs at Frame::Clicks: a new touch is tied to the button
 * it hits by a Press, which is followed by the finger's number until the finger goes up or the
 * button lets go. After that, the button under the resting mouse is marked. The enabled buttons,
 * the presses and the blocking condition are shared through The().
 */
#include "engine/kit/button.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/draw/camera.h"
#include "engine/input/input.h"
#include "engine/kit/sprite.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"

COMPONENT(Button)

namespace {

constexpr float kFarthest =
    0.2f * kPixelsPerUnit;  // from where it came down, a finger may move while it clicks
constexpr double kFirstRepeat = 0.4, kNextRepeat = 0.1;  // in seconds

struct Press {
  int Finger;
  Ref<Button> Target;
  Vector2 Start;
  double NextRepeat;
  bool HasMovedAway = false;
};

struct Buttons {
  std::vector<Button*> Active;  // later ones lie over earlier ones in the same place
  std::vector<Press> Presses;
  Ref<Button> Over;
  bool (*IsBlocked)() = [] { return false; };
};

Buttons& The() {
  static auto* buttons = new Buttons;
  return *buttons;
}

// How far along the ray it is hit.
std::optional<float> Hit(const Button& button, const Ray& ray) {
  const Matrix4& world = button.Owner()->WorldMatrix();
  // An object scaled to nothing has no inverse, and nothing to hit.
  if (glm::determinant(world) == 0.0f) return {};
  const Matrix4 inverse = glm::inverse(world);
  // The 0 keeps the object's position out of the direction. The direction isn't normalized either,
  // so the distance stays in the units of the world's ray and can be compared between buttons of
  // different scales.
  const Vector3 start(inverse * Vector4(ray.Origin, 1)), direction(inverse * Vector4(ray.Direction, 0));
  if (direction.z == 0.0f) return {};
  // The button lies in the plane z = 0 of its object. A start at z = -5 with a direction of 0.5
  // gives 10; a negative result lies behind the start.
  const float distance = -start.z / direction.z;
  if (distance < 0 || !button.Area().Contains(Vector2(start + direction * distance))) return {};
  return distance;
}

// Leaves other buttons out of account, unlike FindAt, so Follow can tell a covered button from one
// that the finger has left.
bool IsWithin(const Button& button, Vector2 place) {
  return std::ranges::any_of(Camera::All(), [&](const Camera* camera) {
    return !camera->Target && camera->SeesLayer(button.Owner()->Layer()) &&
           Hit(button, camera->ScreenRay(place));
  });
}

}  // namespace

// What the camera that draws last sees there counts first.
Button* Button::FindAt(Vector2 place) {
  if (The().IsBlocked()) return nullptr;
  constexpr float kSame = 1e-4f;
  const std::vector<Camera*> cameras = Camera::All();
  for (size_t i = cameras.size(); i-- > 0;) {
    const Camera& camera = *cameras[i];
    if (camera.Target || !camera.PixelArea().Contains(place)) continue;
    const Ray ray = camera.ScreenRay(place);
    Button* nearest = nullptr;
    float least = 0;
    for (Button* button : The().Active) {
      if (button->State() == ButtonState::Disabled || !camera.SeesLayer(button->Owner()->Layer())) continue;
      const std::optional<float> distance = Hit(*button, ray);
      // Within kSame the later button wins: after one at 10, one at 10.00005 replaces it, but one
      // at 10.01 doesn't.
      if (!distance || (nearest && *distance > least + kSame)) continue;
      nearest = button;
      least = *distance;
    }
    if (nearest) return nearest;
  }
  return nullptr;
}

// Turns touches into clicks, once in each frame.
class ButtonTouches {
 public:
  static void Handle() {
    for (const Touch& touch : Input::Touches()) {
      if (touch.Phase == TouchPhase::Began)
        Begin(touch);
      else
        Follow(touch);
    }
    ShowOver();
  }

  static void LetGo(const Button* button) {
    // The finger may still be down, but without a Press, Follow ignores it until it comes down
    // anew.
    std::erase_if(The().Presses, [&](const Press& press) { return press.Target.Get() == button; });
  }

 private:
  static void Begin(const Touch& touch) {
    Button* button = Button::FindAt(touch.Position);
    if (!button) return;
    // Stored before the click, so that a listener that calls LetGo finds the press and can end it.
    The().Presses.push_back({touch.Finger, button, touch.Position, Time::RealNow() + kFirstRepeat});
    button->SetState(ButtonState::Held);
    if (button->Repeats) button->Click();
  }

  static void Follow(const Touch& touch) {
    std::vector<Press>& presses = The().Presses;
    const auto found = std::find_if(presses.begin(), presses.end(),
                                    [&](const Press& press) { return press.Finger == touch.Finger; });
    if (found == presses.end()) return;
    if (!found->Target) {
      presses.erase(found);
      return;
    }
    const Button* under = Button::FindAt(touch.Position);
    const bool isOver = under == found->Target.Get();
    // What has come up over it since, such as a popup, ends the press for good.
    const bool isCovered = !isOver && under && IsWithin(*found->Target, touch.Position);
    found->HasMovedAway |= isCovered || glm::distance(touch.Position, found->Start) > kFarthest;
    // A copy, because the press is still needed after it has been erased from the list.
    Press press = *found;
    if (touch.Phase == TouchPhase::Ended || touch.Phase == TouchPhase::Canceled) {
      presses.erase(found);
      // Comes before the click, so that it can't undo what a listener does to the button's state.
      press.Target->SetState(ButtonState::Normal);
      if (touch.Phase == TouchPhase::Ended && isOver && !press.HasMovedAway && !press.Target->Repeats)
        press.Target->Click();
      return;
    }
    press.Target->SetState(isOver ? ButtonState::Held : ButtonState::Normal);
    // SetState does nothing while the button stays Held, yet a press that has just lost its click
    // must look Normal.
    if (press.HasMovedAway) press.Target->ShowState();
    if (!press.Target->Repeats || !isOver || Time::RealNow() < press.NextRepeat) return;
    // Written before the click, whose listeners may change the list and leave found invalid.
    // Counting from now also keeps a slow frame from causing a burst of clicks.
    found->NextRepeat = Time::RealNow() + kNextRepeat;
    press.Target->Click();
  }

  // The mouse rests on it.
  static void ShowOver() {
    // While any touch exists, including that of the left mouse button, nothing counts as Over.
    Button* over = Input::Touches().empty() ? Button::FindAt(Input::MousePosition()) : nullptr;
    Button* former = The().Over;
    // A former button that has become Held since then keeps that state.
    if (former && former != over && former->mState == ButtonState::Over)
      former->SetState(ButtonState::Normal);
    if (over) over->SetState(ButtonState::Over);
    The().Over = over;
  }
};

// Subscribes while the program's statics are set up, so no one has to call a start function.
static const bool kSubscribed = [] {
  Frame::Clicks.Add(Callback<>(&ButtonTouches::Handle));
  return true;
}();

void Button::BlockWhile(bool (*condition)()) {
  The().IsBlocked = condition;
}

Rect Button::Area() const {
  const UiPiece* piece = Size.x == 0 || Size.y == 0 ? Get<UiPiece>() : nullptr;
  // With neither size given, the piece's own rectangle counts, and Anchor has no effect.
  if (piece && Size == Vector2(0)) return piece->Area();
  Vector2 size = Size;
  if (piece && size.x == 0) size.x = piece->Area().Width;
  if (piece && size.y == 0) size.y = piece->Area().Height;
  // For UpperLeft, FromMiddle + 0.5 is (0, 1), so a size of 100 by 40 puts the lower left corner
  // at (0, -40).
  const Vector2 corner = -size * (FromMiddle(Anchor) + 0.5f);
  return {corner.x, corner.y, size.x, size.y};
}

bool Button::WillClick() const {
  const auto isLost = [this](const Press& press) { return press.Target.Get() == this && press.HasMovedAway; };
  // A repeating button goes on clicking however far the finger has moved, as long as it is still
  // held.
  return IsHeld() && (Repeats || std::ranges::none_of(The().Presses, isLost));
}

void Button::SetTarget(Component* target, MethodName method) {
  ScriptWithMethodToInvoke = target;
  MethodToInvoke = std::move(method);
}

void Button::Click() {
  Clicked(this);
  // Looked up after the listeners, so a target that they set is already called for this click.
  if (!ScriptWithMethodToInvoke || MethodToInvoke.empty()) return;
  if (!ScriptWithMethodToInvoke->Call(MethodToInvoke, this))
    LogErrorOnce("{0}: {1} has no method {2}", Path(), ScriptWithMethodToInvoke->Path(), MethodToInvoke);
}

// ---- Its state

void Button::OnEnable() {
  The().Active.push_back(this);
  ShowState();
}

void Button::OnDisable() {
  std::erase(The().Active, this);
  // Without this, a button switched off while held would still be Held when it comes back.
  LetGo();
}

void Button::LetGo() {
  ButtonTouches::LetGo(this);
  SetState(ButtonState::Normal);
}

void Button::SetDisabled(bool disabled) {
  if (disabled == Disabled) return;
  Disabled = disabled;
  if (disabled) ButtonTouches::LetGo(this);
  // Set directly, since SetState would return early if mState were Normal already, and the change
  // of Disabled wouldn't be shown.
  mState = ButtonState::Normal;
  ShowState();
}

void Button::SetState(ButtonState state) {
  if (mState == state) return;
  mState = state;
  ShowState();
}

void Button::ShowState() {
  const Ref<Sprite> sprite = Get<Sprite>();
  if (!sprite || sprite->Animations.empty()) return;
  const ButtonState look = IsHeld() && !WillClick() ? ButtonState::Normal : State();
  // The state's number is the frame's: Held is 2. Where that frame can't be shown, the first one
  // stands in.
  if (!sprite->ShowFrame(static_cast<int>(look))) sprite->ShowFrame(0);
}
