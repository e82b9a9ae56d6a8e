/*
 * Tests the debug tools first alone and then by their keys in the workshop. The overlay is fed
 * made-up frame times and read through its text lines. The free camera gets raw mouse and key
 * events, one game step for each batch, and is compared with places worked out beforehand. The
 * last test presses F9, F8 and F7 in a played game for the free camera, the stock of textures and
 * the pictures of the cars.
 */
#include "cars/car_database.h"
#include "debug/tools/performance_stats.h"
#include "debug/tools/skarn_free_cam.h"
#include "engine/draw/camera.h"
#include "engine/input/input.h"
#include "engine/kit/text_sprite.h"
#include "engine/object/template.h"
#include "engine/object/world.h"
#include "support/played_garage.h"

namespace {

// Finds a line even while it or the overlay above it is switched off, which the tests need for a
// hidden line.
TextSprite& Line(const char* name) {
  return *World::Find(name, true)->Get<TextSprite>();
}

void ExpectAt(const SceneObject& object, Vector3 place) {
  EXPECT_LT(glm::distance(object.Position(), place), 0.001f);
}

}  // namespace

TEST(DebugOverlay, ShowsTheRateOfEachHalfSecondAndLetsTheLastSoundFade) {
  TestGame game;
  BuildTemplate("Debug/Tools");
  EXPECT_FALSE(PerformanceStats::Instance->IsActive());
  // Thirteen frames of no length and one of 0.5 s make 14 frames in half a second. That is 28.0 a
  // second, or 1000 / 28 = 35.7 ms each.
  for (int frame = 0; frame < 13; ++frame) PerformanceStats::Instance->CountFrame(0);
  PerformanceStats::Instance->CountFrame(0.5f);
  EXPECT_EQ(Line("FPS").Text, "FPS: 28.0");
  EXPECT_EQ(Line("FPS").Tint, Colours::White);
  EXPECT_EQ(Line("FrameTime").Text, "Frame: 35.7ms");
  EXPECT_EQ(Line("FrameTime").Tint, Colours::Red);

  PerformanceStats::SetMode(PerfStatsMode::Normal);
  PerformanceStats::StartTesselEvent("Frontend/Back");
  // 31 steps at 60 a second are just over half a second, enough for a new rate to be shown and for
  // the sound's name to have faded by half.
  game.Step(31);
  EXPECT_NEAR(Line("TesselEvent").Tint.A, 0.5f, 0.02f);
  EXPECT_EQ(Line("FPS").Text, "FPS: 60.0");
  EXPECT_FALSE(Line("DetailedMemoryUsage").IsActive());
}

TEST(DebugFreeCamera, FliesTurnsAndCircles) {
  using enum InputEvent::Kind;
  TestGame game;
  auto* camera = new SceneObject("Camera");
  camera->Add<SkarnFreeCam>();
  camera->SetPosition({0, 0, -5.75f});
  const auto report = [&](std::initializer_list<InputEvent> events) {
    for (const InputEvent& event : events) Input::Report(event);
    game.Step();
  };
  const Vector2 start{100, 100}, quarterTurn{300, 100};

  // The pointer is left of the window here, so the wheel must not move the camera.
  report({{MouseMove, Vector2(-5, 100)}, {Wheel, Vector2(0, 1)}});
  report({{MouseMove, start}});
  ExpectAt(*camera, {0, 0, -5.75f});
  // With the right button held, W and shift carry it 0.75 forward in a single step, from -5.75 to
  // -5.
  report({{MouseDown, 1, start}, {KeyDown, Key::W}, {KeyDown, Key::LeftShift}});
  ExpectAt(*camera, {0, 0, -5});

  // Alt and the left button circle around a pivot 5 ahead, which is now the origin. A drag of 200
  // pixels is a quarter turn, from (0, 0, -5) to (-5, 0, 0).
  report({{MouseUp, 1, start}, {KeyDown, Key::LeftAlt}, {MouseDown, 0, start}});
  report({{MouseMove, quarterTurn}});
  ExpectAt(*camera, {-5, 0, 0});
  report({{MouseMove, start}});  // it looks along the plane that holds its pivot
  ExpectAt(*camera, {-5, 0, 0});
}

TEST(DebugTools, TheirKeysFreeTheCameraTakeStockAndShowTheCars) {
  Computer computer;
  PlayedGarage::StorePlayer(computer);
  AppOptions options = computer.Options();
  options.Debug = true;
  PlayedGame game(options);
  ASSERT_TRUE(PlayedGarage(game).Enter());

  game.Press("F9");
  game.Play("press 640,500\nrelease\nwheel -2");
  EXPECT_GT(glm::distance(World::Find("FreeCamera")->Position(), Camera::Main()->Owner()->Position()), 0.5f);
  game.Picture("Workshop-free-camera");
  game.Press("F9");
  EXPECT_FALSE(World::Find("FreeCamera"));

  {
    // The log must be captured before the key is pressed, or the first lines would be missed.
    const LogCapture log;
    game.Press("F8");
    game.Wait(3.1f);
    EXPECT_TRUE(log.Contains("Log() Found Textures: "));
    EXPECT_TRUE(log.Contains("UI > GUICamera"));
  }

  game.Press("F7");
  const Ref name = World::Find("CarPictures(Clone)")->Child("NameText")->Get<TextSprite>();
  // Waiting for the second car of the catalogue shows that the pictures move on by themselves.
  EXPECT_TRUE(game.StepUntil([&] { return name->Text == CarDatabase::Instance().GetAllCars()[1]->Key; }));
  game.Wait(1);
  game.Picture("Workshop-car-pictures");
}
