/*
 * Renders small scenes into a hidden window and compares single pixels with the colours expected
 * there. The fixture supplies Eye, an orthographic camera ten units in front of the origin; a test
 * places squares, changes the camera, runs a frame and reads the captured picture. SeenAt turns a
 * world place into a pixel with the matrices Eye has at that moment, so Eye must be in the right
 * state when it is called, not only when the picture is drawn.
 */
#include "engine/draw/camera.h"

#include "engine/draw/draw_state.h"
#include "engine/draw/drawing.h"
#include "engine/draw/lens_flare.h"
#include "engine/draw/pictures/cubemap.h"
#include "engine/object/time.h"

TEST_F(Drawing, RightIsRightAndUpIsUp) {
  AddSquare({5, 0, 0}, Colours::Red);
  AddSquare({0, 5, 0}, Colours::Green);
  const Image picture = DrawFrame();
  ASSERT_EQ(picture.Width, kWidth);
  // The square spans x from 4 to 6, which at 10 pixels a unit is columns 200 to 220, with 210 in
  // its middle. Rows count upwards from the bottom, so what is above the origin is found at 90 +
  // 50.
  EXPECT_TRUE(Same(picture.At(160 + 50, 90), Colours::Red));
  EXPECT_TRUE(Same(picture.At(160, 90 + 50), Colours::Green));
  EXPECT_TRUE(Same(picture.At(160, 90 - 50), Colours::Black));
}

// A place in the world, its pixel, and the way back agree for every kind of camera.
TEST_F(Drawing, CamerasFindTheirWayBetweenWorldAndScreen) {
  Eye->Owner()->SetPosition({3, 2, -20});
  Eye->Owner()->LookAt({0, 0, 5});
  for (const bool orthographic : {true, false}) {
    for (const Rect view : {Rect{0, 0, 1, 1}, Rect{0.5f, 0.25f, 0.5f, 0.5f}}) {
      Eye->Orthographic = orthographic;
      Eye->Near = 0.5f;
      Eye->View = view;
      const Vector3 place(1, -2, 7);
      // The z of a screen place is the distance ahead of the camera. ScreenToWorld needs it to
      // choose one point among those that share a pixel.
      const Vector3 seen = Eye->WorldToScreen(place);
      EXPECT_LT(glm::distance(Eye->ScreenToWorld(seen), place), 0.001f);
      const Ray ray = Eye->ScreenRay(Vector2(seen));
      const Vector3 towards = glm::normalize(place - ray.Origin);
      EXPECT_GT(glm::dot(towards, ray.Direction), 0.9999f);
      // Rays start on the near plane, 0.5 ahead of the camera, in both projections.
      EXPECT_NEAR(glm::dot(ray.Origin - Eye->Owner()->Position(), Eye->Owner()->Forward()), 0.5f, 0.001f);
    }
  }
  // The screen is 720 high to the game, whatever the window.
  Eye->View = {0, 0, 1, 1};
  const Vector3 middle = Eye->WorldToScreen(Eye->Owner()->Position() + Eye->Owner()->Forward() * 4.0f);
  EXPECT_NEAR(middle.y, 360, 0.01f);
  EXPECT_NEAR(middle.z, 4, 0.001f);
}

TEST_F(Drawing, PerspectiveHidesWhatIsBehind) {
  Eye->Orthographic = false;
  Eye->Near = 1;
  AddSquare({0, 0, 5}, Colours::Red);
  AddSquare({0, 0, 0}, Colours::Green);
  EXPECT_TRUE(Same(SeenAt(DrawFrame(), {0, 0, 0}), Colours::Green));
}

