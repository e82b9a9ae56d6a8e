/*
 * Checks what surrounds a race: lamps, crowd, the light on a car, road blur, dust, the vignette
 * and the scenery. Some tests give numbers to a function and compare the answer; others build a
 * scene, move a car or camera by hand, step the game and read a light, a particle count, a shader
 * value or the picture. A step is a sixtieth of a second, which the counts of frames and metres
 * rely on.
 */
#include <gtest/gtest.h>

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/particles.h"
#include "engine/object/frame.h"
#include "engine/object/template.h"
#include "engine/object/time.h"
#include "race_scene/effects/camera_relative_particles.h"
#include "race_scene/effects/hud_vignette.h"
#include "race_scene/effects/race_lights_manager.h"
#include "race_scene/effects/road_blur.h"
#include "race_scene/strip/race_car_lighting_cross_fade.h"
#include "race_scene/strip/race_car_lighting_processor.h"
#include "race_scene/strip/race_crowds_manager.h"
#include "race_scene/strip/race_environment_settings.h"
#include "support/test_game.h"
#include "visuals/car/car_visuals.h"

namespace {

Light* LightAt(Vector3 place, Colour tint = Colours::White) {
  auto* light = (new SceneObject("Light"))->Add<Light>();
  light->Owner()->SetPosition(place);
  light->Tint = tint;
  return light;
}

TEST(RaceLights, AreFullAtALampAndDarkHalfwayToTheNext) {
  const std::vector<Vector3> lamps{{0, 8, 0}, {0, 8, 20}, {0, 8, 40}};
  // With h as half the gap between lamps and d as the distance to the lamp, the cases fit the root
  // of 1 - d / h. At 27.5, d = 7.5 and h = 10 give 0.5. Beyond the row the gap counts as 30: at
  // -20 the next lamp is taken to be at -30, so d = 10, h = 15 and the root of 1/3 is 0.577.
  const struct {
    float Car, Lamp, Intensity;
  } kCases[] = {{20, 20, 1},        {27.5f, 20, 0.5f},  {30, 40, 0},       {32.5f, 40, 0.5f},
                {-11.25f, 0, 0.5f}, {-20, -30, 0.577f}, {51.25f, 40, 0.5f}};
  for (const auto& [car, lamp, intensity] : kCases) {
    const Vector3 place{0, 0, car};
    const auto light =
        RaceLightsManager::StreamUpdate(place, lamps, RaceLightsManager::FindBestLight(place, lamps, -1));
    EXPECT_EQ(light.Position.z, lamp) << car;
    EXPECT_NEAR(light.Intensity, intensity, 0.001) << car;
  }
  // Without lamps there's no index to give, so -1 comes back.
  EXPECT_EQ(RaceLightsManager::FindBestLight({}, {}, -1), -1);
}

TEST(RaceLights, PassOverACarAllTheWayDownTheStrip) {
  TestGame game;
  BuildTemplate("Race/Strip");
  game.Step();
  const Ref lights = RaceLightsManager::Instance();
  EXPECT_FALSE(lights->IsActive());
  lights->ResetScene();
  lights->humanCar = new SceneObject("Car");

  const Light& passing = *RaceEnvironmentSettings::Instance()->CarDirectionalLight_Human2;
  // In steps of 12.5 m the car stands in turn under a lamp and halfway to the next, so the lamps
  // are 25 m apart, as far as 862.5 m.
  for (int i = 0; i < 70; ++i) {
    lights->humanCar->SetPosition({2.1f, 0, static_cast<float>(i) * 12.5f});
    game.Step();
    EXPECT_EQ(passing.Intensity, i % 2 ? 0 : lights->diffuseLightIntensity) << i;
    EXPECT_LT(passing.Direction().y, -0.4f);
  }
}

TEST(RaceCrowds, FlashInTheStandsOnlyWhileTheyAreToldTo) {
  TestGame game;
  BuildTemplate("Race/Strip");
  const Ref crowds = RaceCrowdsManager::Instance();
  const auto isFlashing = [](const Ref<SceneObject>& flash) { return flash->IsActive(); };
  game.Step(10);
  EXPECT_TRUE(std::ranges::none_of(crowds->cameraFlashes, isFlashing));

  crowds->StartFlashes();
  // A set, so a flash that stays lit at one place counts once; only flashes that move can bring it
  // above 80.
  std::set<float> places;
  for (int frame = 0; frame < 120; ++frame) {
    game.Step();
    for (const Ref<SceneObject>& flash : crowds->cameraFlashes) {
      if (!isFlashing(flash)) continue;
      EXPECT_LT(flash->Position().x, -8.6f);
      places.insert(flash->Position().z);
    }
  }
  EXPECT_GT(places.size(), 80u) << "each flash ends, and comes again elsewhere";
  crowds->StopFlashes();
  // No step in between: stopping puts them out at once.
  EXPECT_TRUE(std::ranges::none_of(crowds->cameraFlashes, isFlashing));
}

TEST(LightingCrossFade, MixesItsSourcesIntoTheCarsLightByWeightsThatKeepTheirSum) {
  TestGame game;
  const Ref car = BuildTemplate("Cars/MarloweDuskrunner")->Get<CarVisuals>();
  car->DirectionalLight = LightAt({});
  car->AmbientLight = LightAt({});
  auto* rig = new SceneObject("Rig");
  rig->SetActive(false);
  auto* street = rig->Add<RaceCarStreetLightingProcessor>();
  street->StreetLights = {LightAt({0, 8, 0}, Colours::Red), LightAt({0, 8, 20}, Colours::Green)};
  street->LightFadeOutCurve = Curve::Linear(0, 1, 1, 0);
  street->LightFadeInCurve = Curve::Linear(0, 0, 1, 1);
  auto* sun = rig->Add<RaceCarSunLightingProcessor>();
  sun->SunLight = LightAt({0, 100, 0}, Colours::Blue);
  auto* mix = rig->Add<RaceCarLightingCrossFade>();
  rig->SetActive(true);
  mix->SetEnabled(true);
  EXPECT_FALSE(mix->IsEnabled()) << "it has no car";

  mix->SetTargetCar(car);
  sun->Weight = 0;
  // Raising one weight to 0.75 must leave 1 - 0.75 = 0.25 for the sun, which had 0 just before.
  mix->UpdateWeight(*street, 0.75f);
  EXPECT_EQ(sun->Weight, 0.25f);
  // The street has 0.75 and the sun a steady blue 0.25. Between the lamps at 0 and 20 the red
  // fades out up to 10 and the green comes in from there, so at 5 and at 15 half is left, 0.375.
  // Outside the row the nearest lamp stays full.
  const std::pair<float, Vector3> kCases[] = {
      {-5, {0.75f, 0, 0.25f}}, {5, {0.375f, 0, 0.25f}}, {15, {0, 0.375f, 0.25f}}, {90, {0, 0.75f, 0.25f}}};
  for (const auto& [z, tint] : kCases) {
    car->Owner()->SetPosition({0, 0, z});
    game.Step();
    EXPECT_EQ(Vector3(car->DirectionalLight->Tint.ToVector()), tint) << z;
  }
}

TEST(RoadBlur, TakesNoCutFromShotToShotForSpeed) {
  TestGame game(TestGame::Drawing, 64, 64);
  (new SceneObject("Road"))->Add<RoadBlur>();
  auto* camera = (new SceneObject("Camera"))->Add<Camera>();
  camera->Owner()->SetTag("MainCamera");
  // The metres are those of a single frame, so 50 / 60 = 0.83 a call makes 50 m/s.
  const auto streakAfter = [&](float metres) {
    camera->Owner()->SetPosition(camera->Owner()->Position() + Vector3(0, 0, metres));
    game.Step();
    return Draw::GlobalVector("_RoadFlow").z;
  };
  for (const float speed : {0.0f, 50.0f}) {
    for (int i = 0; i < 60; ++i) streakAfter(speed / 60);
    const float streak = streakAfter(speed / 60);
    // Even the 1.5 m would be 90 m/s in one frame, so it has to be taken for a cut that leaves the
    // streak as it was. The five frames after it show that the jump isn't made up for later.
    for (const float cut : {-300.0f, -2.6f, 1.5f, 9.0f}) {
      EXPECT_NEAR(streakAfter(cut), streak, 0.01f) << cut << " at " << speed;
      for (int i = 0; i < 5; ++i)
        EXPECT_NEAR(streakAfter(speed / 60), streak, 0.01f) << cut << " at " << speed;
    }
    streakAfter(-12);
    EXPECT_NEAR(streakAfter(10), streak, 0.01f)
        << "who skips a film at its cut sees two at once, at " << speed;
    EXPECT_NEAR(streakAfter(speed / 60), streak, 0.01f) << "after two cuts, at " << speed;
  }
  const float fast = Draw::GlobalVector("_RoadFlow").z;
  RunInFrame([] { Time::SetScale(0); });
  EXPECT_EQ(streakAfter(0), fast) << "a pause keeps the picture, however long its first frame takes";
  Time::SetScale(1);
  EXPECT_GT(streakAfter(0), fast * 0.8f)
      << "but a sudden stop is seen, and sharpens the road little by little";
  Time::SetScale(0);
  // Here the camera is moved during the pause, which must count as a new beginning: no streak in
  // the first frame, whereas the camera that merely stopped above keeps more than 0.8 of it.
  streakAfter(-50);
  Time::SetScale(1);
  EXPECT_LT(streakAfter(0), 0.01f) << "a race that begins anew out of a pause stands at once";
}

TEST(StreamingDust, GrowsWithSpeedUpToItsMost) {
  TestGame game;
  for (const auto& [mph, particles] : {std::pair(19.0f, 0), {40.0f, 10}, {200.0f, 20}}) {
    auto* dust = new SceneObject("Dust");
    auto* system = dust->Add<ParticleSystem>();
    // Its own rate is off, so the particles counted come from the speed: after about a second 40
    // mph gives 10, and 200 mph gives 20, not five times as many.
    system->Rate = 0;
    dust->Add<CameraRelativeParticles>()->TestCarSpeed = mph;
    game.Step(61);
    EXPECT_EQ(system->Count(), particles) << mph;
  }
}

TEST(HUDVignette, ClosesInDuringTheRaceAndOpensBehindTheLine) {
  TestGame game;
  BuildTemplate("UI");
  const Ref vignette = BuildTemplate("Templates/HUDVignette")->Get<HUDVignette>();
  vignette->MinRacePercent = 0.25f;
  vignette->MaxRacePercent = 0.75f;
  // In a race of 400 m the share grows from 100 m to 300 m: at 200 m it is (200 - 100) / 200 =
  // 0.5. Ten metres behind the line half of it is gone already.
  const std::pair<float, float> kCases[] = {{50, 0}, {200, 0.5f}, {350, 1}, {400, 1}, {410, 0.5f}, {500, 0}};
  for (const auto& [distance, share] : kCases) EXPECT_EQ(vignette->ShareAt(distance, 400), share) << distance;
}

TEST(Strip, IsAPlaceWhicheverWayACameraLooks) {
  TestGame game(TestGame::Drawing, 160, 90);
  BuildTemplate("Race/Strip");
  auto* camera = (new SceneObject("Camera"))->Add<Camera>();
  camera->Owner()->SetTag("MainCamera");
  camera->Far = 2400;
  // Pure green has neither red nor blue, so a hole in the scenery falls under the same limit as
  // black.
  camera->Background = Colours::Green;
  for (const float z : {0.0f, 230.0f, 900.0f})
    for (float yaw = 0; yaw < 360; yaw += 90) {
      camera->Owner()->SetPosition({6, 3, z});
      camera->Owner()->SetLocalEuler({0, yaw, 0});
      game.Step();
      const Image picture = Draw::Capture();
      int empty = 0;
      for (size_t i = 0; i < picture.Pixels.size(); i += 4)
        empty += picture.Pixels[i] + picture.Pixels[i + 2] < 12;
      // Less than 2 percent, 288 of 14400 pixels, in each of the twelve views.
      EXPECT_LT(empty, 160 * 90 / 50) << "black, or nothing at all, at " << z << " m towards " << yaw;
    }
}

}  // namespace
