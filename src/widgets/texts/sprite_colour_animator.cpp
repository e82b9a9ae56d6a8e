/*
 * Blends the tint of sprites and texts over time, and lets events start, stop or reset such blends
 * by id. An event only sets the animator's clock, mTime; OnFrame then moves it on until the length
 * is reached and sets it back to -1.
 */
#include "widgets/texts/sprite_colour_animator.h"

#include "engine/base/text.h"
#include "engine/kit/ui_piece.h"
#include "engine/object/time.h"

COMPONENT(SpriteColourAnimator)
COMPONENT(SpriteColourAnimationEvents)

void SpriteColourAnimator::StartColourAnimation() {
  mTime = 0;
  UpdateColours(0);
}

void SpriteColourAnimator::ResetColourAnimation() {
  mTime = -1;
  UpdateColours(0);
}

void SpriteColourAnimator::UpdateColours(float posOnAnimCurve) {
  // The curve's answer is clamped too, so a curve that swings up to 1.2 stays at EndColour.
  const Colour colour = Lerp(StartColour, EndColour, Clamp01(AnimCurve.At(Clamp01(posOnAnimCurve))));
  for (const auto* pieces : {&SpritesToColour, &TextSpritesToColour})
    for (UiPiece* piece : *pieces)
      if (piece) piece->Tint = colour;
}

void SpriteColourAnimator::OnFrame() {
  if (mTime < 0) return;
  // Without a positive length the blend jumps to position 1, and nothing is divided by zero.
  UpdateColours(LengthInSeconds > 0 ? mTime / LengthInSeconds : 1);
  mTime += Time::Delta();
  if (mTime >= LengthInSeconds) mTime = -1;
}

void SpriteColourAnimationEvents::TriggerColourAnimationEvent(std::string id) {
  using Type = SpriteColourAnimationEvent::eEventType;
  const auto event =
      std::ranges::find_if(Events, [&](const auto& each) { return EqualsIgnoringCase(each.EventID, id); });
  // An id without an entry is ignored.
  if (event == Events.end()) return;
  for (const Ref<SpriteColourAnimator>& animator : event->ColourAnimators) {
    if (event->EventType == Type::StartAnimation) animator->StartColourAnimation();
    if (event->EventType == Type::StopAnimation) animator->StopColourAnimation();
    if (event->EventType == Type::ResetAnimation) animator->ResetColourAnimation();
  }
}
