/*
 * Makes speech bubbles and keeps a list of the live ones, so that all of them can be hidden,
 * shown, moved or removed together. MakeBubble builds each from a template, in a container of its
 * own under the manager, and lists it; one of the bubble's Create methods then lays it out, and
 * its destroy event takes it off the list. The one manager is held in a file-wide reference that
 * OnCreate sets and Instance reads.
 */
#include "ui/popups/bubble_manager.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/object/template.h"

COMPONENT(BubbleManager)

namespace {

Ref<BubbleManager> gBubbleManager;

// Sets tint and activity but not the bubble's state: one hidden in DISPLAY is still in DISPLAY
// when it comes back. The bubble's Create must have run, since tinting reaches for the combined
// window and glow.
void SetSeen(BubbleMessage& bubble, bool seen) {
  bubble.ChangeAllTints(seen ? 1 : 0);
  bubble.Owner()->SetActive(seen);
}

}  // namespace

void BubbleManager::Create() {
  auto* object = new SceneObject("Bubble Manager");
  object->KeepAcrossScenes();
  object->Add<BubbleManager>();
}

Ref<BubbleManager> BubbleManager::Instance() {
  // Create returns nothing: OnCreate fills the reference, and has to run within Add for the next
  // line to return a manager.
  if (!gBubbleManager) Create();
  return gBubbleManager;
}

void BubbleManager::OnCreate() {
  if (gBubbleManager) LogError("Multiple Bubble Managers Detected. Bad Panda");
  gBubbleManager = this;
}

// ---- Making bubbles

Ref<BubbleMessage> BubbleManager::MakeBubble() {
  const Ref object =
      BuildTemplate("CommonUI/BubbleMessage", new SceneObject("BubbleMessageContainer", Owner()));
  object->SetName("Bubble Message");
  const Ref bubble = object->Get<BubbleMessage>();
  // However the bubble comes to be destroyed, this event leads to Forget, so nobody else has to
  // tidy the list.
  bubble->OnDestroyEvent.Add(this, &BubbleManager::Forget);
  return mMessages.emplace_back(bubble);
}

void BubbleManager::Forget(BubbleMessage* bubble) {
  std::erase_if(mMessages, [&](const Ref<BubbleMessage>& each) { return !each || each.Get() == bubble; });
}

Ref<BubbleMessage> BubbleManager::ShowMessage(const std::string& text, bool alreadyLocalised,
                                              const BubblePlace& place, float fontSize) {
  // 0.5 puts the pointer in the middle of the lower edge, with the window above the place.
  return ShowMessage(text, alreadyLocalised, place, true, 0.5f, fontSize);
}

Ref<BubbleMessage> BubbleManager::ShowMessage(const std::string& text, bool alreadyLocalised,
                                              const BubblePlace& place, bool nipplePointingDown,
                                              float nipplePos, float fontSize, float maxTextWidth,
                                              float extraRightHandSpace) {
  const Ref bubble = MakeBubble();
  bubble->Create(text, alreadyLocalised, place, nipplePointingDown, nipplePos, fontSize, maxTextWidth,
                 extraRightHandSpace);
  return bubble;
}

// The arguments are taken by value because they must outlast the wait: references to the caller's
// temporaries would dangle after co_await.
Routine BubbleManager::ShowMessageDelayed(float delay, std::string text, bool alreadyLocalised,
                                          BubblePlace place, bool nipplePointingDown, float nipplePos,
                                          float fontSize, float maxTextWidth, float extraRightHandSpace,
                                          Callback<BubbleMessage*> onShown) {
  co_await Seconds(delay);
  onShown(ShowMessage(text, alreadyLocalised, place, nipplePointingDown, nipplePos, fontSize, maxTextWidth,
                      extraRightHandSpace));
}

Ref<BubbleMessage> BubbleManager::ShowMessageWithoutNipple(const std::string& text, bool alreadyLocalised,
                                                           const BubblePlace& place, float maxTextWidth,
                                                           float extraRightHandSpace) {
  return ShowMessage(text, alreadyLocalised, place, true, BubbleMessage::kNoNipple, DefaultFontSize,
                     maxTextWidth, extraRightHandSpace);
}

Ref<BubbleMessage> BubbleManager::ShowEmptyBubble(Vector3 position, float width, float height,
                                                  bool nipplePointingDown, float nipplePos,
                                                  bool movableNipple) {
  const Ref bubble = MakeBubble();
  bubble->Create(position, width, height, nipplePointingDown, nipplePos, movableNipple);
  return bubble;
}

bool BubbleManager::IsInTheWay(const BubbleMessage& bubble) const {
  const Vector2 place(bubble.GetParentTransform()->Position());
  return std::ranges::any_of(mMessages, [&](const BubbleMessage* other) {
    if (other == &bubble || !other->IsActive()) return false;
    // Windows are measured from the pointer's tip, so the container's position is added before the
    // centres are compared. Widths of 1 and 0.6 overlap sideways when the centres are less than
    // 0.8 apart. Both directions must overlap, and edges that just touch don't count.
    const Vector2 apart = Vector2(other->GetParentTransform()->Position()) + other->Window().Centre() -
                          place - bubble.Window().Centre();
    return std::abs(apart.x) < (other->Window().Width + bubble.Window().Width) / 2 &&
           std::abs(apart.y) < (other->Window().Height + bubble.Window().Height) / 2;
  });
}

// ---- All at once

void BubbleManager::GarageIsZoomingIn() {
  for (BubbleMessage* bubble : mMessages)
    bubble->PersistThroughGarageFade ? bubble->MoveToGaragePosition() : SetSeen(*bubble, false);
}

void BubbleManager::GarageIsZoomingOut() {
  for (BubbleMessage* bubble : mMessages)
    bubble->PersistThroughGarageFade ? bubble->ResetToDefaultPosition() : SetSeen(*bubble, true);
}

void BubbleManager::FadeAllOut() {
  for (BubbleMessage* bubble : mMessages) SetSeen(*bubble, false);
}

void BubbleManager::FadeAllIn() {
  for (BubbleMessage* bubble : mMessages) SetSeen(*bubble, true);
}

void BubbleManager::DismissMessages() {
  // An inactive bubble is killed here instead of fading. That waits for the end of the frame, so
  // Forget doesn't shorten the list during the loop.
  for (BubbleMessage* bubble : mMessages) bubble->Dismiss();
}

void BubbleManager::KillAllMessages() {
  for (BubbleMessage* bubble : mMessages) bubble->KillNow();
}
