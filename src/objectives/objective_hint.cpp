/*
 * Keeps at most one bubble in mBubble: what shows a new one kills the old one first, and moving,
 * fading and dismissing work on that same reference. FixTo uses it unchecked and so must follow a
 * call that has shown a bubble, while MoveTo and FadeBeyond do nothing without one.
 */
#include "objectives/objective_hint.h"

#include "ui/popups/bubble_manager.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

void ObjectiveHint::Show(const BubblePlace& place, const char* text, bool pointsDown, float pointer) {
  Kill();
  mBubble = BubbleManager::Instance()->ShowMessage(text, false, place, pointsDown, pointer);
}

void ObjectiveHint::AboveTile(WorkshopScreen::MenuItems tile, const char* text, float pointer) {
  const Ref workshop = VexaScreenManager::Live<WorkshopScreen>();
  // Without a live workshop an older bubble stays as it was.
  if (!workshop) return;
  workshop->ChooseTile(tile);
  Above(workshop->AboveTile(tile), text, pointer);
}

void ObjectiveHint::BelowShopButton(const char* text) {
  Kill();
  // Small and high enough to leave the showroom's buttons free.
  mBubble = BubbleManager::Instance()->ShowMessage(
      text, false, {CommonUI::Instance()->NavBar()->ShopButton->Owner(), {-0.16f, -0.02f, 0}}, false, 1,
      0.13f);
}

void ObjectiveHint::FixTo(SceneObject* object, Vector3 offset) {
  mBubble->GetParentTransform()->SetParent(object);
  mBubble->GetParentTransform()->SetLocalPosition(offset);
}

void ObjectiveHint::MoveTo(Vector3 position) {
  if (mBubble) mBubble->GetParentTransform()->SetPosition(position);
}

void ObjectiveHint::FadeBeyond(float left, float right) {
  if (!mBubble || mBubble->CurrentState() != BubbleMessage::AnimState::DISPLAY) return;
  constexpr float kWay = 0.2f;
  const Rect& window = mBubble->Window();
  const float start = mBubble->GetParentTransform()->Position().x + window.X;
  // The smaller of the two gaps, negative once the bubble sticks out. At 0.1 beyond a side the
  // tint is 1 - 0.1 / 0.2 = 0.5, and from 0.2 on it is 0.
  const float room = std::min(start - left, right - start - window.Width);
  mBubble->ChangeAllTints(Clamp01(1 + room / kWay));
}

void ObjectiveHint::Dismiss() {
  DismissHint(mBubble);
}

void ObjectiveHint::Kill() {
  KillHint(mBubble);
}
