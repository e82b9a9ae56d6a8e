/*
 * Plays a celebration as one chain of routines: the halves of the bar slide in, Collide runs a
 * light along, DropNumber lets the number fall, and a glow ends it. Except for the fall, curves
 * set how long the stages last, by way of Follow. OnCreate notes the resting values that the
 * stages work from, and StopAnimation returns the bar to its start, which is why PlayAnimation
 * calls it first. AnimationFinished turns true only after a full run.
 */
#include "screens/story/tier_bar.h"

#include "cars/car_rules.h"
#include "cars/trials/car_performance_index_calculator.h"
#include "engine/draw/particles.h"
#include "engine/input/input.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "texts/localisation_manager.h"
#include "ui/timelines/tween.h"
#include "visuals/flares/flare_manager.h"
#include "widgets/panels/ui_colours.h"

COMPONENT(TierBar)

constexpr const char* kCelebration = "Celebration";

// For as long as the curve lasts, with the time in it.
static Routine Follow(const Curve& curve, std::function<void(float)> apply) {
  // The tween counts in shares from 0 to 1, the curves in seconds: with a last time of 0.8, a
  // share of 0.5 asks for 0.4.
  const float length = curve.LastTime();
  return Tween::Play({.Length = length, .Apply = [=](float share) { apply(share * length); }});
}

void TierBar::OnCreate() {
  // The flare comes first because StopAnimation below already hides it. The scale and the position
  // are noted before a flash or a fall can change them.
  mFlare = BuildTemplate("Flares/FlareTierUnlocked", Owner())->Get<FlareManager>();
  mGlowScale = LightGlow->Owner()->LocalScale();
  mNumberPosition = TierNumber->Owner()->LocalPosition();
  StopAnimation();
}

void TierBar::OnFrame() {
  if (mIsFinished && Input::IsReleased(Key::R)) PlayAnimation();
}

void TierBar::OnDestroy() {
  mShake.End();
}

void TierBar::SetTier(eCarTier tier) {
  for (Sprite* sprite : ColouredSprites) sprite->Tint = UIColours::GetMainTierColour(tier);
  TierNumber->Text = LocalisationManager::Translate(Format("TEXT_{0}_SHORT", EnumName(tier)));
  int lowest = 0, highest = 0;
  CarPerformanceIndexCalculator::GetPPRangeForCarTier(CarRules::Current().CarPPData, tier, lowest, highest);
  TierPP->Text = Format("{0}+", lowest);
}

void TierBar::StopAnimation() {
  StopRoutine(kCelebration);
  mIsFinished = false;
  PlaceHalves(0);
  ShowLight(false);
  for (SceneObject* part : {TierPP->Owner(), TierNumber->Owner(), NumberGlow->Owner()})
    part->SetActive(false);
}

void TierBar::PlayAnimation() {
  StopAnimation();
  StartRoutine(Celebrate(), kCelebration);
}

Routine TierBar::Celebrate() {
  co_await Follow(BarMovementCurve, [this](float time) { PlaceHalves(BarMovementCurve.At(time)); });
  // The curve needn't end on exactly 1, and it may overshoot, since PlaceHalves doesn't clamp.
  // This puts the halves at their ends before the flash.
  PlaceHalves(1);
  co_await Collide();
  co_await DropNumber();
  NumberGlow->Owner()->SetActive(true);
  co_await Follow(NumberGlowAlphaCurve,
                  [this](float time) { NumberGlow->Tint.A = Clamp01(NumberGlowAlphaCurve.At(time)); });
  mIsFinished = true;
}

void TierBar::PlaceHalves(float share) {
  LeftPart->SetLocalPosition(LerpUnclamped(LeftStartingPosition, LeftEndingPosition, share));
  RightPart->SetLocalPosition(LerpUnclamped(RightStartingPosition, RightEndingPosition, share));
}

Routine TierBar::Collide() {
  mFlare->CentrePosition = Vector2(FlareCenter->LocalPosition());
  ShowLight(true);
  mFlare->InitialiseAnimation(FlareStartingPoint->Position().x, FlareStartingPoint->Position().y);
  TierPP->Owner()->SetActive(true);
  mShake.Start(ShakeCameraCurve);
  co_await Follow(FlashCurve, [this](float time) { Flash(time); });
  ShowLight(false);
}

void TierBar::Flash(float time) {
  // The light moves evenly, whatever the curves do: at 0.25 seconds of a flash of 0.5 it is midway
  // between the points. Glow, sparkles and flare are all placed from this one position.
  const Vector3 light = Lerp(FlareStartingPoint->Position(), FlareEndingPoint->Position(),
                             InverseLerp(0, FlashCurve.LastTime(), time));
  const float alpha = Clamp01(LigthAlphaCurve.At(time));
  LightGlow->Owner()->SetPosition(light - Vector3(0, 0, 0.1f));
  LightGlow->Owner()->SetLocalScale(Lerp(mGlowScale, GlowBiggerScale, FlashCurve.At(time)));
  LightGlow->Tint.A = alpha;
  Sparkles->Owner()->SetPosition(light - Vector3(0, 0, 0.2f));

  mFlare->UpdateAnimation(light.x, light.y);
  mFlare->Owner()->SetPosition(light + FlareOffset);
  FlareFlickerCurve.At(time) < 0.5f ? mFlare->Hide() : mFlare->Show();
  mFlare->FadeColorsDelta(1 - alpha);
  mFlare->UpdateColors();
}

void TierBar::ShowLight(bool show) {
  LightGlow->Owner()->SetActive(show);
  show ? Sparkles->Play() : Sparkles->Stop();
  show ? mFlare->Show() : mFlare->Hide();
}

// It comes out from behind an edge, at the height from which it falls.
Routine TierBar::DropNumber() {
  const float edge = LeftPart->Position().y + NumberFallHeight;
  // The edge is passed as a share of half the screen's height: with a screen 4 high, the left part
  // at 0.5 and a fall of 0.5, it is 1 / 2 = 0.5. It is set before the number is shown, so no frame
  // has it unclipped.
  TierNumber->OwnMaterial()->SetFloat("_ClipPos", edge / (ScreenSizeInUnits().y / 2));
  TierNumber->Owner()->SetActive(true);
  // The extra line height lets the number start wholly beyond the edge.
  const Vector3 above = mNumberPosition + Vector3(0, NumberFallHeight + TierNumber->LineHeight(), 0);
  co_await Tween::Play({.Length = DurationNumberFalling, .Apply = [=, this](float share) {
                          TierNumber->Owner()->SetLocalPosition(Lerp(above, mNumberPosition, share));
                        }});
}
