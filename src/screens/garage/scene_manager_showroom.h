// The showroom: the dealer's cars, and what stands around them.
#pragma once

class SceneManagerShowroom {
 public:
  static SceneManagerShowroom* Instance() { return nullptr; }  // null outside the showroom
  void RemoveFeatureCarShowroomTemplateAndBunting() {}
};
