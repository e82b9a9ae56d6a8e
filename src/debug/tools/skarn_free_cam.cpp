#include "debug/tools/skarn_free_cam.h"

#include "engine/app/screen.h"
#include "engine/input/input.h"

COMPONENT(SkarnFreeCam)

namespace {

constexpr int kLeft = 0, kRight = 1, kMiddle = 2;
constexpr float kPerPixel = 0.1f, kPerNotch = 0.1f;  // what the mouse's moves count

float Axis(Key more, Key less) {
  return Input::IsHeld(more) ? 1 : Input::IsHeld(less) ? -1 : 0;
}

}  // namespace

bool SkarnFreeCam::MouseInsideGameWindow() {
  return Rect{0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}.Contains(
      Input::MousePosition());
}

// Its steps are by the frame, so that it also flies while time stands still.
void SkarnFreeCam::OnFrame() {
  const Vector2 mouse = Input::MouseMotion() * kPerPixel;
  const bool alt = Input::IsHeld(Key::LeftAlt), right = Input::IsMouseHeld(kRight);
  if (right) Fly();
  if (Input::IsMouseHeld(kMiddle)) Move(Vector3(mouse * -0.3f, 0));
  if (MouseInsideGameWindow()) Move({0, 0, Input::Wheel() * kPerNotch * 5});
  if (right && alt) Move({0, 0, mouse.x + mouse.y});
  if (right && !alt) TurnAround(Owner()->Position(), mouse * 3.0f);
  if (alt && Input::IsMouseHeld(kLeft)) Orbit(mouse);
}

void SkarnFreeCam::Fly() {
  const Vector3 way{Axis(Key::D, Key::A), Axis(Key::E, Key::Q), Axis(Key::W, Key::S)};
  Move(way * (Input::IsHeld(Key::LeftShift) ? 5.0f : 1.0f) * 0.15f);
}

void SkarnFreeCam::Move(Vector3 alongOwnAxes) {
  Owner()->SetPosition(Owner()->Position() + Owner()->Rotation() * alongOwnAxes);
}

void SkarnFreeCam::TurnAround(Vector3 pivot, Vector2 degrees) {
  const Quaternion yaw = glm::angleAxis(degrees.x * kDegrees, Vector3(0, 1, 0));
  const Quaternion turn = glm::angleAxis(-degrees.y * kDegrees, yaw * Owner()->Right()) * yaw;
  Owner()->SetPosition(pivot + turn * (Owner()->Position() - pivot));
  Owner()->SetRotation(glm::normalize(turn * Owner()->Rotation()));
}

// Around where it looks through the plane z = 0. Looking along that plane, around the nearest point of the x axis.
void SkarnFreeCam::Orbit(Vector2 mouse) {
  const Vector3 place = Owner()->Position(), forward = Owner()->Forward();
  const float aside = std::abs(forward.z) < 0.01f ? 0 : forward.x * place.z / forward.z;
  TurnAround({place.x - aside, 0, 0}, mouse * 4.5f);
}
