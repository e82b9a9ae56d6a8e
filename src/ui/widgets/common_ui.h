// What stays on the screen whichever screen is shown.
#pragma once

#include "ui/widgets/menu_background.h"
#include "ui/widgets/navigation_bar.h"

class CommonUI {
 public:
  static CommonUI* Instance() {
    static CommonUI common;
    return &common;
  }
  MenuBackground* GetMenuBackground() const { return nullptr; }
  NavigationBar* NavBar() { return &mNavBar; }

 private:
  NavigationBar mNavBar;
};
