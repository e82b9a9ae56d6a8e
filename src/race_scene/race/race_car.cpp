/*
 * Builds the physics of one car and then keeps its model in step with them. Initialise comes
 * first, since driving and drawing both read the physics that it makes. Drive and Glide each
 * advance the simulation and pass its position on to the scene object. Between those steps OnFrame
 * turns the wheels and tilts the body from what the last step left in the physics. Before the race
 * state the body rocks with the revs instead.
 */
#include "race_scene/race/race_car.h"

#include <algorithm>
#include <cmath>

#include "career/boost_nitrous.h"
#include "cars/car_physics_setup_creator.h"
#include "cars/car_rules.h"
#include "cars/trials/optimal_gear_change_speed_calculator.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "handover/race.h"
#include "race/race_event_info.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/race_car_audio.h"
#include "race_scene/race/race_controller.h"
#include "visuals/car/car_visuals.h"

COMPONENT(RaceCar)
COMPONENT(CarSnakeBehaviour)

void RaceCar::Initialise(const CarInfo& info, CarVisuals* visuals, bool isLocalPlayer,
                         const CarUpgradeSetup& setup) {
  carVisuals = visuals;
  // The physics must be there before the lines below: the audio keeps a pointer to them, and
  // ResetPhysics writes to them.
  SetUpPhysics(info, isLocalPlayer, setup);
  LoadWobble();
  CarAudio = RaceCarAudio::AddTo(Owner(), *physics, info.CarEngineSound, isLocalPlayer);
  const auto turbo = static_cast<float>(setup.StatusOf(eUpgradeType::TURBO).levelFitted);
  // The larger one counts: with half the levels fitted, a control set to 0.2 goes up to 0.5, and
  // one set to 0.7 keeps that.
  CarAudio->Turbo = std::max(CarAudio->Turbo, turbo / CarUpgradeData::NUM_UPGRADE_LEVELS);
  if (carVisuals) carVisuals->SetRandom3DWheelRotations(0);
  ResetPhysics(Owner()->Position());
  // The handler holds its own share of the physics, so they stay alive for it even if this
  // component goes first.
  if (const Ref race = RaceController::IfThere())
    race->Events.HandleEvent(RaceEvents::eEvent::RaceStart,
                             {nullptr, [car = physics] { car->RaceStartedEventHandler(); }});
}

void RaceCar::SetUpPhysics(const CarInfo& info, bool isLocalPlayer, const CarUpgradeSetup& setup) {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  physics = std::make_shared<CarPhysics>();
  CarPhysicsSetupCreator creator(info, *physics);
  creator.InitialiseCarPhysics(setup, CarRules::Current().CarGearLightData);
  creator.ApplyCarUpgrades(setup);
  // After the upgrades, so that the shift speeds fit the engine and gearbox as they will be raced.
  if (isLocalPlayer) OptimalGearChangeSpeedCalculator::CalculateGearChangeSpeeds(*physics);
  // The garage has graded the player's car. Here it may be tuned, for a few races.
  creator.CalculatePerformanceIndex(CarRules::Current().CarPPData, false);
  if (race.CurrentEvent && BoostNitrous::HaveBoostNitrous() &&
      BoostNitrous::IsBoostNitrousEvent(race.CurrentEvent->EventID))
    creator.ApplySuperNitrous(isLocalPlayer ? 1.0f : 0.0f);
  creator.SetStatsAfterUpgrade();
  if (!race.IsDailyBattleEvent()) return;
  // Both drive the same lent car, and are shown as equals.
  for (const auto& competitor : CompetitorManager::Instance()->CompetitorList()) {
    // Each car that is set up writes to every competitor in the list, so the last one decides what
    // is shown for all.
    competitor->PlayerInfo->CarTier = info.BaseCarTier;
    competitor->PlayerInfo->PPIndex = creator.NewPerformanceIndex;
  }
}

// Builds the template only to read its values, and destroys the copy at once. Without the template
// mWobbleMetres stays 0 and the car runs straight.
void RaceCar::LoadWobble() {
  const Asset<Template> settings = Assets::Load<Template>("Race/SnakeBehaviour");
  if (!settings) return;
  SceneObject* copy = settings->Build();
  const Ref snake = copy->Get<CarSnakeBehaviour>();
  mWobble = snake->XMovementCurve;
  mWobbleMetres = snake->Scalar;
  DestroyNow(copy);
}

void RaceCar::ResetPhysics(Vector3 position) {
  physics->Position = position;
  physics->ResetPhysics();
  // The middle of the lane. The wobble is added to this and not to the last x, so that offsets
  // don't pile up.
  mLane = position.x;
  // Not drawn on its way there.
  Owner()->SetSmooth(false);
  Owner()->SetPosition(position);
  Owner()->SetSmooth(true);
}

void RaceCar::Drive(const DriverInputs& inputs) {
  physics->DriverInputs = inputs;
  physics->RunCarPhysics();
  FollowPhysics();
}

void RaceCar::Glide(float speed) {
  physics->InterpolatePosition(speed);
  FollowPhysics();
}

void RaceCar::FollowPhysics() {
  // The object is placed before the new x is worked out, so the wobble shows one step later. With
  // a scale of 5 and a curve value of 0.2, the car is 1 m off the middle of its lane.
  Owner()->SetPosition(physics->Position);
  const float covered = physics->DistanceTravelled / PhysicsConstants::QUARTER_MILE_DISTANCE;
  physics->Position.x = mLane + mWobble.At(covered) * mWobbleMetres;
}

