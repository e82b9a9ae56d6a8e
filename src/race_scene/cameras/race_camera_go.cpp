/*
 * Picks a camera for the phase of the race, then lays jitter, nitrous, shake, drift and gear punch
 * over it. The state is built anew in each frame, so these offsets don't pile up; what has to last
 * between frames is in mRun. The phase goes from the start to normal or head to head, and HasEnded
 * ends the shot through TimeToEnd.
 */
#include "race_scene/cameras/race_camera_go.h"

#include "cars/physics/car_physics.h"
#include "engine/object/time.h"
#include "race_scene/cameras/reference_cameras.h"
#include "race_scene/race/race_competitor.h"
#include "race_scene/race/race_controller.h"

COMPONENT(RaceCameraGo)

namespace {

constexpr float kStartCamIntro = 1, kStartCamTransition = 1.5f;  // seconds alone, and of the blend
constexpr float kGapAlone = 5;                                   // metres: a car without an opponent leads
constexpr float kGearPunchLength = 0.6f, kGearPunchFov = 0.9f;
constexpr float kTick = 1.0f / 60;  // tremble and drift look at any frame rate as they do at this one

}  // namespace

void RaceCameraGo::Film(CameraState& state) {
  // The clock stands until the race state, which holds the start camera on the grid.
  if (RaceController::Instance()->Machine().StateIs(RaceStateEnum::race)) mRun.RaceTime += Time::Delta();
  DecideCondition();
  state = mRun.Now == Condition::start    ? StartCamera()
          : mRun.Now == Condition::normal ? NormalCamera()
                                          : Get<RaceCameraH2H>()->GetState();
  // Comes before nitrous and shake, which both use the drawn values.
  DrawJitter();
  ApplyNitrous(state);
  ApplyShake(state);
  ApplyDrift(state);
  ApplyGearPunch(state);
}

// ---- Where it stands

void RaceCameraGo::DecideCondition() {
  // For the first 2.5 s the start camera and its blend run undisturbed.
  if (mRun.RaceTime < kStartCamIntro + kStartCamTransition) return;
  const float toGo = RaceController::RaceDistance() - (LocalCar().z - humanStart.z);
  if (toGo < distanceBeforeEndToSwitchToEnd) mRun.HasEnded = true;
  // Head to head is kept once chosen, so the picture doesn't flip back and forth.
  if (mRun.HasEnded || !mOther || mRun.Now == Condition::head_to_head) return;
  const float closing = mLocal->CarPhysics->SpeedMS - mOther->CarPhysics->SpeedMS;
  // Gap and closing speed of opposite signs mean that the gap shrinks: 2 m behind and 1 m/s faster
  // gives -2.
  const bool isCatchingUp = std::abs(Gap()) < 3 && std::abs(closing) < 2 && Gap() * closing < 0;
  mRun.Now =
      toGo < distanceBeforeEndToSwitchCameras && isCatchingUp ? Condition::head_to_head : Condition::normal;
}

CameraState RaceCameraGo::StartCamera() {
  const CameraState& start = Get<RaceCameraStart>()->GetState();
  if (mRun.RaceTime <= kStartCamIntro) return start;
  const float ratio = startBlendCurve.At((mRun.RaceTime - kStartCamIntro) / kStartCamTransition);
  // Blends towards the live normal camera, so that it can take over afterwards without a jump. At
  // 1.75 s the curve is read at 0.5.
  return CameraState::Lerp(start, NormalCamera(), ratio);
}

CameraState RaceCameraGo::NormalCamera() {
  const CameraState& behind = Get<RaceCameraBehind>()->GetState();
  const CameraState& inFront = Get<RaceCameraInFront>()->GetState();
  const float gap = mOther ? Gap() : kGapAlone;
  // Neighbouring bands share a camera at their border, inFront at 3 m and behind at -5 m, so the
  // picture stays continuous if the curves run from 0 to 1. A lone car counts as 5 m ahead and
  // reads Winning at 0.2.
  if (gap > 3) {
    const float ratio = Winning.At(InverseLerp(3, 13, gap));
    CameraState state = CameraState::Lerp(inFront, Get<RaceCameraWinning>()->GetState(), ratio);
    RelaxFov(state, ratio > 0.99f);
    return state;
  }
  if (gap > -5) {
    mRun.FovRelaxTime = 0;
    return CameraState::Lerp(behind, inFront, Midcurve.At(InverseLerp(-5, 3, gap)));
  }
  // Runs the other way: 1 is the camera behind, 0 the losing one. A gap of -20 m reads the curve
  // at 0.5.
  const float ratio = Losing.At(InverseLerp(-35, -5, gap));
  CameraState state = CameraState::Lerp(Get<RaceCameraLosing>()->GetState(), behind, ratio);
  RelaxFov(state, ratio < 0.01f);
  return state;
}

