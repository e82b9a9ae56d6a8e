/*
 * Picks a car and a discount for the agent, and opens the showroom with them. Offer goes from
 * Candidates through ChooseTerms to InitiateOffer: cars are filtered by the kind of deal and by
 * what the player owns, then one is drawn at random. Where gold is sold, cars that he can't afford
 * are preferred; elsewhere only those that he can pay for count. The terms pass on through
 * Handover::Dealer. CanOffer decides whether a deal is due and may change the profile in doing so,
 * so ask it once for each opportunity.
 */
#include "offers/agent_deal.h"

#include <algorithm>

#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "cars/car_database.h"
#include "core/metrics_log.h"
#include "economy/arrival_manager.h"
#include "economy/prize_car_price.h"
#include "economy/special_offers_controller.h"
#include "engine/base/lists.h"
#include "engine/base/percent.h"
#include "engine/base/random.h"
#include "handover/dealer.h"
#include "offers/agent_deals_database.h"
#include "offers/product_manager.h"
#include "online/seasons/season_utilities.h"
#include "profile/player_profile.h"
#include "profile/topics/player_offers.h"
#include "race/game_data_database.h"
#include "race/race_event_database.h"
#include "ui/popups/pop_up.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

const AgentDealsConfiguration& Rules() {
  return AgentDealsDatabase::Instance().Configuration;
}
// ---- Prices

// The smallest first.
std::vector<float> DiscountLevels() {
  const auto tier = static_cast<size_t>(RaceEventQuery::HighestUnlockedClass());
  // A tier past the end of the list has no levels; callers then offer nothing or fall back on
  // another discount.
  if (tier >= Rules().TierDiscounts.size()) return {};
  std::vector<float> levels = Rules().TierDiscounts[tier].Discounts;
  std::ranges::sort(levels);
  return levels;
}

bool ComesUnloved(const CarInfo& car) {
  return car.GoldPrice(false) != 0;
}
int Discounted(int price, float discount) {  // as the dealer charges it
  return SpecialOffersController::ApplyDiscount(price, CeilToPercent(discount));
}
// Compares the unloved price where there is one, otherwise the loved one. A price equal to his
// gold is within reach.
bool IsBeyondReach(const CarInfo& car, float discount) {
  return Discounted(car.GoldPrice(!ComesUnloved(car)), discount) > Player().GetCurrentGold();
}

// With gold, or with cash where the dealer takes it for a deal.
bool CanPay(const CarInfo& car, bool loved, float discount) {
  // A price of 0 means that the car isn't sold for this currency, not that it is free.
  const auto covers = [=](int money, int price) { return price > 0 && Discounted(price, discount) <= money; };
  const bool isForGoldOnly =
      ComesUnloved(car) || (GameDataDatabase::Instance().GameData().GoldCostOnlyForUnlockedTiers &&
                            RaceEventQuery::HighestUnlockedClass() < car.BaseCarTier);
  return covers(Player().GetCurrentGold(), car.GoldPrice(loved)) ||
         (!isForGoldOnly && covers(Player().GetCurrentCash(), car.BuyPrice(loved)));
}

// The largest that leaves the car beyond his reach; the smallest where none does.
std::optional<float> CalculateStandardDiscount(const CarInfo& car) {
  const std::vector<float> levels = DiscountLevels();
  if (levels.empty()) return std::nullopt;
  // Searches from the largest level down. With 80 gold, a price of 100 and levels of 10, 15 and 25
  // percent, 25 makes it 75, which he can pay, and 15 makes it 85, so 15 is chosen. With 95 gold
  // even 10 percent brings it within reach, and 10 is the answer.
  const auto found =
      std::find_if(levels.rbegin(), levels.rend(), [&](float level) { return IsBeyondReach(car, level); });
  return found == levels.rend() ? levels.front() : *found;
}

// ---- Cars that the agent leaves alone

