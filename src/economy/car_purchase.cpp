/*
 * Works out what a car costs after discounts, checks that against the player's balance and takes
 * the money. Both prices pass through GetDiscountedCarPrice, so CanBuyCar and OrderCar reckon with
 * the same terms. OrderCar doesn't check the balance itself: CanBuyCar has to be asked first.
 */
#include "economy/car_purchase.h"

#include "career/feature_car_controller.h"
#include "cars/car_info.h"
#include "economy/special_offers_controller.h"
#include "engine/base/percent.h"
#include "handover/dealer.h"

int CarPurchase::GetDiscountedCarPrice(int originalPrice) const {
  const int price = FeatureCarDiscount ? FeatureCarController::GetFeatureCarPrice(originalPrice, Loved)
                                       : SpecialOffersController::ApplyCarDiscount(originalPrice, Car, Loved);
  // Comes on top of the feature or special-offer price, not in place of it.
  if (!AgentDiscount) return price;
  const float discount =
      Loved ? Handover::Dealer.AgentDealDiscountLoved : Handover::Dealer.AgentDealDiscountUnloved;
  return SpecialOffersController::ApplyDiscount(price, CeilToPercent(discount));
}

int CarPurchase::CashPrice() const {
  return GetDiscountedCarPrice(Car ? Car->BuyPrice(Loved) : 0);
}
int CarPurchase::GoldPrice() const {
  return GetDiscountedCarPrice(Car ? Car->GoldPrice(Loved) : 0);
}

eBuyCarResult CarPurchase::CanBuyCar() const {
  const PlayerProfile& player = Player();
  // Money is checked before ownership, so an owner who can't pay hears that he is short of money.
  if (Cost == CostType::CASH && player.GetCurrentCash() < CashPrice()) return eBuyCarResult::NOT_ENOUGH_CASH;
  if (Cost == CostType::GOLD && player.GetCurrentGold() < GoldPrice()) return eBuyCarResult::NOT_ENOUGH_GOLD;
  return Car && player.IsCarBought(Car->Key) ? eBuyCarResult::ALREADY_OWN_THIS_CAR : eBuyCarResult::SUCCESS;
}

void CarPurchase::OrderCar() const {
  PlayerProfile& player = Player();
  player.LastBoughtCarRacesEntered = player.RacesEntered;
  if (Cost == CostType::GOLD) player.SpendGold(GoldPrice());
  if (Cost == CostType::CASH) player.SpendCash(CashPrice());
}
