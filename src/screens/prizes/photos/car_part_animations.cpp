/*
 * Starts and stops spark emitters and sends a lens flare across on a tween. Emitters and flare are
 * optional, and a call for one that isn't set does nothing.
 */
#include "screens/prizes/photos/car_part_animations.h"

#include "engine/draw/particles.h"
#include "ui/timelines/tween.h"
#include "visuals/flares/flare_manager.h"

COMPONENT(CarPartAnimations)

void CarPartAnimations::Anim_StartSparks() {
  Anim_StopSparks();
  if (SparkEmitter) SparkEmitter->Play();
}

void CarPartAnimations::Anim_StopSparks() {
  if (SparkEmitter) SparkEmitter->Stop();
}

void CarPartAnimations::Anim_StartSparks2() {
  if (SparkEmitter2) SparkEmitter2->Play();
}

void CarPartAnimations::Anim_StartLensFlare() {
  if (!lensFlare) return;
  lensFlare->Show();
  // Sets both coordinates of the start; MoveFlare passes on only x afterwards.
  lensFlare->InitialiseAnimation(lensFlareStartPosition.x, lensFlareStartPosition.y);
  StartRoutine(Tween::Play({.Length = LensFlareDuration,
                            .Apply = [this](float share) { MoveFlare(share); },
                            .OnEnd = [this] { lensFlare->Hide(); }}),
               "Flare");
}

void CarPartAnimations::MoveFlare(float share) {
  // With a linear curve, a start of -2 and an end of 2, a share of 0.25 gives -1.
  lensFlare->UpdateAnimation(Lerp(lensFlareStartPosition.x, lensFlareEndX, lensFlareCurve.At(share)));
  lensFlare->FadeColorsMultiply(lensFlareAlpha.At(share));
  lensFlare->UpdateColors();
}
