// Finds the cameras of the UI, and moves things that were laid out for another screen.
#pragma once

#include <string_view>

#include "engine/base/maths.h"

class Camera;
class SceneObject;

namespace UIUtils {

constexpr float BASE_SCREEN_WIDTH = 5.12f;  // in UI units; offsets are given for a screen of this size
constexpr float BASE_SCREEN_HEIGHT = 3.84f;

Camera* FindCamera(std::string_view tag);  // null when no object has the tag
inline Camera* FindGUICamera() {
  return FindCamera("GUICamera");
}
inline Camera* FindGUIPerspectiveCamera() {
  return FindCamera("GUIPerspectiveCamera");
}

// Moves an object by an offset that grows with the screen; the z doesn't.
void AdjustPositionWithResolution(SceneObject* object, Vector3 offset);
inline void XAdjustWithResolution(SceneObject* object, float xOffset) {
  AdjustPositionWithResolution(object, {xOffset, 0, 0});
}
inline void YAdjustWithResolution(SceneObject* object, float yOffset) {
  AdjustPositionWithResolution(object, {0, yOffset, 0});
}

}  // namespace UIUtils
