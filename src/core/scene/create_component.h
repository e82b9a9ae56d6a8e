#pragma once

#include "engine/object/scene_object.h"

// On a new object of its own, which is named after it.
template <class T>
T* CreateComponent() {
  return (new SceneObject(ClassInfo::Of<T>().Name))->template Add<T>();
}
