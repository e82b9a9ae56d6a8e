// What the dealer's screens open on.
#pragma once

#include "engine/base/reflect.h"

class FeatureCarConfig;

ENUM(ShowroomMode, Manufacturer, SpecialOffer, Tutorial_BuyCar, Tutorial_DeliverCar, FeatureCar,
     ManufacturerFeatureCars, Tier)

struct DealerHandover {
  // Whoever opens the dealer's screen sets these before.
  ShowroomMode ScreenMode = ShowroomMode::Manufacturer;
  FeatureCarConfig* FeatureCarOverride = nullptr;  // in place of the current one; the screen clears it
  int LastColorIndex = 0;                          // the paint to open on

  // The same for the cutscene that introduces a feature car, which clears it.
  FeatureCarConfig* CutsceneFeatureCarOverride = nullptr;

  // Of the agent's current deal, as fractions. The deal writes them, and prices read them.
  float AgentDealDiscountLoved = 0, AgentDealDiscountUnloved = 0;
};

namespace Handover {
inline DealerHandover Dealer;
}