bool IsCheaperAsPrize(const CarInfo& car) {
  constexpr float kShareOfRestoring = 0.9f;
  const int pieces = static_cast<int>(Player().GetPiecesOfMultiplayerCarWon(car.Key).size());
  if (pieces == 0) return false;
  const int unloved = car.GoldPrice(false), loved = car.GoldPrice(true);
  const int prizeUnloved = PrizeCarPrice::GoldCostToCompleteCar(car.Key, pieces);
  // Restoring is reckoned at nine tenths of the price gap. With 100 unloved, 150 loved and 60 to
  // complete the prize car, the loved prize comes to 60 + 45 = 105. A deal of 20 percent asks 120
  // for the loved car, which is more, so the agent leaves it alone.
  const int prizeLoved =
      prizeUnloved + static_cast<int>(std::ceil(static_cast<float>(loved - unloved) * kShareOfRestoring));
  const float discount = CalculateStandardDiscount(car).value_or(0);
  return Discounted(loved, discount) > prizeLoved ||
         (ComesUnloved(car) && Discounted(unloved, discount) > prizeUnloved);
}

// Where no gold is on sale, the player keeps his for cars of the tier of his best one, or of a higher tier.
bool IsBeneathHim(const CarInfo& car) {
  return !ProductManager::SellsGold() && car.BaseCarTier < Player().GetHighestCarTierOwned();
}

// Also checked when an unanswered offer is repeated, since he may have bought or ordered the car
// in the meantime.
bool IsNoCarForADeal(const CarInfo& car) {
  return Player().IsCarOwned(car.Key) || CarDatabase::IsBossCar(car.Key) ||
         !car.IsAvailableToBuyInShowroom() ||
         !SeasonUtilities::HasCarBeenAvailableInShowroomForNSeasons(
             car, Rules().NSeasonsForPrizeCarAvailability) ||
         FeatureCarController::GetFeatureCarConfig(car.Key) ||
         ArrivalManager::Instance().isCarOnOrder(car.Key) || IsCheaperAsPrize(car) ||
         IsAmong(car.Key, Rules().CarExclusionList);
}

template <class Condition>
AgentDeal::Cars Those(AgentDeal::Cars cars, Condition condition) {
  std::erase_if(cars, [&](const CarInfo* car) { return !condition(*car); });
  return cars;
}

// ---- Telling him

PopUp GetPopUp(const CarInfo& car, float discount) {
  PopUp popUp = PopUp::Named("Agent/Deal");
  popUp.BodyText = Format("TEXT_POPUPS_AGENT_CAR_DEAL_BODY_{0}", GameRandom().Range(1, 4));
  popUp.FillBody(LocalisationManager::Translate(car.LongName()), CeilToPercent(discount),
                 car.ManufacturerName == "Bmw" ? ToUpper(car.ManufacturerName) : car.ManufacturerName);
  return popUp;
}

// Reads the discounts back from the handover, so it must run after that has been filled. Equal
// discounts count as loved. A car at 200 gold with 0.25 off is logged at 150.
void LogDealShown(const CarInfo& car) {
  const DealerHandover& deal = Handover::Dealer;
  const bool loved = deal.AgentDealDiscountUnloved <= deal.AgentDealDiscountLoved;
  const float discount = std::max(deal.AgentDealDiscountUnloved, deal.AgentDealDiscountLoved);
  const int price = car.GoldPrice(loved);
  const int saved = static_cast<int>(std::ceil(discount * static_cast<float>(price)));
  Log::AnEvent(Events::DealShown, {{Parameters::DealCar, car.Key},
                                   {Parameters::DealDiscount, std::to_string(CeilToPercent(discount))},
                                   {Parameters::DealCarPrice, std::to_string(price - saved)},
                                   {Parameters::DealLoved, loved ? "True" : "False"}});
}

}  // namespace

void AgentDeal::Offer() const {
  const std::optional<Terms> terms = ChooseTerms(Candidates());
  if (!terms) return;
  PlayerOffers& offers = Player().Offers();
  // Stored before the showroom opens, so that OfferUnanswered finds the car and its discount if
  // this offer is cut short.
  offers.AgentDealCarsAlreadySeenKeys.push_back(terms->Car->Key);
  offers.AgentDealUnanswered = terms->Car->Key;
  offers.AgentDealUnansweredDiscount = terms->Discount;
  InitiateOffer(*terms);
}