TEST_F(Drawing, TrianglesAreSeenFromOneSide) {
  // "Plain" draws both sides; a shader that doesn't say so draws the side whose corners run clockwise.
  const Asset<Shader> oneSided = Shader::Compile("OneSided", R"(
@pass Main
@vertex
void main() { gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() { Output = vec4(1.0); })");
  const auto material = std::make_shared<Material>(oneSided);
  MeshRenderer* front = AddSquare({-5, 0, 0}, material);
  MeshRenderer* back = AddSquare({0, 0, 0}, material);
  MeshRenderer* mirrored = AddSquare({5, 0, 0}, material);
  // Half a turn shows the other side, where the corners run anticlockwise, so nothing is drawn and
  // the background stays black.
  back->Owner()->SetLocalEuler({0, 180, 0});
  // A negative scale also reverses the corners, yet this square still faces the camera, so drawing
  // has to allow for mirrored objects.
  mirrored->Owner()->SetLocalScale({-2, 2, 2});
  const Image picture = DrawFrame();
  EXPECT_TRUE(Same(SeenAt(picture, front->Owner()->Position()), Colours::White));
  EXPECT_TRUE(Same(SeenAt(picture, back->Owner()->Position()), Colours::Black));
  EXPECT_TRUE(Same(SeenAt(picture, mirrored->Owner()->Position()), Colours::White));
}

TEST_F(Drawing, EachCameraDrawsItsLayersIntoItsPart) {
  AddSquare({0, 0, 0}, Colours::Red);
  AddSquare({0, 0, -1}, Colours::Green)->Owner()->SetLayer(Layers::Named("GUI"));
  Eye->Layers = {"Default"};
  // The view reaches 9 units up and so 9 * 320 / 180 = 16 to the side. A square at 20 begins at 19
  // and is out of sight; at 16 it begins at 15 and is partly in.
  MeshRenderer* beyond = AddSquare({20, 0, 0}, Colours::White);
  EXPECT_FALSE(Eye->Sees(*beyond));
  beyond->Owner()->SetPosition({16, 0, 0});
  EXPECT_TRUE(Eye->Sees(*beyond));
  beyond->Owner()->SetLayer(Layers::Named("GUI"));
  EXPECT_FALSE(Eye->Sees(*beyond));
  auto* second = (new SceneObject("Second"))->Add<Camera>();
  second->Orthographic = true;
  second->Owner()->SetPosition({0, 0, -10});
  second->Size = 1.5f;
  second->Depth = 1;
  second->Layers = {"GUI"};
  // This is 80 by 45 pixels, and with Size 1.5 a unit takes 15 of them. The green square covers
  // columns 25 to 55, (2, 2) is this camera's own background, and column 82 belongs to the first
  // camera again.
  second->View = {0, 0, 0.25f, 0.25f};
  second->Background = Colours::Blue;
  Image picture = DrawFrame();
  EXPECT_TRUE(Same(picture.At(160, 90), Colours::Red));
  EXPECT_TRUE(Same(picture.At(40, 22), Colours::Green));
  EXPECT_TRUE(Same(picture.At(2, 2), Colours::Blue));
  EXPECT_TRUE(Same(picture.At(82, 2), Colours::Black));

  // With only the depth cleared, the first picture shows through.
  second->View = {0, 0, 1, 1};
  second->Clear = ClearMode::Depth;
  // A unit is now 5 pixels here and still 10 for the first camera: green covers columns 155 to
  // 165, red 150 to 170, so 168 shows red.
  second->Size = 18;
  picture = DrawFrame();
  EXPECT_TRUE(Same(picture.At(160, 90), Colours::Green));
  EXPECT_TRUE(Same(picture.At(168, 90), Colours::Red));
}

TEST_F(Drawing, ACameraThatIsOffDrawsWhenAsked) {
  AddSquare({0, 0, 0}, Colours::Red);
  Eye->SetEnabled(false);
  EXPECT_TRUE(Same(DrawFrame().At(160, 90), Colours::Black));
  Eye->Target = RenderTarget::Borrow(64, 32, {PixelFormat::Rgba8, true});
  Eye->Background = Colours::Clear;
  // Draws at once, whether or not the camera is enabled, and into Target, so the window keeps its
  // black picture.
  Eye->Draw();
  const Image picture = Eye->Target->Read();
  EXPECT_EQ(picture.At(32, 16), Colours::Red);
  EXPECT_EQ(picture.At(2, 2), Colours::Clear);
  EXPECT_TRUE(Same(Draw::Capture().At(160, 90), Colours::Black));
}

TEST_F(Drawing, ReplacedShadersDrawWhatHasTheirTag) {
  const auto tagged = std::make_shared<Material>(Shader::Compile("Tagged", R"(
@tag Reflection Car
@colour _Color 1 1 1 1
@pass Main
@vertex
void main() { gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() { Output = _Color; })"));
  tagged->SetColour("_Color", {0.5f, 0.5f, 0.5f});
  AddSquare({-5, 0, 0}, tagged);
  AddSquare({5, 0, 0}, Colours::Red);
  const Asset<Shader> replacement = Shader::Compile("Replacement", R"(
@pass Tree
@vertex
void main() { gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() { Output = vec4(0.0, 0.0, 1.0, 1.0); }
@pass Car
@vertex
void main() { gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
uniform vec4 _Color;
void main() { Output = vec4(0.0, _Color.g, 0.0, 1.0); })");
  // The tag's value chooses the pass: the tagged shader answers Car, so that pass is used and not
  // Tree, which comes first and would give blue. The material's own _Color still reaches it, hence
  // green 0.5. The red square has no matching pass and is left out.
  Eye->Draw(replacement, "Reflection");
  const Image picture = Draw::Capture();
  EXPECT_TRUE(Same(SeenAt(picture, {-5, 0, 0}), {0, 0.5f, 0}));
  EXPECT_TRUE(Same(SeenAt(picture, {5, 0, 0}), Colours::Black));

  // Without the replacement, say because its file is missing, everything looks as ever.
  Eye->Draw(nullptr, "Reflection");
  EXPECT_TRUE(Same(SeenAt(Draw::Capture(), {5, 0, 0}), Colours::Red));
}

// A mirror on the ground: what stands above it is seen upside down below it, and nothing from beneath shows.
TEST_F(Drawing, MirroredCamerasShowTheOtherSideOfAPlane) {
  Eye->Orthographic = false;
  Eye->Near = 1;
  Eye->Owner()->SetPosition({0, 4, -20});
  const auto boxes = {std::pair(Vector3(0, 2, 0), Colours::Red),
                      std::pair(Vector3(5, -2, 0), Colours::Green)};
  for (const auto& [place, tint] : boxes) AddSquare(place, tint);
  // Flips the world at the ground before the camera sees it, so the red box at height 2 appears
  // where height -2 would be.
  const Matrix4 upsideDown = MatrixOf(Vector3(0), Quaternion(1, 0, 0, 0), {1, -1, 1});
  const Matrix4 view = Eye->ViewMatrix() * upsideDown;
  Eye->SetViewMatrix(view);
  // The ground as the mirrored camera sees it, with its upper side kept.
  const Vector4 plane = glm::transpose(glm::inverse(view)) * Vector4(0, 1, 0, 0);
  // The ground takes the place of the near plane and cuts off what lies beneath. Otherwise the
  // green box, flipped from -2 to 2, would show at (5, 2, 0).
  Eye->SetProjectionMatrix(Eye->ObliqueProjection(plane));
  Eye->SetMirrored(true);
  const Image picture = DrawFrame();
  // SeenAt uses the camera's current matrices, so the ordinary ones must be back before any pixel
  // is looked up. Empty values restore them, as the plain frame below confirms.
  Eye->SetViewMatrix({});
  Eye->SetProjectionMatrix({});
  Eye->SetMirrored(false);
  EXPECT_TRUE(Same(SeenAt(picture, {0, -2, 0}), Colours::Red));
  EXPECT_TRUE(Same(SeenAt(picture, {5, 2, 0}), Colours::Black));
  const Image plain = DrawFrame();
  EXPECT_TRUE(Same(SeenAt(plain, {0, 2, 0}), Colours::Red));
  EXPECT_TRUE(Same(SeenAt(plain, {5, -2, 0}), Colours::Green));
}

// Handlers move things just before a camera draws, and draw on top when it has drawn.
TEST_F(Drawing, HandlersOfACameraBelongToItsPicture) {
  SceneObject* square = AddSquare({0, 0, 0}, Colours::Red)->Owner();
  const Asset<Material> green = Plain(Colours::Green);
  Eye->BeforeDraw.Add(Callback<Camera&>(Eye, [&](Camera&) { square->SetPosition({5, 0, 0}); }));
  Eye->AfterDraw.Add(Callback<Camera&>(Eye, [&](Camera& camera) {
    EXPECT_EQ(Camera::Drawing(), &camera);
    Draw::Now(*Mesh::UnitQuad(), MatrixOf({-5, 0, 5}, Quaternion(1, 0, 0, 0), Vector3(2)), *green);
    // These corners lie one unit nearer than the square and over its lower half only, so it stays
    // red at y 0.5 and is green at -0.5.
    Draw::Now({{{4, -1, -1}}, {{4, 0, -1}}, {{6, 0, -1}}, {{6, -1, -1}}}, *green);
  }));
  const Image picture = DrawFrame();
  EXPECT_TRUE(Same(SeenAt(picture, {0, 0, 0}), Colours::Black));
  EXPECT_TRUE(Same(SeenAt(picture, {5, 0.5f, 0}), Colours::Red));
  EXPECT_TRUE(Same(SeenAt(picture, {5, -0.5f, 0}), Colours::Green));
  EXPECT_TRUE(Same(SeenAt(picture, {-5, 0, 0}), Colours::Green));
}

TEST_F(Drawing, ShadersCountFramesEvenlyAfterDaysOfPlay) {
  std::vector<float> times;
  Eye->AfterDraw.Add(nullptr, [&](Camera&) { times.push_back(DrawState::View().Clock.x); });
  // Longer than the coming jump of 1e6 / 3, about 333,333 seconds, which would otherwise be cut
  // into a huge number of fixed steps.
  Time::SetFixedDelta(1e6f);
  Time::SetScale(1e6f);
  Frame::Run(1.0 / 3);  // four days
  Time::SetScale(1);
  DrawFrame();
  DrawFrame();
  // Near 333,333 a float moves in steps of 1/32 second, coarser than a frame, so a clock holding
  // plain seconds would fail here. The first entry belongs to the jump itself.
  EXPECT_NEAR(times[2] - times[1], 1 / 60.0f, 1e-3f);
}

TEST_F(Drawing, FlaresFollowTheirLightUntilItIsCovered) {
  Eye->Orthographic = false;
  Eye->Near = 1;
  auto* flare = (new SceneObject("Sun"))->Add<LensFlare>();
  flare->Owner()->SetPosition({4, 2, 10});
  flare->Look = std::make_shared<Flare>();
  // The first number is the spot's place on the line from the light through the middle of the
  // picture: 0 is on the light, 2 is equally far beyond the middle, so (4, 2) puts the green spot
  // at (-4, -2).
  flare->Look->Spots = {{0, 0.1f, Colours::Red}, {2, 0.1f, Colours::Green}};
  flare->Materials = {Plain(Colours::White)};
  flare->FadeTime = 0;
  auto* wall = (new SceneObject("Wall"))->Add<Collider>();
  wall->Owner()->SetPosition({40, 0, 0});
  wall->Size = {9, 9, 1};
  flare->Blockers = {wall};
  Image picture = DrawFrame();
  EXPECT_TRUE(Same(SeenAt(picture, {4, 2, 10}), Colours::Red));
  EXPECT_TRUE(Same(SeenAt(picture, {-4, -2, 10}), Colours::Green));
  // The line from the camera at z -10 to the light at z 10 crosses the wall at (2, 1), within its
  // 4.5 units to each side. The wall has no renderer, so it is not seen itself.
  wall->Owner()->SetPosition({0, 0, 0});
  picture = DrawFrame();
  EXPECT_TRUE(Same(SeenAt(picture, {4, 2, 10}), Colours::Black));

  // High in the sky, where only a taller picture still shows it.
  flare->Blockers = {};
  flare->Owner()->SetPosition({0, 10, 10});
  EXPECT_TRUE(Same(SeenAt(DrawFrame(), {0, 10, 10}), Colours::Red));
  Eye->View = {0.125f, 0, 0.75f, 1};
  EXPECT_TRUE(Same(SeenAt(DrawFrame(), {0, 10, 10}), Colours::Black));
}

TEST_F(Drawing, CubemapsShowTheSidesWhereTheyAre) {
  struct Side {
    Cubemap::Side Name;
    Vector3 Place;
    Colour Tint;
  };
  const Side sides[] = {{Cubemap::Right, {9, 0, 0}, {1, 0, 0}}, {Cubemap::Left, {-9, 0, 0}, {0, 1, 0}},
                        {Cubemap::Up, {0, 9, 0}, {0, 0, 1}},    {Cubemap::Down, {0, -9, 0}, {1, 1, 0}},
                        {Cubemap::Front, {0, 0, 9}, {0, 1, 1}}, {Cubemap::Back, {0, 0, -9}, {1, 0, 1}}};
  std::array<Image, 6> pictures;
  for (const Side& side : sides) pictures[side.Name] = Image(64, 64, side.Tint);
  // Something that is up and to the right, seen looking ahead.
  for (int y = 42; y < 50; ++y)
    for (int x = 38; x < 46; ++x) std::fill_n(pictures[Cubemap::Front].Pixel(x, y), 4, 255);
  const auto cube = std::make_shared<Cubemap>(std::move(pictures));

  // A shader that looks in a direction finds what stands there.
  const auto mirror = std::make_shared<Material>(Shader::Compile("Mirror", R"(
@cubemap _Cube
@vector _Direction
@pass Main
@vertex
void main() { gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() { Output = texture(_Cube, _Direction.xyz); })"));
  mirror->SetTexture("_Cube", cube);
  // Eye goes with the world, so nothing below may use it or SeenAt.
  World::Clear();
  Draw::SetTarget(nullptr);
  for (const Side& side : sides) {
    mirror->SetVector("_Direction", Vector4(side.Place, 0));
    Draw::Full(*mirror);
    EXPECT_TRUE(Same(Draw::Capture().At(9, 9), side.Tint)) << side.Name;
  }
  // On the front side this lands 3/9 and 4/9 of the way from the middle to the edge, at pixel (42,
  // 46) of 64, inside the white patch. A flipped side would be read at column 21 or row 17 and
  // miss it.
  mirror->SetVector("_Direction", Vector4(3, 4, 9, 0));
  Draw::Full(*mirror);
  EXPECT_TRUE(Same(Draw::Capture().At(9, 9), Colours::White));
}
