/*
 * Holds one shared share of hiddenness, from 0 for in place to 1 for 0.7 above, and applies it to
 * every subscriber on top of the height it had when it subscribed. The animated calls only set a
 * state and a time, which OnFrame runs down; the instant ones move everything at once and don't
 * raise HasCome.
 */
#include "widgets/bars/nav_bar_animation_manager.h"

#include "core/scene/create_component.h"
#include "core/scene/scene_object_helper.h"
#include "engine/object/time.h"

COMPONENT(NavBarAnimationManager)

namespace {

constexpr float kDuration = 0.3f, kHiddenHeight = 0.7f;

Ref<NavBarAnimationManager> gNavBarAnimationManager;

}  // namespace

Ref<NavBarAnimationManager> NavBarAnimationManager::Instance() {
  if (!gNavBarAnimationManager) CreateComponent<NavBarAnimationManager>()->Owner()->KeepAcrossScenes();
  return gNavBarAnimationManager;
}

void NavBarAnimationManager::OnCreate() {
  if (!gNavBarAnimationManager) gNavBarAnimationManager = this;
}

void NavBarAnimationManager::Subscribe(SceneObject* subscriber) {
  mSubscribers.push_back({subscriber, subscriber->LocalPosition().y});
  // No real share equals -1, so the next frame moves the newcomer too, even if the bar stands
  // still.
  mHidden = -1;
}

void NavBarAnimationManager::ShowNow() {
  mState = AnimState::SHOWN;
  Move(0);
}

void NavBarAnimationManager::HideNow() {
  mState = AnimState::HIDDEN;
  Move(1);
}

void NavBarAnimationManager::ShowAnimate() {
  mState = AnimState::SHOWING;
  mTimeLeft = kDuration;
  OnFrame();
}

void NavBarAnimationManager::HideAnimate() {
  mState = AnimState::HIDING;
  mTimeLeft = kDuration;
}

void NavBarAnimationManager::OnFrame() {
  const bool comes = mState == AnimState::SHOWING || mState == AnimState::SHOWN;
  mTimeLeft = IsStill() ? 0 : std::max(0.0f, mTimeLeft - Time::Delta());
  if (!IsStill() && mTimeLeft == 0) {
    mState = comes ? AnimState::SHOWN : AnimState::HIDDEN;
    if (comes) HasCome();
  }
  // With 0.1 of 0.3 seconds left while hiding, this is about 0.67, so things stand about 0.47
  // above their places.
  const float hidden = comes ? mTimeLeft / kDuration : 1 - mTimeLeft / kDuration;
  if (hidden != mHidden) Move(hidden);
}

void NavBarAnimationManager::Move(float hidden) {
  mHidden = hidden;
  for (const Subscriber& each : mSubscribers)
    if (each.Object) SceneObjectHelper::SetLocalY(each.Object, each.Height + hidden * kHiddenHeight);
}
