// What the events of clips can call: a sound, and things that happen to the objects of a list, counted from
// 0.
// Would be used by clips of a template that holds one.
#pragma once

#include "engine/object/component.h"

class AnimationTriggers : public Component {
 public:
  void PlaySound(std::string event);
  void PlayAnimation(int object);  // its default clip, from the start
  void PlayParticles(int object);
  void HideObject(int object) { TriggeredObjects.at(static_cast<size_t>(object))->SetActive(false); }
  void ShowObject(int object) { TriggeredObjects.at(static_cast<size_t>(object))->SetActive(true); }

 private:
  std::vector<Ref<SceneObject>> TriggeredObjects;

  FIELDS(Component, TriggeredObjects)
  METHODS(Component, PlaySound, PlayAnimation, PlayParticles, HideObject, ShowObject)
};
