/*
 * Keeps a control's state and tests points against its box, with both measured from the UI camera.
 */
#include "ui/controls/base_runtime_control.h"

#include "ui/cameras/gui_camera.h"

COMPONENT(BaseRuntimeControl)

void BaseRuntimeControl::SetCurrentState(State state) {
  mCurrentState = state;
  AdjustToBe(state);
}

Vector2 BaseRuntimeControl::Center() const {
  return Vector2(GUICamera::Instance()->WorldToCameraSpace(Owner()->Position()));
}

Bounds BaseRuntimeControl::GetBounds() const {
  // Half the size lies on either side of the centre; the depth runs from -0.5 to 0.5.
  const Vector3 centre(Center(), 0), half(Size() * 0.5f, 0.5f);
  return {centre - half, centre + half};
}

bool BaseRuntimeControl::Contains(Vector2 screenPosition) const {
  const Vector3 point = GUICamera::Instance()->ScreenToCameraSpace(Vector3(screenPosition, 0));
  const Bounds bounds = GetBounds();
  // Points on the edge count as inside, and depth is ignored.
  return point.x >= bounds.Min.x && point.x <= bounds.Max.x && point.y >= bounds.Min.y &&
         point.y <= bounds.Max.y;
}
