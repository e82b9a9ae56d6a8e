/*
 * Changes a button's look by whether it is held. ShowHit works out the whole look from the
 * position and scale kept in OnCreate, so it can be called over and over without drifting, and
 * switching off puts the button at rest before it turns grey.
 */
#include "race_scene/hud/controls/hud_hit_state.h"

#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "handover/race.h"
#include "race_scene/hud/controls/hud_button.h"

COMPONENT(HUDHitState)

namespace {

constexpr float kAside = 0.025f, kDown = 0.05f, kShrink = 0.1f;
constexpr Colour kOutOfUse{0.55f, 0.57f, 0.62f, 0.92f};

}  // namespace

void HUDHitState::OnCreate() {
  mNormalPosition = normal->LocalPosition();
  mNormalScale = normal->LocalScale();
  ShowHit(false);
}

void HUDHitState::OnDisable() {
  if (!normal) return;
  ShowHit(false);
  ShowInUse(false);
}

void HUDHitState::OnLateFrame() {
  // Under a pop-up in a paused game the look stays as it was.
  if (!Handover::Pause.isGamePaused || !Handover::Pause.hasPopup) ShowHit(hit && IsPressed());
}

bool HUDHitState::IsPressed() const {
  const Ref<HUDButton> control = button->Get<HUDButton>();
  return button->IsHeld() || (control && control->IsKeyHeld());
}

void HUDHitState::ShowHit(bool isHit) {
  const float share = isHit ? 1 : 0;
  if (MoveLeftWhenPressed || MoveRightWhenPressed) {
    // Left wins when both directions are set, and a share of 0 gives back the resting place.
    normal->SetLocalPosition(mNormalPosition +
                             Vector3(MoveLeftWhenPressed ? -kAside : kAside, -kDown, 0) * share);
  } else if (ScaleWhenPressed) {
    normal->SetLocalScale(mNormalScale - Vector3(kShrink, kShrink, 0) * share);
  } else {
    normal->SetActive(!isHit);
    if (hit) hit->SetActive(isHit);
  }
}

void HUDHitState::ShowInUse(bool isInUse) {
  for (Sprite* sprite : Owner()->GetAllBelow<Sprite>(true)) {  // its key's, too
    sprite->Tint = isInUse ? Colours::White : kOutOfUse;
    sprite->OwnMaterial()->SetFloat("_Greyness", isInUse ? 0 : 1);
  }
}