bool AgentDeal::OfferUnanswered() {
  const PlayerOffers& offers = Player().Offers();
  const CarInfo* car = CarDatabase::Instance().GetCar(offers.AgentDealUnanswered, true);
  if (!car || IsNoCarForADeal(*car)) return false;
  const float discount = offers.AgentDealUnansweredDiscount;
  // The discount stays as it was offered, but whether the car opens unloved is worked out anew
  // from the money he has now.
  InitiateOffer({car, discount, !ProductManager::SellsGold() && !CanPay(*car, true, discount)});
  return true;
}

AgentDeal::Cars AgentDeal::Candidates() const {
  std::vector<std::string>& seen = Player().Offers().AgentDealCarsAlreadySeenKeys;
  const Cars cars = Those(CarDatabase::Instance().GetAllCars(), [this](const CarInfo& car) {
    return IsOfWantedTier(car) && !IsBeneathHim(car) && !IsNoCarForADeal(car);
  });
  const Cars unseen = Those(cars, [&](const CarInfo& car) { return !IsAmong(car.Key, seen); });
  // Only a full round clears the memory; when no car fits at all, it is kept.
  if (!unseen.empty() || cars.empty()) return unseen;
  seen.clear();
  return cars;
}

std::optional<AgentDeal::Terms> AgentDeal::ChooseTerms(const Cars& cars) const {
  if (cars.empty()) return std::nullopt;
  return ProductManager::SellsGold() ? TermsBeyondReach(cars) : TermsWithinReach(cars);
}

std::optional<AgentDeal::Terms> AgentDeal::TermsBeyondReach(const Cars& cars) const {
  const std::vector<float> levels = DiscountLevels();
  // The smallest discount decides: a car that is within reach even then can't be put beyond it by
  // a larger one.
  const Cars dear =
      Those(cars, [&](const CarInfo& car) { return !levels.empty() && IsBeyondReach(car, levels.front()); });
  if (!dear.empty()) {
    const CarInfo* car = GameRandom().Pick(dear);
    const std::optional<float> discount = CalculateDiscount(*car);
    return discount ? std::optional(Terms{car, *discount}) : std::nullopt;
  }
  // Reached when he can afford every car at the smallest level, or when there are no levels. Cars
  // still beyond him at this discount come first.
  const float little = Rules().AllCarsAffordableDiscount;
  const Cars stillDear = Those(cars, [=](const CarInfo& car) { return IsBeyondReach(car, little); });
  return Terms{GameRandom().Pick(stillDear.empty() ? cars : stillDear), little};
}

std::optional<AgentDeal::Terms> AgentDeal::TermsWithinReach(const Cars& cars) const {
  const std::optional<float> discount = BestDiscount();
  if (!discount) return std::nullopt;
  const Cars payable =
      Those(cars, [&](const CarInfo& car) { return CanPay(car, !ComesUnloved(car), *discount); });
  if (payable.empty()) return std::nullopt;
  const CarInfo* car = GameRandom().Pick(payable);
  // With 90 gold, no cash and 20 percent off, a car at 150 loved and 100 unloved costs 120 or 80:
  // he can pay for it only unloved, so it opens that way.
  return Terms{car, *discount, !CanPay(*car, true, *discount)};
}

void AgentDeal::InitiateOffer(const Terms& terms) {
  const CarInfo& car = *terms.Car;
  const auto special = [&](bool loved) {
    return static_cast<float>(SpecialOffersController::GetCarDiscount(&car, loved)) / 100.0f;
  };
  DealerHandover& dealer = Handover::Dealer;
  // A special offer on the car wins where it is larger than the agent's discount. A car that isn't
  // sold unloved gets only the special offer's discount for that state.
  dealer.AgentDealDiscountLoved = std::max(terms.Discount, special(true));
  dealer.AgentDealDiscountUnloved =
      ComesUnloved(car) ? std::max(terms.Discount, special(false)) : special(false);
  dealer.AgentDealCar = &car;
  dealer.AgentDealUnloved = terms.OpensUnloved;
  dealer.AgentDealPopUp = std::make_shared<PopUp>(GetPopUp(car, terms.Discount));
  dealer.ScreenMode = ShowroomMode::SpecialOffer;
  VexaScreenManager::Instance()->PushScreen(ScreenID::Showroom);
  LogDealShown(car);
}

