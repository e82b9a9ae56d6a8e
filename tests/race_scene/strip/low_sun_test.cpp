// The second strip's sun: on the cars, behind the control towers, on the ground with its shadows, and in the lens.
#include <gtest/gtest.h>

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/lens_flare.h"
#include "engine/draw/shading/light.h"
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "race_scene/effects/road_blur.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/strip/race_car_lighting_cross_fade.h"
#include "race_scene/strip/race_environment_settings.h"
#include "race_scene/strip/santa_monica_lens_flare_manager.h"
#include "support/test_game.h"
#include "visuals/car/car_visuals.h"

namespace {

// Of unit length, as the dot product below needs. Its height of 0.2 against 0.98 along the ground
// makes shadows about 4.9 times as long as the thing is high; they fall towards +x and -z.
const Vector3 kToSun(-0.889f, 0.2f, 0.412f);

CarVisuals* MakeCar(eRaceCompetitorType type) {
  const Ref car = BuildTemplate("Cars/MarloweDuskrunner")->Get<CarVisuals>();
  const Ref competitors = CompetitorManager::Instance();
  competitors->AddCompetitor(type);
  // The competitor just added is the last of the list, so nothing may be added in between.
  competitors->CompetitorList().back()->CarVisuals = car;
  return car;
}

TEST(LowSun, GoesOutOnACarWhereATowerStandsBeforeIt) {
  TestGame game;
  BuildTemplate("Race/Airfield");
  const RaceEnvironmentSettings& strip = *RaceEnvironmentSettings::Instance();
  CarVisuals* car = MakeCar(eRaceCompetitorType::LOCAL_COMPETITOR);
  car->DirectionalLight = strip.CarDirectionalLight;
  car->AmbientLight = strip.CarAmbientLight;
  strip.HumanLightingManager->SetTargetCar(car);
  // Puts the car at x = 0 and gives the strength of the red in its sun. Tint and intensity are
  // multiplied, so it doesn't matter which of the two the lighting turns down.
  const auto sunAt = [&](float z) {
    car->Owner()->SetPosition({0, 0, z});
    game.Step(2);
    return car->DirectionalLight->Tint.R * car->DirectionalLight->Intensity;
  };
  const float full = sunAt(0);
  EXPECT_GT(full, 2);
  EXPECT_GT(glm::dot(-car->DirectionalLight->Direction(), kToSun), 0.99f);

  // Over 29 m in x the shadow moves 29 * 0.412 / 0.889 = 13.4 m towards -z, so z is 12 - 13.4 =
  // -1.4 m from the section's own place. Twelve metres on, the sun must be full again.
  for (const char* section : {"At50", "At450"}) {
    // Where the tower's shadow lies between the lanes.
    const float z = World::Find(section)->Position().z + 12 + 29 * kToSun.z / kToSun.x;
    EXPECT_LT(sunAt(z), full * 0.2f) << "behind the control tower, at " << z;
    EXPECT_NEAR(sunAt(z + 12), full, 0.01f) << "past it, at " << z + 12;
  }
  // Nineteen places to a row, 3 m apart, from 15 m before it.
  for (const SceneObject* row : World::Find("Poplars")->Children())
    for (float z = row->Position().z - 15; z < row->Position().z + 40; z += 3)
      EXPECT_NEAR(sunAt(z), full, 0.01f) << "it would flicker behind trees, at " << z;
}

// The airfield from above, and the cars of a race.
class LowSunOnGround : public testing::Test {
 protected:
  LowSunOnGround() {
    mCamera->Owner()->SetTag("MainCamera");
    mCamera->Owner()->SetLocalEuler({90, 0, 0});
    mCamera->Orthographic = true;
    mCamera->Size = 8;  // fifteen pixels to a metre
  }
  // How bright the ground is there, compared with the same ground when the cars are elsewhere.
  float LightAt(Vector3 place, Vector3 playersPlace, Vector3 opponentsPlace) {
    // Dividing by the same place without cars takes the colour of the ground out: 1 is untouched,
    // less is shade. Each call sets the camera and both cars itself, so it doesn't matter which of
    // the two runs first.
    return BrightnessAt(place, playersPlace, opponentsPlace) / BrightnessAt(place, kElsewhere, kElsewhere);
  }
  float BrightnessAt(Vector3 place, Vector3 playersPlace, Vector3 opponentsPlace) {
    mCamera->Owner()->SetPosition(place + Vector3(0, 30, 0));
    mPlayer->Owner()->SetPosition(playersPlace);
    mOpponent->Owner()->SetPosition(opponentsPlace);
    game.Step();
    const Image picture = Draw::Capture();
    // The first channel of 8 by 8 pixels around the middle, a patch of about half a metre.
    int sum = 0;
    for (int y = -4; y < 4; ++y)
      for (int x = -4; x < 4; ++x) sum += picture.Pixel(picture.Width / 2 + x, picture.Height / 2 + y)[0];
    return static_cast<float>(sum);
  }

