/*
 * Builds whole cars from their templates and checks what CarVisuals does to their paint,
 * materials, wheels, meshes and lights. The tests of the first fixture run without drawing and
 * read values back from materials and nodes. Those of DrawnCarTest render: they read the baked
 * paint texture at places on the body, or capture what a camera sees. A bake is asked for with
 * ApplyLivery, which paints at once if its second argument is true and otherwise in a later step,
 * so these tests step the game before they look.
 */
#include "visuals/car/car_visuals.h"

#include "engine/draw/camera.h"
#include "engine/draw/draw.h"
#include "engine/draw/mesh_renderer.h"
#include "engine/draw/shading/light.h"
#include "engine/object/template.h"
#include "platform/car_quality_settings.h"
#include "support/test_game.h"
#include "visuals/car/car_base_texture_baker.h"
#include "visuals/car/car_livery_projector.h"

namespace {

class CarVisualsTest : public testing::Test {
 protected:
  explicit CarVisualsTest(TestGame::Picture picture = TestGame::NoDrawing) : mGame(picture, 64, 36) {}

  static CarVisuals& MakeCar() { return *BuildTemplate("Cars/FordMustangGT390")->Get<CarVisuals>(); }
  // Every answered request that was given this callback adds one to mAnswers, whichever car it was
  // for.
  CarVisuals::BakeCallback Counted() {
    return {nullptr, [this] { ++mAnswers; }};
  }
  // Asks the node's renderer, not whether the node is active. The node must exist and have a
  // renderer.
  bool IsShown(const char* node) const { return mCar.Owner()->FindBelow(node)->Get<Renderer>()->IsShown(); }

