/*
 * Works out the price of an upgrade stage: nothing if a free upgrade is left, gold alone in
 * express mode, and otherwise the discounted gold and cash prices. Express prices are worked out
 * for all stages of the type and then sorted.
 */
#include "screens/garage/upgrades/upgrade_prices.h"

#include <algorithm>

#include "cars/car_database.h"
#include "data/multiplayer_database.h"
#include "economy/special_offers_controller.h"
#include "online/multiplayer_utils.h"
#include "profile/player_profile.h"

namespace {

// Levels count from 0 and offers from 1, so level 0 is asked for as stage 1.
int Discounted(int price, const CarUpgradeData& upgrade) {
  return SpecialOffersController::ApplyUpgradeDiscount(price, upgrade.UpgradeType, upgrade.UpgradeLevel + 1);
}

int OwnExpressPrice(const CarUpgradeData& upgrade, eCarTier tier) {
  const OnlineData& rules = MultiplayerDatabase::Instance().Configuration.OnlineData;
  // A higher tier gets more cash for its gold: at a rate of 0.02, 1000 cash is 20 gold for tier
  // value 0, and 5 for tier value 3.
  const float goldForCash =
      1.0f / static_cast<float>(static_cast<int>(tier) + 1) * rules.ExpressUpgradeCashToGold;
  const float gold =
      upgrade.GoldPrice() < 1
          ? goldForCash * static_cast<float>(Discounted(upgrade.CostInCash(), upgrade))
          : static_cast<float>(Discounted(upgrade.GoldPrice(), upgrade)) * rules.ExpressGoldMultiplier;
  return TruncateToInt(std::ceil(gold));
}

// The stages share their prices out, so that a later one never costs less.
int ExpressPrice(const CarGarageInstance& car, const CarUpgradeData& upgrade) {
  std::vector<int> prices;
  for (const CarUpgradeData* stage :
       CarDatabase::Instance().GetAllUpgradesOfTypeForCar(car.CarDBKey, upgrade.UpgradeType))
    prices.push_back(OwnExpressPrice(*stage, car.GetBaseCarTier()));
  // Own prices of 30, 20 and 40 become 20, 30 and 40, so level 1 costs 30.
  std::ranges::sort(prices);
  return prices.at(static_cast<size_t>(upgrade.UpgradeLevel));
}

}  // namespace

int UpgradePrices::NumberOfFreeUpgrades(int stage) {
  if (MultiplayerUtils::DisableMultiplayer || !PlayerProfile::Active()) return 0;
  return std::max(Player().GetFreeUpgradesLeft(stage), 0);
}

bool UpgradePrices::HaveFreeUpgrades(int stage, bool express) {
  return !express && NumberOfFreeUpgrades(stage) > 0;
}

ItemCost UpgradePrices::Of(const CarGarageInstance& car, const CarUpgradeData& upgrade, bool express) {
  if (express) return {.GoldCost = ExpressPrice(car, upgrade)};
  // Asks for the stage after the last owned one, whichever upgrade was passed in.
  if (HaveFreeUpgrades(car.StatusOf(upgrade.UpgradeType).levelOwned + 1, express)) return {};
  return {.GoldCost = Discounted(upgrade.GoldPrice(), upgrade),
          .CashCost = Discounted(upgrade.CostInCash(), upgrade)};
}
