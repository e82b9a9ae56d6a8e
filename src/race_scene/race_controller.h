// Runs a race, from its set-up to the way out.
//
// STAND-IN: it is always there, never leaves its first state, sets no time and cleans nothing down.
#pragma once

#include "core/singleton.h"
#include "engine/object/object.h"

ENUM(RaceStateEnum, base_dont_use_this, setup, enter, precountdown, countdown, race, end, exit)

class RaceStateMachine {
 public:
  bool StateBefore(RaceStateEnum id) const { return mCurrentId < id; }

 private:
  RaceStateEnum mCurrentId = RaceStateEnum::base_dont_use_this;
};

class RaceController : public PlainObject {
 public:
  static Ref<RaceController> Instance() {
    static RaceController controller;
    return &controller;
  }
  static void CleanDown() {}

  const RaceStateMachine& Machine() const { return mMachine; }
  bool HasHumanTimeBeenSet() const { return false; }

 private:
  RaceStateMachine mMachine;
};