// ---- By chance

static bool HasMadeAStart() {
  const BaseCarTierEvents& first = RaceEventDatabase::Instance().EventData()->Tier1;
  // The division is whole: of 7 ladder events, 3 are enough.
  return RaceEventQuery::NumEventsComplete(first.CrewBattleEvents) > 2 ||
         RaceEventQuery::NumEventsComplete(first.LadderEvents) >= first.LadderEvents.NumOfEvents() / 2;
}

bool AgentDealStandard::CanOffer() {
  PlayerProfile& player = Player();
  if (!HasMadeAStart() ||
      player.Offers().NumberOfRacesSinceLastAgentDealOpportunity < Rules().RaceIntervalAgentDealOpportunity)
    return false;
  player.Offers().NumberOfRacesSinceLastAgentDealOpportunity = 0;
  float& extra = player.Offers().CurrentAgentDealAdditionalChance;
  const bool isLucky = GameRandom().Value() <= Rules().BaseAgentDealChance + extra;
  // Each miss raises the chance, and a hit sets it back. With a base of 0.1 and an increase of
  // 0.05, the rolls succeed at 0.1, 0.15, 0.2 and so on until one does.
  extra = isLucky ? 0 : Clamp(extra + Rules().AgentDealChanceIncrease, 0.0f, 1.0f);
  return isLucky;
}

bool AgentDealStandard::IsOfWantedTier(const CarInfo& car) const {
  // Once he has a car in every tier, any tier will do; until then, none of his cars may share this
  // one's.
  return Player().OwnsACarInEveryTier() ||
         std::ranges::none_of(Player().CarsOwned, [&](const CarGaragePtr& own) {
           return own->GetBaseCarTier() == car.BaseCarTier;
         });
}

std::optional<float> AgentDealStandard::CalculateDiscount(const CarInfo& car) const {
  return CalculateStandardDiscount(car);
}

std::optional<float> AgentDealStandard::BestDiscount() const {
  const std::vector<float> levels = DiscountLevels();
  return levels.empty() ? std::nullopt : std::optional(levels.back());
}

// ---- After super nitrous

bool AgentDealPostSuperNitrous::CanOffer() {
  PlayerProfile& player = Player();
  const eCarTier tier = RaceEventQuery::HighestUnlockedClass();
  // The first tier has none before it, so the step down below must not be reached from there.
  if (tier == eCarTier::TIER_1 || player.Offers().PostSuperNitrousDealShownThisTier) return false;
  const auto before = static_cast<eCarTier>(static_cast<int>(tier) - 1);
  if (!player.IsCarOwned(CarDatabase::GetTierBossCarName(before)) ||
      !player.HasBoughtSuperNitrousForTier(before) ||
      player.RacesDoneForPostSuperNitrousDeal < Rules().RacesInTierBeforeSuperNitrousDeal)
    return false;
  // Only a yes gets this far, so a no leaves both the count of races and the deal of the tier
  // untouched.
  player.Offers().PostSuperNitrousDealShownThisTier = true;
  player.RacesDoneForPostSuperNitrousDeal = 0;
  return true;
}

bool AgentDealPostSuperNitrous::IsOfWantedTier(const CarInfo& car) const {
  return car.BaseCarTier == RaceEventQuery::HighestUnlockedClass();
}

std::optional<float> AgentDealPostSuperNitrous::BestDiscount() const {
  // CalculateDiscount returns this too: the discount of this kind depends neither on the car nor
  // on the tier.
  return Rules().PostSuperNitrousDiscount;
}
