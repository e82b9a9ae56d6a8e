/*
 * Positions two decorations, one around pins whenever asked, the other once from the camera's
 * size.
 */
#include "screens/spare/online_placement.h"

#include "ui/cameras/gui_camera.h"
#include "widgets/pins/base_pin.h"

COMPONENT(MultiplayerPinPanelOffset)
COMPONENT(EarthOffset)

void MultiplayerPinPanelOffset::RecalcPosition(std::span<const Ref<BasePin>> pins) {
  if (pins.empty()) return;
  const Vector3 first = pins.front()->Owner()->Position();
  // Starts from the first pin, as a box that began at the origin would shift the centre.
  Bounds around{first, first};
  for (const Ref<BasePin>& pin : pins) around.Include(pin->Owner()->Position());
  Owner()->SetPosition({Vector2(around.Centre()), 0});
}

void EarthOffset::OnCreate() {
  Owner()->SetLocalPosition(GUICamera::ScreenWorldWidth() - 0.4f, -GUICamera::ScreenWorldHeight() / 2, 4.3f);
}
