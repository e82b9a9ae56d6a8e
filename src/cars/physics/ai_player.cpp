/*
 * Drives a car through four behaviours, Rev, ReduceWheelSpin, Race and Stop, by filling
 * mDriverInputs anew in each DoUpdate. Events from the race set flags or switch the behaviour; the
 * start signal waits for the next DoUpdate, which answers it with the launch. On the grid the
 * throttle first blips at random, then holds the launch RPM.
 */
#include "cars/physics/ai_player.h"

#include "cars/physics/car_physics.h"
#include "engine/base/random.h"

void AIPlayer::Reset() {
  FireMyNitrousAtThisMPH = 60;
  mSignalRaceStart = false;
  Enter(Behaviour::Rev);
}

void AIPlayer::Enter(Behaviour behaviour) {
  mBehaviour = behaviour;
  if (behaviour == Behaviour::Rev) {
    mRevvingUp = true;
    mCountdownStarted = mSeekRevRange = false;
    mGridPreSeekTime = mEagerNextTime = 0;
  } else if (behaviour == Behaviour::Race) {
    const Engine& engine = mCar.Engine;
    // Worked out on entering Race, so SetupData has to be filled by then. The engine holds its RPM
    // at the red line when the wheels grip, so a limit 30 below keeps the shift point within
    // reach.
    mChangeUpRPM = Clamp(engine.PeakPowerRPM(0.01f, false) - SetupData.RPMFromPeakPowerAtGearChange, 0.0f,
                         engine.RedLineRPM - 30.0f);
  }
}

void AIPlayer::RaceCountdownStarted() {
  if (mBehaviour != Behaviour::Rev) return;
  mRevvingUp = false;
  mCountdownStarted = true;
  mGridPreSeekTime = 1.6f;
  mEagerNextTime = 0;
}

void AIPlayer::RaceEndedEventHandler() {
  if (mBehaviour != Behaviour::Stop) Enter(static_cast<Behaviour>(static_cast<int>(mBehaviour) + 1));
}

void AIPlayer::DoUpdate() {
  mDriverInputs = {};
  switch (mBehaviour) {
    case Behaviour::Rev:
      mDriverInputs.Throttle = UpdateRevHovering();
      break;
    case Behaviour::ReduceWheelSpin:
      mDriverInputs.Throttle = 1;
      if (HasLaunched()) Enter(Behaviour::Race);
      break;
    case Behaviour::Race:
      mDriverInputs.GearChangeUp = mCar.Engine.CurrentRPM > mChangeUpRPM;
      mDriverInputs.Throttle = mCar.GearBox.CurrentGear >= 1 ? 1.0f : 0.0f;
      mDriverInputs.Nitrous = mCar.SpeedMPH() >= FireMyNitrousAtThisMPH && !mCar.HasUsedNitrous;
      break;
    case Behaviour::Stop:
      mDriverInputs.GearChangeDown = true;
      break;
  }
  if (!mSignalRaceStart) return;
  mSignalRaceStart = false;
  mDriverInputs = {.Throttle = 1, .GearChangeUp = true};
  Enter(Behaviour::ReduceWheelSpin);
}

// Wheels that spun at the launch have to hold again before there is a second gear.
bool AIPlayer::HasLaunched() const {
  // LaunchWheelSpin is 0 until the engine has launched, which would pass for a start without spin;
  // hence the wait.
  if (!(mCar.SpeedMileStoneTimer.CurrentTime() > 0.2f)) return false;
  const float topSpeed = mCar.TheoreticalMaxSpeedForThisGear * PhysicsConstants::METRES_SEC_TO_MPH;
  return mCar.Engine.LaunchWheelSpin == 0 ||
         mCar.SpeedMPH() > SetupData.FirstGearLimitChangeUpPercent / 100.0f * topSpeed;
}

// The throttle on the grid: blips to make an impression, and the launch RPM once the countdown has gone on
// for a while.
float AIPlayer::UpdateRevHovering() {
  if (IsTightLoopRun) mSeekRevRange = true;
  if (mCountdownStarted && !mSeekRevRange) {
    if (mGridPreSeekTime > 0) mGridPreSeekTime -= CarPhysics::StepTime;
    if (!(mGridPreSeekTime > 0)) mSeekRevRange = true;
  }
  if (mSeekRevRange) return HoldLaunchRPM();
  // An engine that screams as the countdown begins takes all of it to come down again.
  const bool isAboveLaunch = mCountdownStarted && mCar.Engine.CurrentRPM > SetupData.TargetLaunchRPM;
  // Called even if its result is dropped, so that its timer runs on.
  const float blip = Blip();
  return isAboveLaunch ? 0 : blip;
}

float AIPlayer::HoldLaunchRPM() {
  const float missing = SetupData.TargetLaunchRPM - mCar.Engine.CurrentRPM;
  // Between the two limits the throttle stays as it was: with 5000 and 500 it opens below 4500 and
  // closes above 5500.
  if (missing > SetupData.LaunchRPMVariation) mRevvingUp = true;
  if (missing < -SetupData.LaunchRPMVariation) mRevvingUp = false;
  return mRevvingUp ? 1.0f : 0.0f;
}

float AIPlayer::Blip() {
  if (mEagerNextTime > 0) {
    mEagerNextTime -= CarPhysics::StepTime;
  } else {
    // The flag still names the phase that ends, so the first, longer range is for the lifted
    // throttle.
    mEagerNextTime = mRevvingUp ? GameRandom().Value() * 0.8f + 0.3f : GameRandom().Value() * 0.4f + 0.1f;
    mRevvingUp = !mRevvingUp;
  }
  return mRevvingUp ? 1.0f : 0.0f;
}
