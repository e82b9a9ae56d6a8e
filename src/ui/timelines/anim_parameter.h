// Something about a timeline that whoever plays it may set by name. It stands on the timeline's object.
#pragma once

#include "engine/object/component.h"

class AnimElement;

class AnimParameter : public Component {
 public:
  virtual void SetValue(const std::string& value) = 0;
  std::string Name;

  FIELDS(Component, Name)
};

// The name of the object that some elements move.
class ParameterisedTarget : public AnimParameter {
 public:
  void SetValue(const std::string& value) override;
  std::vector<Ref<AnimElement>> Elements;

  FIELDS(AnimParameter, Elements)
};
