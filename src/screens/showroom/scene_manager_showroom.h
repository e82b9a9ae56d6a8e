// The showroom: the dealer's cars, and what stands around them.
//
// STAND-IN: there is no showroom, and so no instance.
#pragma once

#include "engine/object/object.h"

class SceneManagerShowroom : public PlainObject {
 public:
  static Ref<SceneManagerShowroom> Instance() { return nullptr; }  // null outside the showroom
  void RemoveFeatureCarShowroomTemplateAndBunting() {}
};
