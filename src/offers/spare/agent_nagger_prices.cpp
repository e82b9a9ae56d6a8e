// Deals that the agent offers by himself, and their prices.
// Would be used by the results screen after a race, and the dealer, to offer a car that is just out of reach.
#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "cars/car_database.h"
#include "data/currency_database.h"
#include "economy/arrival_manager.h"
#include "economy/special_offers_controller.h"
#include "engine/base/lists.h"
#include "handover/dealer.h"
#include "offers/agent_nagger.h"
#include "online/seasons/season_utilities.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

constexpr int kGoldDealTriggers[] = {534, 423, 1009, 2009, 3009};  // events
constexpr float kNearlyFrom = 0.5f, kNearlyTo = 0.9f;              // of a price, in his purse

const DiscountData& Discounts() {
  return CurrencyDatabase::CurrencyData().Discounts;
}

// A feature that has expired or been completed no longer counts, and its car can be offered again.
bool IsRunningFeature(const CarInfo& car) {
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  return feature && feature->Car == car.Key && !feature->FeatureExpired() && !feature->IsFeatureCompleted();
}

// No other offer may touch the car: it isn't on order, isn't featured and has no discount under
// either flag.
bool IsAtPlainPrice(const CarInfo& car, eCarTier highestTier) {
  return car.IsAvailableInShowroomAndUpgrade && car.BaseCarTier <= highestTier &&
         SeasonUtilities::CanCarBeUnlockedBySeason(car) &&
         !ArrivalManager::Instance().isCarOnOrder(car.Key) && !IsRunningFeature(car) &&
         SpecialOffersController::GetCarDiscount(&car, true) == 0 &&
         SpecialOffersController::GetCarDiscount(&car, false) == 0;
}

// A missing price gives 0 and no division by zero. The casts keep the fraction: 450 of 1000 is
// 0.45, where whole numbers would give 0.
float Share(int money, int price) {
  return price < 1 ? 0 : static_cast<float>(money) / static_cast<float>(price);
}

// Nearest by performance index to the car he drives now, on either side of it. Null when no car
// passes.
const CarInfo* NearestCarBeyondHisCash() {
  const int index = Player().GetCurrentCar()->CurrentPPIndex;
  const auto distance = [=](const CarInfo* car) { return std::abs(car->BasePerformanceIndex - index); };
  const CarInfo* nearest = nullptr;
  for (const CarInfo* car : CarDatabase::Instance().GetAllCars()) {
    const int64_t price = car->BuyPrice(false);
    // GeneralDiscount is the percentage that remains to be paid. At 80, a car for 100,000 comes to
    // 80,000, and a player with that much is passed over, as he needs no gold for it. A car
    // without a cash price stays in. The 64 bits keep the product from overflowing.
    if (price > 0 && price * Discounts().GeneralDiscount / 100 <= Player().GetCurrentCash()) continue;
    if (Player().IsCarOwned(car->Key) || !IsAtPlainPrice(*car, RaceEventQuery::HighestUnlockedClass()))
      continue;
    // On a tie the earlier car stays.
    if (!nearest || distance(car) < distance(nearest)) nearest = car;
  }
  return nearest;
}

}  // namespace

bool AgentNagger::DoAgentHasGoldDeal() {
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  if (!event || !RaceResultsTracker::You()) return false;
  const bool isTrigger = IsAmong(event->EventID, kGoldDealTriggers);
  // Once a deal was offered, the flag blocks further ones for as long as trigger events follow
  // each other. The first event that isn't a trigger clears it, whether he wins or not.
  sTriggeredBuyGold = sTriggeredBuyGold && isTrigger;
  if (sTriggeredBuyGold || !isTrigger || !RaceResultsTracker::You()->IsWinner) return false;
  // Kept in a static member, because GoDoAgentDeal reads it when he confirms.
  sSelectedCar = NearestCarBeyondHisCash();
  if (!sSelectedCar) return false;
  PopUp popUp = PopUp::Named("Agent/GoldDeal");
  // The popup names what is taken off: 20 when 80 percent remain to be paid.
  popUp.FillBody(LocalisationManager::Translate(sSelectedCar->LongName()), 100 - Discounts().GeneralDiscount);
  popUp.ConfirmAction = &GoDoAgentDeal;
  popUp.CancelAction = +[] {};
  PopUpManager::Instance()->TryShowPopUp(popUp);
  return sTriggeredBuyGold = true;
}

