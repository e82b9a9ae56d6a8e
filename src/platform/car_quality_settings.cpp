/*
 * Keeps the levels of the cars' shaders, checking each place on its own, and names the device
 * models that go without downsampled snapshots.
 */
#include "platform/car_quality_settings.h"

#include "engine/base/lists.h"
#include "platform/base_platform.h"

void CarQualitySettings::SetQuality(CarShaderLod garage, CarShaderLod showroom, CarShaderLod race) {
  using enum CarShaderLod;
  // Garage and showroom take 600 to 603, the race 400 to 403: a garage level of 401 changes
  // nothing.
  if (garage >= FrontendLow && garage <= FrontendSuper) sGarage = garage;
  if (showroom >= FrontendLow && showroom <= FrontendSuper) sShowroom = showroom;
  if (race >= RaceLow && race <= RaceSuper) sRace = race;
}

bool CarQualitySettings::RenderSnapshotsWithDownsampledAA() {
  constexpr std::string_view kTooWeak[] = {"GT-P3110", "KFOT", "Nexus S", "GT-I9082"};
  return !IsAmong(BasePlatform::ActivePlatform().GetDeviceModel(), kTooWeak);
}
