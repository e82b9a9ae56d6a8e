/*
 * Shows the verdict on a launch or a change up in the upper line, and prompts to shift when this
 * area coaches. OnGearUp looks the rating up in a table for its text and colour, then starts the
 * ripple and, for a perfect one, the glow. OnFrame draws both and lets them run down to 0.
 */
#include "race_scene/hud/messages/race_top_messaging.h"

#include "engine/kit/sprite.h"
#include "engine/object/time.h"

COMPONENT(RaceTopMessaging)

namespace {

constexpr float kGlowTime = 1, kRippleTime = 0.4f;
// It begins outside the dial: a ring on it would be a light that asks for the next change.
constexpr float kRippleStart = 1.25f, kRippleGrowth = 0.3f;

// Draws the strength before lowering it, so a fresh 1 is seen in full and a 0 hides the sprite at
// the next call. Over 0.4 seconds, a frame of 0.1 takes off 0.25.
void Fade(Sprite& sprite, float& strength, float seconds) {
  sprite.SetShown(strength > 0);
  sprite.Tint.A = strength;
  strength = std::max(strength - Time::Delta() / seconds, 0.0f);
}

}  // namespace

void RaceTopMessaging::HookupGearEvents(GearChangeLogic& logic) {
  RaceMessageArea::HookupGearEvents(logic);
  logic.FireGearChangeUpEvent.Remove(this, &RaceTopMessaging::OnGearUp);
  logic.FireGearChangeUpEvent.Add(this, &RaceTopMessaging::OnGearUp);
}

void RaceTopMessaging::OnRegion(RPMRegion region, bool isRacing) {
  // A prompt takes over the line, so the glow of a perfect verdict goes out.
  if (isRacing && Coach(region, "MessageInTop", "MessageOutTop")) mGlow = 0;
}

void RaceTopMessaging::OnGearUp(GearChangeRating rating) {
  using enum GearChangeRating;
  const std::tuple<GearChangeRating, const char*, eName> verdicts[] = {
      {SlowLaunch, "TEXT_HUD_MESSAGE_SLOW_START", ColorStartedSlow},
      {GoodLaunch, "TEXT_HUD_MESSAGE_GOOD_START", ColorStartedGood},
      {PerfectLaunch, "TEXT_HUD_MESSAGE_PERFECT_START", ColorStartedPerfect},
      {WheelspinLaunch, "TEXT_HUD_MESSAGE_WHEELSPIN_START", ColorStartedWheelspin},
      {VeryEarly, "TEXT_HUD_MESSAGE_VERY_EARLY_SHIFT", ColorShiftedVeryEarly},
      {Early, "TEXT_HUD_MESSAGE_EARLY_SHIFT", ColorShiftedEarly},
      {Good, "TEXT_HUD_MESSAGE_GOOD_SHIFT", ColorShiftedGood},
      {Perfect, "TEXT_HUD_MESSAGE_PERFECT_SHIFT", ColorShiftedPerfect},
      {Late, "TEXT_HUD_MESSAGE_LATE_SHIFT", ColorShiftedLate}};
  const bool isPerfect = rating == Perfect || rating == PerfectLaunch;
  for (const auto& [rated, textId, colour] : verdicts) {
    if (rated != rating) continue;
    Show(textId, colour, isPerfect ? "MessageInOutPerfectGear" : "MessageInOutTop");
    mGlow = isPerfect ? 1 : 0;
    mRipple = 1;
    Ripple->Tint = PlainColour(colour);
  }
}

void RaceTopMessaging::OnFrame() {
  // The ring grows fast and then slows down: its scale is 1.25 at a strength of 1, 1.475 at 0.5
  // and 1.55 at 0.
  Ripple->Owner()->SetLocalScale(kRippleStart + kRippleGrowth * (1 - mRipple * mRipple));
  Fade(*Ripple, mRipple, kRippleTime);
  Fade(*gearMessageGlow, mGlow, kGlowTime);
}
