// Finds the cameras of the UI, and moves things that were laid out for another screen.
#pragma once

#include <string_view>

class Camera;
class SceneObject;

namespace UIUtils {

constexpr float BASE_SCREEN_HEIGHT = 3.84f;  // in UI units; offsets are given for a screen of this height

Camera* FindCamera(std::string_view tag);  // null when no object has the tag
inline Camera* FindGUICamera() {
  return FindCamera("GUICamera");
}
inline Camera* FindGUIPerspectiveCamera() {
  return FindCamera("GUIPerspectiveCamera");
}

void YAdjustWithResolution(SceneObject* object, float yOffset);

}  // namespace UIUtils
