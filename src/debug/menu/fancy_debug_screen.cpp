/*
 * Runs the debug menu: the left list shows the current directory, the right half a panel or a list
 * of actions. A press goes from the row to OnButtonPressed, which puts the button on
 * ButtonsPressed, extends CurrentDirectory if it is a directory, and rebuilds the left list;
 * DropSelection undoes this. The two stacks have to change together, or the path and the way back
 * no longer match. In each frame OnFrame follows the keys and then draws the panel of the topmost
 * button, and OnLateFrame hides rows outside their list. The stacks are static and outlive the
 * screen.
 */
#include "debug/menu/fancy_debug_screen.h"

#include "debug/menu/fancy_debug_buttons.h"
#include "debug/menu/fancy_debug_list_item.h"
#include "debug/menu/fancy_debug_panels.h"
#include "engine/app/screen.h"
#include "engine/draw/camera.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/hud/race_hud_controller.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/cameras/gui_camera.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/input/desk_keys.h"
#include "ui/lists/vertical_list.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/bars/navigation_bar.h"

COMPONENT(FancyDebugScreen)

namespace {

constexpr float kPaneMargin = 0.05f;  // around each half of the screen
constexpr float kLogoWidth = 0.75f;   // it hangs from the bar
constexpr float kRowMargin = 0.22f;   // left and right of the rows
constexpr float kPanelMargin = 36;    // GUI units, left and right of a panel

// Goes by type, so directories with a panel of their own count as well.
bool IsDirectory(const std::shared_ptr<FancyDebugButtonBase>& button) {
  return dynamic_cast<FancyDebugButtonDirectory*>(button.get());
}

// Null unless the menu lies over a paused race.
RaceHUDAnimator* HudBehind() {
  const Ref hud = RaceHUDController::IfThere();
  return hud && VexaScreenManager::Instance()->IsScreenOnStack(ScreenID::Pause) ? hud->HUDAnimator.Get()
                                                                                : nullptr;
}

// The unchecked cast holds because both lists are filled solely from ConstructDebugButtonListItem.
FancyDebugListItem& RowOf(const VerticalList& list, int index) {
  return static_cast<FancyDebugListItem&>(*list.GetItem(index));
}

}  // namespace

// ---- Coming and going

void FancyDebugScreen::OnActivate(bool alreadyOnStack) {
  if (Instance) throw std::logic_error("Multiple FancyDebugScreen objects not allowed");
  Instance = this;
  VexaCarouselScreen::OnActivate(alreadyOnStack);
  PrevButton->SetText("UP", true, false);
  mGui = std::make_unique<DebugGui>();
  GUICamera::Instance()->Get<Camera>()->AfterDraw.Add(this, &FancyDebugScreen::ShowPanel);
  Screen::Resized.Add(this, &FancyDebugScreen::LayOut);
  // Called by hand once, as the event reports later changes. It also fills the left list and, on
  // the first opening, registers the buttons, without which DrawSelectedPanel would have no
  // BuildInfoButton.
  LayOut();
  QuietenWhatIsBehind();
}

void FancyDebugScreen::QuietenWhatIsBehind() {
  if (RaceHUDAnimator* hud = HudBehind()) return hud->StepAside(true);
  if (const Ref cameras = GarageCameraManager::IfThere()) {
    // The old values are kept so that OnDeactivate can put them back, rather than clear a flag
    // that was already set before the menu opened.
    mOldSuppressAutoCams = std::exchange(cameras->SuppressAutoCams, true);
    mOldSuppressZoomView = std::exchange(cameras->SuppressZoomView, true);
  }
}

void FancyDebugScreen::OnDeactivate() {
  Instance = nullptr;
  VexaCarouselScreen::OnDeactivate();
  // Asked anew, so the pause screen has to be on the stack still for the HUD to return.
  if (RaceHUDAnimator* hud = HudBehind()) return hud->StepAside(false);
  if (const Ref cameras = GarageCameraManager::IfThere()) {
    cameras->SuppressAutoCams = mOldSuppressAutoCams;
    cameras->SuppressZoomView = mOldSuppressZoomView;
  }
}

