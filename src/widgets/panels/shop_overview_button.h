// A tile of the shop's overview, in three pieces, that darkens with the button that is laid over it.
#pragma once

#include "engine/object/event.h"
#include "ui/controls/base_runtime_control.h"

class DummyTextButton;
class Sprite;

class ShopOverviewButton : public Component {
 public:
  using State = BaseRuntimeControl::State;

  Vector2 Size() const;
  State CurrentState() const { return mState; }
  void SetCurrentState(State state);
  void OnTap() { Tap(); }

  Event<> Tap;

 private:
  void OnStart() override;
  void OnFrame() override;

  Ref<DummyTextButton> Button;
  Ref<Sprite> BackgroundLeft, BackgroundCenter, BackgroundRight, Image;
  OptionalRef<Sprite> CashIcon;

  State mState = State::Active;

  FIELDS(Component, Button, BackgroundLeft, BackgroundCenter, BackgroundRight, CashIcon, Image)
  METHODS(Component, OnTap)
};
