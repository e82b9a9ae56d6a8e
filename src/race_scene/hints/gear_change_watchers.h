// Each of these looks at the gearbox in every frame of a race, and says when it has seen its mistake.
#pragma once

#include "profile/records/intelligent_tutorial_usage.h"

// The player's car in one frame.
struct GearSample {
  int Gear = 0;        // 0 is neutral
  int Lights = 0;      // 1 to 3 blue, 4 green, 5 red
  float Revs = 0;      // as the lights count them: 1 is the red line
  float LateRevs = 0;  // from where a change is late
  float WheelSpin = 0;
  bool IsTopGear = false;
  float Seconds = 0;  // since the frame before
};

class GearChangeWatcher {
 public:
  virtual ~GearChangeWatcher() = default;

  bool Watch(const GearSample& now, IntelligentTutorialUsage& usage);  // whether its hint is due
  virtual void Forget() { mOld = {}; }                                 // outside the race itself
  virtual void OnShown(IntelligentTutorialUsage& /*usage*/) {}
  virtual bool HasBeenLearnt(const IntelligentTutorialUsage& /*usage*/) const { return false; }

 protected:
  virtual bool IsDue(const GearSample& now, IntelligentTutorialUsage& usage) = 0;
  bool HasChangedUp(const GearSample& now) const { return now.Gear > mOld.Gear; }
  bool HadFewLights() const { return mOld.Lights <= 2; }

  GearSample mOld;  // of the frame before
};

class IntelligentTutorialGearTooEarly : public GearChangeWatcher {
  bool IsDue(const GearSample& now, IntelligentTutorialUsage& usage) override;
};

class IntelligentTutorialGearTwiceTooQuickly : public GearChangeWatcher {
 public:
  void Forget() override { *this = {}; }

 private:
  bool IsDue(const GearSample& now, IntelligentTutorialUsage& usage) override;

  float mSinceChangeUp = 120;  // seconds
};

class IntelligentTutorialGearChangeDown : public GearChangeWatcher {
 public:
  void Forget() override { *this = {}; }

  bool AlreadyDoneThisRace = false;

 private:
  bool IsDue(const GearSample& now, IntelligentTutorialUsage& usage) override;
};

// A gear is held too long, or left too late. Who has changed down is over the limit for another reason.
class IntelligentTutorialGearTooLate : public GearChangeWatcher {
 public:
  explicit IntelligentTutorialGearTooLate(const IntelligentTutorialGearChangeDown& changeDown)
      : mChangeDown(changeDown) {}

  void Forget() override;
  void OnShown(IntelligentTutorialUsage& usage) override;
  bool HasBeenLearnt(const IntelligentTutorialUsage& usage) const override { return usage.PassCount > 2; }

 private:
  bool IsDue(const GearSample& now, IntelligentTutorialUsage& usage) override;

  const IntelligentTutorialGearChangeDown& mChangeDown;
  float mSecondsOverLimit = 0;
  bool mForgivesRace = false, mForgivesGear = false;
};