// ---- Places

void FancyDebugScreen::LayOut() {
  const float half = GUICamera::ScreenWorldWidth() / 2,
              bottom = GetBottomPadding() - GetScreenSpaceHeight() / 2;
  const float belowBar = GetScreenSpaceHeight() / 2 - CommonUI::Instance()->NavBar()->GetHeight();
  const float top = belowBar - ListPaddingTop;

  // World positions count from the middle of the screen. With a width of 4, half is 2: the lists
  // are centred at -1 and 1, their rows may reach from -0.95 to 0.9 around that, and each pane is
  // 1.9 wide.
  float left = -half;
  for (const auto& [list, pane] :
       {std::pair{DebugButtonList(), ListPane.Get()}, {ActionButtonList(), PanelPane.Get()}}) {
    list->TopY = top - 2.5f * kPaneMargin;
    list->BottomY = bottom;
    list->SetXLimits(kPaneMargin - half / 2, half / 2 - 2 * kPaneMargin);
    list->DisableButtonsOnDrag = true;
    list->Owner()->SetLocalPosition(left + half / 2, (list->TopY + bottom) / 2, 0);
    pane->Owner()->SetLocalPosition(left + kPaneMargin, top, 0.5f);
    pane->Width = half - 2 * kPaneMargin;
    pane->Height = top - bottom + kPaneMargin;
    left += half;
  }
  const float headerY = (belowBar + top) / 2;
  PrevButton->Owner()->SetLocalPosition(kLogoWidth + PrevButton->Width / 2 - half, headerY, 0);
  CurrentDirText->Owner()->SetLocalPosition(kLogoWidth + 2 * kPaneMargin + PrevButton->Width - half, headerY,
                                            0);
  DebugAreaMarker->SetLocalPosition(0, top - 2.5f * kPaneMargin, 0);

  const Vector2 screen = Vector2(Screen::Width(), Screen::Height()) / DefaultScale;
  // The camera's y counts from the bottom and DebugArea's from the top, hence the subtraction.
  const float y =
      screen.y - GUICamera::Instance()->WorldToScreenSpace(DebugAreaMarker->Position()).y / DefaultScale;
  // The right half less a margin on either side: on a screen 1000 units wide it starts at 536, is
  // 428 wide and ends at 964.
  DebugArea = {screen.x / 2 + kPanelMargin, y, screen.x / 2 - 2 * kPanelMargin,
               screen.y - y - kPanelMargin * 0.75f};

  ActionButtonList()->Clear();  // its rows are as wide as the screen was
  // Builds the left rows anew, since they take their width from the screen too.
  UpdateList();
}

float FancyDebugScreen::GetScrollbarWidth() {
  return 0.03f * static_cast<float>(Screen::Width());
}
float FancyDebugScreen::GetScreenSpaceHeight() {
  return GUICamera::ScreenWorldHeight();
}

// ---- The lists

void FancyDebugScreen::RegisterButtons() {
  for (const Button& button : MakeFancyDebugButtons()) {
    // Directories are kept apart because GetButtonList derives them from the paths of the buttons
    // and looks here just for those registered with a panel.
    if (IsDirectory(button))
      DirectoryButtons[button->Path()] = button;
    else
      AllButtons.push_back(button);
    if (dynamic_cast<FancyDebugButtonBuildInfo*>(button.get())) BuildInfoButton = button;
  }
}

