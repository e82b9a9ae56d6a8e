// Keeps its object at an edge, a corner or the middle of the screen, whatever the window's size: x and y
// count from the object's parent, which stands in the middle. Its z stays as it is.
#pragma once

#include "engine/kit/anchor_point.h"
#include "engine/object/component.h"

class ScreenAnchor : public Component {
 public:
  AnchorPoint Edge = AnchorPoint::MiddleCentre;
  Vector2 Offset{0};  // from there, in UI units

  void Place();  // happens by itself when it is activated, when its fields are written from outside, and when
                 // the window's size changes

 private:
  void OnCreate() override;
  void OnEnable() override { Place(); }
  void OnChanged() override { Place(); }

  FIELDS(Component, Edge, Offset)
};

// The screen's width and height in UI units: 6.4 by 3.6 at 16:9.
Vector2 ScreenSizeInUnits();
