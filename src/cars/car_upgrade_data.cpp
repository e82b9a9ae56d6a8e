/*
 * Looks up an upgrade's prices by its asset id, turns its torque curve into a table, and names the
 * kinds of upgrade for text ids.
 */
#include "cars/car_upgrade_data.h"

#include "assets/asset_database_client.h"

int CarUpgradeData::CostInCash() const {
  return AssetDatabaseClient::Instance().Data().IntAssetAttributeValue(AssetDatabaseID, "cash");
}
int CarUpgradeData::GoldPrice() const {
  return AssetDatabaseClient::Instance().Data().IntAssetAttributeValue(AssetDatabaseID, "gold");
}

// The table is built once and kept, so a curve assigned after the first call is not picked up. The
// record keeps ownership of what the pointer leads to.
const InGameTorqueCurve* CarUpgradeData::TorqueCurveDifference() const {
  if (!mTorqueCurveDifference && !AssignedFromDataTorqueCurve.Empty()) {
    auto curve = std::make_shared<InGameTorqueCurve>();
    curve->SetFromAnimationCurve(AssignedFromDataTorqueCurve, 1);
    mTorqueCurveDifference = std::move(curve);
  }
  return mTorqueCurveDifference.get();
}

const char* CarUpgradeData::UpgradeTypeString(eUpgradeType type) {
  // Must follow the order of eUpgradeType, whose value is the index: NUM_UPGRADETYPES gives
  // "ERROR" and NOT_SET "NOTSET".
  static constexpr const char* kNames[] = {"ENGINE", "TURBO", "INTAKE", "NITROUS", "BODY",
                                           "TYRES",  "TRANS", "ERROR",  "NOTSET"};
  return kNames[static_cast<size_t>(type)];
}

const char* CarUpgradeData::UpgradeTypeStringShort(eUpgradeType type) {
  static constexpr const char* kNames[] = {"eng", "tur", "int",   "nit",    "bod",
                                           "tir", "tra", "ERROR", "NOT_SET"};
  return kNames[static_cast<size_t>(type)];
}
