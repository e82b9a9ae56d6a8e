// What a car's template says about its looks: paints, rust and tyres. When the car is made, this hands it all
// to a CarVisuals on the same object, and goes.
#pragma once

#include <limits>
#include <vector>

#include "engine/base/colour.h"
#include "engine/object/asset.h"
#include "engine/object/component.h"

class Texture;

struct CarColorSet {
  Colour BaseColor = Colours::Red;
  Colour BaseSpecColor = Colours::White;  // of the flakes: black for a solid paint
  Colour RimLightColor = Colours::White;  // the lower its alpha, the more the paint turns into it at the edges
  Colour LiveryTint = Colours::White;
  bool FlipPaint = false;

  RECORD(BaseColor, BaseSpecColor, RimLightColor, LiveryTint, FlipPaint)
};

struct SplitCarColorSet {
  Colour BaseColorPrimary = Colours::Red;
  Colour BaseColorSecondary{1, 0.92156863f, 0.015686275f};
  Colour BaseSpecColor = Colours::White, RimLightColor = Colours::White, LiveryTint = Colours::White;

  RECORD(BaseColorPrimary, BaseColorSecondary, BaseSpecColor, RimLightColor, LiveryTint)
};

// How worn a car looks. The tables have an entry for each stage of its restoration, from the wreck on.
struct CarDamageLevels {
  using Table = std::vector<float>;

  float RustThresholdMul = 1, RustSpecMul = 1.5f;
  float VariationSpecOffset = 0.5f, VariationSpecMul = 3;
  float LiveryPaintSpecMul = 0.2f, LiveryStencilSpecMul = 0.2f, LiveryVinylSpecMul = 0.2f;
  Table Rust{1, 0.75f, 0.5f, 0.25f, 0};
  Table Variation{1, 0.8f, 0.6f, 0.5f, 0.4f};
  Table Spec{0.4f, 0.45f, 0.5f, 0.55f, 0.6f};
  Table Reflection{0.2f, 0.3f, 0.4f, 0.5f, 0.6f};
  Table BodySpec = Spec, BodyReflection = Reflection;
  Table WindowDamage{1, 0.8f, 0.6f, 0.4f, 0.2f};
  Table DetailDamage = WindowDamage, WheelDamage = WindowDamage, RimDamage = WindowDamage;

  // Between two entries. Past the end of the table, or of its first `length` entries, stands `otherwise`.
  static float GetFractionalValue(const Table& table, float stage, float otherwise,
                                  int length = std::numeric_limits<int>::max());
  // What stretches the part of a damage picture above the threshold to the range from 0 to 1. At threshold 1
  // nothing is above it, and there is no damage.
  float ThresholdMul(float threshold) const { return threshold < 1 ? 1 / (1 - threshold) * RustThresholdMul : 0; }

  RECORD(RustThresholdMul, RustSpecMul, VariationSpecOffset, VariationSpecMul, LiveryPaintSpecMul,
         LiveryStencilSpecMul, LiveryVinylSpecMul, Rust, Variation, Spec, Reflection, BodySpec,
         BodyReflection, WindowDamage, DetailDamage, WheelDamage, RimDamage)
};

class CarVisualsData : public Component {
 public:
  static constexpr int NumRestorationStages = 6, LastRustStage = 1, LastVariationStage = 3;

  Asset<Texture> RustTexture, ManufacturerWheelTexture;
  std::vector<CarColorSet> CarColors;
  std::vector<SplitCarColorSet> SplitCarColors;
  CarDamageLevels DamageLevels;

 private:
  void OnCreate() override;

  FIELDS(Component, RustTexture, ManufacturerWheelTexture, CarColors, SplitCarColors, DamageLevels)
};
