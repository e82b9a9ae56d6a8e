/*
 * Checks what reflections are made from: cubemaps chosen by place, a front and a rear paraboloid
 * map around a car, and a mirrored view for a floor. Coloured boxes are put at known places, a
 * frame is drawn, and single pixels of the render targets tell what was seen where, which needs a
 * game in drawing mode. The eye of the paraboloids is tested by its position alone.
 */
#include "engine/draw/camera.h"
#include "engine/draw/mesh_renderer.h"
#include "support/test_game.h"
#include "visuals/reflections/car_paraboloid_eye_positioner.h"
#include "visuals/reflections/car_reflection_map_manager.h"
#include "visuals/reflections/paraboloid_reflection_renderer.h"
#include "visuals/spare/reflection_fx.h"

namespace {

SceneObject* MakeCamera(Vector3 place) {
  auto* camera = new SceneObject("Camera");
  camera->SetTag("MainCamera");
  camera->SetPosition(place);
  camera->Add<Camera>();
  return camera;
}

MeshRenderer* MakeBox(Vector3 place, Colour colour) {
  auto* box = (new SceneObject("Box"))->Add<MeshRenderer>();
  box->Owner()->SetPosition(place);
  box->Shape = Mesh::UnitCube();
  box->Materials = {Material::Make("Flat")};
  box->Materials[0]->SetMainTexture(std::make_shared<Texture>(Image(1, 1, colour)));
  return box;
}

// Takes a place as fractions of the picture: (0.5, 0.7) in 128 by 128 is pixel (64, 90). A
// fraction of 1 would round to one pixel past the end.
Colour SeenAt(const RenderTarget& target, Vector2 place) {
  const Image image = target.Read();
  return image.At(RoundToInt(place.x * static_cast<float>(image.Width)),
                  RoundToInt(place.y * static_cast<float>(image.Height)));
}

TEST(Reflections, EveryPlaceHasItsCubemapAndRacesTheirLamps) {
  const TestGame game;
  for (const EnumInfo::Value& value : EnumValues<ReflectionTexType>()) {
    const auto place = static_cast<ReflectionTexType>(value.Number);
    EXPECT_TRUE(CarReflectionMapManager::LoadCubemap(place)) << value.Name;
    EXPECT_EQ(CarReflectionMapManager::LoadScrollTex(place), std::string(value.Name).starts_with("Race"));
  }
}

TEST(Reflections, EachParaboloidShowsItsHalfOfTheWorld) {
  TestGame game(TestGame::Drawing, 64, 36);
  auto* maps = MakeCamera({0, 0, -9})->Add<ParaboloidReflectionRenderer>();
  EXPECT_FALSE(maps->IsEnabled());
  maps->SetFrontVector(ParaboloidFrontVector::X);
  // The null entry is passed over. The green box is about 51 degrees above the rear axis, which a
  // paraboloid map draws at tan(51 / 2) = 0.48 of its radius, near 0.74 of the height; its extent
  // also covers 0.7.
  maps->Setup(128, {MakeBox({3, 0, 0}, Colours::Red), nullptr, MakeBox({-2.4f, 3, 0}, Colours::Green)},
              new SceneObject("Body"));
  game.Step();
  const Vector2 ahead(0.5f), halfWayUp(0.5f, 0.7f);
  EXPECT_GT(SeenAt(*maps->FrontParaboloid(), ahead).R, 0.2f);
  EXPECT_GT(SeenAt(*maps->RearParaboloid(), halfWayUp).G, 0.2f);
  EXPECT_EQ(SeenAt(*maps->FrontParaboloid(), halfWayUp), Colours::Clear);
  EXPECT_EQ(SeenAt(*maps->RearParaboloid(), ahead), Colours::Clear);

  maps->SetRenderTextureSize(32);
  EXPECT_EQ(maps->RearParaboloid()->Width(), 32);
  maps->SetEnabled(false);
  EXPECT_FALSE(maps->RenderOrigin() || maps->FrontParaboloid());
}

TEST(Reflections, TheEyeSlidesAlongTheCarTowardsTheCamera) {
  TestGame game;
  SceneObject* camera = MakeCamera({0, 5, -9});
  auto* eye = new SceneObject("Eye", new SceneObject("Body", new SceneObject("Car")));
  eye->SetLocalPosition(0, 1, 0);
  eye->Add<CarParaboloidEyePositioner>();
  game.Step(2);
  // A camera at z -9 takes the eye to -4 and no farther, and the camera's height of 5 leaves the
  // eye's at 1.
  EXPECT_EQ(eye->Position(), Vector3(0, 1, -4));
  camera->SetPosition({9, 5, 0});
  game.Step();
  EXPECT_EQ(eye->Position(), Vector3(0, 1, 0));
}

TEST(Reflections, AFloorMirrorsWhatStandsOnItAndNothingBelow) {
  TestGame game(TestGame::Drawing, 256, 192);
  SceneObject* camera = MakeCamera({0, 2, -8});
  MakeBox({-2, 1, 0}, Colours::Red);
  MakeBox({2, -1, 0}, Colours::Green);
  auto* mirror = camera->Add<ReflectionFx>();
  mirror->reflectiveObjects = {new SceneObject("Floor")};
  mirror->reflectionMask = {"Default"};
  game.Step();
  const RenderTarget& picture = *mirror->ReflectionCamera()->Target;
  EXPECT_EQ(picture.PixelWidth(), 192);
  // The box at (-2, 1, 0) is mirrored in y = 0 and appears where the camera would see (-2, -1, 0).
  // The green one would appear at (2, 1, 0) if what lies below the floor were drawn.
  EXPECT_EQ(SeenAt(picture, camera->Get<Camera>()->WorldToView({-2, -1, 0})), Colours::Red);
  EXPECT_EQ(SeenAt(picture, camera->Get<Camera>()->WorldToView({2, 1, 0})), Colours::Black);
}

}  // namespace
