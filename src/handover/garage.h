// What the screens in the garage open on, and what lower storeys ask of the garage.
#pragma once

#include "core/question.h"
#include "data/cars/car_upgrade_data.h"
#include "engine/object/event.h"

// Whoever opens one of these screens writes it, and the screen clears it.
struct GarageHandover {
  std::string OnLoadCar;  // of the player's cars, the one to show
  // Of the upgrades: this kind, at the level that is owned or at the next one.
  eUpgradeType StartScreenOn = eUpgradeType::ENGINE;
  bool StartScreenOnCurrentOwned = false;
};

namespace Handover {
inline GarageHandover Garage;
inline Event<> GarageZoomOutWanted;  // the player wants the carousels back
}  // namespace Handover

namespace Ask {
QUESTION(IsGarageZoomedIn, bool());
// The car in the garage is there, and has no paint that changes with the light.
QUESTION(GarageShowsCarWithoutFlipPaint, bool());
}  // namespace Ask
