/*
 * Shows a cash prize on a bar whose look follows values that a clip moves. OnChanged turns those
 * values into the alphas of the pieces and the state of the flare, while the Anim_ methods start
 * or stop particles, flare and camera shake at moments the clip picks.
 */
#include "screens/spare/prize_local.h"

#include "core/scene/animation_utils.h"
#include "core/scene/scene_object_helper.h"
#include "economy/currency_utils.h"
#include "engine/draw/clips/animation.h"
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "visuals/flares/flare_manager.h"

COMPONENT(PrizeLocal)

void PrizeLocal::SetPrize(int cash) {
  PrizeText->Text = CurrencyUtils::GetCashString(cash, true);
}

void PrizeLocal::SetWidth(float width) {
  // Half the width is rounded once and used for all three pieces, so the middle bar reaches
  // exactly to both ends.
  const float half = RoundTo((AdditionalWidth + width) / 2, 2);
  SceneObjectHelper::SetLocalX(LeftBarEnd->Owner(), -half);
  SceneObjectHelper::SetLocalX(RightBarEnd->Owner(), half);
  MidBar->SetWidth(2 * half);
}

void PrizeLocal::OnChanged() {
  // The glow fades with the whole bar: 0.5 * 0.4 gives 0.2.
  Glow->Tint.A = MasterAlpha * GlowAlpha;
  for (Sprite* piece : {LeftBarEnd, MidBar, RightBarEnd}) piece->Tint.A = MasterAlpha;
  PrizeText->Tint = Colours::Black.WithAlpha(MasterAlpha);
  if (!PrizeFlare->IsActive()) return;
  // With the default ends of -1 and 1, a lerp of 0.75 puts the flare at 0.5.
  PrizeFlare->UpdateAnimation(Lerp(LensFlareStartX, LensFlareEndX, LensFlareLerp));
  PrizeFlare->FadeColorsMultiply(LensFlareAlpha);
  PrizeFlare->UpdateColors();
}

void PrizeLocal::Anim_Initialize() {
  AnimationUtils::PlayFirstFrame(Get<Animation>(), "RespectRankingScreen_RevealPrizeBar");
}

void PrizeLocal::Anim_Particles() {
  Particles->Play();
}

void PrizeLocal::Anim_BankParticles() {
  if (BankParticles) BankParticles->Play();
}

void PrizeLocal::Anim_EnableLensFlare() {
  PrizeFlare->Show();
}

void PrizeLocal::Anim_DisableLensFlare() {
  PrizeFlare->Hide();
}

void PrizeLocal::Anim_DoCameraShake() {
  mShake.Start(CameraShakeCurve);
}

void PrizeLocal::Anim_Finish() {
  // Ends the flare and the shake even if the clip never got to its own call for that.
  PrizeFlare->Hide();
  mShake.End();
}
