// What the screens in the garage open on, and what lower storeys ask of the garage.
#pragma once

#include "cars/car_upgrade_data.h"
#include "core/question.h"
#include "engine/object/event.h"

class FeatureCarConfig;

// Whoever opens one of these screens writes it, and the screen clears it.
struct GarageHandover {
  std::string OnLoadCar;  // of the player's cars, the one to show
  // Of the upgrades: this kind, at the level that is owned or at the next one.
  eUpgradeType StartScreenOn = eUpgradeType::BODY;  // stays as the player leaves it
  bool StartScreenOnCurrentOwned = false;
  bool ExpressMode = false;  // upgrades at the side of the track: for gold, and without a wait

  // ---- What the workshop reads when the player comes back, and clears
  std::vector<int> NewBodyPurchases;                               // stages
  std::vector<std::string> NewLiveryPurchases;                     // asset ids
  int NewPaintColor = -1, NewLiveryColor = -1;                     // -1: none was chosen
  FeatureCarConfig* PendingPopupManufacturerFeatureCar = nullptr;  // of a maker's cars, the one just finished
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
