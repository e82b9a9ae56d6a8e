// What things cost, in gold, cash and fuel: the asset "Currencies".
#pragma once

#include <string>

#include "engine/base/reflect.h"

// Used twice below, in GoldData and in CurrencyData. All amounts start at 0 until a record is
// read.
struct FuelData {
  int GoldToFillTank = 0;
  int FacebookInviteGain = 0, EmailInviteGain = 0, SMSInviteGain = 0, TwitterInviteFuelGain = 0;
  int FuelTankSize = 0;  // pips, before it is enlarged
  // Pips for one race.
  int RegulationRaceCost = 0, RestrictionCost = 0, DailyBattleCost = 0, LadderRaceCost = 0, ChallengeCost = 0;
  int CrewBattleCost = 0, CarSpecificCost = 0, BossBattleCost = 0, ManufacturerCost = 0, DefaultOtherCost = 0;

  // The fields are listed a second time by hand, so one that is added or renamed above has to be
  // changed here as well.
  RECORD(GoldToFillTank, FacebookInviteGain, EmailInviteGain, SMSInviteGain, TwitterInviteFuelGain,
         FuelTankSize, RegulationRaceCost, RestrictionCost, DailyBattleCost, LadderRaceCost, ChallengeCost,
         CrewBattleCost, CarSpecificCost, BossBattleCost, ManufacturerCost, DefaultOtherCost)
};

struct TicketsData {  // nobody reads these
  int TicketEveryNSeconds = 0, InitialStartingAmount = 0, InitialMaxAmount = 0;
  int BeatTier1MaxAmount = 0, BeatTier2MaxAmount = 0, BeatTier3MaxAmount = 0, BeatTier4MaxAmount = 0;

  RECORD(TicketEveryNSeconds, InitialStartingAmount, InitialMaxAmount, BeatTier1MaxAmount, BeatTier2MaxAmount,
         BeatTier3MaxAmount, BeatTier4MaxAmount)
};

struct GoldToTicketsData {  // nor these
  int Tier1Pack = 0, Tier2Pack = 0, Tier3Pack = 0, Tier4Pack = 0;
  RECORD(Tier1Pack, Tier2Pack, Tier3Pack, Tier4Pack)
};

// Time and cost go in pairs by number: Agent2Time belongs to Agent2Cost.
struct AgentScreenData {
  int Agent1Time = 0, Agent1Cost = 0, Agent2Time = 0, Agent2Cost = 0, Agent3Time = 0, Agent3Cost = 0;
  RECORD(Agent1Time, Agent1Cost, Agent2Time, Agent2Cost, Agent3Time, Agent3Cost)
};

// One offer: how many races it covers and what it costs.
struct MechanicData {
  int AmountOfRaces = 0;
  int Cost = 0;
  RECORD(AmountOfRaces, Cost)
};

// Four offers for each of five tiers, 20 in all. They are separate fields, not an array, so code
// that has a tier number must choose the field by name, and a further tier needs four new fields
// here and in RECORD.
struct MechanicsData {
  MechanicData Tier1Mechanic1, Tier1Mechanic2, Tier1Mechanic3, Tier1LuckyBreak;
  MechanicData Tier2Mechanic1, Tier2Mechanic2, Tier2Mechanic3, Tier2LuckyBreak;
  MechanicData Tier3Mechanic1, Tier3Mechanic2, Tier3Mechanic3, Tier3LuckyBreak;
  MechanicData Tier4Mechanic1, Tier4Mechanic2, Tier4Mechanic3, Tier4LuckyBreak;
  MechanicData Tier5Mechanic1, Tier5Mechanic2, Tier5Mechanic3, Tier5LuckyBreak;

  RECORD(Tier1Mechanic1, Tier1Mechanic2, Tier1Mechanic3, Tier1LuckyBreak, Tier2Mechanic1, Tier2Mechanic2,
         Tier2Mechanic3, Tier2LuckyBreak, Tier3Mechanic1, Tier3Mechanic2, Tier3Mechanic3, Tier3LuckyBreak,
         Tier4Mechanic1, Tier4Mechanic2, Tier4Mechanic3, Tier4LuckyBreak, Tier5Mechanic1, Tier5Mechanic2,
         Tier5Mechanic3, Tier5LuckyBreak)
};

// One cost for each of the five tiers that MechanicsData also has.
struct RollingRoadCostData {
  int Tier1 = 0, Tier2 = 0, Tier3 = 0, Tier4 = 0, Tier5 = 0;
  RECORD(Tier1, Tier2, Tier3, Tier4, Tier5)
};

