/*
 * Places smoke emitters beside the driven axle of each car and feeds the smoke manager as the cars
 * drive. SetUp measures the cars, hangs helper objects on them and initialises the manager; Step
 * passes on wheel spin and speed in each fixed step; Dispose takes it all down. The helpers are
 * remembered in gHungOnCars, which Dispose empties. Step does nothing without an initialised
 * manager and a plane.
 */
#include "race_scene/states/race_tyre_smoke.h"

#include <cmath>

#include "cars/car_database.h"
#include "cars/physics/car_physics.h"
#include "cars/slow_start.h"
#include "engine/draw/camera.h"
#include "engine/draw/renderer.h"
#include "engine/draw/shading/shader.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "platform/detail_allowed.h"
#include "race/race_event_info.h"
#include "race_scene/race/competitor_manager.h"
#include "visuals/car/car_visuals.h"
#include "visuals/effects/tyre_smoke_manager.h"

namespace {

// The player's car outlasts the race, so what is hung on it is taken off again.
std::vector<Ref<SceneObject>> gHungOnCars;
Ref<SceneObject> gPlane;

// In the world, on the ground.
struct DrivenAxle {
  Vector3 Middle{0};
  float HalfWidth = 0;  // of the body or over the tyres, whichever is more
  float WheelHeight = 0;
};

Vector3 SizeOf(const SceneObject& part) {
  const Ref renderer = part.GetBelow<Renderer>(true);
  return renderer ? renderer->LocalBounds().Size() : Vector3(0);
}

DrivenAxle AxleOf(const CarVisuals& car, const std::string& carDBKey) {
  // Without wheel models the width and height stay 0, and so do the smoke and plane sizes worked
  // out from them.
  if (car.Wheels3D().empty()) return {.Middle = car.Owner()->Position()};
  // Rear drive looks for the smallest z, any other drive for the largest. With wheels at 1.3 and
  // -1.2, rear drive compares -1.3 and 1.2 and picks the one at -1.2.
  const float towards = CarDatabase::Instance().GetCar(carDBKey)->DriveType == eDriveType::RWD ? -1.0f : 1.0f;
  const Ref wheel = std::ranges::max(
      car.Wheels3D(), {}, [&](const Ref<SceneObject>& one) { return one->Position().z * towards; });
  const float middle = car.BodyMeshNode()->Position().x;
  // A body 1.8 wide gives 0.9; a wheel 0.8 from the middle with a tyre 0.25 wide reaches 0.925,
  // and that is taken.
  return {.Middle = {middle, 0, wheel->Position().z},
          .HalfWidth = std::max(SizeOf(*car.BodyMeshNode()).x * 0.5f,
                                std::abs(wheel->Position().x - middle) + SizeOf(*wheel).x * 0.5f),
          .WheelHeight = SizeOf(*car.Wheels3D().front()).y};
}

SceneObject* Hang(const std::string& name, SceneObject* on, Vector3 position) {
  auto* object = new SceneObject(name, on);
  object->SetPosition(position);
  gHungOnCars.emplace_back(object);
  return object;
}

// Answers the size of its smoke.
float AddEmitters(std::vector<Ref<SceneObject>>& emitters, const std::string& whose, const CarVisuals& car,
                  const DrivenAxle& axle) {
  const Vector3 outwards(axle.HalfWidth + 0.125f, 0, 0);
  emitters.emplace_back(Hang(whose + "RightWheelEmitter", car.BodyNode(), axle.Middle + outwards));
  emitters.emplace_back(Hang(whose + "LeftWheelEmitter", car.BodyNode(), axle.Middle - outwards));
  // A wheel 0.6 high gives smoke of size 1.05.
  return 1.75f * axle.WheelHeight;
}

}  // namespace

void RaceTyreSmoke::SetUp() {
  // Clears the last setup first, even if this device then goes without smoke; otherwise a second
  // call would hang a second set on the cars.
  Dispose();
  if (!IsDetailAllowed(EnvShaderLOD::Med)) return;
  const RaceEventInfo& race = RaceEventInfo::Instance();
  const CarVisuals& car = *CompetitorManager::Instance()->LocalCompetitor()->CarVisuals;
  const DrivenAxle axle = AxleOf(car, race.LocalPlayerCarDBKey);
  gPlane = BuildTemplate("TyreSmokePlane",
                         Hang("SmokePlaneParent", car.Owner(), axle.Middle + Vector3(axle.HalfWidth, 0, 0)));
  gPlane->SetLocalPosition(Vector3(0));
  gPlane->SetLocalScale(7.5f * axle.WheelHeight);

  std::vector<Ref<SceneObject>> emitters;
  const float playerScale = AddEmitters(emitters, "local", car, axle);
  float opponentScale = 1;
  if (const Ref other = CompetitorManager::Instance()->OtherCompetitor())
    opponentScale =
        AddEmitters(emitters, "other", *other->CarVisuals, AxleOf(*other->CarVisuals, race.OpponentCarDBKey));
  TyreSmokeManager::Instance()->Initialise(emitters, Camera::Main(), gPlane, playerScale, opponentScale);
}

void RaceTyreSmoke::Step() {
  const Ref smoke = TyreSmokeManager::Instance();
  if (!smoke->Initialised || !gPlane) return;
  for (const auto& competitor : CompetitorManager::Instance()->CompetitorList()) {
    const CarPhysics& car = *competitor->CarPhysics;
    smoke->UpdateTyreSmoke(competitor->CompetitorType == eRaceCompetitorType::LOCAL_COMPETITOR,
                           SlowStart::WheelSpin(car), car.SpeedMS, Time::FixedDelta());
  }
  // The plane stands beside the wheel: seen at a slant, it is moved to stay over it.
  const float toCamera = Camera::Main()->Owner()->Position().z - gPlane->Parent()->Position().z;
  // Measured from the parent, which the shift doesn't move, so it can't build up. With the camera
  // 10 behind and a scale of 4.5, the plane goes 10 * 0.003 * 4.5 = 0.135 towards it.
  gPlane->SetLocalPosition(0, 0, toCamera * 0.003f * gPlane->LocalScale().x);
}

void RaceTyreSmoke::Dispose() {
  const Ref smoke = TyreSmokeManager::Instance();
  if (smoke->Initialised) {
    smoke->FlushParticles();
    smoke->DisposeRenderComponents();
  }
  // The exchange leaves the list empty, so a second call destroys nothing twice.
  for (const Ref<SceneObject>& object : std::exchange(gHungOnCars, {})) Destroy(object);
}
