// What the dealer's screens open on.
#pragma once

#include <memory>
#include <optional>

#include "cars/physics/e_car_tier.h"
#include "engine/base/reflect.h"

class CarInfo;
class FeatureCarConfig;
struct PopUp;

ENUM(ShowroomMode, Manufacturer, SpecialOffer, Tutorial_BuyCar, Tutorial_DeliverCar, FeatureCar,
     ManufacturerFeatureCars, Tier)

struct DealerHandover {
  // Whoever opens the dealer's screen sets these before.
  ShowroomMode ScreenMode = ShowroomMode::Manufacturer;
  std::string CurrentManufacturer;  // its id
  eCarTier CurrentTier = eCarTier::TIER_1;
  std::optional<eCarTier> WantedTier;              // the makers' row opens on its cars, and clears it
  FeatureCarConfig* FeatureCarOverride = nullptr;  // in place of the current one; the screen clears it
  // The car and the paint to open on. The screen keeps them up with what it shows.
  std::string LastSelectedCar;
  int LastColorIndex = 0;
  bool IsLastSideLoved = true;  // that he left, for when he comes back

  // The same for the cutscene that introduces a feature car, which clears it.
  FeatureCarConfig* CutsceneFeatureCarOverride = nullptr;

  // The agent's current deal, which writes them. Discounts are fractions.
  const CarInfo* AgentDealCar = nullptr;
  float AgentDealDiscountLoved = 0, AgentDealDiscountUnloved = 0;
  bool AgentDealUnloved = true;           // the side to open on
  std::shared_ptr<PopUp> AgentDealPopUp;  // shown on entry
};

namespace Handover {
inline DealerHandover Dealer;
}
