// Stand in a screen's template for the controls of value_selectors.h: a choice from a list of texts, and a
// number that steps. Both call a method when the player changes the value.
#pragma once

#include "ui/controls/base_dummy_control.h"

class ArrowSelector;
class RuntimeNumberChangerButton;
class RuntimeTextListButton;

class DummyValueSelector : public BaseDummyControl {
 public:
  float Width = 1.28f;
  OptionalRef<Component> ScriptWithMethodToInvoke;

 protected:
  SceneObject* Build(const char* path);  // with arrows that can be heard

 private:
  void PlayClick();

  FIELDS(BaseDummyControl, Width, ScriptWithMethodToInvoke)
};

class DummyTextListButton : public DummyValueSelector {
 public:
  void ForceAwake() override;
  RuntimeTextListButton* Runtime() const { return mRuntime; }

  std::vector<std::string> ListValues;  // shown as they are
  MethodName IndexChangedMethodToInvoke;

 private:
  Ref<RuntimeTextListButton> mRuntime;

  FIELDS(DummyValueSelector, ListValues, IndexChangedMethodToInvoke)
};

class DummyNumberChangerButton : public DummyValueSelector {
 public:
  void ForceAwake() override;
  RuntimeNumberChangerButton* Runtime() const { return mRuntime; }

  float MinValue = 0.5f, MaxValue = 1.5f;
  int DecimalPlaces = 3;
  MethodName ValueChangedMethodToInvoke;

 private:
  Ref<RuntimeNumberChangerButton> mRuntime;

  FIELDS(DummyValueSelector, MinValue, MaxValue, DecimalPlaces, ValueChangedMethodToInvoke)
};
