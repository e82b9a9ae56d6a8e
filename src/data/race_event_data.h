// One event of the career: whom the player races, how far, and what he wins.
#pragma once

#include <string>

#include "data/e_car_tier.h"

// By the category of the career that holds the event.
ENUM(eRaceEventKind, None, CrewBattle, DailyBattle, Ladder, Restriction, RegulationRace, CarSpecific,
     ManufacturerSpecific, Challenge, FeatureCar, ZaduVadOvuza, OnlineQuickRace)

struct RaceEventReward {
  int GoldPrize = 0;
  int CashPrize = 0;  // or, when it is 0, between these two by the car's place in its tier
  int MinCashPrize = 0, MaxCashPrize = 0;
  int XPPrize = -1;  // -1: what events of this kind give

  RECORD(GoldPrize, CashPrize, MinCashPrize, MaxCashPrize, XPPrize)
};

class RaceEventData {
 public:
  int EventID = 0;
  TextId EventName;
  int16_t EventOrder = 0;  // in its group, from 0
  std::string AICar;       // empty without an opponent
  std::string AIDriver;
  std::string AIDriverLivery = "No Livery";
  int AIColourR = 0, AIColourG = 0, AIColourB = 0;
  bool IsHalfMile = false;
  int16_t EngineUpgradeLevel = 0, TurboUpgradeLevel = 0, TyreUpgradeLevel = 0, NitrousUpgradeLevel = 0,
          TransmissionUpgradeLevel = 0, IntakeUpgradeLevel = 0,
          BodyUpgradeLevel = 0;  // of the opponent's car
  int16_t AIUpgradeOffset = 0;   // daily battles: levels more or fewer than the player has
  int AIPerformancePotentialIndex = 0;
  RaceEventReward RaceReward;

  RECORD(EventID, EventName, EventOrder, AICar, AIDriver, AIDriverLivery, AIColourR, AIColourG, AIColourB,
         IsHalfMile, EngineUpgradeLevel, TurboUpgradeLevel, TyreUpgradeLevel, NitrousUpgradeLevel,
         TransmissionUpgradeLevel, IntakeUpgradeLevel, BodyUpgradeLevel, AIUpgradeOffset,
         AIPerformancePotentialIndex, RaceReward)

  // Set when the career is put together.
  eRaceEventKind Kind = eRaceEventKind::None;
  eCarTier Tier = eCarTier::TIER_1;
  bool IsBossChallenge = false;

  bool IsDailyBattle() const { return Kind == eRaceEventKind::DailyBattle; }
  bool IsRegulationRace() const { return Kind == eRaceEventKind::RegulationRace; }
  bool IsCrewBattle() const { return Kind == eRaceEventKind::CrewBattle; }
  bool IsFeatureCarEvent() const { return Kind == eRaceEventKind::FeatureCar; }
  bool IsOnlineEvent() const {
    return Kind == eRaceEventKind::ZaduVadOvuza || Kind == eRaceEventKind::OnlineQuickRace;
  }
  bool IsHighStakesEvent() const { return IsBossChallenge; }
  bool IsRepeatableEvent() const {
    return IsRegulationRace() || IsDailyBattle() || Kind == eRaceEventKind::Challenge;
  }
};
