/*
 * Runs a screen whose item lists slide in and out together. OnActivate notes where the containers
 * stand, hooks the events of the lists and chooses the first state. StartAnimOut and StartAnimIn
 * begin a slide, which OnFrame moves on before it passes keys and wheel to the first list.
 * mInterpolator is 0 with the carousels in and 1 with them out, and SetOffset turns it into
 * positions.
 */
#include "ui/vexa_carousel_screen.h"

#include <algorithm>

#include "engine/app/screen.h"
#include "engine/input/input.h"
#include "engine/object/time.h"
#include "race_presentation/audio_manager.h"
#include "screens/garage/garage_camera_manager.h"
#include "ui/horizontal_list.h"
#include "ui/list_item.h"
#include "ui/pop_up_manager.h"
#include "ui/static_list.h"
#include "ui/touch_manager.h"
#include "ui/widgets/buckle.h"
#include "ui/widgets/common_ui.h"
#include "ui/widgets/menu_background.h"
#include "ui/widgets/ui_cache_manager.h"

COMPONENT(VexaCarouselScreen)

void VexaCarouselScreen::OnActivate(bool alreadyOnStack) {
  VexaScreen::OnActivate(alreadyOnStack);
  mMenuBackground = CommonUI::Instance()->GetMenuBackground();
  if (Carousels) mCarouselOrigin = Carousels->LocalPosition();
  if (CrosshairContainer) mCrosshairOrigin = CrosshairContainer->LocalPosition();
  PopulateItemLists();
  // Only a screen that wasn't on the stack yet can begin hidden; one that is returned to shows its
  // carousels.
  CurrentAnimState = CarouselHiddenOnActivate && !alreadyOnStack ? AnimState::OUT : AnimState::IN;
  mInterpolator = CurrentAnimState == AnimState::OUT ? 1.0f : 0.0f;
  // Called directly, because UpdateCarouselAnimations leaves it out as long as the amount equals
  // mInterpolator, which has just been set.
  SetOffset();
}

void VexaCarouselScreen::OnDeactivate() {
  EmptyUIListControls();
  VexaScreen::OnDeactivate();
}

void VexaCarouselScreen::RequestBackup() {
  // While the carousels aren't showing, the request goes to the garage camera instead of the base
  // screen. Without such a camera nothing happens.
  if (IsCarouselShowing())
    VexaScreen::RequestBackup();
  else if (GarageCameraManager* camera = GarageCameraManager::Instance())
    camera->SwitchToUnZoomed();
}

// ---- Lists

BaseList* VexaCarouselScreen::CarouselList() const {
  return CarouselLists.empty() ? nullptr : CarouselLists[0].Get();
}
HorizontalList* VexaCarouselScreen::GetHorizontalList() const {
  // A dynamic_cast of null gives null, so this is null without a list as well as with one of
  // another kind.
  return dynamic_cast<HorizontalList*>(CarouselList());
}
StaticList* VexaCarouselScreen::GetStaticList() const {
  return dynamic_cast<StaticList*>(CarouselList());
}

void VexaCarouselScreen::PopulateItemLists() {
  // Unhooking first keeps a second call from hooking the same handlers twice. It also clears the
  // lists, so items must be added after this.
  EmptyUIListControls();
  for (BaseList* list : CarouselLists) {
    list->OnItemPressedEvent.Add(this, &VexaCarouselScreen::OnItemClick);
    if (auto* horizontal = dynamic_cast<HorizontalList*>(list))
      horizontal->OnSelectionChangeEvent.Add(this, &VexaCarouselScreen::SelectedItemChanged);
  }
}

void VexaCarouselScreen::EmptyUIListControls() {
  for (BaseList* list : CarouselLists)
    if (list) EmptySingleUIListControl(list);
}

void VexaCarouselScreen::EmptySingleUIListControl(BaseList* list) {
  list->OnItemPressedEvent.Remove(this, &VexaCarouselScreen::OnItemClick);
  if (auto* horizontal = dynamic_cast<HorizontalList*>(list))
    horizontal->OnSelectionChangeEvent.Remove(this, &VexaCarouselScreen::SelectedItemChanged);
  // The handlers are gone by now, so a change of selection that the clearing might cause doesn't
  // reach this screen.
  list->Clear();
}

void VexaCarouselScreen::AddListItem(int list, ListItem* item) {
  CarouselLists.at(static_cast<size_t>(list))->AddItem(item);
}

void VexaCarouselScreen::MarkAllItemsAddedToCarousels() {
  for (BaseList* list : CarouselLists) list->MarkAllItemsAdded();
}

void VexaCarouselScreen::CreateCrosshair(const std::string& templatePath) {
  SceneObject* object = UICacheManager::Instance()->GetItem(templatePath, true);
  if (!object) return;
  object->SetParent(CrosshairContainer, false);
  object->SetLocalPosition(0, 0, 0);
  object->SetLayerOfAll(CrosshairContainer->Layer());
  mCrosshair = object->Get<Buckle>();
  FitCrosshair();
  // After the list, whose items change with the window.
  Screen::Resized.Remove(this, &VexaCarouselScreen::FitCrosshair);
  // Thanks to the removal before it, there is one registration however often a crosshair is
  // created.
  Screen::Resized.Add(this, &VexaCarouselScreen::FitCrosshair);
}

void VexaCarouselScreen::FitCrosshair() {
  if (mCrosshair) mCrosshair->SetWidth(CarouselList()->ItemWidth());
}