// Two rewards with five tiers each, so a new tier means a field in both rows.
struct RewardsData {
  int RateAppTier1 = 0, RateAppTier2 = 0, RateAppTier3 = 0, RateAppTier4 = 0, RateAppTier5 = 0;
  int PlayAgainTier1 = 0, PlayAgainTier2 = 0, PlayAgainTier3 = 0, PlayAgainTier4 = 0, PlayAgainTier5 = 0;

  RECORD(RateAppTier1, RateAppTier2, RateAppTier3, RateAppTier4, RateAppTier5, PlayAgainTier1, PlayAgainTier2,
         PlayAgainTier3, PlayAgainTier4, PlayAgainTier5)
};

struct NumberPlateChangeCosts {
  int LicencePlateCost = 0;
  RECORD(LicencePlateCost)
};

// Holds its parts by value, so their types have to be defined above it. The same rule puts
// CurrencyData and CurrencyConfiguration at the end.
struct GoldData {
  AgentScreenData Agents;
  MechanicsData Mechanics;
  RollingRoadCostData RollingRoadCost;
  GoldToTicketsData GoldToTickets;
  RewardsData Rewards;
  FuelData Fuel;  // carried along; the one beside this record counts
  NumberPlateChangeCosts NumberPlates;

  RECORD(Agents, Mechanics, RollingRoadCost, GoldToTickets, Rewards, Fuel, NumberPlates)
};

struct DiscountData {
  int RacesBetweenAgentDiscounts = 0;
  int Tier1CashDiscount = 0;
  int GeneralDiscount = 0;  // per cent
  bool ActivateDynamicPricingBehaviour = false;
  bool AllowSearchingLowerTiersForValidDiscounts = false;
  // Plain text and not an enum, so the type itself does not stop a word that is not listed here.
  std::string ElligibleCarsListMode;  // "tiermatch", "tiergold", "disable", or the usual choice
  std::string PricesToDiscountMode;   // "gold", "cash", or both
  int NoDiscountForXRacesAfterBoughtCar = 0;

  RECORD(RacesBetweenAgentDiscounts, Tier1CashDiscount, GeneralDiscount, ActivateDynamicPricingBehaviour,
         AllowSearchingLowerTiersForValidDiscounts, ElligibleCarsListMode, PricesToDiscountMode,
         NoDiscountForXRacesAfterBoughtCar)
};

// One way to hire a member of the race team.
struct ConsumableValueData {
  // A hire is measured by one of two lengths: the timed options go by MinutesActive, the trackside
  // one by RacesActive.
  int GoldCost = 0, CashCost = 0;
  int MinutesActive = 0;
  int RacesActive = 0;  // of a hire by the race

  RECORD(GoldCost, CashCost, MinutesActive, RacesActive)
};

// Four ways to hire the same helper, three by time and one by the race.
struct ConsumableTypeData {
  ConsumableValueData TimedOption1, TimedOption2, TimedOption3;
  ConsumableValueData Trackside;  // by the race

  RECORD(TimedOption1, TimedOption2, TimedOption3, Trackside)
};

// Each kind has its own four options, which makes 16 prices in all. Engine, nitrous and tyre help
// have switches in CarUpgradeSetup; the PR agent has none there.
struct ConsumablesData {
  ConsumableTypeData EngineConsumables, PRAgentConsumables, NitrousConsumables, TyreConsumables;
  RECORD(EngineConsumables, PRAgentConsumables, NitrousConsumables, TyreConsumables)
};

// Silver and gold in the league fields are leagues, each with its own bonus and restart cost. The
// three GoldToRestart figures name no league.
struct MultiplayerData {
  int GoldToRestartBase = 0, GoldToRestartIncrement = 0, GoldToRestartCap = 0;
  int SilverLeagueBonus = 0, GoldLeagueBonus = 0;
  int SilverLeagueRestartCost = 0, GoldLeagueRestartCost = 0;

  RECORD(GoldToRestartBase, GoldToRestartIncrement, GoldToRestartCap, SilverLeagueBonus, GoldLeagueBonus,
         SilverLeagueRestartCost, GoldLeagueRestartCost)
};

struct CurrencyData {
  TicketsData Tickets;
  GoldData Gold;
  // A separate copy from Gold.Fuel, though of the same type: a tank size set here leaves the one
  // there as it was.
  FuelData Fuel;
  DiscountData Discounts;
  ConsumablesData Consumables;
  MultiplayerData Multiplayer;

  RECORD(Tickets, Gold, Fuel, Discounts, Consumables, Multiplayer)
};

// Wraps the whole record under one named field. That field has the same name as its type, so the
// type is written with a leading :: to mean the global one; without it the name would change its
// meaning inside the struct, which C++ does not allow.
struct CurrencyConfiguration {
  ::CurrencyData CurrencyData;
  RECORD(CurrencyData)
};
