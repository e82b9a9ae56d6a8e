// The bar at the top of the frontend, with the way back.
#pragma once

class NavigationBar {
 public:
  bool IsShowingBackButton() const;  // for the live screen
  void ShowOverlayInstant(bool /*show*/) {}
};
