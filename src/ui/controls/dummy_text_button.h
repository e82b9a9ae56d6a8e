// Stands in a screen's template for a button: the style, the text, the width, and the method that a press
// calls. The real one is built when the screen is.
//
//   { "DummyTextButton": { "ButtonType": "Orange", "Text": "TEXT_BUTTON_OK", "Width": 1.2,
//     "ScriptWithMethodToInvoke": "/:ShopScreen", "MethodToInvoke": "OnOk" } }
#pragma once

#include "ui/controls/base_dummy_control.h"
#include "ui/controls/base_runtime_control.h"
#include "ui/controls/button_manager.h"

class Button;
class RuntimeButton;
class RuntimeTextButton;
class TextSprite;

class DummyTextButton : public BaseDummyControl {
 public:
  void ForceAwake() override;  // builds it; once

  // ---- Null until it is built
  RuntimeButton* Runtime() const { return mRuntime; }
  RuntimeTextButton* RuntimeText() const { return mRuntimeText; }  // null for a style without a text, too
  TextSprite* GetTextSprite() const;

  void SetText(const std::string& text, bool alreadyTranslated, bool makeUpper);
  void SetCallback(Component* target, const std::string& method);
  void SetCurrentState(BaseRuntimeControl::State state);
  void Show(bool show);
  void Press();  // what a click does, for keys

  // Whether a copy from the UI cache will do. It goes back at the next change of screen: a button that stays
  // longer has one of its own.
  bool UseCacheSystem = true;
  VexaButtonType ButtonType = VexaButtonType::Black;
  std::vector<Ref<SceneObject>> extraStuff;  // shown and hidden with the button
  TextId Text;
  float Width = 0.96f;  // -1: the text's, and the button ends here; 0: the screen's
  OptionalRef<Component> ScriptWithMethodToInvoke;
  MethodName MethodToInvoke;
  bool PressedByEnter = false;  // the way on of a screen without tiles
  bool DebugButton = false;     // Text is the text itself

 private:
  void OnFrame() override;
  void PlayClick();

  Ref<RuntimeButton> mRuntime;
  Ref<RuntimeTextButton> mRuntimeText;

  FIELDS(BaseDummyControl, UseCacheSystem, ButtonType, extraStuff, Text, Width, ScriptWithMethodToInvoke,
         MethodToInvoke, PressedByEnter, DebugButton)
};
