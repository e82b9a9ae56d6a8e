// Which cars the dealer has on show.
#pragma once

#include "cars/car_database.h"

class FeatureCarConfig;

namespace ShowroomStock {

using Cars = CarDatabase::Cars;

// The slowest first. A maker's include those that are only listed under its name.
Cars OfManufacturer(const std::string& id);
Cars OfTier(eCarTier tier);
Cars OfCurrentMode();  // as Handover::Dealer says

FeatureCarConfig*
FeatureInForce();  // the one that the screen was opened for, or else the current one; or null
bool IsFeatured(const CarInfo& car);  // by that one, and still

// Cars or makers, in lower case, that the running special offer names.
std::vector<std::string> NamedByOffer();

}  // namespace ShowroomStock
