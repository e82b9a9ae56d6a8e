/*
 * Renders a car twice, first without and then with CarEdges, and counts the pixels that changed on
 * the car and elsewhere.
 */
#include "visuals/car/car_edges.h"

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/object/template.h"
#include "support/test_game.h"

namespace {

TEST(CarEdges, AreSmoothedWhereACameraWithAPartOfTheScreenShowsThem) {
  TestGame game(TestGame::Drawing, 320, 200);
  Draw::SetSamples(0);
  BuildTemplate("Cars/MiniCooperS");
  auto* camera = (new SceneObject("Camera"))->Add<Camera>();
  camera->Background = Colours::White;
  camera->View = {0, 0.5f, 1, 0.5f};
  camera->FieldOfView = 40;
  camera->Owner()->SetPosition({5, 1, 0});
  camera->Owner()->LookAt({0, 0.6f, 0});
  game.Step(30);
  const Image rough = Draw::Capture();
  camera->Add<CarEdges>();
  game.Step();
  const Image smooth = Draw::Capture();

  // The view starts at half of the 200 rows, so y > 110 lies inside it, and x from 81 to 239 is
  // its middle. A single changed pixel elsewhere, even in the half without a camera, fails the
  // test.
  int onCar = 0, elsewhere = 0;
  for (int y = 0; y < rough.Height; ++y)
    for (int x = 0; x < rough.Width; ++x)
      (y > 110 && std::abs(x - 160) < 80 ? onCar : elsewhere) += rough.At(x, y) != smooth.At(x, y);
  EXPECT_GT(onCar, 200);
  EXPECT_EQ(elsewhere, 0);
}

}  // namespace
