// Scrolls the ladder to the league that is played. The player can drag it away, and it comes back when he lets go.
#pragma once

#include "engine/object/component.h"
#include "ui/input/generic_touch.h"

class LeagueScreenScrollTracker : public Component {
 public:
  void SetToTarget();

  float Target = 0, Min = 0, Max = 0;  // heights of its object

 private:
  void OnCreate() override;
  void OnDestroy() override;
  void OnFrame() override;
  void OnDragStart(GenericTouch) { mIsDragging = true; }
  void OnDragUpdate(GenericTouch touch);
  void OnDragEnd(GenericTouch) { mIsDragging = false; }
  void Track(float target, float damping);

  float Damping = 6;

  bool mIsDragging = false, mGesturesWereEnabled = true;

  FIELDS(Component, Damping)
};
