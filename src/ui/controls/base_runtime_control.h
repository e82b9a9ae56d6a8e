// A control that is built when its screen is: it has a state, a size, and knows whether a finger is on it.
#pragma once

#include "engine/object/component.h"

class BaseRuntimeControl : public Component {
 public:
  CLASS_ENUM(State, Active, Pressed, Disabled, Hidden, Highlight)

  State CurrentState() const { return mCurrentState; }
  void SetCurrentState(State state);

  // In UI units, as the main UI camera sees them.
  virtual Vector2 Center() const;
  virtual Vector2 Size() const = 0;
  virtual Bounds GetBounds() const;
  bool Contains(Vector2 screenPosition) const;  // a place in the screen's pixels, edges included

  virtual void OnActivate() = 0;  // its screen was built
  virtual void OnDeactivate() {}  // its screen is about to go
  virtual void AdjustToBe(State state) = 0;

 protected:
  void OnStart() override { OnFrame(); }
  void OnFrame() override {}

  State mCurrentState = State::Active;
};
