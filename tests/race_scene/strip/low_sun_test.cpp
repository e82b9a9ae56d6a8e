// The second strip's sun: on the cars, behind the poplars, beside the cars as their shadows, and in the lens.
#include <gtest/gtest.h>

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/lens_flare.h"
#include "engine/draw/shading/light.h"
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/strip/race_car_lighting_cross_fade.h"
#include "race_scene/strip/race_environment_settings.h"
#include "race_scene/strip/santa_monica_lens_flare_manager.h"
#include "support/test_game.h"
#include "visuals/car/car_visuals.h"

namespace {

const Vector3 kToSun(-0.889f, 0.2f, 0.412f);

CarVisuals* MakeCar(eRaceCompetitorType type) {
  const Ref car = BuildTemplate("Cars/MarloweDuskrunner")->Get<CarVisuals>();
  const Ref competitors = CompetitorManager::Instance();
  competitors->AddCompetitor(type);
  competitors->CompetitorList().back()->CarVisuals = car;
  return car;
}

TEST(LowSun, GoesOutOnACarWhereTreesAndTowersStandBeforeIt) {
  TestGame game;
  BuildTemplate("Race/Airfield");
  const RaceEnvironmentSettings& strip = *RaceEnvironmentSettings::Instance();
  CarVisuals* car = MakeCar(eRaceCompetitorType::LOCAL_COMPETITOR);
  car->DirectionalLight = strip.CarDirectionalLight;
  car->AmbientLight = strip.CarAmbientLight;
  strip.HumanLightingManager->SetTargetCar(car);
  const auto sunAt = [&](float z) {
    car->Owner()->SetPosition({0, 0, z});
    game.Step(2);
    return car->DirectionalLight->Tint.R * car->DirectionalLight->Intensity;
  };
  const float full = sunAt(0);
  EXPECT_GT(full, 2);
  EXPECT_GT(glm::dot(-car->DirectionalLight->Direction(), kToSun), 0.99f);

  // Where the shadow of something beside the runway lies between the lanes.
  const auto shadowOf = [](const SceneObject& object, float besideIt, float furtherOn) {
    return object.Position().z + furtherOn + besideIt * kToSun.z / kToSun.x;
  };
  int things = 0;
  for (const SceneObject* row : World::Find("Poplars")->Children())
    for (const float tree : {0.0f, 12.0f, 24.0f, 36.0f}) {
      const float z = shadowOf(*row, 26, tree);
      EXPECT_LT(sunAt(z), full * 0.5f) << z;
      EXPECT_NEAR(sunAt(z + 6), full, 0.01f) << z;
      ++things;
    }
  for (const char* section : {"At50", "At450"}) {
    const float z = shadowOf(*World::Find(section), 29, 12);
    EXPECT_LT(sunAt(z), full * 0.2f) << "behind the control tower, at " << z;
  }
  EXPECT_EQ(things, 12);
}

TEST(LowSun, DrawsAShadowThatKeepsToItsCarAndIsNeverTwiceAsDark) {
  TestGame game(TestGame::Drawing, 320, 320);
  BuildTemplate("Race/Airfield");
  auto* camera = (new SceneObject("Camera"))->Add<Camera>();
  camera->Owner()->SetTag("MainCamera");
  camera->Owner()->SetLocalEuler({90, 0, 0});
  camera->Orthographic = true;
  camera->Size = 8;  // twenty pixels to a metre
  CarVisuals* player = MakeCar(eRaceCompetitorType::LOCAL_COMPETITOR);
  CarVisuals* opponent = MakeCar(eRaceCompetitorType::AI_COMPETITOR);

  // How bright the ground is there, compared with the same ground when the cars are elsewhere.
  const auto lightAt = [&](Vector3 place, Vector3 playersPlace, Vector3 opponentsPlace) {
    camera->Owner()->SetPosition(place + Vector3(0, 30, 0));
    const auto brightness = [&](Vector3 playerAt, Vector3 opponentAt) {
      player->Owner()->SetPosition(playerAt);
      opponent->Owner()->SetPosition(opponentAt);
      game.Step();
      const Image picture = Draw::Capture();
      int sum = 0;
      for (int y = 156; y < 164; ++y)
        for (int x = 156; x < 164; ++x) sum += picture.Pixel(x, y)[0];
      return static_cast<float>(sum);
    };
    const Vector3 elsewhere(2, 0, 700);
    return brightness(playersPlace, opponentsPlace) / brightness(elsewhere, elsewhere);
  };
  const Vector3 away = -glm::normalize(kToSun * Vector3(1, 0, 1)), far(-2, 0, 650);
  for (const float z : {60.0f, 240.0f}) {
    const Vector3 car(2.1f, 0, z);
    const float shaded = lightAt(car + away * 3.5f, car, far);
    EXPECT_LT(shaded, 0.75f) << z;
    EXPECT_NEAR(lightAt(car - away * 3.5f, car, far), 1, 0.02f) << "towards the sun, at " << z;
    EXPECT_NEAR(lightAt(car + away * 9.0f, car, far), 1, 0.02f) << "beyond its end, at " << z;
    const Vector3 beside = car - away * 1.5f;
    EXPECT_NEAR(lightAt(car + away * 3.5f, car, beside), shaded, 0.03f) << "in both shadows, at " << z;
  }
}

TEST(LowSun, BlindsTheLensAsItsCurveSaysForTheCamerasPlace) {
  TestGame game;
  auto* camera = (new SceneObject("Camera"))->Add<Camera>();
  camera->Owner()->SetTag("MainCamera");
  auto* sun = new SceneObject("Sun");
  sun->SetActive(false);
  auto* flare = sun->Add<LensFlare>();
  auto* manager = sun->Add<SantaMonicaLensFlareManager>();
  manager->FlareResourcePath = "Sun";
  manager->BrightnessMultiplier = 0.5f;
  manager->FlareBrightnessCurve = Curve::Linear(0, 0, 8, 1);
  sun->SetActive(true);
  EXPECT_TRUE(flare->Look);
  for (const auto& [z, brightness] : {std::pair(0.0f, 0.0f), {200.0f, 0.125f}, {800.0f, 0.5f}}) {
    camera->Owner()->SetPosition({8, 2, z});
    game.Step();
    EXPECT_NEAR(flare->Brightness, brightness, 0.001f) << z;
  }
}

}  // namespace
