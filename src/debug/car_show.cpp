/*
 * Builds the listed cars once at the start, lights and restores them, and then plays the camera
 * glides in an endless loop. One clock, the time within the current glide, drives the camera, the
 * engine sounds and the lamps of the start tree in every frame. Without glides the cars just stand
 * there, and nothing is updated per frame.
 */
#include "debug/car_show.h"

#include <cmath>

#include "debug/car_parade.h"
#include "engine/app/showcase.h"
#include "engine/draw/camera.h"
#include "engine/draw/shading/light.h"
#include "engine/object/content.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "engine/sound/sound.h"
#include "race_scene/strip/start_tree.h"
#include "visuals/car/car_visuals.h"

COMPONENT(CarShow)
COMPONENT(Turntable)

namespace {

// Paths that are no car, or have no template, are refused. "Cars/Blue" gives the parade the key
// "Blue".
SHOWN_IN_SHOWCASE(Car, [](const std::string& path) {
  if (!path.starts_with("Cars/") || path.starts_with("Cars/Common/") ||
      !Content::Exists("templates/" + path + ".json"))
    return false;
  const Ref<SceneObject> stage = BuildTemplate("Debug/CarStage");
  const Ref<SceneObject> table = stage->FindBelow("Table");
  table->Get<CarShow>()->Cars.emplace_back().Car = path;
  table->Add<CarParade>()->Key = path.substr(path.find('/') + 1);
  return true;
})

}  // namespace

void CarShow::OnStart() {
  for (const ShownCar& shown : Cars) {
    const Ref<SceneObject> car = BuildTemplate(shown.Car, Owner());
    // Pushed even when null, so that mCars keeps the same indices as Cars; RunEngines reads both
    // with one index.
    mCars.push_back(car);
    if (!car) continue;
    car->SetLocalPosition(shown.Place);
    car->SetLocalEuler({0, shown.Turn, 0});
    Dress(*car->Get<CarVisuals>(), shown.Paint);
    if (!shown.Engine.empty()) Sound::Play(shown.Engine, car);
  }
}

void CarShow::Dress(CarVisuals& car, int paint) const {
  car.DirectionalLight = KeyLight;
  car.DirectionalLight2 = BackLight;
  car.AmbientLight = LightFromBelow;
  car.MidLight = LightFromAbove;
  car.SetReflectionCubemap(Surroundings);
  car.SetCurrentColorIndex(paint);
  car.SetBodyRestorationStage(CarVisualsData::NumRestorationStages - 1);
  car.SetTyreRestorationStage(CarVisualsData::NumRestorationStages - 1);
  car.ShowDriver(!Glides.empty());
  car.ShowForSaleSign(false);
  car.ApplyLivery(nullptr, true);
}

void CarShow::OnFrame() {
  if (Glides.empty()) return;
  mTime += Time::Delta();
  // The remainder carries over, and a long frame may pass several glides: 8.1 seconds in a glide
  // of 8 become 0.1 in the next.
  while (mTime >= Glides[mGlide].Seconds && Glides[mGlide].Seconds > 0) {
    mTime -= Glides[mGlide].Seconds;
    mGlide = (mGlide + 1) % Glides.size();
  }
  const CameraGlide& glide = Glides[mGlide];
  MoveCamera(glide, mTime / glide.Seconds);
  RunEngines(glide, mTime);
  RunTree(mTime);
}

void CarShow::MoveCamera(const CameraGlide& glide, float share) const {
  Camera* camera = Camera::Main();
  if (!camera) return;
  const Vector3 place = Lerp(glide.From, glide.To, share);
  camera->FieldOfView = glide.FieldOfView;
  camera->Owner()->SetPosition(place);
  camera->Owner()->SetRotation(LookRotation(Lerp(glide.LookFrom, glide.LookTo, share) - place));
}

// All idle; the driver of the car that is looked at lets his engine be heard now and then.
void CarShow::RunEngines(const CameraGlide& glide, float time) {
  for (size_t i = 0; i < Cars.size(); ++i) {
    if (Cars[i].Engine.empty() || !mCars[i]) continue;
    const bool isSeen = static_cast<int>(i) == glide.Car;
    // The cycle lasts 4 seconds and this runs from -1.6 to 2.4, so the pedal goes down 0.6 and 4.6
    // seconds into a glide. The push reaches 1 after 0.25 seconds, holds until 0.35 and then
    // fades: at 0.85 it is about 0.27, some 1830 rpm after a peak of 4450.
    const float since = std::fmod(time + 1.0f, 4.0f) - 1.6f;  // seconds after the pedal went down
    const float push =
        since < 0 ? 0.0f : std::min(since * 4, 1.0f) * std::exp(-std::max(since - 0.35f, 0.0f) * 2.6f);
    Sound::SetParameter(Cars[i].Engine, "rpm", 850 + (isSeen ? 3600 * push : 0.0f), mCars[i]);
    Sound::SetParameter(Cars[i].Engine, "load", isSeen && since > 0 && since < 0.4f ? 1.0f : 0.1f, mCars[i]);
    Sound::SetVolume(Cars[i].Engine, isSeen ? 0.8f : 0.25f, mCars[i]);
  }
}

// The lamps count down once in each glide.
void CarShow::RunTree(float time) {
  const Ref<StartTree> tree = StartTree::IfThere();
  if (!tree) return;
  // At 4.2 seconds the step is 2, the lamp two after Amber1, so the ambers must be consecutive in
  // the enum. Green burns from 4.5 to 7 seconds.
  const auto step = static_cast<int>((time - 3) * 2);  // one lamp each half second
  tree->Clear();
  tree->Light(TreeLamp::PreStage);
  tree->Light(TreeLamp::Stage);
  if (step >= 0 && step < 3) tree->Light(static_cast<TreeLamp>(static_cast<int>(TreeLamp::Amber1) + step));
  if (step >= 3 && step < 8) tree->Light(TreeLamp::Green);
}

void Turntable::OnFrame() {
  // Scaled by the frame time: 14 degrees a second make a full turn in about 26 seconds at any
  // frame rate.
  Owner()->SetLocalEuler(Owner()->LocalEuler() + Vector3(0, Speed * Time::Delta(), 0));
}