float VexaCarouselScreen::GetCurrentHeightOfCarousels(bool biggestOnly) const {
  if (!IsCarouselShowing()) return 0;
  float height = 0;
  // Lists with heights of 1.2 and 0.8 give 1.2 with biggestOnly, and 2 without.
  for (const BaseList* list : CarouselLists)
    height = biggestOnly ? std::max(height, list->Height) : height + list->Height;
  return height;
}

void VexaCarouselScreen::SetStateOfLists(BaseRuntimeControl::State state) {
  for (BaseList* list : CarouselLists)
    if (list) list->SetCurrentState(state);
}

// ---- The slide

bool VexaCarouselScreen::HasFinishedAnimation() const {
  return CurrentAnimState == AnimState::IN || CurrentAnimState == AnimState::OUT;
}

void VexaCarouselScreen::StartAnimOut() {
  StartSlide(AnimState::IN, AnimState::TRANS_OUT, AnimState::TRANS_IN);
}
void VexaCarouselScreen::StartAnimIn() {
  StartSlide(AnimState::OUT, AnimState::TRANS_IN, AnimState::TRANS_OUT);
}

// One that turns round on its way goes on from where the carousels are.
void VexaCarouselScreen::StartSlide(AnimState from, AnimState to, AnimState opposite) {
  AudioManager::Instance()->PlaySound("Frontend/UISlide");
  if (CurrentAnimState == from || CurrentAnimState == opposite) {
    // The two directions count the timer from opposite ends. Turned round after a quarter of the
    // way out, the timer becomes three quarters, and on the way in that again means a quarter out,
    // so nothing jumps.
    mAnimationTimer = CurrentAnimState == from ? 0 : ANIMATION_TIME - mAnimationTimer;
    CurrentAnimState = to;
  }
  TouchManager::DisableButtonsFor(ANIMATION_TIME);
}

void VexaCarouselScreen::OnFrame() {
  UpdateCarouselAnimations();
  if (!mFirstUpdate) FollowKeys();
  VexaScreen::OnFrame();
}

void VexaCarouselScreen::FollowKeys() {
  HorizontalList* list = GetHorizontalList();
  if (!list || list->NumItems() == 0 || !list->AcceptsInput() || !IsCarouselShowing() ||
      PopUpManager::Instance()->isShowingPopUp())
    return;
  const bool left = Input::IsPressed(Key::LeftArrow) || Input::Wheel() > 0;
  const bool right = Input::IsPressed(Key::RightArrow) || Input::Wheel() < 0;
  // Left and right in the same frame cancel each other out.
  const int next = list->SelectedIndex() + (right ? 1 : 0) - (left ? 1 : 0);
  // A list with carousel behaviour is also given the index just beyond either end, -1 or
  // MaxIndex() + 1. With other lists the selection stops at the ends.
  const bool isThere = list->ShouldApplyCarouselBehaviour() || (next >= 0 && next <= list->MaxIndex());
  if (next != list->SelectedIndex() && isThere) list->SetSelectedIndex(next);
  // Checked after the move, so Return in the same frame as an arrow acts on what is selected by
  // then.
  if (Input::IsPressed(Key::Return) || Input::IsPressed(Key::KeypadEnter))
    if (ListItem* item = list->SelectedItem()) item->Press();
}

void VexaCarouselScreen::UpdateCarouselAnimations() {
  if (!HasFinishedAnimation()) {
    mAnimationTimer = std::min(mAnimationTimer + Time::Delta(), ANIMATION_TIME);
    // Comparing floats exactly works here, because std::min gives ANIMATION_TIME itself once the
    // sum has reached it.
    if (mAnimationTimer == ANIMATION_TIME)
      CurrentAnimState = CurrentAnimState == AnimState::TRANS_OUT ? AnimState::OUT : AnimState::IN;
  }
  const float way = mAnimationTimer / ANIMATION_TIME;
  // At rest the state decides and not the timer, which keeps its last value. A quarter of the time
  // into a slide, the amount is 0.25 on the way out and 0.75 on the way in.
  const float amount = CurrentAnimState == AnimState::IN          ? 0
                       : CurrentAnimState == AnimState::OUT       ? 1
                       : CurrentAnimState == AnimState::TRANS_OUT ? way
                                                                  : 1 - way;
  // Once a slide is over the amount stays the same, and nothing is moved any more.
  if (amount == mInterpolator) return;
  mInterpolator = amount;
  SetOffset();
}

void VexaCarouselScreen::SetOffset() {
  // During a slide the amount is squared: 0.5 gives a quarter of the offset, 0.75 gives 0.5625. So
  // the carousels leave slowly and gather speed, and on their way in they start fast and settle
  // gently.
  const float eased = mInterpolator * mInterpolator * (CurrentAnimState == AnimState::IN ? mInterpolator : 1);
  if (mMenuBackground) {
    mMenuBackground->SetAnimOffsetPosition(CarouselHideOffset * eased);
    mMenuBackground->SetUpperHideAmount(eased);
  }
  // Counted from the noted origin and not from the present place, so the offsets of successive
  // frames don't add up.
  if (Carousels) Carousels->SetLocalPosition(mCarouselOrigin + CarouselHideOffset * eased);
  if (CrosshairContainer) CrosshairContainer->SetLocalPosition(mCrosshairOrigin + CrossHairOffset * eased);
}
