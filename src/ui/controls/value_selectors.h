// Two controls with an arrow at each side: a number that steps, and a choice from a list of texts. Both call a method of
// their owner by name when the player changes the value.
#pragma once

#include "ui/controls/base_runtime_control.h"

class Button;
class Sprite;
class TextSprite;

// What both look like: the arrows at the ends of a background, with a text on it.
class ArrowSelector : public BaseRuntimeControl {
 public:
  Vector2 Size() const override;
  void OnActivate() override { AdjustToBe(CurrentState()); }
  void AdjustToBe(State state) override;
  void PressArrow(int direction);  // what a click on it does, for keys

 protected:
  void SetUp(float width, Component* target, std::string method);
  void TellOwner();

  Ref<Button> DownButton, UpButton;  // left and right
  Ref<Sprite> CentralBackground;
  Ref<TextSprite> CurrentText;

 private:
  Ref<Component> mTarget;
  std::string mMethod;

  FIELDS(BaseRuntimeControl, DownButton, UpButton, CentralBackground, CurrentText)
};

class RuntimeNumberChangerButton : public ArrowSelector {
 public:
  void Init(Component* target, const std::string& method, float width, float min, float max,
            int decimalPlaces);
  float CurrentValue() const { return mValue; }
  void SetCurrentValue(float value);  // within its range
  void ResetRange(float current, float min, float max);
  void OnUp() { Step(1); }
  void OnDown() { Step(-1); }

 private:
  void Step(float direction);

  int mDecimalPlaces = 0;
  float mValue = 0, mMin = 0, mMax = 0;

  METHODS(ArrowSelector, OnUp, OnDown)
};

class RuntimeTextListButton : public ArrowSelector {
 public:
  void Init(Component* target, const std::string& method, float width, std::vector<std::string> values);
  int IndexOfCurrentValue() const { return mIndex; }
  int MaxIndex() const { return static_cast<int>(mValues.size()) - 1; }
  void SetCurrentIndex(int index);  // one beyond the end goes round
  void ResetList(std::vector<std::string> values);
  void SetButtonsEnabled(bool left, bool right);
  void OnLeft() { SetCurrentIndex(mIndex - 1); }
  void OnRight() { SetCurrentIndex(mIndex + 1); }

 private:
  int mIndex = -1;
  std::vector<std::string> mValues;

  METHODS(ArrowSelector, OnLeft, OnRight)
};
