// Answers what things cost, pay and take, from the prices and the career data as they are at the moment.
//
//   int pips = CurrencyDatabase::FuelCostForEvent(event);
//
// What is no tier counts as the first.
#pragma once

#include <vector>

#include "cars/currency_data.h"
#include "cars/e_car_consumables.h"
#include "cars/physics/e_car_tier.h"
#include "data/league_type.h"
#include "race/game_data.h"

class CurrencyDatabase {
 public:
  static const ::CurrencyData& CurrencyData();
  static const ::DeliveryData& DeliveryData();
  static const RewardsMultipliers& RewardMultiplierData();

  // ---- Races
  static int FuelCostForEvent(const RaceEventData* event);  // pips; 0 without an event
  static const RaceEventTypeMultipliers& RaceEventTypeRewardMultipliers(const RaceEventData& event);
  static const ::DailyBattleMultipliers& DailyBattleRewardMultipliers();
  static int BaseRewardForZaduVadOvuza(eCarTier tier);
  static int LeagueStartBonus(LeagueType league);
  static int GetLeagueRestartCost(LeagueType league);
  static void LiveryBonusAmounts(eCarTier tier, float& cashMultiplier, float& goldMultiplier,
                                 float& tierMultiplier);
  static int CalculateLiveryRaceBonus(eCarTier tier, int liveryCashCost, int liveryGoldCost);

  // ---- Services, in gold
  static std::vector<MechanicData> CurrentMechanicScreenData(
      eCarTier tier);  // the tier's, then the first tier's
  static int RollingRoadCost(eCarTier tier);
  static int ChangeNumberPlateCost();
  static const ConsumableTypeData& GetConsumableData(eCarConsumables type);
  static const AgentScreenData& CurrentAgentScreenData();
  static int PlayAgainReward(eCarTier bestCar);  // for coming back

  // ---- Deliveries, in minutes
  static int CarDeliveryTime(eCarTier tier);
  static int PartDeliveryTime(eCarTier tier);
  static int SecondsGainedPerGold();  // at least 1
};