// Nothing of an earlier deal may be left: the dealer asks what the agent has said.
void AgentNagger::GoDoAgentDeal() {
  DealerHandover& dealer = Handover::Dealer;
  dealer.AgentDealCar = sSelectedCar;
  // The same as a fraction: 80 percent to pay makes 0.2.
  dealer.AgentDealDiscountLoved = dealer.AgentDealDiscountUnloved =
      static_cast<float>(100 - Discounts().GeneralDiscount) / 100.0f;
  dealer.AgentDealUnloved = false;
  dealer.AgentDealPopUp = nullptr;
  dealer.ScreenMode = ShowroomMode::SpecialOffer;
  VexaScreenManager::Instance()->PushScreen(ScreenID::Showroom);
}

bool AgentNagger::DoesHaveDiscount(const CarInfo& car) {
  const std::string mode = ToLower(Discounts().PricesToDiscountMode);
  // False only where the mode names a currency in which the car has no price. With another mode,
  // every car passes.
  return !(mode == "gold" && car.GoldPrice(false) < 1) && !(mode == "cash" && car.BuyPrice(false) < 1);
}

// The mode is read once, here, and the filter returned keeps to it. A word that isn't known
// compares the tier alone.
AgentNagger::CarFilterForDeal AgentNagger::VanillaGetCarFilter() {
  const std::string mode = ToLower(Discounts().ElligibleCarsListMode);
  if (mode == "disable") return [](const CarInfo&, eCarTier, eCarTier) { return false; };
  if (mode == "tiermatch")
    return [](const CarInfo& car, eCarTier open, eCarTier bought) {
      // The tier he has bought must have reached the open one as well.
      return car.BaseCarTier == open && bought >= open;
    };
  if (mode == "tiergold")
    return [](const CarInfo& car, eCarTier open, eCarTier) {
      return car.BaseCarTier == open && car.GoldPrice(false) >= 0 && car.BuyPrice(false) < 1;
    };
  return [](const CarInfo& car, eCarTier open, eCarTier) { return car.BaseCarTier == open; };
}

AgentNagger::Cars AgentNagger::FindCriticalPriceCars(const Cars& allCars, const Cars& carsInGarage,
                                                     eCarTier highestTier) {
  const auto isNearly = [](int money, int price) {
    // A missing price counts as near, so a car sold for gold alone is judged by gold alone. With
    // both prices, both must be near: 45,000 of 60,000 cash is 0.75 and fits, but 10 of 100 gold
    // is 0.1 and rules the car out.
    return price < 1 || (Share(money, price) >= kNearlyFrom && Share(money, price) <= kNearlyTo);
  };
  Cars found;
  for (const CarInfo* car : allCars)
    if (IsAtPlainPrice(*car, highestTier) && !IsAmong(car, carsInGarage) &&
        isNearly(Player().GetCurrentCash(), car->BuyPrice(false)) &&
        isNearly(Player().GetCurrentGold(), car->GoldPrice(false)))
      found.push_back(car);
  return found;
}

// Gives the percentage of the price to ask for, in steps of five and just above what he has.
// Nothing comes back when neither currency is near. The upper end is excluded here, while
// FindCriticalPriceCars includes it.
std::optional<int> AgentNagger::GetDynamicDiscountPercentages(const CarInfo& car) {
  constexpr int kStep = 5;
  const float ofCash = Share(Player().GetCurrentCash(), car.BuyPrice(false));
  const float ofGold = Share(Player().GetCurrentGold(), car.GoldPrice(false));
  const auto isNearly = [](float share) { return share >= kNearlyFrom && share < kNearlyTo; };
  if (!isNearly(ofCash) && !isNearly(ofGold)) return std::nullopt;
  // Cash is taken when he has the larger share of it and less than 0.9. With 0.95 of the cash and
  // 0.6 of the gold, gold decides.
  const bool inCash = ofCash > ofGold && ofCash < kNearlyTo;
  const int money = inCash ? Player().GetCurrentCash() : Player().GetCurrentGold();
  const int64_t price = inCash ? car.BuyPrice(false) : car.GoldPrice(false);
  // With 720 of 1000 the share is 72: 73 / 5 is 14, one more is 15, and that makes 75 percent, or
  // 750. With 740 it is 75 / 5 and one more, so 80. Small prices need the loop: with 2 of 3 gold
  // it starts at 70, but 3 * 70 / 100 rounds down to 2, which he has, and so it climbs to 100.
  int share = ((TruncateToInt((inCash ? ofCash : ofGold) * 100.0f) + 1) / kStep + 1) * kStep;
  while (price * share / 100 <= money) share += kStep;
  return share;
}

bool AgentNagger::ShouldNagSpacing(int& triesSinceLastNag, int nagSpacing) {
  // Counts first, then compares: with a spacing of 2 and a counter at 0, two calls give false and
  // the third gives true and starts over. A spacing of 0 lets each call through. The caller keeps
  // the counter.
  if (++triesSinceLastNag <= nagSpacing) return false;
  triesSinceLastNag = 0;
  return true;
}
