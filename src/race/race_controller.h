// Runs a race, from its set-up to the way out.
#pragma once

#include "core/singleton.h"

// Offers one shared controller with a read-only view of its state. States compare by their order
// here, so a new one belongs where the race reaches it: during countdown, StateBefore is true for
// race, end and exit, but not for countdown.
ENUM(RaceStateEnum, base_dont_use_this, setup, enter, precountdown, countdown, race, end, exit)

class RaceStateMachine {
 public:
  bool StateBefore(RaceStateEnum id) const { return mCurrentId < id; }

 private:
  RaceStateEnum mCurrentId = RaceStateEnum::base_dont_use_this;
};

class RaceController {
 public:
  static RaceController* Instance() {
    static RaceController controller;
    return &controller;
  }
  static void CleanDown() {}

  const RaceStateMachine& Machine() const { return mMachine; }
  bool HasHumanTimeBeenSet() const { return false; }

 private:
  RaceStateMachine mMachine;
};
