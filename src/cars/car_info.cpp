/*
 * Derives text ids, asset ids, prices and availability from a car's record. Prices aren't part of
 * the record: they come from the asset database or, for a loved car, from CarLovedPricesDatabase.
 * Availability combines the record with the static key lists.
 */
#include "cars/car_info.h"

#include "assets/asset_database_client.h"
#include "cars/car_loved_prices_database.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "texts/localisation_manager.h"

static std::string TextOf(std::string id, bool translate) {
  return translate ? LocalisationManager::Translate(id) : id;
}

std::string CarInfo::TierString(eCarTier tier, bool translate) {
  // Tiers count from 0 in the enum and from 1 in the texts: TIER_3 has the value 2 and gives
  // TEXT_TIER_3.
  return TextOf(Format("TEXT_TIER_{0}", static_cast<int>(tier) + 1), translate);
}

std::string CarInfo::TierStringShort(eCarTier tier, bool translate) {
  return TextOf(Format("TEXT_TIER_{0}_SHORT", static_cast<int>(tier) + 1), translate);
}

std::string CarInfo::DriveWheelsString(eDriveType wheels, bool translate) {
  static constexpr const char* kTexts[] = {"TEXT_FRONT_WHEEL_DRIVE", "TEXT_REAR_WHEEL_DRIVE",
                                           "TEXT_ALL_WHEEL_DRIVE"};
  // The enum value is the index, so the texts must stay in the order of eDriveType.
  return TextOf(kTexts[static_cast<size_t>(wheels)], translate);
}

std::string CarInfo::LiveryAssetName(const std::string& car, const std::string& livery) {
  if (car.empty() || livery.empty()) return {};
  const std::string name = car + "_Livery_" + livery;
  // For a car "FooBoss" with livery "Red", "FooBoss_Livery_Red" becomes "Foo_Livery_Red".
  return car.ends_with("Boss") ? Replace(name, "Boss_", "_") : name;
}

bool CarInfo::IsLiveryOf(const std::string& car, std::string_view liveryCode) {
  // Only the car's name is lowered, so the code must come in lower case. The suffix keeps longer
  // names out: "foo_livery" doesn't match "foogt_livery_red".
  return liveryCode.starts_with(ToLower(car) + "_livery");
}

int CarInfo::BuyPrice(bool wantLovedPrice) const {
  return wantLovedPrice ? CarLovedPricesDatabase::Instance().GetPrices(Key).cash
                        : AssetDatabaseClient::Instance().Data().IntAssetAttributeValue(Key, "cash");
}

int CarInfo::GoldPrice(bool wantLovedPrice) const {
  return wantLovedPrice ? CarLovedPricesDatabase::Instance().GetPrices(Key).gold
                        : AssetDatabaseClient::Instance().Data().IntAssetAttributeValue(Key, "gold");
}

bool CarInfo::IsAvailableToBuyInShowroom() const {
  return IsAvailableInShowroomAndUpgrade || IsAmong(Key, ForceAllowedCars);
}

bool CarInfo::IsAvailableToWinInDerevADurad() const {
  return !IsAmong(Key, DisallowedDerevaduradCars);
}

const CarUpgradeData* CarInfo::Upgrade(eUpgradeType type, int level) const {
  // The data counts levels from 0: level 1 finds the record whose UpgradeLevel is 0.
  for (const CarUpgradeData& upgrade : AvailableUpgradeData)
    if (upgrade.UpgradeType == type && upgrade.UpgradeLevel == level - 1) return &upgrade;
  return nullptr;
}
