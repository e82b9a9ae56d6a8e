/*
 * Fills the single RaceEventInfo for the race about to run. PopulateFromRaceEvent and
 * PopulateForTutorial both go through BeginAnew, which resets the object, and then choose the
 * cars, upgrade setups and AI driver. Later steps read what earlier ones stored: the daily battle
 * and the regulation race pick a car by CurrentEventTier, and the matched driver is looked up by
 * OpponentCarDBKey. Each path ends by telling Handover what kind of opponent is needed.
 */
#include "race/race_event_info.h"

#include <algorithm>

#include "cars/car_database.h"
#include "cars/player_cars.h"
#include "engine/base/at_start.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "handover/race.h"
#include "race/ai_player_database.h"
#include "race/choose_random_cars.h"
#include "race/race_event_database.h"
#include "race/random_driver_generator.h"

static constexpr int kTopLevel = CarUpgradeData::NUM_UPGRADE_LEVELS;

// The career was read anew. Its pins stand for the new records, so the last race counts as one of them, too.
AT_START {
  RaceEventDatabase::OnRaceEventDatabaseLoaded.Add(+[] {
    // A reference to the field itself, so the assignment below changes the singleton. The old
    // record is still read here for its EventID and has to exist until then.
    const RaceEventData*& current = RaceEventInfo::Instance().CurrentEvent;
    const RaceEventData* again =
        current ? RaceEventDatabase::Instance().GetEventByEventIndex(current->EventID) : nullptr;
    if (again) current = again;
  });
}

RaceEventInfo& RaceEventInfo::Instance() {
  static RaceEventInfo info;
  return info;
}

RaceEventInfo::RaceEventInfo() : AIDriverData(AIPlayerDatabase::Instance().DefaultAISetupData()) {}

static float DistanceOf(const RaceEventData& event) {
  return event.IsHalfMile ? PhysicsConstants::HALF_MILE_DISTANCE : PhysicsConstants::QUARTER_MILE_DISTANCE;
}

// Only the car and the seven fitted levels come from the event; the rest of the setup keeps its
// defaults.
CarUpgradeSetup RaceEventInfo::SetupOfOpponent(const RaceEventData& event) {
  CarUpgradeSetup setup;
  setup.CarDBKey = event.AICar;
  const std::pair<eUpgradeType, int> levels[] = {
      {eUpgradeType::ENGINE, event.EngineUpgradeLevel},
      {eUpgradeType::TURBO, event.TurboUpgradeLevel},
      {eUpgradeType::INTAKE, event.IntakeUpgradeLevel},
      {eUpgradeType::NITROUS, event.NitrousUpgradeLevel},
      {eUpgradeType::BODY, event.BodyUpgradeLevel},
      {eUpgradeType::TYRES, event.TyreUpgradeLevel},
      {eUpgradeType::TRANSMISSION, event.TransmissionUpgradeLevel}};
  for (const auto& [type, level] : levels) setup.StatusOf(type).levelFitted = level;
  return setup;
}

// Assigning a fresh object puts back every default, so a new field with an initialiser needs no
// line here. The event may be the one CurrentEvent already points at, as only the pointer is
// reset.
void RaceEventInfo::BeginAnew(const RaceEventData& event) {
  *this = RaceEventInfo();
  // The default is a real car key, which would otherwise name an opponent in a race that has none.
  OpponentCarDBKey.clear();
  CurrentEvent = &event;
  CurrentEventTier = event.Tier;
  RaceDistanceMetres = DistanceOf(event);
}

void RaceEventInfo::PopulateFromRaceEvent(const RaceEventData& event, eCarTier tier) {
  BeginAnew(event);
  LocalPlayerCarUpgradeSetup = PlayerCars::CurrentCarUpgradeSetup();
  LocalPlayerCarDBKey = LocalPlayerCarUpgradeSetup->CarDBKey;
  // Online races leave before the tier argument is looked at: their tier comes from the player's
  // car.
  if (event.IsOnlineEvent()) return PopulateForOnlineRace();

  if (tier != eCarTier::MAX_CAR_TIERS) CurrentEventTier = tier;
  if (!event.AIDriver.empty() && !event.AICar.empty()) {
    OpponentCarUpgradeSetup = std::make_shared<CarUpgradeSetup>(SetupOfOpponent(event));
    OpponentCarDBKey = event.AICar;
    AIDriverData = AIPlayerDatabase::Instance().GetAIDriverData(event.AIDriver);
  }
  // These branches come after the general case because they overwrite parts of what it set.
  if (event.IsDailyBattle()) {
    SetupDailyBattle(event);
  } else if (event.IsRegulationRace()) {
    // The car goes first, since a matched driver is looked up by the key of the car chosen here.
    ChooseRegulationRaceOpponent(event);
    ChooseMatchedAIDriver(event);
  } else if (event.IsFeatureCarEvent()) {
    AIDriverData.Name = RandomDriverGenerator::GetSeededFirstName(event.EventID);
    AIDriverData.NumberPlateString = RandomDriverGenerator::GetSeededNumberPlate(event.EventID);
  }
  // The event's AICar alone decides this, also where the opponent's car was picked above.
  Handover::CompetitorsNeeded(event.AICar.empty() ? eRaceOpponent::None : eRaceOpponent::AI);
}

