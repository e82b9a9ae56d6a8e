/*
 * Works out what is left to pay, in gold or in cash, for a car of which some pieces are already
 * won. Both ways look up the car's price and the entry of its tier, or the top tier's if it has
 * none, and CostWithPieces takes off the discount that goes with the number of cards. An unknown
 * car costs 0.
 */
#include "economy/prize_car_price.h"

#include <algorithm>
#include <cmath>

#include "career/feature_car_controller.h"
#include "cars/car_database.h"
#include "data/derev_a_durad_data.h"
#include "economy/special_offers_controller.h"

// In single precision, step by step: 40 per cent off 200 comes to 121.
static int CostWithPieces(const PrizeDataEntry* tier, int cardsOwned, int price) {
  if (price < 1) return 0;
  if (!tier) return price;
  if (cardsOwned >= tier->NumPieces) return 0;
  const auto place = static_cast<size_t>(std::max(cardsOwned, 0));
  // The number of cards is the index, so no cards reads the first entry; a count past the end of
  // the table gets no discount.
  const int discount = place < tier->DiscountPerCardOwned.size() ? tier->DiscountPerCardOwned[place] : 0;
  const float share = static_cast<float>(discount) / -100 + 1;
  return static_cast<int>(std::ceil(share * static_cast<float>(price)));
}

static const PrizeDataEntry* TierDataOf(const CarInfo& car) {
  return DerevADuradData::GetTierData(static_cast<int>(car.BaseCarTier) + 1);
}
// For tiers without an entry of their own.
static const PrizeDataEntry* TopTierData() {
  return DerevADuradData::GetTierData(5);
}

int PrizeCarPrice::GoldCostToCompleteCar(const std::string& carDBKey, int cardsOwned) {
  const CarInfo* car = CarDatabase::Instance().GetCar(carDBKey);
  if (!car) return 0;
  int price = car->GoldPrice(false);
  const PrizeDataEntry* tier = TierDataOf(*car);
  if (!tier) return CostWithPieces(TopTierData(), cardsOwned, price);
  // The feature price comes first, then the special offers, then the cards, and each works on what
  // the one before has left.
  if (FeatureCarController::IsDiscountedFeatureCar(carDBKey, false))
    price = FeatureCarController::GetFeatureCarPrice(price, false);
  return CostWithPieces(tier, cardsOwned, SpecialOffersController::ApplyCarDiscount(price, car, false));
}

int PrizeCarPrice::CashCostToCompleteCar(const std::string& carDBKey, int cardsOwned) {
  const CarInfo* car = CarDatabase::Instance().GetCar(carDBKey);
  if (!car) return 0;
  const PrizeDataEntry* tier = TierDataOf(*car);
  return CostWithPieces(tier ? tier : TopTierData(), cardsOwned, car->BuyPrice(false));
}
