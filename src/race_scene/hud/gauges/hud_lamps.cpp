/*
 * Picks the sprite frame for the nitrous bottle and the wheelspin lamp from values that others
 * set. Both stand still while the game is paused, and their Reset shows frame 0 at once.
 */
#include "race_scene/hud/gauges/hud_lamps.h"

#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "handover/race.h"

COMPONENT(NitrousDisplay)
COMPONENT(WheelspinDisplay)

void NitrousDisplay::Reset() {
  Get<Sprite>()->ShowFrame(0);
}

void NitrousDisplay::OnFrame() {
  if (Handover::Pause.isGamePaused) return;
  // Rounded down: with four segments a level of 0.6 gives 2.4 and shows frame 2, and the last
  // frame needs a full bottle.
  const float segments = static_cast<float>(nitrousSegments) * Clamp01(currentNitrous);
  Get<Sprite>()->ShowFrame(anyNitrousAvailable ? TruncateToInt(segments) : 0);
}

void WheelspinDisplay::Reset() {
  mBlinker.IsOn = false;
  Get<Sprite>()->ShowFrame(0);
}

void WheelspinDisplay::OnFrame() {
  if (Handover::Pause.isGamePaused) return;
  if (isWheelSpinning)
    mBlinker.Advance(Time::Delta(), flickerSpeed);
  else
    mBlinker.IsOn = false;
  Get<Sprite>()->ShowFrame(mBlinker.IsOn ? 1 : 0);
}
