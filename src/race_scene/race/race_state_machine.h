// The seven states through which a race goes, and which of them it is in.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/question.h"
#include "engine/object/object.h"

class RaceController;
class RaceStateMachine;

// In the order of a race.
ENUM(RaceStateEnum, base_dont_use_this, setup, enter, precountdown, countdown, race, end, exit)

class RaceStateBase : public PlainObject {
 public:
  RaceStateEnum Id() const { return mId; }

  virtual void Enter() {}
  virtual void Exit() {}
  virtual void FixedUpdate() {}
  virtual void CleanDown() {}
  virtual bool HasHumanTimeBeenSet() const { return false; }  // asked of the one in which he drives

 protected:
  RaceStateBase(RaceStateMachine& machine, RaceStateEnum id) : mMachine(machine), mId(id) {}
  RaceController& Controller() const;

  RaceStateMachine& mMachine;

 private:
  RaceStateEnum mId;
};

class RaceStateMachine {
 public:
  using States = std::vector<std::unique_ptr<RaceStateBase>>;
  static QUESTION(AllStates, States(RaceStateMachine&));  // new ones: states/race_states.cpp

  void Initialise(RaceController& controller);  // makes the states, and enters the first
  void SetState(RaceStateEnum id);              // at once, also from within an Enter or an Exit
  void FixedUpdate();
  void CleanDown();

  RaceStateBase& GetState(RaceStateEnum id) const { return *mStates[static_cast<size_t>(id)]; }
  RaceStateEnum currentId() const { return mCurrent ? mCurrent->Id() : RaceStateEnum::base_dont_use_this; }
  bool StateIs(RaceStateEnum id) const { return currentId() == id; }
  bool StateBefore(RaceStateEnum id) const { return currentId() < id; }
  bool StateAfter(RaceStateEnum id) const { return currentId() > id; }

 private:
  friend class RaceStateBase;

  RaceController* mController = nullptr;
  std::array<std::unique_ptr<RaceStateBase>, 8> mStates;  // by id
  RaceStateBase* mCurrent = nullptr;
};