void RaceCar::OnFrame() {
  if (Handover::Pause.isGamePaused || !carVisuals) return;
  UpdateWheelRotations();
  UpdateBodyRoll();
}

// As fast as the road passes, at any frame rate.
void RaceCar::UpdateWheelRotations() {
  // WheelAngleDelta is in turns for one fixed step. At 0.1 turns and a step of 0.02 s, a frame of
  // 0.01 s turns the wheel by 0.05, or 18 degrees.
  const float turns = physics->WheelAngleDelta * Time::Delta() / Time::FixedDelta();
  const Quaternion turn = glm::angleAxis(glm::radians(turns * 360), Vector3(1, 0, 0));
  // Each frame adds to the last rotation, and normalising keeps rounding errors from growing.
  for (const Ref<SceneObject>& wheel : carVisuals->Wheels3D())
    wheel->SetRotation(glm::normalize(turn * wheel->Rotation()));
}

void RaceCar::UpdateBodyRoll() {
  const Ref body = carVisuals->BodyNode();
  if (!body) return;
  // Both ways below multiply onto the body's present transform, so it has to start from rest in
  // each frame, or the tilt would add up.
  carVisuals->ResetBodyTransform();
  const Ref race = RaceController::IfThere();
  if (race && race->Machine().StateBefore(RaceStateEnum::race)) return RockOnGrid(*body);
  body->SetLocalRotation(body->LocalRotation() *
                         glm::angleAxis(glm::radians(physics->LongitudinalRollAmount), Vector3(1, 0, 0)));
}

void RaceCar::RockOnGrid(SceneObject& body) {
  mBodyVibrationTimer += Time::Delta();
  const bool isTest = TestBodyVibrationRevs != 0;
  const float revs =
      isTest ? TestBodyVibrationRevs : Clamp01(physics->Engine.CurrentRPM / physics->Engine.RedLineRPM);
  // A sine whose size and speed both grow with the revs. By the defaults, the pitch at half revs
  // swings 0.0375 degrees either way at 30 radians a second.
  const auto shake = [&](float idleSize, float revvingSize, float idleSpeed, float revvingSpeed) {
    return Lerp(idleSize, revvingSize, revs) *
           std::sin(Lerp(idleSpeed, revvingSpeed, revs) * mBodyVibrationTimer);
  };
  const float pitch = shake(BodyVibrationMagXIdle, BodyVibrationMagXRevving, BodyVibrationSpeedXIdle,
                            BodyVibrationSpeedXRevving);
  const float side = shake(BodyVibrationMagZIdle, BodyVibrationMagZRevving, BodyVibrationSpeedZIdle,
                           BodyVibrationSpeedZRevving);
  if (isTest || physics->DriverInputs.Throttle != 0)
    LeanWithRevs(revs);
  else
    Settle();

  const Quaternion turn = glm::angleAxis(glm::radians(side), Vector3(0, 0, 1)) *
                          glm::angleAxis(glm::radians(pitch + mCurrentBodyRoll), Vector3(1, 0, 0));
  // The position is turned too, so the body swings about its parent's origin and not about its
  // own. The height is added after that, straight up.
  body.SetLocalRotation(turn * body.LocalRotation());
  body.SetLocalPosition(turn * body.LocalPosition() + Vector3(0, mCurrentBodyHeight, 0));
}

void RaceCar::LeanWithRevs(float revs) {
  // The share of the remaining gap to close in this frame: 0.05 at 60 frames a second with a
  // damping of 3. The cap keeps a long frame from overshooting.
  const float share = std::min(Time::Delta() * BodyRollDamping, 1.0f);
  const float strain = revs * physics->ChassisData.LongitudinalBodyRollScaleFactor;
  mCurrentBodyRoll = Lerp(mCurrentBodyRoll, strain * BodyRollMag, share);
  mCurrentBodyHeight = Lerp(mCurrentBodyHeight, strain * BodyRollHeight, share);
  // Tells Settle to take its starting values anew when the throttle closes.
  mBodyRollOffTimer = -1;
}

// A cosine swing that fades out in a straight line, from wherever the body was when the throttle
// closed. From -3 degrees, after 1 of 2 seconds, it is -3 * cos(8) * 0.5, about 0.2 degrees to the
// other side. At the end the factor is 0, and the body stays level.
void RaceCar::Settle() {
  if (mBodyRollOffTimer < 0) {
    mBodyRollOffTimer = 0;
    mBodyRollOffRotStart = mCurrentBodyRoll;
    mBodyRollOffHeightStart = mCurrentBodyHeight;
  }
  mBodyRollOffTimer = std::min(mBodyRollOffTimer + Time::Delta() / BodyRollOffTime, 1.0f);
  const float seconds = mBodyRollOffTimer * BodyRollOffTime, left = 1 - mBodyRollOffTimer;
  mCurrentBodyRoll = mBodyRollOffRotStart * std::cos(seconds * BodyRollOffRotSpeed) * left;
  mCurrentBodyHeight = mBodyRollOffHeightStart * std::cos(seconds * BodyRollOffHeightSpeed) * left;
}

void RaceCar::OnDestroy() {
  if (carVisuals) carVisuals->ResetBodyTransform();
  // The sound sits on an object of its own below the car, so that whole object goes and not just
  // the component.
  if (CarAudio) Destroy(CarAudio->Owner());
  Owner()->SetSmooth(false);
}
