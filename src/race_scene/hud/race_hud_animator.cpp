/*
 * Moves the six groups of the HUD between their places on the screen and offsets outside it.
 * IntroduceHUD and DismissHUD merely set flags; OnFrame then eases the groups along until all have
 * arrived and SlideGroups clears the flags. DismissThrottle sends the bottom right group away by
 * itself, at a gentler pace.
 */
#include "race_scene/hud/race_hud_animator.h"

#include <array>

#include "engine/object/time.h"
#include "race_scene/hud/controls/hud_hit_state.h"

COMPONENT(RaceHUDAnimator)

namespace {

// In each sixtieth of a second a group covers a share of what is left. It has arrived when that is next to nothing.
constexpr float kStepsPerSecond = 60;
constexpr float kShare = 1.0f / 8, kShareWithThrottle = 1.0f / 32;
// At a share of 1/8 a group counts as arrived with less than 0.0008 to go, at 1/32 with less than
// 0.0032.
constexpr float kArrivedStep = 0.0001f;

constexpr float kInFrontOfDimming = -0.5f;

}  // namespace

// The upper corners come in aslant, but leave straight upwards.
std::array<RaceHUDAnimator::Group, 6> RaceHUDAnimator::Groups() const {
  const float x = scrollOffsetXsml, y = scrollOffsetYsml;
  return {{{AnimationPosTopLeft, {-x, y}, {0, y}},
           {AnimationPosTopMiddle, {0, y}, {0, y}},
           {AnimationPosTopRight, {x, y}, {0, y}},
           {AnimationPosBottomLeft, {-x, -y}, {-x, -y}},
           {AnimationPosBottomMiddle, {0, -y}, {0, -y}},
           {AnimationPosBottomRight, {x, -y}, {x, -y}}}};
}

void RaceHUDAnimator::Reset() {
  mIsIn = mIsPlayerThrough = false;
  ResetHUD(true);
}

void RaceHUDAnimator::ResetHUD(bool offscreen) {
  EnableGearDownPaddle(false);
  for (const Group& group : Groups()) {
    group.Object->SetLocalPosition(Vector3(offscreen ? group.Offscreen : Vector2(0), 0));
    group.Object->SetActive(true);
  }
  mIncoming = mOutgoing = mOutgoingThrottle = false;
}

void RaceHUDAnimator::DismissHUDNextFrame() {
  // Set at once, so that the message areas fall silent a frame before the slide begins.
  mIsPlayerThrough = true;
  // The animator is a parameter and not a capture: the lambda is a temporary and gone when the
  // coroutine resumes, while parameters live on in the coroutine's own frame.
  StartRoutine([](RaceHUDAnimator* animator) -> Routine {
    co_await NextFrame();
    animator->DismissHUD();
  }(this));
}

void RaceHUDAnimator::StepAside(bool aside) {
  // The offset is added to the present position, so each call with true needs exactly one with
  // false; two in a row would move the groups twice as far.
  for (const Group& group : Groups())
    group.Object->SetLocalPosition(group.Object->LocalPosition() +
                                   Vector3(aside ? group.Dismissed : -group.Dismissed, 0));
}

void RaceHUDAnimator::HideBottomGroups() {
  for (SceneObject* group : {AnimationPosBottomLeft, AnimationPosBottomMiddle, AnimationPosBottomRight})
    group->SetActive(false);
}

// ---- Slides

void RaceHUDAnimator::OnFrame() {
  if (IsAnimating()) SlideGroups();
  // Relies on the bottom right group being the last entry of Groups.
  if (mOutgoingThrottle && Slide(AnimationPosBottomRight, Groups().back().Dismissed))
    mOutgoingThrottle = false;
}

void RaceHUDAnimator::SlideGroups() {
  bool allArrived = true;
  // The &= calls Slide for each group; a && would hold back the rest as soon as one had not
  // arrived.
  for (const Group& group : Groups())
    allArrived &= Slide(group.Object, mIncoming ? Vector2(0) : group.Dismissed);
  if (!allArrived) return;
  if (!mOutgoing) mIsIn = true;
  mIncoming = mOutgoing = false;
}

bool RaceHUDAnimator::Slide(SceneObject* group, Vector2 target) const {
  const float share = mOutgoingThrottle ? kShareWithThrottle : kShare;
  const Vector2 left = target - Vector2(group->LocalPosition());
  const bool hasArrived = std::max(std::abs(left.x), std::abs(left.y)) * share < kArrivedStep;
  const float seconds =
      Time::Scale() > 0 ? Time::RealDelta() : 0;  // it leaves a slow finish as quickly as any other
  // The power makes the pace independent of the frame rate: with a share of 1/8, a frame of 1/30
  // second leaves 0.875 squared, about 0.77 of the way. While time stands still the exponent is 0
  // and the group stays put, unless it is close enough to snap to its target.
  const float remains = hasArrived ? 0 : std::pow(1 - share, seconds * kStepsPerSecond);
  group->SetLocalPosition(Vector3(target - left * remains, 0));
  return hasArrived;
}

// ---- For lessons

Vector3 RaceHUDAnimator::GetEmbeddedGearChangeDevicePosition() const {
  return gearChangeDevice->Position() + Vector3(0, 0, kInFrontOfDimming);
}

void RaceHUDAnimator::Highlight(SceneObject* button, bool on) {
  button->SetPosition(Vector3(Vector2(button->Position()), on ? kInFrontOfDimming : 0));
}

void RaceHUDAnimator::EnableGearDownPaddle(bool enabled) {
  gearDownButton->Get<HUDHitState>()->SetEnabled(enabled);
}
