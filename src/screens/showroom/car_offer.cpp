/*
 * Works out the price first, in gold and perhaps in cash, and then the saving by comparing it with
 * the list price. Loved cars and the agent's deals have rules of their own for the saving.
 */
#include "screens/showroom/car_offer.h"

#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "cars/car_info.h"
#include "data/advisors.h"
#include "data/currency_database.h"
#include "economy/car_purchase.h"
#include "engine/base/percent.h"
#include "handover/dealer.h"
#include "profile/player_profile.h"
#include "race/game_data_database.h"

namespace {

bool IsForGoldOnly(const CarInfo& car, bool isAgentDeal) {
  // The agent sells for gold alone whatever has a gold price.
  if (isAgentDeal && car.GoldPrice(false) != 0) return true;
  return GameDataDatabase::Instance().GameData().GoldCostOnlyForUnlockedTiers &&
         RaceEventQuery::HighestUnlockedClass() < car.BaseCarTier;
}

// A loved car's list price is a bargain already.
ItemCost SavingOf(const CarInfo& car, const ItemCost& price, bool loved, bool isAgentDeal) {
  const int listedGold = car.GoldPrice(loved), listedCash = car.BuyPrice(loved);
  if (loved && isAgentDeal)
    return {.GoldCost =
                TruncateToInt(static_cast<float>(listedGold) * Handover::Dealer.AgentDealDiscountLoved)};
  // The full price is worked back from the list price: with a discount of 20 and 80 gold listed,
  // it is 100, and paying 80 saves 20.
  if (loved) return {.GoldCost = listedGold * 100 / (100 - Advisors::LovedDiscount) - price.GoldCost};
  // Gold comes first, so a car that is cheaper in both currencies tells only of the gold saved.
  if (price.GoldCost > 0 && price.GoldCost < listedGold) return {.GoldCost = listedGold - price.GoldCost};
  if (price.CashCost > 0 && price.CashCost < listedCash) return {.CashCost = listedCash - price.CashCost};
  return {};
}

}  // namespace

CarOffer CarOffer::For(const CarInfo& car, bool loved, bool isAgentDeal) {
  const CarPurchase terms{.Car = &car,
                          .AgentDiscount = isAgentDeal,
                          .FeatureCarDiscount = FeatureCarController::IsDiscountedFeatureCar(car.Key, false),
                          .Loved = loved};
  CarOffer offer;
  offer.Price.GoldCost = terms.GetDiscountedCarPrice(car.GoldPrice(loved));
  // A car without a gold price gets its cash price even where gold alone is the rule.
  if (offer.Price.GoldCost == 0 || !IsForGoldOnly(car, isAgentDeal))  // or it would be given away
    offer.Price.CashCost = terms.GetDiscountedCarPrice(car.BuyPrice(loved));
  offer.Saving = SavingOf(car, offer.Price, loved, isAgentDeal);
  if (isAgentDeal)
    offer.AgentDiscount = CeilToPercent(loved ? Handover::Dealer.AgentDealDiscountLoved
                                              : Handover::Dealer.AgentDealDiscountUnloved);
  return offer;
}
