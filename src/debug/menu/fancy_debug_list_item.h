// A row of the debug menu.
#pragma once

#include "ui/lists/list_item.h"

class DummyTextButton;
class FancyDebugButtonBase;

class FancyDebugListItem : public ListItem {
 public:
  using Button = std::shared_ptr<FancyDebugButtonBase>;
  using OnButtonPressed = Callback<Button>;  // after the button's own

  void SetupButton(Button button, OnButtonPressed onPressed, float width);
  void AdjustToBe(BaseRuntimeControl::State state) override;
  void OnButtonPress();

  void SetInWindow(bool isInWindow);  // a list cuts nothing off: a row that it has moved out hides
  void SetChosen(bool isChosen);      // Enter would press it

 private:
  Ref<DummyTextButton> TextButton;
  Ref<SceneObject> Pointer;

  Button mButton;
  OnButtonPressed mAdditionalOnPressed;

  FIELDS(ListItem, TextButton, Pointer)
  METHODS(ListItem, OnButtonPress)
};
