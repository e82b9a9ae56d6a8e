// The bar at the top of the frontend, with the way back.
//
// STAND-IN: nothing is drawn. It has a back button when the screen says so.
#pragma once

class NavigationBar {
 public:
  bool IsShowingBackButton() const;  // for the live screen
  void ShowOverlayInstant(bool /*show*/) {}
};