// For a car that stays far ahead or far behind the view widens slowly.
void RaceCameraGo::RelaxFov(CameraState& state, bool isAtExtreme) {
  // Drains five times as fast as it fills. After 3.5 s at the extreme the curve below is read at
  // 0.5.
  mRun.FovRelaxTime = std::max(0.0f, mRun.FovRelaxTime + (isAtExtreme ? 1 : -5) * Time::Delta());
  if (mRun.FovRelaxTime > 1)
    state.fov = Lerp(state.fov, state.fov * 1.4f, Losing.At(InverseLerp(1, 6, mRun.FovRelaxTime)));
}

// ---- What is felt

Vector3 RaceCameraGo::RandomVector(float low, float high) {
  return {mRandom.Range(low, high), mRandom.Range(low, high), mRandom.Range(low, high)};
}

void RaceCameraGo::DrawJitter() {
  mRun.JitterTime -= Time::Delta();
  // The margin of a quarter tick keeps small variations in frame time from skipping a draw at 60
  // frames a second.
  if (mRun.JitterTime > kTick / 4) return;
  // Adding a tick keeps the rate at high frame rates; the floor of 0 drops what a slow frame has
  // missed.
  mRun.JitterTime = std::max(mRun.JitterTime + kTick, 0.0f);
  mRun.Jitter = RandomVector(0, 1);
  mRun.JitterRoll = mRandom.Range(-0.5f, 0.5f);
}

void RaceCameraGo::ApplyNitrous(CameraState& state) {
  const CarPhysics& car = *mLocal->CarPhysics;
  // The first frame of use takes the time left as the length of the push. Later frames have less
  // left and don't restart it.
  if (car.IsUsingNitrous && car.Engine.NitrousTimeLeft > mRun.NitrousLength)
    mRun.NitrousTime = mRun.NitrousLength = car.Engine.NitrousTimeLeft;
  if (mRun.NitrousTime <= 0) return;
  mRun.NitrousTime -= Time::Delta();
  state.position += nitrousPush * nitrousCurve.At(1 - mRun.NitrousTime / mRun.NitrousLength);
  state.rotation *= FromEuler({0, 0, mRun.JitterRoll});
}

void RaceCameraGo::ApplyShake(CameraState& state) const {
  const float most =
      (mRun.Now == Condition::head_to_head ? 0.03f : 0.015f) * (ShakeScaleCurve.At(LocalCar().z / 100) + 1);
  // Grows from 15 to 45 m/s. At 30 m/s, with the scale curve at 0, each axis moves by at most 0.5
  // * 0.015 = 0.0075 m.
  state.position += mRun.Jitter * InverseLerp(15, 45, mLocal->CarPhysics->SpeedMS) * most;
}

void RaceCameraGo::ApplyDrift(CameraState& state) {
  mRun.DriftTime -= Time::Delta();
  if (mRun.DriftTime < 0) {
    // By default a new pull comes after 0.5 to 1.5 s, weaker during the start.
    mRun.DriftTime = mRandom.Range(DriftTimer - DriftTimerVar, DriftTimer + DriftTimerVar);
    const float most = mRun.Now == Condition::start ? DriftEffect * 0.35f : DriftEffect;
    mRun.DriftAccel = RandomVector(-most, most);
  }
  const float ticks = Time::Delta() / kTick;
  // The spring draws the offset back to zero, so the random pulls can't carry the camera away. A
  // frame of 1/30 s counts as two ticks.
  mRun.DriftVel += (mRun.DriftAccel - mRun.DriftPos * DriftSpring) * ticks;
  mRun.DriftVel *= std::pow(DriftDamp, ticks);
  mRun.DriftPos += mRun.DriftVel * ticks;
  state.position += mRun.DriftPos;
}

void RaceCameraGo::ApplyGearPunch(CameraState& state) {
  const CarPhysics& car = *mLocal->CarPhysics;
  // The exchange stands first so that the gear is stored even at low speed; otherwise a shift made
  // at a standstill would punch once the car exceeds 2 m/s.
  if (std::exchange(mRun.Gear, car.GearBox.CurrentGear) != car.GearBox.CurrentGear && car.SpeedMS > 2)
    mRun.GearPunchTime = kGearPunchLength;
  if (mRun.GearPunchTime <= 0) return;
  mRun.GearPunchTime -= Time::Delta();
  // Where the curve reaches 1, a view of 60 degrees narrows to 54.
  state.fov =
      Lerp(state.fov, state.fov * kGearPunchFov, nitrousCurve.At(1 - mRun.GearPunchTime / kGearPunchLength));
}
