// The dealer's cars.
#pragma once

#include "engine/base/reflect.h"

class FeatureCarConfig;

struct ShowroomScreen {
  CLASS_ENUM(ShowroomMode, Manufacturer, SpecialOffer, Tutorial_BuyCar, Tutorial_DeliverCar, FeatureCar,
             ManufacturerFeatureCars, Tier)

  // Set before the screen is opened.
  static inline ShowroomMode ScreenMode = ShowroomMode::Manufacturer;
  static inline FeatureCarConfig* FeatureCarOverride = nullptr;  // in place of the current one
  static void SetLastColorIndex(int /*index*/) {}                // the paint to open on

  // Of the agent's current deal, as fractions.
  static inline float AgentDealDiscountLoved = 0, AgentDealDiscountUnloved = 0;
};
