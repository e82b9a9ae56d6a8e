// Makes the Button on its object a control of the car: it acts when it is pressed, not when it is let go, and it
// shows the key that does the same.
#pragma once

#include "engine/object/component.h"
#include "ui/input/key_mappings.h"

class InputManager;
class Sprite;
class TextSprite;

class HUDButton : public Component {
 public:
  bool IsKeyHeld() const;

  KeyMappings::Action Action = KeyMappings::Action::COUNT;  // COUNT: it has no key

 private:
  void OnLateFrame() override;

  Ref<InputManager> ScriptWithMethodToInvoke;
  MethodName MethodToInvoke;
  bool WhileHeld = false;  // acts in every frame

  bool mWasHeld = false;

  FIELDS(Component, Action, ScriptWithMethodToInvoke, MethodToInvoke, WhileHeld)
};

// The picture of the key that belongs to the HUDButton above it.
class HUDKeyCap : public Component {
 private:
  void OnStart() override;

  Ref<Sprite> CapLeft, CapMiddle, CapRight, Arrow;
  Ref<TextSprite> Label;
  float WidestLabel = 0.4f;

  FIELDS(Component, CapLeft, CapMiddle, CapRight, Arrow, Label, WidestLabel)
};
