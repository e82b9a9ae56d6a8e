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