// When the catalogue does not have the car, CurrentEventTier stays that of the event.
void RaceEventInfo::PopulateForOnlineRace() {
  if (const CarInfo* car = CarDatabase::Instance().GetCar(LocalPlayerCarDBKey))
    CurrentEventTier = car->BaseCarTier;
  const HiredHelp help = PlayerCars::ActiveHelp();
  IsEngineConsumableActive = help.Engine;
  IsPRConsumableActive = help.PRAgent;
  IsNitrousConsumableActive = help.Nitrous;
  IsTyresConsumableActive = help.Tyres;
  Handover::CompetitorsNeeded(eRaceOpponent::Replay);
}

// The player and his opponent drive the same car, picked at random.
void RaceEventInfo::SetupDailyBattle(const RaceEventData& event) {
  static ChooseRandomCars cars;  // remembers the last ones
  PlayerCars::DoDailyBattle();
  auto setup = std::make_shared<CarUpgradeSetup>();
  setup->PickRandomUpgrades();
  // Set after the random pick, which could otherwise leave body and tyres at a lower level.
  setup->StatusOf(eUpgradeType::BODY).levelFitted = kTopLevel;
  setup->StatusOf(eUpgradeType::TYRES).levelFitted = kTopLevel;
  setup->CarDBKey = cars.ChooseDriverBattleCar(CurrentEventTier);
  LocalPlayerCarUpgradeSetup = setup;
  LocalPlayerCarDBKey = setup->CarDBKey;
  if (event.AICar.empty()) return;
  OpponentCarDBKey = setup->CarDBKey;
  OpponentCarUpgradeSetup =
      std::make_shared<CarUpgradeSetup>(GetAIDriverBattleSetup(*setup, event.AIUpgradeOffset));
  ChooseMatchedAIDriver(event);
  // Has to follow ChooseMatchedAIDriver, which replaces the driver data as a whole and the name
  // with it.
  if (event.AIDriver == "DriverBattleMed") AIDriverData.Name = RandomDriverGenerator::GetRandomFirstName();
}

// Spreads the offset one level at a time over randomly picked upgrades, in a copy. With an offset
// of -3 and levels 1, 0, 0, 0, 1, the zeros drop out, two rounds bring both ones to 0, and the
// third finds nothing left and stops. An offset of 0 changes nothing.
CarUpgradeSetup RaceEventInfo::GetAIDriverBattleSetup(const CarUpgradeSetup& humanSetup, int upgradeOffset) {
  CarUpgradeSetup setup = humanSetup;
  const int step = upgradeOffset < 0 ? -1 : 1;
  const int last = upgradeOffset < 0 ? 0 : kTopLevel;
  std::vector<int*> levels;
  for (const eUpgradeType type : {eUpgradeType::ENGINE, eUpgradeType::TURBO, eUpgradeType::INTAKE,
                                  eUpgradeType::NITROUS, eUpgradeType::TRANSMISSION})
    levels.push_back(&setup.StatusOf(type).levelFitted);
  for (int i = 0; i != upgradeOffset; i += step) {
    // Done before every step, as the last one may have brought a level to its limit. It keeps
    // levels between 0 and kTopLevel.
    std::erase_if(levels, [last](const int* level) { return *level == last; });
    if (levels.empty()) break;
    *GameRandom().Pick(levels) += step;
  }
  return setup;
}

void RaceEventInfo::ChooseRegulationRaceOpponent(const RaceEventData& event) {
  const CarInfo* car = CarDatabase::Instance().GetRandomRegulationRaceCarOfTier(CurrentEventTier);
  // Without a car for this tier, the opponent stays as PopulateFromRaceEvent left it.
  if (!car) return;
  int closestPP;
  OpponentCarUpgradeSetup = std::make_shared<CarUpgradeSetup>(
      PredefinedUpgradeSetsData::InitialiseFromPPIndex(*car, event.AIPerformancePotentialIndex, closestPP));
  OpponentCarDBKey = car->Key;
}

void RaceEventInfo::ChooseMatchedAIDriver(const RaceEventData& event) {
  const AIPlayerDatabase& drivers = AIPlayerDatabase::Instance();
  // Found anywhere in the name and in any case. For such a driver and the car "FordMustangGT390"
  // the key becomes "CarSpecificDriver_FordMustangGT390".
  const bool isMatched = ToLower(event.AIDriver).find("matchcar") != std::string::npos;
  AIDriverData = isMatched ? drivers.GetSpecificCarDriver("CarSpecificDriver_" + OpponentCarDBKey)
                           : drivers.GetAIDriverData(event.AIDriver);
}

// The player's own garage is not asked: he gets the named car, or the fixed one, with a setup as
// constructed. An opponent needs both a driver and a car in the event.
void RaceEventInfo::PopulateForTutorial(const RaceEventData& event, const std::string& playerCarOverride) {
  BeginAnew(event);
  LocalPlayerCarDBKey = playerCarOverride.empty() ? "FordMustangGT390" : playerCarOverride;
  LocalPlayerCarUpgradeSetup = std::make_shared<CarUpgradeSetup>();
  LocalPlayerCarUpgradeSetup->CarDBKey = LocalPlayerCarDBKey;
  const bool hasOpponent = !event.AIDriver.empty() && !event.AICar.empty();
  if (hasOpponent) {
    OpponentCarDBKey = event.AICar;
    AIDriverData = AIPlayerDatabase::Instance().GetAIDriverData(event.AIDriver);
    OpponentCarUpgradeSetup = std::make_shared<CarUpgradeSetup>(SetupOfOpponent(event));
  }
  Handover::CompetitorsNeeded(hasOpponent ? eRaceOpponent::AI : eRaceOpponent::None);
}

std::string RaceEventInfo::GetRivalName() const {
  return IsOnlineEvent() ? Ask::OnlineRivalName() : AIDriverData.Name;
}
