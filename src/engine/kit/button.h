// A part of the screen that can be pressed, with a finger or the left mouse button. What it looks like is up
// to others: a sprite on the same object, if there is one, shows the frame of the state's number from its
// first animation, and that of Normal while a press on it won't click.
//
// The nearest button under the finger takes it, also when nothing of it can be seen: a large one in front of
// a screen keeps everything behind it from being pressed. Those that are disabled or switched off let the
// finger through.
#pragma once

#include "engine/kit/anchor_point.h"
#include "engine/object/component.h"

ENUM(ButtonState, Normal, Over, Held, Disabled)

class Button : public Component {
 public:
  // ---- When it is clicked: released where it was pressed. All of them are called, the listeners first.
  Event<Button*> Clicked;
  OptionalRef<Component> ScriptWithMethodToInvoke;
  MethodName MethodToInvoke;
  void SetTarget(Component* target, MethodName method);
  void Click();  // does what a click does

  bool Repeats = false;  // clicks when it is pressed, and again and again while it is held

  ButtonState State() const { return Disabled ? ButtonState::Disabled : mState; }
  bool IsHeld() const { return State() == ButtonState::Held; }
  bool WillClick() const;  // held, and by a finger that hasn't moved too far for a click
  void SetDisabled(bool disabled);
  void LetGo();  // the finger that holds it does something else now, and won't click it

  // ---- In UI units. A width or height that is 0 is that of the sprite or text on the same object.
  void SetSize(float width, float height) { Size = {width, height}; }
  void SetWidth(float width) { Size.x = width; }
  void SetHeight(float height) { Size.y = height; }
  float Width() const { return Area().Width; }
  float Height() const { return Area().Height; }
  Rect Area() const;  // in its object's space
  AnchorPoint Anchor = AnchorPoint::MiddleCentre;

  static Button* FindAt(Vector2 pixels);        // the one that a press there would hit; null without one
  static void BlockWhile(bool (*condition)());  // no button takes anything

 private:
  friend class ButtonTouches;
  void OnEnable() override;
  void OnDisable() override;
  void OnChanged() override { ShowState(); }
  void SetState(ButtonState state);
  void ShowState();

  bool Disabled = false;
  Vector2 Size{0};
  ButtonState mState = ButtonState::Normal;

  FIELDS(Component, ScriptWithMethodToInvoke, MethodToInvoke, Repeats, Disabled, Size, Anchor)
};
