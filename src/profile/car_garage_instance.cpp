/*
 * Sets up an owned car from the catalogue, keeps its performance index and liveries, and tells
 * which body stages the player hasn't looked at. CarDBKey leads to the model: without a catalogue
 * CarInfo gives null, and the methods here fall back or leave values as they are. VisitFields
 * names what is stored.
 */
#include "profile/car_garage_instance.h"

#include <algorithm>

#include "cars/car_database.h"
#include "cars/car_stats_calculator.h"
#include "engine/base/text.h"
#include "handover/garage.h"

void CarGarageInstance::SetupNewGarageInstance(std::string carDBKey) {
  CarDBKey = std::move(carDBKey);
  UpgradeStatus = {};
  OwnedLiveries.clear();
  NumberPlate = {};
  // Looks up by CarDBKey, so the key is set before. The :: is needed because the method CarInfo
  // hides the class.
  const ::CarInfo* car = CarInfo();
  if (!car) return;
  CurrentTier = car->BaseCarTier;
  CurrentPPIndex = car->BasePerformanceIndex;
  TightLoopQuarterMileTime = TightLoopQuarterMileTimeAdjust = 0;
  AppliedLiveryName = car->DefaultLiveryBundleName;
  SportsUpgrade = false;
  // Below body level 0, so even the stock stage counts as not yet looked at.
  HighestLiveryStageSeen = HighestPaintStageSeen = -1;
}

void CarGarageInstance::UpdatePPIndex() {
  if (!CarInfo()) return;
  CarUpgradeSetup fitted{.CarDBKey = CarDBKey};
  fitted.UpgradeStatus = UpgradeStatus;
  CurrentPPIndex = CarStatsCalculator::PPIndexOf(std::move(fitted));
}

const CarInfo* CarGarageInstance::CarInfo() const {
  return CarDatabase::IfThere() ? CarDatabase::Instance().GetCar(CarDBKey) : nullptr;
}
eCarTier CarGarageInstance::GetBaseCarTier() const {
  const ::CarInfo* car = CarInfo();
  return car ? car->BaseCarTier : eCarTier::TIER_1;
}

// ---- Liveries and paint

bool CarGarageInstance::HasLivery(std::string_view liveryName) const {
  return std::ranges::any_of(OwnedLiveries,
                             [&](const std::string& owned) { return EqualsIgnoringCase(owned, liveryName); });
}
void CarGarageInstance::AddLivery(const std::string& liveryName) {
  // Compares without letter case, so the spelling that was added first stays.
  if (!HasLivery(liveryName)) OwnedLiveries.push_back(liveryName);
}
void CarGarageInstance::RemoveLivery(std::string_view liveryName) {
  std::erase_if(OwnedLiveries,
                [&](const std::string& owned) { return EqualsIgnoringCase(owned, liveryName); });
}

bool CarGarageInstance::HasNewLiveries() const {
  // With five levels: seen 2 and body 3 is new until ClearNewLiveries sets seen to 3. At body 5
  // only paint can be new.
  return HighestLiveryStageSeen < BodyLevel() && BodyLevel() < CarUpgradeData::NUM_UPGRADE_LEVELS;
}
bool CarGarageInstance::HasNewPaint() const {
  if (Ask::GarageShowsCarWithoutFlipPaint()) return false;
  return HighestPaintStageSeen < BodyLevel() && BodyLevel() == CarUpgradeData::NUM_UPGRADE_LEVELS;
}

// ---- Stored

void CarGarageInstance::VisitFields(FieldVisitor& fields) {
  // The short keys stand in the stored records; renaming one would lose what was stored under it.
  fields("crdb", CarDBKey)("apci", AppliedColourIndex)("alci", AppliedLiveryColorIndex);
  fields("apln", AppliedLiveryName)("bqmt", BestQuarterMileTime)("bhmt", BestHalfMileTime);
  fields("ditr", DistanceTravelled)("rcat", RacesAttempted)("rwon", RacesWon)("msou", MoneySpentOnUpgrades);
  fields("nuub", NumUpgradesBought)("tsat", TopSpeedAttained)("ccna", CustomCarNags)("upst", UpgradeStatus);
  fields("owlv", OwnedLiveries)("cppi", CurrentPPIndex)("ctie", CurrentTier)("nupl", NumberPlate);
  fields("spup", SportsUpgrade)("tlad", TightLoopQuarterMileTimeAdjust)("hlss", HighestLiveryStageSeen);
  fields("hpss", HighestPaintStageSeen);
}
