// Slides the bar at the top into the screen and out of it.
#pragma once

class NavBarAnimationManager {
 public:
  static NavBarAnimationManager* Instance() {
    static NavBarAnimationManager manager;
    return &manager;
  }
  void ShowNow() {}
  void HideNow() {}
  void ShowAnimate() {}
};
