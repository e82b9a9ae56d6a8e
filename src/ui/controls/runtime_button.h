// A button of three pieces that stretches to any width and calls a method by name. The styles are templates in
// "RuntimeButtons/"; placeholders such as DummyTextButton build them.
#pragma once

#include "engine/kit/button.h"
#include "ui/controls/base_runtime_control.h"

class Sprite;

class RuntimeButton : public BaseRuntimeControl {
 public:
  // `dynamicWidth`: both ends come on top of the width, and the placeholder marks the button's right end.
  void Init(float width, Component* target, const std::string& method,
            std::vector<Ref<SceneObject>> extras = {}, bool dynamicWidth = false);
  virtual void InitCustom(float width);
  virtual void SetAlpha(float alpha);
  void SetButtonWidth(float width);  // 0: the screen's, but for a small edge
  void SetCallback(Component* target, std::string method);
  void Show(bool show);
  void EnableFeatureCreepFridayHack() { mIgnoresPressPause = true; }  // every press counts, however soon
  Button* UIButton() const { return mButton; }

  void OnPress();
  Vector2 Size() const override;
  void OnActivate() override;
  void AdjustToBe(State state) override;

 protected:
  void OnFrame() override;

  Ref<Sprite> graphicLeft, graphicMiddle, graphicRight;

 private:
  struct Piece {
    Sprite *Normal, *Hit, *Disabled;
  };
  std::array<Piece, 3> Pieces() const;  // left, middle, right
  void FindButton();

  Ref<Sprite> graphicLeftHit, graphicMiddleHit, graphicRightHit;
  Ref<Sprite> graphicLeftDisabled, graphicMiddleDisabled, graphicRightDisabled;

  Ref<Button> mButton;
  std::vector<Ref<SceneObject>> mExtras;  // shown and hidden with the button
  Ref<Component> mTarget;
  std::string mMethod;
  bool mIgnoresPressPause = false;

  FIELDS(BaseRuntimeControl, graphicLeft, graphicMiddle, graphicRight, graphicLeftHit, graphicMiddleHit,
         graphicRightHit, graphicLeftDisabled, graphicMiddleDisabled, graphicRightDisabled)
  METHODS(BaseRuntimeControl, OnPress)
};
