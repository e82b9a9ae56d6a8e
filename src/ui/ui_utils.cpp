/*
 * Finds the camera on a tagged object, and shifts objects in proportion to the height of the
 * screen.
 */
#include "ui/ui_utils.h"

#include "engine/draw/camera.h"
#include "engine/object/world.h"
#include "ui/cameras/gui_camera.h"

Camera* UIUtils::FindCamera(std::string_view tag) {
  const Ref<SceneObject> object = World::FindWithTag(tag);
  return object ? object->Get<Camera>() : nullptr;
}

void UIUtils::YAdjustWithResolution(SceneObject* object, float yOffset) {
  // On a screen 7.68 high an offset of 0.5 becomes 1. It is added to the present place, so a
  // second call shifts again.
  const float offset = yOffset * GUICamera::ScreenWorldHeight() / BASE_SCREEN_HEIGHT;
  object->SetLocalPosition(object->LocalPosition() + Vector3(0, offset, 0));
}
