/*
 * Looks up prices, rewards and times, and picks the one that fits a tier, league or kind of event.
 * Prices come from the currency configuration, while deliveries and reward multipliers come from
 * the career's game data. Nothing is cached here, so each answer follows what those two databases
 * hold at the moment. References that are handed out point into their records.
 */
#include "data/currency_database.h"

#include <algorithm>

#include "data/currency_configuration_database.h"
#include "data/league_type.h"
#include "race/game_data_database.h"

const ::CurrencyData& CurrencyDatabase::CurrencyData() {
  return CurrencyConfigurationDatabase::Instance().Configuration.CurrencyData;
}
const ::DeliveryData& CurrencyDatabase::DeliveryData() {
  return GameDataDatabase::Instance().GameData().Deliveries;
}
const RewardsMultipliers& CurrencyDatabase::RewardMultiplierData() {
  return GameDataDatabase::Instance().GameData().RewardsMultipliers;
}

// Picks a tier's value: 2 takes the third, while 5 takes the first, as does a negative one, which
// becomes a huge size_t. It returns a copy because callers pass lists that are gone after the
// call.
template <class T>
static T Of(eCarTier tier, const std::array<T, 5>& values) {
  const auto place = static_cast<size_t>(tier);
  return values[place < values.size() ? place : 0];
}

// ---- Races

int CurrencyDatabase::FuelCostForEvent(const RaceEventData* event) {
  if (!event) return 0;
  const FuelData& fuel = CurrencyData().Fuel;
  // This has to come before the switch: a boss race costs the boss price whatever its Kind says.
  if (event->IsBossRace()) return fuel.BossBattleCost;
  switch (event->Kind) {
    case eRaceEventKind::CrewBattle:
      return fuel.CrewBattleCost;
    case eRaceEventKind::Ladder:
      return fuel.LadderRaceCost;
    case eRaceEventKind::DailyBattle:
      return fuel.DailyBattleCost;
    case eRaceEventKind::Challenge:
      return fuel.ChallengeCost;
    case eRaceEventKind::CarSpecific:
      return fuel.CarSpecificCost;
    case eRaceEventKind::RegulationRace:
      return fuel.RegulationRaceCost;
    case eRaceEventKind::Restriction:
      return fuel.RestrictionCost;
    case eRaceEventKind::ManufacturerSpecific:
      return fuel.ManufacturerCost;
    default:
      // A kind without a case of its own lands here, so a new one costs this until it gets a case.
      return fuel.DefaultOtherCost;
  }
}

const RaceEventTypeMultipliers& CurrencyDatabase::RaceEventTypeRewardMultipliers(const RaceEventData& event) {
  const RewardsMultipliers& rewards = RewardMultiplierData();
  switch (event.Kind) {
    case eRaceEventKind::Ladder:
      return rewards.LadderRaceMultipliers;
    case eRaceEventKind::ManufacturerSpecific:
      return rewards.ManufacturerSpecificRaceMultipliers;
    case eRaceEventKind::CarSpecific:
      return rewards.CarSpecificRaceMultipliers;
    case eRaceEventKind::Restriction:
      return rewards.RestrictionRaceMultipliers;
    case eRaceEventKind::CrewBattle:
      // The last race of a group has its own multipliers, but only if the data sets them. A record
      // equal to a fresh one counts as not set, and the last race then pays like the other crew
      // battles.
      return event.IsFinalRaceInGroup() && rewards.FinalCrewBattleMultipliers != RaceEventTypeMultipliers()
                 ? rewards.FinalCrewBattleMultipliers
                 : rewards.CrewBattleRaceMultipliers;
    case eRaceEventKind::Challenge:
      return rewards.ChallengeRaceMultipliers;
    case eRaceEventKind::DailyBattle:
      return rewards.DailyBattleMultipliers;
    default:
      // Regulation races have no case above; they and all kinds not named there share these.
      return rewards.RegulationRaceMultipliers;
  }
}

const ::DailyBattleMultipliers& CurrencyDatabase::DailyBattleRewardMultipliers() {
  return RewardMultiplierData().DailyBattleMultipliers;
}

// Only silver and gold have amounts; for any other league both the bonus and the restart cost are
// 0.
static int OfLeague(LeagueType league, int silver, int gold) {
  if (league == LeagueType::SILVER) return silver;
  return league == LeagueType::GOLD ? gold : 0;
}
int CurrencyDatabase::LeagueStartBonus(LeagueType league) {
  const MultiplayerData& costs = CurrencyData().Multiplayer;
  return OfLeague(league, costs.SilverLeagueBonus, costs.GoldLeagueBonus);
}
int CurrencyDatabase::GetLeagueRestartCost(LeagueType league) {
  const MultiplayerData& costs = CurrencyData().Multiplayer;
  return OfLeague(league, costs.SilverLeagueRestartCost, costs.GoldLeagueRestartCost);
}

