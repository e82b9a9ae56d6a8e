/*
 * Looks up cameras by tag and moves objects by offsets scaled to the current screen.
 */
#include "ui/cameras/ui_utils.h"

#include "engine/base/log.h"
#include "engine/draw/camera.h"
#include "engine/object/world.h"
#include "ui/cameras/gui_camera.h"

Camera* UIUtils::FindCamera(std::string_view tag) {
  const Ref<SceneObject> object = World::FindWithTag(tag);
  return object ? object->Get<Camera>() : nullptr;
}

void UIUtils::AdjustPositionWithResolution(SceneObject* object, Vector3 offset) {
  if (!object) return LogWarning("Passed an null reference");
  // A screen 6.4 wide is 1.25 times the base, so an offset of 0.4 becomes 0.5. Each call adds it
  // again.
  const Vector3 growth(GUICamera::ScreenWorldWidth() / BASE_SCREEN_WIDTH,
                       GUICamera::ScreenWorldHeight() / BASE_SCREEN_HEIGHT, 1);
  object->SetLocalPosition(object->LocalPosition() + offset * growth);
}