  // The game has to stay above the car: members are initialised in this order, and MakeCar builds
  // into the game. A test that destroys the car's owner must not use mCar afterwards.
  TestGame mGame;
  CarVisuals& mCar = MakeCar();
  int mAnswers = 0;
};

TEST(CarDamageLevels, TablesAreReadBetweenTheirEntries) {
  const CarDamageLevels levels;
  // Level 1.5 lies halfway between entries 1 and 2, so a value between theirs is expected. Below
  // the table there is nothing to mix, and the third argument comes back, as the 7 for level -1
  // does.
  EXPECT_FLOAT_EQ(CarDamageLevels::GetFractionalValue(levels.Reflection, 1.5f, 1), 0.35f);
  EXPECT_FLOAT_EQ(CarDamageLevels::GetFractionalValue(levels.Reflection, 4.5f, 1), 0.8f);
  EXPECT_FLOAT_EQ(CarDamageLevels::GetFractionalValue(levels.Rust, 1.5f, 0, 2), 0.375f);
  EXPECT_EQ(CarDamageLevels::GetFractionalValue(levels.Rust, -1, 7), 7);
}

TEST_F(CarVisualsTest, AnIndexBeyondThePaintsStillGivesOne) {
  // An index too high gives the last paint and one too low the first, so a stored index may
  // outlive a change of the list.
  mCar.SetCurrentColorIndex(99);
  EXPECT_EQ(mCar.CurrentBaseColorPrimary(), mCar.CarColors.back().BaseColor);
  EXPECT_TRUE(mCar.CurrentColorIsFlip());
  mCar.SetCurrentColorIndex(-1);
  EXPECT_EQ(mCar.CurrentBaseColorPrimary(), mCar.CarColors[0].BaseColor);
  EXPECT_EQ(mCar.CurrentRimLightColor(), Colour(1, 0, 1));
  mCar.SetUseSplitCarColors(true);
  EXPECT_EQ(mCar.CurrentBaseColorPrimary(), Colours::Green) << "it has none of those";
}

TEST_F(CarVisualsTest, ARestoredCarHasNoDamageAndOtherCarsKeepTheirs) {
  // Built from the same template, so it shows whether the restored car writes to materials of its
  // own or to shared ones.
  CarVisuals& wreck = MakeCar();
  wreck.ApplyLivery(nullptr, true);
  mCar.DamageLevels = {};
  mCar.SetTargetRestorationStages(5, 5);
  // The stage moves towards its target over several frames: after two it is on its way, after ten
  // the rust is gone.
  mGame.Step(2);
  EXPECT_GT(mCar.BodyRestorationStage(), 0);
  EXPECT_LT(mCar.BodyRestorationStage(), 5);
  mGame.Step(8);
  EXPECT_FALSE(mCar.HasRust());
  for (const Asset<Material>& material :
       {mCar.DetailMaterials[0], mCar.WheelMaterials[0], mCar.WindowMaterial}) {
    EXPECT_EQ(material->GetFloat("_DamageThreshold"), 1);
    EXPECT_EQ(material->GetFloat("_DamageThresholdMul"), 0);
  }
  EXPECT_EQ(mCar.WheelMaterials[3]->MainTexture(), mCar.ManufacturerWheelTexture);
  EXPECT_LT(wreck.DetailMaterials[0]->GetFloat("_DamageThreshold"), 0.5f);
  // At stage 5 the tyres wear the manufacturer's texture; one stage lower they must return to the
  // one that the untouched wreck has.
  mCar.SetTyreRestorationStage(4);
  EXPECT_EQ(mCar.WheelMaterials[3]->MainTexture(), wreck.WheelMaterials[3]->MainTexture());
}

TEST_F(CarVisualsTest, BakesOfOneFrameAreOneWithTheLatestLiveryAndAllAreAnswered) {
  auto *first = new SceneObject("First"), *second = new SceneObject("Second");
  // The equal name would mix up the two cars if requests were told apart by name; each must get
  // its own bake.
  CarVisuals& twin = MakeCar();  // of the same name
  mCar.ApplyLivery(first, false, Counted());
  // This callback checks the livery instead of counting, so three of the four requests count
  // below. The very first is answered too, though its livery was replaced before it was painted.
  mCar.ApplyLivery(second, false,
                   {nullptr, [&](CarBaseTextureBaker* baker) { EXPECT_EQ(baker->Livery(), second); }});
  mCar.ApplyLivery(second, false, Counted());
  twin.ApplyLivery(first, false, Counted());
  EXPECT_EQ(mAnswers, 0) << "nothing is baked yet";
  mGame.Step();
  EXPECT_EQ(mAnswers, 3);
  EXPECT_EQ(mCar.MainBodyMaterial->MainTexture(), mCar.BakedTexture());
  EXPECT_TRUE(twin.HasBeenBakedPreviously);

  // With nothing to paint, the answer comes inside the call, without a step.
  mCar.ApplyLivery(second, false, Counted());
  EXPECT_EQ(mAnswers, 4) << "nothing has changed";
  // The new tint makes a bake necessary again, so the next request has to wait for a step and is
  // still open when its car is destroyed.
  mCar.SetCurrentLiveryColorIndex(2);
  mCar.ApplyLivery(second, false, Counted());
  DestroyNow(mCar.Owner());
  mGame.Step(2);
  EXPECT_EQ(mAnswers, 4) << "a car that is gone is left alone";
}

TEST_F(CarVisualsTest, LightsReachItsMaterials) {
  mCar.CarColors[0].RimLightColor = Colours::Red;
  mCar.DirectionalLight = (new SceneObject("Sun"))->Add<Light>();
  mCar.DirectionalLight->Intensity = 2;
  mCar.UpdateLighting();
  // An unrotated light shines along +z; the materials get the opposite vector, which points
  // towards the light.
  EXPECT_EQ(mCar.WindowMaterial->GetVector("_DirectionalLightDir"), Vector4(0, 0, -1, 0));
  EXPECT_EQ(mCar.WindowMaterial->GetColour("_DirectionalLightColor").G, 2);
  // The glass takes only the brightness of the rim light: red weighs 0.299, so (1, 0, 0) becomes a
  // grey of 0.299. The body takes the colour itself.
  EXPECT_EQ(mCar.WindowMaterial->GetColour("_RimLightColor"), Colour(0.299f, 0.299f, 0.299f));
  EXPECT_EQ(mCar.MainBodyMaterial->GetColour("_RimLightColor"), Colours::Red);
  mCar.UpdateEnvMapScrollMaterials(100, 1);
  EXPECT_NEAR(mCar.MainBodyMaterial->GetFloat("_ScrollTexOffset"), -9.38784f, 1e-4f);
}

TEST_F(CarVisualsTest, WheelsRollForwardAndBrakesOnlySteer) {
  // The wheel stands on the ground, so the height of its centre is its radius.
  const float radius = mCar.Wheels3D()[0]->LocalPosition().y;
  // radius * pi / 4 is the way rolled in an eighth of a turn, and the speed counts in units of
  // 0.44704 lengths a second. Two calls must add up to a quarter, which brings the top of the
  // wheel to the front, on both sides of the car.
  for (int eighth = 0; eighth < 2; ++eighth) mCar.Rotate3DWheels(radius * kPi / 4 / 0.44704f, 1);
  for (const Ref<SceneObject>& wheel : mCar.Wheels3D()) EXPECT_NEAR(wheel->Up().z, 1, 1e-4f) << wheel->Name();

  const Ref<SceneObject> brake = mCar.Owner()->Child("BrakeFrontLeft"),
                         wheel = mCar.Owner()->Child("3DWheelFrontLeft");
  const float tilt = brake->Up().y;
  // The roll is random, so several draws are tried. The brake must share the wheel's axle
  // direction but keep its own tilt, and the step lets it follow.
  for (int i = 0; i < 8; ++i) {
    mCar.SetRandom3DWheelRotations(20);
    mGame.Step();
    EXPECT_NEAR(glm::dot(brake->Right(), wheel->Right()), 1, 1e-4f);
    EXPECT_NEAR(brake->Up().y, tilt, 1e-4f);
  }
  // Wheels of the left side point to -x. Steering by 20 degrees turns the front one to -cos 20,
  // about -0.94, while the rear one stays at -1.
  EXPECT_NEAR(wheel->Right().x, -std::cos(20 * kDegrees), 1e-4f);
  EXPECT_NEAR(mCar.Owner()->Child("3DWheelRearLeft")->Right().x, -1, 1e-4f);
}

TEST_F(CarVisualsTest, TheLowestRaceLevelHasCoarseMeshesAndNoDriver) {
  const Ref shell = mCar.BodyMeshNode()->Get<MeshRenderer>();
  // Kept to compare with later: going back to the fine level must bring this very mesh, not
  // another like it.
  const Asset<Mesh> fine = shell->Shape;
  mCar.SetShaderLod(CarShaderLod::RaceLow);
  mCar.ShowDriver(true);
  EXPECT_FALSE(mCar.ShowingDriver());
  EXPECT_LT(shell->Shape->Data().TriangleCount() * 3, fine->Data().TriangleCount());
  // The technique is asked of the class and not of a car, yet setting the level of one car changes
  // it.
  EXPECT_EQ(CarVisuals::ReflectionTechnique(), CarReflectionTechnique::CubeMapPlusScroll);
  mCar.SetShaderLod(CarShaderLod::FrontendSuper);
  EXPECT_EQ(shell->Shape, fine);
  EXPECT_EQ(CarVisuals::ReflectionTechnique(), CarReflectionTechnique::CubeMap);
}

// ---- With drawing

class DrawnCarTest : public CarVisualsTest {
 protected:
  DrawnCarTest() : CarVisualsTest(TestGame::Drawing) {}

