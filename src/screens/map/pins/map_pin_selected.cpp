/*
 * Moves one ring between pins by making it a child of the chosen one. A choice is only noted;
 * OnFrame then fades the ring out, reaches Idle, and attaches it to the noted pin in a later
 * frame. Further choices during the fade just replace the noted pin.
 */
#include "screens/map/pins/map_pin_selected.h"

#include "engine/draw/clips/animation.h"
#include "engine/kit/sprite.h"

COMPONENT(MapPinSelected)

namespace {

// Indexed by eState, so the order must match; Idle has no clip.
constexpr const char* kClips[] = {"", "Pin_Selected_FadeIn", "Pin_Selected_Loop", "Pin_Selected_FadeOut"};
constexpr float kFadeSpeed = 1.6f, kCrossFade = 0.2f;

const char* ClipOf(MapPinSelected::eState state) {
  return kClips[static_cast<size_t>(state)];
}

}  // namespace

Ref<BasePin> MapPinSelected::CurrentPin() const {
  return Owner()->Parent() ? Owner()->Parent()->Get<BasePin>() : nullptr;
}

void MapPinSelected::OnActivate() {
  mState = eState::Idle;
  mForceAlpha = 1;
}

void MapPinSelected::OnPinSelected(BasePin* pin) {
  // Nothing is shown or awaited, so there is no need to wake the ring.
  if (!pin && !CurrentPin() && !mNextPin) return;
  mNextPin = pin;
  mIsTransitioning = true;
  Owner()->SetActive(true);
}

void MapPinSelected::Dereference(const BasePin* pin) {
  // After a switch mNextPin still names the present pin. Unless it is cleared first, the ring
  // would be attached again to the pin that is going.
  if (mNextPin.Get() == pin) mNextPin = nullptr;
  if (CurrentPin().Get() == pin) SwitchToNextPin();
}

void MapPinSelected::Clear() {
  mNextPin = nullptr;
  mIsTransitioning = false;
}

void MapPinSelected::SetState(eState state) {
  mState = state;
  if (state == eState::Idle) return;
  const Ref animation = Get<Animation>();
  animation->Rewind(ClipOf(state));
  state == eState::FadeOut ? animation->CrossFade(ClipOf(state), kCrossFade) : animation->Play(ClipOf(state));
  if (state != eState::Looping) animation->Find(ClipOf(state))->Speed = kFadeSpeed;
}

void MapPinSelected::SwitchToNextPin() {
  mIsTransitioning = false;
  Owner()->SetParent(mNextPin ? mNextPin->Owner() : nullptr, false);
  Owner()->SetLocalPosition(mNextPin ? Vector3(0, -0.21f, -0.12f) : Vector3(0));
  Owner()->SetActive(static_cast<bool>(mNextPin));
  SetState(mNextPin ? eState::FadeIn : eState::Idle);
}

void MapPinSelected::OnFrame() {
  // From Idle it switches at once; from FadeIn or Looping it must fade out first.
  if (mIsTransitioning && mState != eState::FadeOut)
    mState == eState::Idle ? SwitchToNextPin() : SetState(eState::FadeOut);
  if (mState != eState::Idle && !Get<Animation>()->IsPlaying(ClipOf(mState)))
    SetState(mState == eState::FadeOut ? eState::Idle : eState::Looping);
}

void MapPinSelected::OnLateFrame() {
  const Colour tint = Colours::White.WithAlpha(CurrentPin() ? mForceAlpha : 0);
  for (Sprite* sprite : AllSprites) sprite->OwnMaterial()->SetColour("_Tint", tint);
}
