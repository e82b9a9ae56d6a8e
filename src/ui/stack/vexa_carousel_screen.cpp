/*
 * Slides one or more rows of tiles in and out of view, and shares the keys and the bracket among
 * them. Activation notes where things rest, fills the lists and picks the first state. After that
 * StartAnimIn and StartAnimOut only set a state and a timer, and Update does the moving, once a
 * call. A single value, 0 for shown and 1 for hidden, places the carousels, the crosshair
 * container and the menu background together.
 */
#include "ui/stack/vexa_carousel_screen.h"

#include <algorithm>

#include "audio/audio_manager.h"
#include "core/scene/scene_object_helper.h"
#include "engine/app/screen.h"
#include "engine/object/time.h"
#include "handover/frontend.h"
#include "handover/garage.h"
#include "ui/controls/ui_cache_manager.h"
#include "ui/input/desk_keys.h"
#include "ui/input/touch_manager.h"
#include "ui/lists/buckle.h"
#include "ui/lists/horizontal_list.h"
#include "ui/lists/list_item.h"
#include "ui/lists/static_list.h"
#include "ui/stack/menu_background.h"

COMPONENT(VexaCarouselScreen)

void VexaCarouselScreen::OnActivate(bool alreadyOnStack) {
  mMenuBackground = Ask::MenuBands();
  // The resting places are read before SetOffset moves anything. Read while slid away, they would
  // take the offset in, and each later slide would start from the wrong place.
  if (Carousels) mCarouselOrigin = Carousels->LocalPosition();
  if (CrosshairContainer) mCrosshairOrigin = CrosshairContainer->LocalPosition();
  PopulateItemLists();
  // Only a fresh entry starts hidden; coming back to a screen that is on the stack finds its rows
  // shown. The interpolator is set to match and SetOffset called directly, because
  // UpdateCarouselAnimations moves nothing while the amount stays the same.
  CurrentAnimState = CarouselHiddenOnActivate && !alreadyOnStack ? AnimState::OUT : AnimState::IN;
  mInterpolator = CurrentAnimState == AnimState::OUT ? 1.0f : 0.0f;
  SetOffset();
}

void VexaCarouselScreen::OnDeactivate() {
  EmptyUIListControls();
}

void VexaCarouselScreen::RequestBackup() {
  // Also while a slide is still under way the request goes to the garage, since only the state IN
  // counts as showing.
  if (IsCarouselShowing())
    VexaScreen::RequestBackup();
  else
    Handover::GarageZoomOutWanted();
}

// ---- Lists

BaseList* VexaCarouselScreen::CarouselList() const {
  return CarouselLists.empty() ? nullptr : CarouselLists[0].Get();
}
HorizontalList* VexaCarouselScreen::GetHorizontalList() const {
  // Null when there is no row at all, as well as when the first row is of another kind.
  return dynamic_cast<HorizontalList*>(CarouselList());
}
StaticList* VexaCarouselScreen::GetStaticList() const {
  return dynamic_cast<StaticList*>(CarouselList());
}

void VexaCarouselScreen::PopulateItemLists() {
  // Handlers and old tiles go first, so that filling the lists again doesn't make one click count
  // twice.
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
  // The handlers come off before the list is cleared, so whatever clearing sets off can't reach
  // this screen.
  list->OnItemPressedEvent.Remove(this, &VexaCarouselScreen::OnItemClick);
  if (auto* horizontal = dynamic_cast<HorizontalList*>(list))
    horizontal->OnSelectionChangeEvent.Remove(this, &VexaCarouselScreen::SelectedItemChanged);
  list->Clear();
}

void VexaCarouselScreen::AddListItem(int list, ListItem* item) {
  // An index out of range throws, a negative one too, as the cast turns it into a huge number.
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
  // With the removal before it, a second crosshair still leaves a single subscription.
  Screen::Resized.Add(this, &VexaCarouselScreen::FitCrosshair);
}

void VexaCarouselScreen::FitCrosshair() {
  if (mCrosshair) mCrosshair->SetWidth(CarouselList()->ItemWidth());
  PlaceCrosshair();
}

