// The developer's menu: a tree of buttons on the left, and on the right the panel or the actions of the selected
// one. What the buttons are stands in fancy_debug_buttons.cpp.
//
// Up and down choose a row, Enter presses it, and left goes one step back.
#pragma once

#include <map>

#include "debug/menu/fancy_debug_button.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

class Camera;
class DummyTextButton;
class FancyDebugListItem;
class TextSprite;
class VerticalList;
class WindowPaneBatched;

class FancyDebugScreen : public VexaCarouselScreen {
 public:
  using Button = std::shared_ptr<FancyDebugButton>;
  static constexpr float DefaultScale = DebugGui::kPixelsPerGuiUnit;

  static inline Ref<FancyDebugScreen> Instance;

  ScreenKey ID() const override { return ScreenID::FancyDebug; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void OnAndroidBackButton() override { RequestBackup(); }  // over a race there is no bar with a back button

  static std::vector<Button> GetButtonList();  // of the current directory: buttons, then directories
  void UpdateList();
  void OnButtonPressed(std::shared_ptr<FancyDebugButtonBase> pressed);
  void OnPrevDirSelected();
  void AddActionButton(std::shared_ptr<FancyDebugButtonBase> button);

  VerticalList* DebugButtonList() const { return ListAt(0); }
  VerticalList* ActionButtonList() const { return ListAt(1); }

  Rect DebugArea;  // in GUI units, from the screen's upper left corner

  // ---- For panels that place things by themselves. In pixels...
  static float GetContentWidth();
  static float GetContentHeight();
  static float GetScrollbarWidth();
  static float GetScrollViewContentWidth() { return GetContentWidth() - GetScrollbarWidth(); }
  static float GetCarouselAreaWidth();
  // ...and in UI units.
  static float GetTitlePadding() { return 0.6f; }
  static float GetTopPadding();
  static float GetBottomPadding() { return 0.1f; }
  static float GetScreenSpaceHeight();
  static float GetScreenSpaceAreaHeight() {
    return GetScreenSpaceHeight() - GetTopPadding() - GetBottomPadding();
  }

 private:
  void Update() override {}  // the lists never slide away, and up and down don't lead from one to the other
  void OnFrame() override;
  void OnLateFrame() override;

  static void RegisterButtons();
  VerticalList* ListAt(size_t index) const;
  VerticalList& ListWithKeys() const;
  FancyDebugListItem* ConstructDebugButtonListItem(std::shared_ptr<FancyDebugButtonBase> button);
  void DropSelection();
  void LayOut();
  void QuietenWhatIsBehind();
  void FollowKeys();
  void DrawSelectedPanel();
  void ShowPanel(Camera&) { mGui->Show(); }

  Asset<Template> FancyDebugButtonTemplate, FancyDebugButtonDirectoryTemplate;
  float ListPaddingTop = 0.2f;  // below the bar: room for the path
  Ref<DummyTextButton> PrevButton;
  Ref<TextSprite> CurrentDirText;
  Ref<SceneObject> DebugAreaMarker;  // at the top of the panel
  Ref<WindowPaneBatched> ListPane, PanelPane;

  std::unique_ptr<DebugGui> mGui;
  int mChosenRow = -1;  // by the arrows; none until one is pressed
  bool mOldSuppressAutoCams = false, mOldSuppressZoomView = false;

  // For the whole run of the game, so that the menu opens where it was left.
  static inline std::vector<std::string> CurrentDirectory;
  static inline std::vector<Button> AllButtons;
  static inline std::map<std::string, Button> DirectoryButtons;  // those with a panel, by their path
  static inline std::vector<Button> ButtonsPressed;  // the directories entered, and at most one button on top
  static inline Button BuildInfoButton;

  FIELDS(VexaCarouselScreen, FancyDebugButtonTemplate, FancyDebugButtonDirectoryTemplate, ListPaddingTop,
         PrevButton, CurrentDirText, DebugAreaMarker, ListPane, PanelPane)
  METHODS(VexaCarouselScreen, OnPrevDirSelected)
};
