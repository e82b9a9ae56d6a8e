/*
 * Lets an AIPlayer drive the opponent's car. SetUpObjectReferences makes one for the car's physics
 * and passes it the race's events through Tell; Drive then takes its inputs to the car in each
 * fixed step, until Destroy drops it.
 */
#include "race_scene/race/ai_competitor.h"

#include "race/race_event_info.h"
#include "race_scene/race/race_car.h"
#include "race_scene/race/race_controller.h"

void AICompetitor::SetUpObjectReferences(::SceneObject& car) {
  RaceCompetitor::SetUpObjectReferences(car);
  AIPlayer.emplace(*CarPhysics).SetupData = RaceEventInfo::Instance().AIDriverData;

  using enum RaceEvents::eEvent;
  const std::pair<RaceEvents::eEvent, void (::AIPlayer::*)()> handlers[] = {
      {RaceCountdownStarted, &::AIPlayer::RaceCountdownStarted},
      {RaceStart, &::AIPlayer::RaceStartedEventHandler},
      {RaceEnd, &::AIPlayer::RaceEndedEventHandler},
      {RaceReset, &::AIPlayer::Reset}};
  // The events are tied to this competitor and not to the AIPlayer, which can be replaced or
  // dropped while they stay. Tell then ignores the news.
  for (const auto& [event, handler] : handlers)
    RaceController::Instance()->Events.HandleEvent(event, {this, &AICompetitor::Tell, handler});
}

void AICompetitor::Tell(void (::AIPlayer::*news)()) {
  if (AIPlayer) (*AIPlayer.*news)();
}

void AICompetitor::ResetDriver() {
  Tell(&::AIPlayer::Reset);
}

void AICompetitor::Drive() {
  // Updated first, so the car gets this step's inputs. There is no check as in Tell: a car must
  // have been set up and not yet destroyed.
  AIPlayer->DoUpdate();
  RaceCar->Drive(AIPlayer->DriverInputs());
}

void AICompetitor::Destroy() {
  RaceCompetitor::Destroy();
  AIPlayer.reset();
}
