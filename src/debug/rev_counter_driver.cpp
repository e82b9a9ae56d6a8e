/*
 * Works out a driver's inputs from the state of the car, and readies the player's profile for a
 * race. WatchRevCounter keeps nothing between calls: it reads gear, clutch and lights afresh, so
 * it has to be asked again for each step. The other two functions write straight into the profile.
 */
#include "debug/rev_counter_driver.h"

#include "cars/physics/car_physics.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "race/race_event_info.h"
#include "race_scene/hints/intelligent_tutorial_manager.h"
#include "race_scene/hints/race_hint.h"

DriverInputs WatchRevCounter(const CarPhysics& car, Driving how) {
  const bool well = how == Driving::Well;
  const int gear = car.GearBox.CurrentGear;
  if (gear == 0) return {.Throttle = well && car.Engine.CurrentRPM < car.OptimalLaunchRPM ? 1.0f : 0.0f};
  // With the clutch below 1 nothing is pressed, so no second change is asked for while one is
  // under way.
  if (car.GearBox.Clutch < 1) return {};
  const GearChangeLogic::OutputState& lights = car.GearChangeState();
  // With lights that start at 8 for perfect and 6 for early, a good driver shifts from 8 on, a bad
  // one from 4.5.
  const float shiftAt = well ? lights.perfectGearStartNumber : lights.earlyGearStartNumber * 0.75f;
  const bool isTime =
      car.Engine.GetNormlisedRPM(car.Engine.CurrentRPM) > 0.98f || lights.normalisedLightsNumber >= shiftAt;
  return {.GearChangeUp = isTime && car.SpeedMileStoneTimer.CurrentTime() > 0.5f,
          .Nitrous = well && gear >= 3 && car.NitrousAvailable && !car.HasUsedNitrous};
}

void LendCarLike(const RaceEventData& event, int nitrousLevel) {
  PlayerProfile& player = Player();
  if (!player.IsCarOwned(event.AICar)) player.GiveCar(event.AICar, 0, 0, false, false);
  player.SetCurrentlySelectedCarDBKey(event.AICar);
  CarGarageInstance& car = *player.GetCurrentCar();
  car.UpgradeStatus = RaceEventInfo::SetupOfOpponent(event).UpgradeStatus;
  car.StatusOf(eUpgradeType::NITROUS).levelFitted = nitrousLevel;
  // Has to follow the nitrous level, so that what is owned matches what is fitted there too.
  for (CarUpgradeStatus& upgrade : car.UpgradeStatus) upgrade.levelOwned = upgrade.levelFitted;
  player.UpdateCurrentCarSetup();
  player.UpdateCurrentPhysicsSetup();
}

void HearAllHints() {
  Player().Seen().HasSeenNitrousTutorial = true;
  for (const RaceHint* hint : RaceHints::All)
    IntelligentTutorialManager::GetIntelligentTutorialUsage(hint->Name).TriggerCount = hint->MostShowings;
}