// A directory is there while a visible button lies in it or below it.
std::vector<FancyDebugScreen::Button> FancyDebugScreen::GetButtonList() {
  if (AllButtons.empty()) RegisterButtons();
  std::vector<Button> listed;
  std::map<std::string, Button> directories;  // by name, whatever its letter case
  const size_t depth = CurrentDirectory.size();
  for (const Button& button : AllButtons) {
    const std::vector<std::string>& path = button->DirectoryList;
    // The size has to be compared first, since std::equal reads as many names from the path as
    // CurrentDirectory holds.
    if (path.size() < depth || !std::equal(CurrentDirectory.begin(), CurrentDirectory.end(), path.begin()))
      continue;
    if (!button->IsVisible()) continue;
    // In directory A the depth is 1: a button with the path A is listed itself, while one with the
    // path A, B adds directory B. Several buttons below B still give one entry.
    if (path.size() == depth)
      listed.push_back(button);
    else
      directories[ToLower(path[depth])] =
          std::make_shared<FancyDebugButtonDirectory>(path[depth], CurrentDirectory);
  }
  for (const auto& [name, directory] : directories) {
    const auto registered = DirectoryButtons.find(directory->Path());
    listed.push_back(registered == DirectoryButtons.end() ? directory : registered->second);
  }
  return listed;
}

VerticalList* FancyDebugScreen::ListAt(size_t index) const {
  return index < CarouselLists.size() ? dynamic_cast<VerticalList*>(CarouselLists[index].Get()) : nullptr;
}

FancyDebugListItem* FancyDebugScreen::ConstructDebugButtonListItem(
    std::shared_ptr<FancyDebugButtonBase> button) {
  button->MyScreen = this;
  SceneObject* row =
      (IsDirectory(button) ? FancyDebugButtonDirectoryTemplate : FancyDebugButtonTemplate)->Build();
  const Ref item = row->Get<FancyDebugListItem>();
  item->SetupButton(std::move(button), {this, &FancyDebugScreen::OnButtonPressed},
                    GUICamera::ScreenWorldWidth() / 2 - 2 * kRowMargin);
  return item;
}

void FancyDebugScreen::UpdateList() {
  DebugButtonList()->Clear();
  for (const Button& button : GetButtonList()) AddListItem(0, ConstructDebugButtonListItem(button));
  MarkAllItemsAddedToCarousels();

  // With button C selected in directory B of A, this gives "ROOT / A / B / C".
  CurrentDirText->Text = "ROOT / ";
  for (const std::string& name : CurrentDirectory) CurrentDirText->Text += name + " / ";
  if (!ButtonsPressed.empty() && !IsDirectory(ButtonsPressed.back()))
    CurrentDirText->Text += ButtonsPressed.back()->GetButtonText();
}

void FancyDebugScreen::AddActionButton(std::shared_ptr<FancyDebugButtonBase> button) {
  // The first action draws the keys over to this list, so the choice starts at its top. The
  // minimum turns 5 into 0 but leaves -1, which means that no arrow was pressed yet.
  if (ActionButtonList()->NumItems() == 0) mChosenRow = std::min(mChosenRow, 0);
  AddListItem(1, ConstructDebugButtonListItem(std::move(button)));
  ActionButtonList()->MarkAllItemsAdded();
}

void FancyDebugScreen::OnButtonPressed(std::shared_ptr<FancyDebugButtonBase> pressed) {
  // Anything that isn't a FancyDebugButton has already done its work in OnPressed and leaves the
  // selection as it is.
  const Button button = std::dynamic_pointer_cast<FancyDebugButton>(pressed);
  if (!button) return;
  if (!ButtonsPressed.empty() && ButtonsPressed.back() == button) return;
  // Keeps at most one plain button on the stack: with A and X on it, pressing Y leaves A and Y.
  if (!ButtonsPressed.empty() && !IsDirectory(ButtonsPressed.back())) DropSelection();
  ButtonsPressed.push_back(button);
  if (IsDirectory(button)) {
    // The text has to equal the name in the buttons' paths, because GetButtonList compares the
    // two.
    CurrentDirectory.push_back(button->GetButtonText());
    mChosenRow = std::min(mChosenRow, 0);
  }
  UpdateList();
}

