// A button with one look at rest and another while it is held: each an object of its own.
// Would be used by CustomButton, and templates like its own.
#pragma once

#include "engine/object/component.h"

class Button;

class TemplateButton : public Component {
 public:
  CLASS_ENUM(eState, Normal, Highlight)

  virtual void SetState(eState state);

 protected:
  void OnStart() override { SetState(eState::Normal); }
  void OnFrame() override;

  Ref<SceneObject> NormalState, ActiveState;
  Ref<Button> button;
  eState mState = eState::Normal;

  FIELDS(Component, NormalState, ActiveState, button)
};
