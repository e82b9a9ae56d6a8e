/*
 * Builds a column of text once at the start, then moves it up frame by frame and pops the screen
 * when its end has passed. The gesture handlers change only velocity, position and drag state;
 * OnFrame turns these into movement through Scroll and Place. While a finger drags, its distance
 * stays apart in mScrollOffset and Scroll rests; LetGo then adds it to mScrollPos.
 */
#include "screens/home/scrolling_text_controller.h"

#include <algorithm>

#include "engine/base/text.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "ui/cameras/resolution_manager.h"
#include "ui/input/gesture_event_system.h"
#include "ui/stack/vexa_screen_manager.h"

using ResolutionManager::PixelDensity;

namespace {

constexpr Colour kHeadingTint{1, 0.64f, 0.25f};

}  // namespace

// ---- The column

void ScrollingTextController::OnStart() {
  textScrollParent = new SceneObject("textScrollParent", Owner());
  textScrollParent->SetLayer(Owner()->Layer());
  SetupVariables();
  // SetupVariables has to come first, as the measures it sets are used by the loop below.
  SetupTextItems();
  float y = startOffset;
  for (size_t index = 0; index < textItems.size(); ++index) y -= AddLine(index, y);
  // Lines go downwards from startOffset, so y is negative: a start at -2 and two gaps of 0.5 give
  // a length of 3.
  mScrollLength = -y;
  mScrollVelocity = scrollSpeed;
  Place();
}

float ScrollingTextController::AddLine(size_t index, float y) {
  std::string text = textItems[index];
  if (text.empty()) return textItemGap;
  const bool isOther = text[0] == '@';
  if (isOther) text.erase(0, 1);
  const Ref<SceneObject> line =
      BuildTemplate(isOther ? GetTemplateForOtherTextItem() : GetTemplateForTextItem(), textScrollParent);
  if (!line) return textItemGap;
  line->SetName(Format("CreditsText {0:000}: \"{1}\"", static_cast<int>(index), text));
  line->SetLocalPosition(0, y, 0);
  const Ref sprite = line->GetBelow<TextSprite>(true);
  sprite->Text = text;
  // A text that is all capitals counts as a heading.
  if (!isOther && text == ToUpper(text)) sprite->Tint = kHeadingTint;
  mLines.emplace_back(sprite);
  // The next line starts at least textItemGap lower: a text 0.2 high with 0.1 of space would give
  // 0.3, and 0.5 is used.
  return std::max(textItemMinSpace + sprite->Height(), textItemGap);
}

// ---- Its way

void ScrollingTextController::OnFrame() {
  if (!mDragging) Scroll(Time::Delta());
  Place();
}

void ScrollingTextController::Scroll(float seconds) {
  const float missing = scrollSpeed - mScrollVelocity;
  const float change = mVelocityAdjust * seconds;
  // The last step lands on scrollSpeed exactly instead of swinging past it. A flick to 2.4 with a
  // normal speed of 0.4 gives an adjustment of -4 a second, so a frame of 0.05 seconds brings it
  // to 2.2.
  mScrollVelocity = std::abs(change) < std::abs(missing) ? mScrollVelocity + change : scrollSpeed;
  mScrollPos = std::max(0.0f, mScrollPos + mScrollVelocity * seconds);
  const Ref<VexaScreenManager> screens = VexaScreenManager::Instance();
  // Somebody who goes back in this very frame goes back once.
  if (mScrollPos > mScrollLength + topVisible && screens->CurrentState() == ScreenManager::State::IDLE)
    screens->PopScreen();
}

void ScrollingTextController::Place() {
  const float moved = mScrollPos + mScrollOffset;
  textScrollParent->SetLocalPosition(0, moved, 0);
  for (TextSprite* line : mLines) {
    const float y = line->Owner()->LocalPosition().y + moved;
    // A line's place is its top edge, so one that is only partly inside the visible band stays
    // enabled.
    line->SetEnabled(bottomVisible < y && y - line->Height() < topVisible);
  }
}

void ScrollingTextController::StartVelocityAdjust() {
  mVelocityAdjust = (scrollSpeed - mScrollVelocity) / VelocitySeek;
}

// ---- Fingers

void ScrollingTextController::OnEnable() {
  const Ref<GestureEventSystem> gestures = GestureEventSystem::IfThere();
  if (!gestures) return;
  gestures->Tap.Add(this, &ScrollingTextController::OnTap);
  gestures->Flick.Add(this, &ScrollingTextController::OnFlick);
  gestures->Drag.Add(this, &ScrollingTextController::OnDrag);
  gestures->DragUpdate.Add(this, &ScrollingTextController::OnDragUpdate);
  gestures->DragComplete.Add(this, &ScrollingTextController::OnDragEnd);
}

void ScrollingTextController::OnDisable() {
  // Once the handlers are removed, no DragComplete arrives here; without this, mDragging would
  // stay set and the column would no longer scroll by itself.
  if (mDragging) LetGo();
  const Ref<GestureEventSystem> gestures = GestureEventSystem::IfThere();
  if (!gestures) return;
  gestures->Tap.Remove(this, &ScrollingTextController::OnTap);
  gestures->Flick.Remove(this, &ScrollingTextController::OnFlick);
  gestures->Drag.Remove(this, &ScrollingTextController::OnDrag);
  gestures->DragUpdate.Remove(this, &ScrollingTextController::OnDragUpdate);
  gestures->DragComplete.Remove(this, &ScrollingTextController::OnDragEnd);
}

void ScrollingTextController::OnTap(GenericTouch) {
  mScrollVelocity = 0;
  StartVelocityAdjust();
}

void ScrollingTextController::OnFlick(GenericTouch touch) {
  const float velocity = touch.AverageEndingVelocity().y / PixelDensity;
  mScrollVelocity = touch.IsFromKeys ? velocity / 3 : velocity;  // some lines for each press
  StartVelocityAdjust();
}

void ScrollingTextController::OnDrag(GenericTouch) {
  mScrollVelocity = 0;
  mDragging = true;
}

void ScrollingTextController::OnDragUpdate(GenericTouch touch) {
  mScrollOffset = touch.Displacement().y / PixelDensity;
}

void ScrollingTextController::OnDragEnd(GenericTouch touch) {
  OnDragUpdate(touch);
  LetGo();
}

void ScrollingTextController::LetGo() {
  // The offset is zeroed in the same step, or Place would count the dragged distance twice. The
  // column can't be left above its starting place.
  mScrollPos = std::max(0.0f, mScrollPos + std::exchange(mScrollOffset, 0.0f));
  mDragging = false;
  StartVelocityAdjust();
}
