// Passes the click of a kit button on to a method of the screen, as runtime buttons do: one press in a third
// of a second, whatever the button.
// Would be used by a template that gives an engine button a method to call.
#pragma once

#include "engine/object/component.h"

class IntermediaryButton : public Component {
 public:
  void OnTap() { TryTap(); }

 protected:
  bool TryTap();  // whether the press counted

 private:
  Ref<Component> ScriptWithMethodToInvoke;
  MethodName MethodToInvoke;

  FIELDS(Component, ScriptWithMethodToInvoke, MethodToInvoke)
  METHODS(Component, OnTap)
};