  // Of the baked texture, at the body's corner that is nearest.
  Colour PaintAt(Vector3 place) const {
    // The place is in the mesh's own coordinates, so it holds wherever the car stands. The nearest
    // corner's UV, times the size of the texture, gives the pixel: a u of 0.25 on a width of 1024
    // reads column 256. A bake must have been asked for before, or there is no texture to read.
    const MeshData& body = mCar.BodyMeshNode()->Get<MeshRenderer>()->Shape->Data();
    const auto nearest =
        std::ranges::min_element(body.Positions, {}, [&](Vector3 at) { return glm::distance(at, place); });
    const RenderTarget& baked = *mCar.BakedTexture();
    const glm::ivec2 pixel(body.Uv[static_cast<size_t>(nearest - body.Positions.begin())] *
                           Vector2(baked.PixelWidth(), baked.PixelHeight()));
    return baked.Read(pixel.x, pixel.y, 1, 1).At(0, 0);
  }
  static CarLiveryProjector& AddProjector(SceneObject& livery, Colour colour) {
    CarLiveryProjector& projector = *(new SceneObject("Projector", &livery))->Add<CarLiveryProjector>();
    // Only this slot gets a picture. It is the one used at stage 5, while stage 3.4 finds none and
    // shows the bare paint.
    projector.liveryTextures[2] = std::make_shared<Texture>(Image(2, 2, colour));
    return projector;
  }

