// One event of the career: whom the player races, how far, what his car must be like, and what he wins.
#pragma once

#include <string>
#include <vector>

#include "race/race_event_restriction.h"

class RaceEventTopLevelCategory;
struct RaceEventGroup;

// By the category of the career that holds the event.
ENUM(eRaceEventKind, None, CrewBattle, DailyBattle, Ladder, Restriction, RegulationRace, CarSpecific,
     ManufacturerSpecific, Challenge, FeatureCar, ZaduVadOvuza, OnlineQuickRace)

struct RaceEventReward {
  int GoldPrize = 0;
  int CashPrize = 0;  // or, when it is 0, between these two by the car's place in its tier
  int MinCashPrize = 0, MaxCashPrize = 0;
  int XPPrize = -1;  // -1: what events of this kind give

  RECORD(GoldPrize, CashPrize, MinCashPrize, MaxCashPrize, XPPrize)

  int GetCashReward() const;  // for the player's car; the category may multiply it
};

class RaceEventData {
 public:
  int EventID = 0;  // no two events share one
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
  std::vector<RaceEventRestriction> Restrictions;  // the first one gives the event its looks

  RECORD(EventID, EventName, EventOrder, AICar, AIDriver, AIDriverLivery, AIColourR, AIColourG, AIColourB,
         IsHalfMile, EngineUpgradeLevel, TurboUpgradeLevel, TyreUpgradeLevel, NitrousUpgradeLevel,
         TransmissionUpgradeLevel, IntakeUpgradeLevel, BodyUpgradeLevel, AIUpgradeOffset,
         AIPerformancePotentialIndex, RaceReward, Restrictions)

  // ---- Its place in the career, set when that is put together. Tutorials and boss challenges have none.
  eRaceEventKind Kind = eRaceEventKind::None;
  eCarTier Tier = eCarTier::TIER_1;
  const RaceEventGroup* Group = nullptr;
  const RaceEventTopLevelCategory* Parent() const;

  bool IsCrewBattle() const { return Kind == eRaceEventKind::CrewBattle; }
  bool IsDailyBattle() const { return Kind == eRaceEventKind::DailyBattle; }
  bool IsLadderEvent() const { return Kind == eRaceEventKind::Ladder; }
  bool IsRestrictionEvent() const { return Kind == eRaceEventKind::Restriction; }
  bool IsRegulationRace() const { return Kind == eRaceEventKind::RegulationRace; }
  bool IsCarSpecificEvent() const { return Kind == eRaceEventKind::CarSpecific; }
  bool IsManufacturerSpecificEvent() const { return Kind == eRaceEventKind::ManufacturerSpecific; }
  bool IsChallenge() const { return Kind == eRaceEventKind::Challenge; }
  bool IsFeatureCarEvent() const { return Kind == eRaceEventKind::FeatureCar; }
  bool IsZaduVadOvuzaEvent() const { return Kind == eRaceEventKind::ZaduVadOvuza; }
  bool IsOnlineQuickRaceEvent() const { return Kind == eRaceEventKind::OnlineQuickRace; }
  bool IsOnlineEvent() const { return IsZaduVadOvuzaEvent() || IsOnlineQuickRaceEvent(); }
  bool IsRepeatableEvent() const { return IsRegulationRace() || IsDailyBattle() || IsChallenge(); }
  bool IsDifficultySelectEvent() const { return IsRegulationRace(); }
  bool IsHighStakesEvent() const;  // the challenge of a tier's boss
  static bool IsTutorial();        // the race about to run is one

  // ---- The crew's story: the first group of the tier's crew battles, whose last three races are its boss's.
  // Each number is -1 elsewhere.
  int IsProgressionRace(int& numberOfProgressionEvents) const;  // its place
  bool IsFirstCrewMemberRace() const;
  bool IsCrewRace() const;
  bool IsBossRace() const;
  int BossRaceIndex() const;  // 2 is the last
  bool IsFinalRaceInGroup() const;

  // ---- The ladder: the first group of its category
  int GetLadderRaceInfo(int& numberOfLadderEvents) const;
  bool IsLadderSemiFinal() const;
  bool IsLadderFinal() const;

  // ---- Who may enter. The reason, in the player's language, is that of the last restriction tested.
  bool DoesMeetRestrictions(const CarPhysicsSetupCreator& car, std::string& reason) const;
  RaceEventRestriction::RestrictionMet DoesMeetRestrictions(const CarInfo& car) const;
};