  // kAway lies along the ground, as the height is taken out before normalising: about (0.91, 0,
  // -0.42).
  const Vector3 kAway = -glm::normalize(kToSun * Vector3(1, 0, 1)), kElsewhere{2, 0, 700};
  // Members are made in the order they are declared, so the game has to stand before the strip,
  // the camera and the cars that are built in it.
  TestGame game{TestGame::Drawing, 320, 240};
  const Ref<SceneObject> strip = BuildTemplate("Race/Airfield");

 private:
  Camera* mCamera = (new SceneObject("Camera"))->Add<Camera>();
  CarVisuals* mPlayer = MakeCar(eRaceCompetitorType::LOCAL_COMPETITOR);
  CarVisuals* mOpponent = MakeCar(eRaceCompetitorType::AI_COMPETITOR);
};

TEST_F(LowSunOnGround, DrawsAShadowThatKeepsToItsCarAndIsNeverTwiceAsDark) {
  const Vector3 far(-2, 0, 650);
  for (const float z : {60.0f, 240.0f}) {
    const Vector3 car(2.1f, 0, z);
    const float shaded = LightAt(car + kAway * 3.5f, car, far);
    EXPECT_LT(shaded, 0.75f) << z;
    EXPECT_NEAR(LightAt(car - kAway * 3.5f, car, far), 1, 0.02f) << "towards the sun, at " << z;
    EXPECT_NEAR(LightAt(car + kAway * 9.0f, car, far), 1, 0.02f) << "beyond its end, at " << z;
    // 1.5 m nearer to the sun, so the place lies 5 m behind this car and 3.5 m behind the other.
    // Shading it twice would multiply: 0.7 would become 0.49.
    const Vector3 beside = car - kAway * 1.5f;
    EXPECT_NEAR(LightAt(car + kAway * 3.5f, car, beside), shaded, 0.03f) << "in both shadows, at " << z;
  }
}

TEST_F(LowSunOnGround, FadesNarrowShadowsWithSpeedButNoCarsShadowOverThem) {
  // It writes _RoadFlow from the camera's movement and would overwrite what the test sets.
  strip->Get<RoadBlur>()->SetEnabled(false);
  const Vector3 back(-3.5f, 0, 8.9f), poplar = Vector3(-26, 0, 166) + kAway * 28.0f;
  for (const Vector3& place : {back, poplar}) {
    const Vector3 car = place - kAway * 2.5f;
    Draw::SetGlobalVector("_RoadFlow", {1, 0, 0, 0});
    const float shaded = BrightnessAt(place, car, kElsewhere);
    float before = 0;
    for (const float streak : {0.0f, 0.15f, 0.17f, 0.3f}) {
      Draw::SetGlobalVector("_RoadFlow", {1, 0, streak, 0});
      const float open = BrightnessAt(place, kElsewhere, kElsewhere);
      // In the open the place must brighten by more than a tenth from streak to streak, and even
      // at 0 be no darker than in the car's shadow, which itself stays as it is.
      EXPECT_GT(open, std::max(before * 1.1f, shaded * 0.99f)) << place.z << ", at " << streak;
      EXPECT_NEAR(BrightnessAt(place, car, kElsewhere) / shaded, 1, 0.03f)
          << "in the car's shadow, too, at " << place.z << " and " << streak;
      before = open;
    }
  }
}

TEST(LowSun, BlindsTheLensAsItsCurveSaysForTheCamerasPlace) {
  TestGame game;
  auto* camera = (new SceneObject("Camera"))->Add<Camera>();
  camera->Owner()->SetTag("MainCamera");
  auto* sun = new SceneObject("Sun");
  // Asleep until the manager has its path and curve; once awake, the flare has its Look.
  sun->SetActive(false);
  auto* flare = sun->Add<LensFlare>();
  auto* manager = sun->Add<SantaMonicaLensFlareManager>();
  manager->FlareResourcePath = "Sun";
  manager->BrightnessMultiplier = 0.5f;
  manager->FlareBrightnessCurve = Curve::Linear(0, 0, 8, 1);
  sun->SetActive(true);
  EXPECT_TRUE(flare->Look);
  // The curve rises by 1/8 for each unit, and the expected values are those for z / 100: at 200 m
  // 2/8 * 0.5 = 0.125, at 800 m 8/8 * 0.5 = 0.5.
  for (const auto& [z, brightness] : {std::pair(0.0f, 0.0f), {200.0f, 0.125f}, {800.0f, 0.5f}}) {
    camera->Owner()->SetPosition({8, 2, z});
    game.Step();
    EXPECT_NEAR(flare->Brightness, brightness, 0.001f) << z;
  }
}

}  // namespace
