/*
 * Blends wear values between restoration stages and, on creation, moves a template's looks into a
 * new CarVisuals.
 */
#include "visuals/car/car_visuals_data.h"

#include "visuals/car/car_visuals.h"

COMPONENT(CarVisualsData)

float CarDamageLevels::GetFractionalValue(const Table& table, float stage, float otherwise, int length) {
  const int count = std::min(length, static_cast<int>(table.size()));
  const auto entry = [&](int i) { return i >= 0 && i < count ? table[static_cast<size_t>(i)] : otherwise; };
  const int whole = TruncateToInt(stage);
  // With the default Rust table, stage 1.25 gives 0.6875, a quarter of the way from 0.75 to 0.5.
  return Lerp(entry(whole), entry(whole + 1), stage - std::floor(stage));
}

void CarVisualsData::OnCreate() {
  // Colour index 0, where a new car starts, needs an entry.
  if (CarColors.empty()) CarColors.emplace_back();
  CarVisuals* visuals = Add<CarVisuals>();
  visuals->CarColors = std::move(CarColors);
  visuals->SplitCarColors = std::move(SplitCarColors);
  visuals->DamageLevels = std::move(DamageLevels);
  visuals->RustTexture = std::move(RustTexture);
  visuals->ManufacturerWheelTexture = std::move(ManufacturerWheelTexture);
  Destroy(this);
}
