// Slides the bar at the top into the screen and out of it.
//
// STAND-IN: nothing slides.
#pragma once

#include "engine/object/object.h"

class NavBarAnimationManager : public PlainObject {
 public:
  static Ref<NavBarAnimationManager> Instance() {
    static NavBarAnimationManager manager;
    return &manager;
  }
  void ShowNow() {}
  void HideNow() {}
  void ShowAnimate() {}
};
