/*
 * Draws one card of the car list. A random tilt and strip of tape are picked once at creation; the
 * card is then emptied, laid out and given its picture by calls from outside. OnFrame fades that
 * picture in, and the patch's alpha drives the spinner too, so one fades as the other appears.
 */
#include "screens/garage/car_select/single_car_select_item_gfx.h"

#include "core/scene/scene_object_helper.h"
#include "engine/base/random.h"
#include "engine/kit/button.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/time.h"
#include "widgets/panels/car_stats_elem.h"

COMPONENT(SingleCarSelectItemGFX)

void SingleCarSelectItemGFX::OnCreate() {
  Owner()->SetLocalEuler({0, 0, GameRandom().Range(-3.0f, 3.0f)});
  // Tape needs at least one strip, as the pick indexes it and LayOut and SetBrightness use the
  // result.
  mTape = Tape[static_cast<size_t>(GameRandom().Range(0, static_cast<int>(Tape.size())))];
  for (Sprite* strip : Tape) strip->SetShown(strip == mTape);
  mTapeOffset = GameRandom().Range(-0.1f, 0.1f);
}

void SingleCarSelectItemGFX::SetToDefaults() {
  CarName->Text = ArrivalText->Text = DeliveryText->Text = "";
  PPElem->Show(false);
  Patch->SetShown(false);
  LoadingSpinner->SetActive(false);
  Padlock->SetActive(false);
  Truck->SetActive(false);
}

void SingleCarSelectItemGFX::LayOut(Vector2 size, float pictureSize) {
  constexpr float kWithShadow = 1.16f;
  Bg->SetSize(size.x * kWithShadow, size.y * kWithShadow);
  HitBox->SetSize(size.x, size.y);
  Patch->SetSize(pictureSize, pictureSize);
  CarName->MaxWidth = size.x * 0.92f;
  ArrivalText->MaxWidth = DeliveryText->MaxWidth = size.x * 0.8f;
  SceneObjectHelper::SetLocalY(CarName->Owner(), -0.38f * size.y);
  // With the offset between -0.1 and 0.1, the tape sits 0.04 to 0.24 of the width right of the
  // middle: 0.08 to 0.48 on a card 2 wide.
  mTape->Owner()->SetLocalPosition((0.14f + mTapeOffset) * size.x, 0.5f * size.y, -0.03f);
  PPElem->SetPositionWithTopLeftAnchor(-0.51f * size.x - 0.02f, 0.52f * size.y + 0.04f);
}

void SingleCarSelectItemGFX::SetBrightness(float ofCard, float ofBadge) {
  for (Sprite* piece : {Bg.Get(), Patch.Get(), mTape.Get()})
    piece->Tint = {ofCard, ofCard, ofCard, piece->Tint.A};
  PPElem->SetBrightness(ofBadge);
}

void SingleCarSelectItemGFX::FadeInPatch(const Asset<Texture>& picture) {
  Patch->Picture = picture;
  Patch->Tint.A = 0;
  Patch->SetShown(true);
}

// The spinner goes as the picture comes.
void SingleCarSelectItemGFX::OnFrame() {
  constexpr float kFadeInTime = 0.5f;
  // A hidden patch is held at 0. A shown one gains 0.1 in a frame of 0.05 s, and the cap makes it
  // end on exactly 1, which the test below relies on.
  const float alpha = Patch->Tint.A =
      Patch->IsShown() ? std::min(Patch->Tint.A + Time::Delta() / kFadeInTime, 1.0f) : 0;
  LoadingSpinner->Get<Sprite>()->Tint.A = 1 - alpha;
  if (alpha == 1) LoadingSpinner->SetActive(false);
}
