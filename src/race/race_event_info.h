// The race about to run: who drives which car with which upgrades, how far, and what kind of event it is. The
// frontend fills it before the race is loaded, and nothing stays from the race before.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "cars/car_upgrade_setup.h"
#include "cars/physics/ai_driver_data.h"
#include "cars/physics/physics_constants.h"
#include "race/race_event_data.h"

class CarGarageInstance;

class RaceEventInfo {
 public:
  using Setup = std::shared_ptr<CarUpgradeSetup>;  // null when the race has no such car

  static RaceEventInfo& Instance();

  // False without an event.
  bool IsDailyBattleEvent() const { return CurrentEvent && CurrentEvent->IsDailyBattle(); }
  bool IsCrewRaceEvent() const { return CurrentEvent && CurrentEvent->IsCrewBattle(); }
  bool IsHighStakesEvent() const { return CurrentEvent && CurrentEvent->IsHighStakesEvent(); }
  bool IsOnlineEvent() const { return CurrentEvent && CurrentEvent->IsOnlineEvent(); }

  // MAX_CAR_TIERS stands for the tier of the event itself. The event must outlive the race. A daily battle counts as
  // raced from here on.
  void PopulateFromRaceEvent(const RaceEventData& event, eCarTier tier = eCarTier::MAX_CAR_TIERS);
  void PopulateForTutorial(const RaceEventData& event, const std::string& playerCarOverride);
  std::string GetRivalName() const;
  static CarUpgradeSetup SetupOfOpponent(const RaceEventData& event);
  // The player's upgrades with so many levels more or fewer, in engine, turbo, intake, nitrous and
  // transmission.
  static CarUpgradeSetup GetAIDriverBattleSetup(const CarUpgradeSetup& humanSetup, int upgradeOffset);

  std::string LocalPlayerCarDBKey = "BMW1MCoupe";
  std::string OpponentCarDBKey = "BMW1MCoupe";
  ::AIDriverData AIDriverData;  // of the opponent; a copy, which the race may rename
  std::shared_ptr<CarGarageInstance> AICarGarageInstance, HumanCarGarageInstance;
  const RaceEventData* CurrentEvent = nullptr;
  eCarTier CurrentEventTier = eCarTier::TIER_1;
  Setup OpponentCarUpgradeSetup, LocalPlayerCarUpgradeSetup;
  bool IsTestRun = false;
  float RaceDistanceMetres = PhysicsConstants::QUARTER_MILE_DISTANCE;
  float PromisedMultiplier = 0;  // of the prize, by the map: until the finish a row of days may end
  bool HasSpyCard = false;
  // Hired help of the player, when an online race was set up.
  bool IsEngineConsumableActive = false;
  bool IsPRConsumableActive = false;
  bool IsNitrousConsumableActive = false;
  bool IsTyresConsumableActive = false;

 private:
  RaceEventInfo();

  void BeginAnew(const RaceEventData& event);
  void PopulateForOnlineRace();
  void SetupDailyBattle(const RaceEventData& event);
  void ChooseRegulationRaceOpponent(const RaceEventData& event);
  void ChooseMatchedAIDriver(const RaceEventData& event);
};
