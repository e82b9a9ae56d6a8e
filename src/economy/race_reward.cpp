/*
 * Turns an event and the way it was driven into cash, gold and XP. WithoutOffer multiplies the
 * event's prize; Of lays the special offers on top and derives the bonuses for start and shifts
 * from the cash that results. A winner gets the whole prize, its gold and perhaps a livery bonus,
 * a loser a share of the cash.
 */
#include "economy/race_reward.h"

#include <algorithm>

#include "assets/asset_database_client.h"
#include "career/race_event_query.h"
#include "data/currency_database.h"
#include "economy/special_offers_controller.h"
#include "profile/player_profile.h"
#include "profile/xp_database.h"
#include "race/race_event_database.h"
#include "race/race_results_data.h"

using OfferType = SpecialOffer::OfferType;

// A livery pays by what it has cost.
static int LiveryBonus(const RaceEventData& event) {
  const std::string livery = PlayerProfile::Active()->GetCurrentCar()->AppliedLiveryName;
  // Events without a parent have to leave here, since the tier is read through the parent below.
  if (livery.empty() || event.IsDailyBattle() || !event.Parent()) return 0;
  const AssetDatabaseData& assets = AssetDatabaseClient::Instance().Data();
  const int bonus = CurrencyDatabase::CalculateLiveryRaceBonus(event.Parent()->GetTierEvents()->GetCarTier(),
                                                               assets.IntAssetAttributeValue(livery, "cash"),
                                                               assets.IntAssetAttributeValue(livery, "gold"));
  return SpecialOffersController::ApplyBonus(OfferType::LiveryBonus, bonus);
}

RaceReward RaceReward::WithoutOffer(const RaceEventData& event, float promised) {
  // The higher of the promise and today's multiplier counts: promised 2 with 1.5 today pays
  // double. Without a parent or a promise the factor is 1.
  const float multiplier =
      std::max(promised, event.Parent() ? RaceEventQuery::GetRewardMultiplier(event) : 1);
  const auto times = [&](int prize) { return RoundToInt(static_cast<float>(prize) * multiplier); };
  return {.Prize = times(event.RaceReward.GetCashReward()), .Gold = times(event.RaceReward.GoldPrize)};
}

RaceReward RaceReward::Of(const RaceEventData& event, const RaceResultsData& result, float promised) {
  const RaceReward usual = WithoutOffer(event, promised);
  int cash = usual.Prize, gold = usual.Gold;
  const int goldOnly = SpecialOffersController::GetOffer(OfferType::DailyBattleGold);
  // This offer replaces the daily battle's gold outright. The cash stays at the usual prize, and
  // the percentage offers below are passed over.
  if (event.IsDailyBattle() && goldOnly > 0) {
    gold = goldOnly;
  } else if (event.IsRegulationRace() || event.IsDailyBattle()) {
    const OfferType offer = event.IsDailyBattle() ? OfferType::DailyBattleBonus : OfferType::RegRaceBonus;
    cash = SpecialOffersController::ApplyBonus(offer, cash);
    gold = SpecialOffersController::ApplyBonus(offer, gold);
  }

  // Each share is cut to whole cash before it is counted.
  const RaceEventTypeMultipliers& shares = CurrencyDatabase::RaceEventTypeRewardMultipliers(event);
  const auto share = [&](float part) { return static_cast<int>(static_cast<float>(cash) * part); };
  RaceReward reward;
  if (result.GreatLaunch) reward.PerfectStart = share(shares.PerfectStartCashMultiplier);
  // The share is cut before it is multiplied: 1010 cash at 0.05 is 50.5, cut to 50, so three
  // shifts pay 150 and not 151.
  reward.PerfectShifts = result.NumberOfOptimalChanges * share(shares.OptimalShiftsCashMultiplier);
  reward.GoodShifts = result.NumberOfGoodChanges * share(shares.GoodShiftsCashMultiplier);
  if (result.IsWinner) {
    reward.Prize = cash;
    reward.Gold = gold;
    reward.Livery = LiveryBonus(event);
  } else {
    // Gold and Livery stay at 0 here, while the bonuses for start and shifts above are paid to a
    // loser too.
    reward.Prize = share(shares.RaceLoseCashMultiplier);
  }
  reward.XP = XPDatabase::Instance().GetXPPrizeForRaceComplete(result.IsWinner);
  return reward;
}
