// The bar at the top of the frontend, with the way back.
#pragma once

class NavigationBar {
 public:
  bool IsShowingBackButton() const { return true; }
  void ShowOverlayInstant(bool /*show*/) {}
};
