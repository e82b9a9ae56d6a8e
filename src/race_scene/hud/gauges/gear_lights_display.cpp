/*
 * Turns the state of the gear change logic into lamps and a coloured dial. The display sets isOn
 * and shouldFlash on its lights in OnFrame, and each light works out from them in OnLateFrame
 * whether it is lit at this moment. The blinker holds that result for steady lights too, so IsLit
 * has one source.
 */
#include "race_scene/hud/gauges/gear_lights_display.h"

#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "race_scene/hud/gauges/tacho_band.h"

COMPONENT(GearChangeLight)
COMPONENT(GearLightsDisplay)

void GearChangeLight::Reset() {
  isOn = shouldFlash = false;
  mBlinker = {};
  // Without a condition, since OnLateFrame touches the lamps just when the light changes.
  Show();
}

void GearChangeLight::OnLateFrame() {
  const bool wasLit = IsLit();
  if (isOn && shouldFlash) {
    mBlinker.Advance(Time::Delta(), flickerSpeed);
  } else {
    // Drops the time counted so far, so that the next flashing starts with a full period.
    mBlinker = {};
    mBlinker.IsOn = isOn;
  }
  if (IsLit() != wasLit) Show();
}

void GearChangeLight::Show() {
  for (Renderer* lamp : Owner()->GetAllBelow<Renderer>(true)) lamp->SetShown(IsLit());
}

void GearLightsDisplay::Reset(bool shouldDisplay) {
  for (const Ref<GearChangeLight>& light : lights) light->Reset();
  if (!shouldDisplay) Owner()->SetActive(false);
}

void GearLightsDisplay::OnFrame() {
  const auto [count, isPerfect] = state.CalculateNumberOfActiveLights();
  const size_t lit = std::min(static_cast<size_t>(count), lights.size());
  for (size_t i = 0; i < lights.size(); ++i) {
    lights[i]->isOn = i < lit;
    // Goes upwards, so the light before has already been set in this pass and stays off.
    if (i < lit && i > 0 && lights[i]->turnOffPreviousLight) lights[i - 1]->isOn = false;
  }
  lights.at(kGreen)->shouldFlash = isPerfect;
  ColourDial(lit);
}

void GearLightsDisplay::ColourDial(size_t lit) {
  // With three lights on this is the third, at index 2. With none on the dial takes the first
  // light's colour, so the list must not be empty.
  const Colour colour = lights.at(std::max<size_t>(lit, 1) - 1)->DialColour;
  Sweep->Tint = colour.WithAlpha(1);
  Halo->Tint = colour;
  Halo->SetShown(colour.A > 0);
}