// Cash and gold multipliers are the same for all tiers; only the last one depends on the tier.
void CurrencyDatabase::LiveryBonusAmounts(eCarTier tier, float& cashMultiplier, float& goldMultiplier,
                                          float& tierMultiplier) {
  const RewardsMultipliers& rewards = RewardMultiplierData();
  cashMultiplier = rewards.LiveryWinCashMultiplier;
  goldMultiplier = rewards.LiveryWinGoldMultiplier;
  tierMultiplier = Of<float>(tier, {rewards.LiveryWinTier1Multiplier, rewards.LiveryWinTier2Multiplier,
                                    rewards.LiveryWinTier3Multiplier, rewards.LiveryWinTier4Multiplier,
                                    rewards.LiveryWinTier5Multiplier});
}

int CurrencyDatabase::CalculateLiveryRaceBonus(eCarTier tier, int liveryCashCost, int liveryGoldCost) {
  float cashMultiplier, goldMultiplier, tierMultiplier;
  LiveryBonusAmounts(tier, cashMultiplier, goldMultiplier, tierMultiplier);
  // A livery with a gold price is counted by that alone, even if it has a cash price too. The
  // fraction is cut off: 15 cash at a multiplier of 0.5 is 7.5 and gives 7.
  return static_cast<int>(liveryGoldCost != 0 ? static_cast<float>(liveryGoldCost) * goldMultiplier
                                              : static_cast<float>(liveryCashCost) * cashMultiplier);
}

// ---- Services

std::vector<MechanicData> CurrencyDatabase::CurrentMechanicScreenData(eCarTier tier) {
  const MechanicsData& all = CurrencyData().Gold.Mechanics;
  using Offers = std::vector<MechanicData>;
  const Offers first = {all.Tier1Mechanic1, all.Tier1Mechanic2, all.Tier1Mechanic3};
  // The first tier's list is empty here because its mechanics are added to every list below. The
  // first tier thus gets three offers and the second six, its own three in front.
  Offers offers = Of<Offers>(tier, {Offers(),
                                    {all.Tier2Mechanic1, all.Tier2Mechanic2, all.Tier2Mechanic3},
                                    {all.Tier3Mechanic1, all.Tier3Mechanic2, all.Tier3Mechanic3},
                                    {all.Tier4Mechanic1, all.Tier4Mechanic2, all.Tier4Mechanic3},
                                    {all.Tier5Mechanic1, all.Tier5Mechanic2, all.Tier5Mechanic3}});
  offers.insert(offers.end(), first.begin(), first.end());
  return offers;
}

int CurrencyDatabase::RollingRoadCost(eCarTier tier) {
  const RollingRoadCostData& costs = CurrencyData().Gold.RollingRoadCost;
  return Of<int>(tier, {costs.Tier1, costs.Tier2, costs.Tier3, costs.Tier4, costs.Tier5});
}

int CurrencyDatabase::ChangeNumberPlateCost() {
  return CurrencyData().Gold.NumberPlates.LicencePlateCost;
}

const ConsumableTypeData& CurrencyDatabase::GetConsumableData(eCarConsumables type) {
  const ConsumablesData& team = CurrencyData().Consumables;
  switch (type) {
    case eCarConsumables::EngineTune:
      return team.EngineConsumables;
    case eCarConsumables::Nitrous:
      return team.NitrousConsumables;
    case eCarConsumables::PRAgent:
      return team.PRAgentConsumables;
    default:
      // Tyres have no case of their own, so an unknown type gets their data as well.
      return team.TyreConsumables;
  }
}

const AgentScreenData& CurrencyDatabase::CurrentAgentScreenData() {
  return CurrencyData().Gold.Agents;
}

int CurrencyDatabase::PlayAgainReward(eCarTier bestCar) {
  // The tier is that of the best car, so a player with a better one gets the reward set for that
  // tier.
  const RewardsData& rewards = CurrencyData().Gold.Rewards;
  return Of<int>(bestCar, {rewards.PlayAgainTier1, rewards.PlayAgainTier2, rewards.PlayAgainTier3,
                           rewards.PlayAgainTier4, rewards.PlayAgainTier5});
}

// ---- Deliveries

int CurrencyDatabase::CarDeliveryTime(eCarTier tier) {
  const ::DeliveryData& times = DeliveryData();
  // The order of the values is what ties them to the tiers, here and in the other lists given to
  // Of.
  return Of<int>(tier, {times.Tier1CarDeliveryTime, times.Tier2CarDeliveryTime, times.Tier3CarDeliveryTime,
                        times.Tier4CarDeliveryTime, times.Tier5CarDeliveryTime});
}

int CurrencyDatabase::PartDeliveryTime(eCarTier tier) {
  const ::DeliveryData& times = DeliveryData();
  return Of<int>(tier, {times.Tier1PartDeliveryTime, times.Tier2PartDeliveryTime, times.Tier3PartDeliveryTime,
                        times.Tier4PartDeliveryTime, times.Tier5PartDeliveryTime});
}

int CurrencyDatabase::SecondsGainedPerGold() {
  // A setting of 0 or less counts as 1, so that callers can divide a waiting time by it.
  return std::max(DeliveryData().SpeedUpSecondsPerGold, 1);
}