float VexaCarouselScreen::GetCurrentHeightOfCarousels(bool biggestOnly) const {
  // Zero during a slide too, not only once hidden. Otherwise rows of 0.5 and 0.3 give 0.8 as a
  // sum, or 0.5 as the biggest.
  if (!IsCarouselShowing()) return 0;
  float height = 0;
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
  AudioManager::PlaySound(AudioEvent::Frontend_UISlide);
  if (CurrentAnimState == from || CurrentAnimState == opposite) {
    // The timer is mirrored on a turn. After 0.1 of 0.3 seconds outwards the rows are a third of
    // the way; the timer becomes 0.2, and 1 - 0.2 / 0.3 is the same third, so nothing jumps.
    mAnimationTimer = CurrentAnimState == from ? 0 : ANIMATION_TIME - mAnimationTimer;
    CurrentAnimState = to;
  }
  TouchManager::DisableButtonsFor(ANIMATION_TIME);
}

void VexaCarouselScreen::Update() {
  UpdateCarouselAnimations();
  ShareOutKeys();
  PlaceCrosshair();
}

// One row has the keys, while the rows are shown. Up and down lead to the one above or below it.
void VexaCarouselScreen::ShareOutKeys() {
  if (CarouselLists.empty()) return;
  // The keys fall back to the first row when theirs is gone, inactive or empty.
  if (!mRowWithKeys || !mRowWithKeys->IsActive() || mRowWithKeys->NumItems() == 0)
    mRowWithKeys = CarouselList();
  if (const int upwards = CarouselLists.size() > 1 && IsCarouselShowing() ? DeskKeys::TakeUpwards() : 0) {
    // The product below is positive for a row on the side asked for: from a height of 2, a row at
    // 1 with upwards at -1 gives 1.
    const float from = mRowWithKeys->Owner()->Position().y;
    for (BaseList* row : CarouselLists)
      if (row->IsActive() && row->NumItems() > 0 &&
          (row->Owner()->Position().y - from) * static_cast<float>(upwards) > 0)
        mRowWithKeys = row;
  }
  // Written anew for every row each time, so that none keeps the keys once a slide begins.
  for (BaseList* row : CarouselLists) row->FollowsKeys = row == mRowWithKeys && IsCarouselShowing();
}

// A carousel brings its tiles to the bracket. In a fixed row the bracket goes to the tile.
void VexaCarouselScreen::PlaceCrosshair() {
  const StaticList* row = GetStaticList();
  if (!mCrosshair || !row) return;
  const ListItem* chosen = row->SelectedItem();
  mCrosshair->Owner()->SetActive(chosen != nullptr);
  if (chosen) SceneObjectHelper::SetLocalX(mCrosshair->Owner(), chosen->Owner()->LocalPosition().x);
}

void VexaCarouselScreen::UpdateCarouselAnimations() {
  if (!HasFinishedAnimation()) {
    // The clamp makes the timer end on exactly ANIMATION_TIME, which is why the comparison below
    // may test for equality.
    mAnimationTimer = std::min(mAnimationTimer + Time::Delta(), ANIMATION_TIME);
    if (mAnimationTimer == ANIMATION_TIME)
      CurrentAnimState = CurrentAnimState == AnimState::TRANS_OUT ? AnimState::OUT : AnimState::IN;
  }
  const float way = mAnimationTimer / ANIMATION_TIME;
  const float amount = CurrentAnimState == AnimState::IN          ? 0
                       : CurrentAnimState == AnimState::OUT       ? 1
                       : CurrentAnimState == AnimState::TRANS_OUT ? way
                                                                  : 1 - way;
  // At rest the amount is exactly 0 or 1, so nothing is moved then. A change from IN to OUT
  // through ChangeAnimState gives 1 here and takes effect in one step, without a slide.
  if (amount == mInterpolator) return;
  mInterpolator = amount;
  SetOffset();
}

void VexaCarouselScreen::SetOffset() {
  // Squared, so a slide out starts slowly and a slide in ends slowly. Halfway, 0.5 gives 0.25:
  // with the default offsets the carousels are 0.25 lower and the crosshair container 0.025.
  const float eased = mInterpolator * mInterpolator * (CurrentAnimState == AnimState::IN ? mInterpolator : 1);
  if (mMenuBackground) {
    mMenuBackground->SetAnimOffsetPosition(CarouselHideOffset * eased);
    mMenuBackground->SetUpperHideAmount(eased);
  }
  if (Carousels) Carousels->SetLocalPosition(mCarouselOrigin + CarouselHideOffset * eased);
  if (CrosshairContainer) CrosshairContainer->SetLocalPosition(mCrosshairOrigin + CrossHairOffset * eased);
}
