// What happens in a race, for whoever takes part in it or shows it.
//
//   RaceController::Instance()->Events.HandleEvent(RaceEvents::eEvent::RaceStart, this, &Crowd::Cheer);
#pragma once

#include <array>

#include "engine/object/event.h"

class RaceEvents {
 public:
  CLASS_ENUM(eEvent, RaceStart, RaceEnd, RaceReset, RaceCountdownStarted, RaceEnteredCloseRaceSlowMo)

  // A subscription ends with its owner, and with the race's scene.
  template <class T, class Method>
  void HandleEvent(eEvent raceEvent, T* object, Method method) {
    Of(raceEvent).Add(object, method);
  }
  void HandleEvent(eEvent raceEvent, Callback<> handler) { Of(raceEvent).Add(std::move(handler)); }
  template <class T, class Method>
  void StopHandlingEvent(eEvent raceEvent, T* object, Method method) {
    Of(raceEvent).Remove(object, method);
  }
  void FireEvent(eEvent raceEvent) { Of(raceEvent)(); }

  // The race gives way to its results, or to the last word of a lesson. Lessons outlast the race's scene.
  static inline Event<> OnRaceFinish;

 private:
  Event<>& Of(eEvent raceEvent) { return mEvents[static_cast<size_t>(raceEvent)]; }

  std::array<Event<>, 5> mEvents;
};
