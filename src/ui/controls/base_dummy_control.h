// Stands in a template where a control belongs, and builds it when the screen is.
#pragma once

#include "engine/object/component.h"

class BaseDummyControl : public Component {
 public:
  virtual void ForceAwake();

 protected:
  void Adopt(SceneObject* control) const;  // puts what was built in its place, and on its layer
};