void FancyDebugScreen::OnPrevDirSelected() {
  if (ButtonsPressed.empty()) return;
  DropSelection();
  UpdateList();
}

// Needs a selection, which both callers check. The top must be looked at before it is popped, as
// it decides whether the directory goes as well.
void FancyDebugScreen::DropSelection() {
  ActionButtonList()->Clear();
  if (IsDirectory(ButtonsPressed.back())) CurrentDirectory.pop_back();
  ButtonsPressed.pop_back();
}

// ---- Each frame

void FancyDebugScreen::OnFrame() {
  if (Instance != this || PopUpManager::Instance()->isShowingPopUp()) return;
  // Before the drawing, so that the panel already belongs to a selection changed by a key.
  FollowKeys();
  mGui->Pass(DebugArea, GetScrollbarWidth() / 2 / DefaultScale, [this] { DrawSelectedPanel(); });
}

void FancyDebugScreen::DrawSelectedPanel() {
  // A copy of the pointer, which keeps the button alive even if it leaves the stack while it
  // draws.
  const Button button = ButtonsPressed.empty() ? BuildInfoButton : ButtonsPressed.back();
  PanelPane->Owner()->SetActive(!IsDirectory(button));
  // BuildInfoButton may never have had a row, and buttons outlive the screen that listed them, so
  // the pointer is set here too.
  button->MyScreen = this;
  button->Reset();
  if (!button->DrawPanel() && !button->DrawPanel(GuiStyle())) OnPrevDirSelected();
}

VerticalList& FancyDebugScreen::ListWithKeys() const {
  return ActionButtonList()->NumItems() > 0 ? *ActionButtonList() : *DebugButtonList();
}

void FancyDebugScreen::FollowKeys() {
  // Comes before the choice of list, since going back clears the actions and hands the keys to the
  // left list.
  if (DeskKeys::TakeAcross() < 0) OnPrevDirSelected();
  VerticalList& list = ListWithKeys();
  for (BaseList* each : CarouselLists) each->FollowsKeys = each == &list;  // for the wheel
  mChosenRow = std::min(mChosenRow, list.MaxIndex());
  if (list.NumItems() == 0) return;

  if (const int upwards = DeskKeys::TakeUpwards()) {
    // From -1 either arrow leads to row 0, because the result is clamped.
    mChosenRow = Clamp(mChosenRow - upwards, 0, list.MaxIndex());
    const float height = list.getHeightOfItemAtIndex(0),
                top = static_cast<float>(mChosenRow) * (height + list.DividerHeight);
    // Scrolls no further than needed to show the whole row. With rows 0.28 high, dividers of 0.02
    // and a list 1 high, row 5 starts at 1.5 and allows offsets from 0.78 to 1.5.
    list.SetOffset(Clamp(list.Offset(), top + height - list.Size().y, top));
  }
  if (mChosenRow >= 0 && DeskKeys::TakeEnter()) RowOf(list, mChosenRow).OnButtonPress();
}

void FancyDebugScreen::OnLateFrame() {
  constexpr float kOverhang = 0.04f;
  for (const VerticalList* list : {DebugButtonList(), ActionButtonList()}) {
    for (int i = 0; i < list->NumItems(); ++i) {
      FancyDebugListItem& row = RowOf(*list, i);
      // Compares the row's centre with the list's: in a list 2 high, a row 0.3 high shows up to
      // 0.89 from the middle.
      row.SetInWindow(std::abs(row.Owner()->LocalPosition().y) <=
                      (list->Size().y - row.ListItemHeight) / 2 + kOverhang);
      row.SetChosen(list == &ListWithKeys() && i == mChosenRow);
    }
    list->Owner()->Child("Bar")->SetActive(list->TotalHeightOfAllItems() > list->Size().y);
  }
}