  static constexpr Vector3 kRightDoor{0.9f, 0.6f, 0}, kLeftDoor{-0.9f, 0.6f, 0}, kRoof{0.2f, 1.3f, -0.3f};
};

TEST_F(DrawnCarTest, ALiveryLiesWhereItIsProjectedAndLeavesAllElse) {
  // Moved and turned before the bake, so the projectors only hit their places if they work
  // relative to the car.
  mCar.Owner()->SetPosition({5, 0, 30});
  mCar.Owner()->SetLocalEuler({0, 70, 0});
  mCar.CarColors[0].BaseColor = Colours::Green;
  mCar.SetBodyRestorationStage(5);
  mCar.SetCurrentLiveryColorIndex(7);
  auto* livery = new SceneObject("Livery");
  CarLiveryProjector& door = AddProjector(*livery, Colours::White);
  // Stands to the left of the car and, turned by 90 degrees, looks along +x at the left door. Its
  // depth of 0.6 doesn't reach the right one. The roof's projector looks straight down from above.
  door.Owner()->SetLocalPosition(-1.2f, 0.6f, 0);
  door.Owner()->SetLocalEuler({0, 90, 0});
  door.Owner()->SetLocalScale({0.4f, 0.2f, 0.6f});
  CarLiveryProjector& roof = AddProjector(*livery, Colours::Red);
  roof.Owner()->SetLocalPosition(0, 2, -0.3f);
  roof.Owner()->SetLocalEuler({90, 0, 0});
  roof.Owner()->SetLocalScale({0.4f, 0.4f, 1});

  mCar.ApplyLivery(livery, true);
  EXPECT_NEAR(PaintAt(kLeftDoor).B, CarVisuals::LiveryColors[7].B, 0.05f) << "white takes the tint";
  EXPECT_EQ(PaintAt(kRightDoor), Colours::Green);
  EXPECT_EQ(PaintAt(kRoof), Colours::Red) << "a colour stays";
  door.enableSymmetryX = true;
  // A change to a projector isn't noticed by itself: with the same livery as before, the request
  // would count as already done. A new restoration stage, further down, needs no such call.
  mCar.MakeBakeDirty();
  mCar.ApplyLivery(livery, true);
  EXPECT_EQ(PaintAt(kRightDoor), PaintAt(kLeftDoor));
  EXPECT_EQ(PaintAt({0.9f, 0.7f, -1.9f}), Colours::Green);

  mCar.SetBodyRestorationStage(3.4f);
  mCar.ApplyLivery(livery, true);
  EXPECT_GT(PaintAt(kRoof).G, 0.7f) << "it has no picture for this stage";
}

TEST_F(DrawnCarTest, AnUnwrappedLiveryFillsItsPartOfTheTexture) {
  mCar.SplitCarColors = {{.BaseColorPrimary = Colours::Blue, .BaseColorSecondary = Colours::Green}};
  mCar.SetUseSplitCarColors(true);
  mCar.SetBodyRestorationStage(5);
  auto* livery = new SceneObject("Livery");
  CarLiveryProjector& patch = AddProjector(*livery, Colours::Red);
  patch.unwrapped = true;
  // The patch covers columns 512 to 767 and rows 0 to 63 of the texture. Row 20 is read inside it
  // at 520, and on either side at 500 and 780, where blue and green paint leave no red.
  patch.unwrappedBakeUVs = {512, 0, 256, 64};
  mCar.ApplyLivery(livery, true);
  const Image baked = mCar.BakedTexture()->Read();
  EXPECT_GT(baked.At(520, 20).R, 0.5f);
  EXPECT_EQ(baked.At(500, 20).R, 0);
  EXPECT_EQ(baked.At(780, 20).R, 0);
  // Of the split colours, the primary one covers the roof and the secondary one the doors.
  EXPECT_EQ(PaintAt(kRoof), Colours::Blue);
  EXPECT_EQ(PaintAt(kRightDoor), Colours::Green);
}

TEST_F(DrawnCarTest, LostPaintComesBackAndANewCoatStillComes) {
  const auto lose = [&] {
    // Overwrites the paint first, as otherwise the old picture would still be there and hide a
    // repaint that never came.
    Draw::Blit(Texture::Missing(), mCar.BakedTexture().Get());
    Draw::TargetsLost();
  };
  mCar.CarColors = {{.BaseColor = Colours::Green}, {.BaseColor = Colours::Blue}};
  mCar.SetBodyRestorationStage(5);
  mCar.ApplyLivery(nullptr, false);
  // The bake is still waiting, so there is no paint to restore; the step then makes the first coat
  // as usual.
  lose();  // before its first paint
  EXPECT_FALSE(mCar.HasBeenBakedPreviously);
  mGame.Step();
  EXPECT_EQ(PaintAt(kRoof), Colours::Green);
  lose();
  // Read without a step: paint that was there before is restored within TargetsLost.
  EXPECT_EQ(PaintAt(kRoof), Colours::Green);

  mCar.SetCurrentColorIndex(1);
  mCar.ApplyLivery(nullptr, false, Counted());
  // The car has its green coat and a blue one is waiting. Restoring must neither answer the
  // waiting request nor cancel it.
  lose();
  EXPECT_EQ(mAnswers, 0);
  mGame.Step();
  EXPECT_EQ(PaintAt(kRoof), Colours::Blue);
  EXPECT_EQ(mAnswers, 1);
}

TEST_F(DrawnCarTest, EachStageOfTheBodyIsGlossierThanTheLast) {
  float before = 0;
  for (int stage = 0; stage <= CarVisualsData::LastVariationStage + 1; ++stage) {
    mCar.SetBodyRestorationStage(static_cast<float>(stage));
    mCar.ApplyLivery(nullptr, true);
    const Image line = mCar.BakedTexture()->Read(0, 100, 1024, 1);
    float gloss = 0;
    // Alpha holds the gloss, and this sums up to its mean over a row of 1024 pixels. Starting from
    // 0, even the first stage must reach more than 0.03, and the last is fully glossy.
    for (int x = 0; x < line.Width; ++x) gloss += line.At(x, 0).A / 1024;
    EXPECT_GT(gloss, before + 0.03f) << stage;
    before = gloss;
  }
  EXPECT_FLOAT_EQ(before, 1);
}

TEST_F(DrawnCarTest, OnlyWhatFacesTheCameraIsDrawn) {
  Camera& camera = *(new SceneObject("Camera"))->Add<Camera>();
  // Behind the car and to its right, so the front left corner is the far one. The second place is
  // in front, where the rear left corner is.
  camera.Owner()->SetPosition({4, 1, -6});
  camera.Owner()->LookAt(Vector3(0));
  mCar.SwitchToRaceWheels();
  mGame.Step(2);
  EXPECT_FALSE(IsShown("HeadlightFlareLeft") || IsShown("3DWheelFrontLeft"));
  EXPECT_TRUE(IsShown("TailLightFlareLeft") && IsShown("3DWheelRearLeft") && IsShown("3DWheelFrontRight"));
  camera.Owner()->SetPosition({4, 1, 6});
  mCar.SwitchToFrontendWheels();
  mGame.Step();
  // The rear left wheel is on the far side now, yet stays shown: the wheels of the frontend are
  // not hidden by their direction.
  EXPECT_TRUE(IsShown("HeadlightFlareLeft") && IsShown("3DWheelRearLeft"));
  EXPECT_FALSE(IsShown("TailLightFlareLeft"));
}

TEST_F(DrawnCarTest, NoLowSunShinesOnTheInnerSidesOfTyresOrIsMirroredByABed) {
  CarVisuals& car = *BuildTemplate("Cars/DodgeChargerRT")->Get<CarVisuals>();
  // Leaves only the other car in the picture; mCar can't be used from here on.
  DestroyNow(mCar.Owner());
  car.DirectionalLight = (new SceneObject("Sun"))->Add<Light>();
  // A low sun: 10 degrees downwards, shining towards -x.
  car.DirectionalLight->Owner()->SetLocalEuler({10, -90, 0});
  Camera& camera = *(new SceneObject("Camera"))->Add<Camera>();
  // So narrow a view fills the middle pixel, (32, 18) of 64 by 36, with the spot looked at. The
  // white background makes a look past the car come out as 1, which fails the limit for tyres.
  camera.FieldOfView = 2;
  camera.Background = Colours::White;
  const auto brightness = [&](Vector3 from, Vector3 to) {
    camera.Owner()->SetPosition(from);
    camera.Owner()->LookAt(to);
    mGame.Step();
    const Colour seen = Draw::Capture().At(32, 18);
    return std::max({seen.R, seen.G, seen.B});
  };
  // At 0.3 of the hub's height the ray meets the tyre below the spokes.
  const Vector3 tyre = car.Owner()->Child("3DWheelRearLeft")->Position() * Vector3(1, 0.3f, 1);
  for (const CarShaderLod lod :
       {CarShaderLod::RaceLow, CarShaderLod::RaceSuper, CarShaderLod::FrontendSuper}) {
    car.SetShaderLod(lod);
    const auto bed = [&](float sun) {
      car.DirectionalLight->Intensity = sun;
      car.UpdateLighting();
      return brightness({-1.5f, 1.6f, -1.7f}, {0.2f, 0.7f, -1.7f});
    };
    // Night comes first and daylight second, which leaves the sun at 4 for the tyres below. The
    // other way round they would be measured in the dark and pass without proof.
    const float atNight = bed(0);
    EXPECT_NEAR(bed(4), atNight, 0.01f) << EnumName(lod);
    for (const float blur : {0.0f, 0.4f, 1.0f}) {
      for (const Asset<Material>& wheel : car.WheelMaterials) wheel->SetFloat("_BlurAmount", blur);
      // The camera stands in the middle plane of the car, at x = 0, and looks outwards at the
      // inner side of the tyre.
      EXPECT_LT(brightness(tyre * Vector3(0, 1, 1), tyre), 0.1f) << EnumName(lod) << ", " << blur;
    }
  }
}

TEST_F(DrawnCarTest, AnOpenCarHasADriverInTheCoarsestRaceAndNoneInTheGarage) {
  CarVisuals& car = *BuildTemplate("Cars/ShelbyCobra")->Get<CarVisuals>();
  DestroyNow(mCar.Owner());
  // A green helmet can be counted by its pixels, with much green and hardly any red or blue.
  car.InteriorMaterial->SetColour("_Helmet", Colours::Green);
  Camera& camera = *(new SceneObject("Camera"))->Add<Camera>();
  camera.FieldOfView = 20;
  camera.Owner()->SetPosition({-2, 3, 2});
  camera.Owner()->LookAt({-0.3f, 1, -0.5f});
  const auto helmet = [&](CarShaderLod lod, bool isDriven) {
    car.SetShaderLod(lod);
    car.ShowDriver(isDriven);
    mGame.Step();
    const Image picture = Draw::Capture();
    int pixels = 0;
    for (int y = 0; y < picture.Height; ++y)
      for (int x = 0; x < picture.Width; ++x) {
        const Colour at = picture.At(x, y);
        pixels += at.G > 0.3f && at.R + at.B < 0.1f;
      }
    return pixels;
  };
  EXPECT_GT(helmet(CarShaderLod::RaceLow, true), 10);
  // The zero also proves that nothing else in the picture counts as green, so the other two counts
  // are of the helmet.
  EXPECT_EQ(helmet(CarShaderLod::FrontendLow, false), 0);
  EXPECT_GT(helmet(CarShaderLod::RaceSuper, true), 10);
}

}  // namespace
