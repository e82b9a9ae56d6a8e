// The debug buttons that show a panel.
#pragma once

#include "debug/menu/fancy_debug_button.h"

class FancyDebugButtonDirectorySuperNitrous : public FancyDebugButtonDirectory {
 public:
  using FancyDebugButtonDirectory::FancyDebugButtonDirectory;
  bool DrawPanel() override;
};

// The menu shows it, too, while nothing is selected.
class FancyDebugButtonBuildInfo : public FancyDebugButton {
 public:
  using FancyDebugButton::FancyDebugButton;
  bool DrawPanel() override;

  static std::vector<std::string> Lines();

 private:
  Vector2 mScrollPosition{0};
};

class FancyDebugButtonDeviceQuality : public FancyDebugButton {
 public:
  using FancyDebugButton::FancyDebugButton;
  bool DrawPanel(GuiStyle style) override;
};

class FancyDebugButtonLogChannels : public FancyDebugButton {
 public:
  using FancyDebugButton::FancyDebugButton;
  bool DrawPanel() override;

 private:
  Vector2 mScrollPosition{0};
  bool mToggleAllValue = false;
};

// Whether the two halves of the game's data are there.
class FancyDebugButtonObbTest : public FancyDebugButton {
 public:
  using FancyDebugButton::FancyDebugButton;
  bool DrawPanel(GuiStyle style) override;
};
