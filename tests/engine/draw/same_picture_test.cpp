/*
 * Checks that a frame drawn with sparing switched on has the same pixels as one drawn in full. The
 * fixture keeps sparing on for its lifetime. A typical test lets the scene come to rest, makes a
 * change, draws a single frame, and compares it with the picture at rest and with a full drawing.
 * SamePicture is static state shared by the tests, so whoever switches it has to put it back.
 */
#include "engine/draw/same_picture.h"

#include "engine/draw/drawing.h"
#include "engine/draw/particles.h"
#include "engine/draw/shading/light.h"
#include "engine/object/time.h"

namespace {

// The output is a product of texture, tint, power and light, so a change to one factor alone shows
// in the pixels.
constexpr const char* kLit = R"(
@texture _MainTex white
@colour _Tint 1 1 1 1
@float _Power 1
passed vec2 Uv;
@pass Main
@vertex
void main() { Uv = VertexUv; gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() { Output = texture(_MainTex, Uv) * _Tint * _Power * LightColours[0]; }
)";

// Drawn with a graphics card, or in software, where more is spared.
class SparedPictures : public Drawing, public testing::WithParamInterface<bool> {
 protected:
  // The setting is static and would outlive the test, which is why the destructor switches it off
  // again.
  SparedPictures() { SamePicture::SetSpared(true, GetParam()); }
  ~SparedPictures() override { SamePicture::SetSpared(false); }

  // Until nothing is left to draw.
  static Image AtRest() {
    // Four frames are the limit for settling. If the picture didn't hold by then, later
    // comparisons would start from a scene that is still changing.
    for (int i = 0; i < 4; ++i) DrawFrame();
    EXPECT_TRUE(SamePicture::Holds());
    return Draw::Capture();
  }
  // The whole frame once more, and no time passes.
  static Image DrawnInFull() {
    SamePicture::SetSpared(false);
    Frame::Draw();
    // The parameter has to be passed again, or the rest of the test might go on in the other mode.
    SamePicture::SetSpared(true, GetParam());
    return Draw::Capture();
  }

  // Over the other, as menus are over a room.
  void AddMenuCamera() {
    Eye->Layers = {"Default"};
    auto* menus = (new SceneObject("Menus"))->Add<Camera>();
    menus->Owner()->SetPosition({0, 0, -10});
    menus->Orthographic = true;
    menus->Size = 9;
    // The higher depth makes this camera draw after Eye, and clearing only the depth leaves the
    // colours of the room below it.
    menus->Depth = 1;
    menus->Clear = ClearMode::Depth;
    menus->Layers = {"GUI"};
  }
  static QuadRenderer* AddSprite(Vector3 place, Colour colour) {
    auto* sprite = (new SceneObject("Sprite"))->Add<QuadRenderer>();
    sprite->Owner()->SetPosition(place);
    sprite->Owner()->SetLayer(Layers::Named("GUI"));
    sprite->Materials = {Plain(Colours::White)};
    std::vector<QuadVertex> corners(4);
    // The corners go around the edge from the sprite's own place, so a sprite at (-5, -5) reaches
    // to (-3, -3).
    const Vector3 places[] = {{0, 0, 0}, {0, 2, 0}, {2, 2, 0}, {2, 0, 0}};
    for (size_t i = 0; i < 4; ++i) corners[i].Position = places[i], corners[i].Tint = colour;
    sprite->SetQuads(corners);
    return sprite;
  }
};

}  // namespace

TEST_P(SparedPictures, ShowWhateverHasChangedAtOnce) {
  const auto photo = std::make_shared<Texture>(Image(2, 2, Colours::White));
  const auto target = std::make_shared<RenderTarget>(4, 4);
  Draw::Blit(photo, target.get());
  const auto look = std::make_shared<Material>(Shader::Compile("Lit", kLit));
  const Asset<Material> mirror = look->Copy();
  look->SetMainTexture(photo);
  mirror->SetMainTexture(target);
  Light* light = (new SceneObject("Light"))->Add<Light>();
  MeshRenderer* square = AddSquare({0, 0, 0}, look);
  AddSquare({5, 0, 0}, mirror);
  ParticleSystem* sparks = (new SceneObject("Sparks"))->Add<ParticleSystem>();
  sparks->Materials = {Plain(Colours::Red)};
  // Sparks that moved would keep the picture from coming to rest. Further down they are paused
  // after Emit for the same reason.
  sparks->Stop();
  AddMenuCamera();
  QuadRenderer* title = AddSprite({-5, -5, 0}, {0, 1, 1, 0.5f});
  QuadRenderer* button = AddSprite({5, 5, 0}, {1, 1, 0, 0.5f});

  // The changes are made in this order and add up; none is undone before the next.
  const std::pair<const char*, std::function<void()>> changes[] = {
      {"a place", [&] { square->Owner()->SetPosition({0, 3, 0}); }},
      {"a tint", [&] { look->SetColour("_Tint", Colours::Green); }},
      {"a shape", [&] { square->OwnMesh()->Change().Positions[0].x += 1; }},
      {"a value for all", [&] { Draw::SetGlobalFloat("_Power", 0.5f); }},
      {"the light", [&] { light->Intensity = 0.7f; }},
      {"pixels", [&] { photo->SetPixels(Image(1, 1, Colours::Black), 0, 0); }},
      {"what was drawn elsewhere", [&] { Draw::Blit(nullptr, target.get(), Plain(Colours::Blue).Get()); }},
      {"a camera", [&] { Eye->Size = 7; }},
      {"the background", [&] { Eye->Background = Colours::Grey; }},
      {"a sprite's place", [&] { title->Owner()->SetPosition({-5, 3, 0}); }},
      {"two sprites that overlap then",
       [&] {
         // The title now covers 4 to 6 and the button 5 to 7 in both directions. They share the
         // square from 5 to 6 at the same z, and both are half transparent, so the next entry can
         // show a change of order there.
         title->Owner()->SetPosition({4, 4, 1});
         button->Owner()->SetPosition({5, 5, 1});
       }},
      {"their order", [&] { title->Order = 1; }},
      {"a sprite's look", [&] { button->OwnMaterial()->SetColour("_Color", Colours::Red); }},
      {"sparks",
       [&] {
         sparks->Play();
         sparks->Emit(3);
         sparks->Pause();
       }},
      {"one less", [&] { title->SetShown(false); }},
  };
  AtRest();
  for (const auto& [what, change] : changes) {
    const Image before = AtRest();
    change();
    const Image after = DrawFrame();
    // Without this, a change that nobody can see would pass the two comparisons below.
    EXPECT_NE(after.Pixels, before.Pixels) << what;
    EXPECT_EQ(after.Pixels, AtRest().Pixels) << what;
    EXPECT_EQ(after.Pixels, DrawnInFull().Pixels) << what;
  }
  // And what moves all the time, over what stands still.
  for (int i = 0; i < 9; ++i) {
    // The button slides from (5, 5) to (-3, -3) while the title shows at 0, 3 and 6. Comparing
    // only at 3 and 7 lets four spared frames build on one another before each full drawing.
    button->Owner()->SetPosition({5 - i, 5 - i, 1});
    title->SetShown(i % 3 == 0);
    const Image after = DrawFrame();
    if (i % 4 == 3) EXPECT_EQ(after.Pixels, DrawnInFull().Pixels) << i;
  }
}

// Something blurs a place after the room is drawn. Drawn twice there, or only half, it would look different.
TEST_P(SparedPictures, ShowWhatReadsThePlaceOfASprite) {
  // Static because the handler below is a lambda without captures, turned into a plain function
  // pointer by the plus sign.
  static Asset<Material> sBlur;
  sBlur = std::make_shared<Material>(Shader::Compile("Blur", R"(
@texture _MainTex white
@pass Main
@vertex
void main() { gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() {
  ivec2 place = ivec2(gl_FragCoord.xy);
  Output = (texelFetch(_MainTex, place - ivec2(2, 0), 0) + texelFetch(_MainTex, place + ivec2(2, 0), 0)) * 0.5;
})"));
  Eye->AfterDraw.Add(+[](Camera&) {
    const SamePicture::Within here({100.3f, 40.1f, 119.4f, 99.7f});
    const Asset<RenderTarget> copy = RenderTarget::Borrow(kWidth, kHeight);
    // The shader reads pixels two to the left and right of the one it writes, so it needs a copy:
    // reading a target while drawing into it is undefined. The bounds are those given above,
    // rounded outwards, as 100.3 to 100 and 119.4 to 120.
    Draw::CopyPart(*Draw::ScreenTarget(), *copy, {100, 40, 120, 100});
    sBlur->SetMainTexture(copy);
    Draw::Now(*Mesh::UnitQuad(), MatrixOf({0, 0, 0}, Quaternion(1, 0, 0, 0), {11, 9, 1}), *sBlur);
    // Otherwise the material would hold on to the borrowed target after the handler.
    sBlur->SetMainTexture(nullptr);
  });
  AddSquare({-5.5f, 0, 0}, Colours::Green);
  AddSquare({2, 2, 0}, Colours::Red);
  // There is no menu camera in this test, so Eye draws the spark itself, before its handler blurs
  // the place.
  QuadRenderer* spark = AddSprite({-12, -5, -1}, Colours::White);
  for (const float x : {-11.0f, -9.0f, -7.1f, -3.0f, 4.5f, 9.0f, 10.0f}) {
    AtRest();
    spark->Owner()->SetPosition({x, x / 3, -1});
    const Image after = DrawFrame();
    EXPECT_EQ(after.Pixels, AtRest().Pixels) << x;
    EXPECT_EQ(after.Pixels, DrawnInFull().Pixels) << x;
  }
  sBlur = nullptr;
}

// As a car's new paint, under menus that come and go.
TEST_P(SparedPictures, KeepNothingOfWhatHasBeenDrawnAnewSince) {
  const auto paint = std::make_shared<RenderTarget>(4, 4);
  const Asset<Material> look = Plain(Colours::White);
  look->SetMainTexture(paint);
  AddSquare({0, 0, 0}, look);
  AddMenuCamera();
  QuadRenderer* menu = AddSprite({-5, -5, 0}, Colours::Blue);
  for (const Colour& colour : {Colours::Green, Colours::Red, Colours::White}) {
    Draw::Blit(nullptr, paint.get(), Plain(colour).Get());
    for (int i = 0; i < 3; ++i) {
      AtRest();
      // The menu is still there at 0, goes at 1 and comes back at 2. It reaches only from -5 to
      // -3, so the middle has to show the new paint each time, not a picture kept from the last
      // colour.
      menu->SetShown(i % 2 == 0);
      EXPECT_EQ(DrawFrame().At(kWidth / 2, kHeight / 2), colour);
    }
  }
}

TEST_P(SparedPictures, BeginAnewWhenTheyWereLost) {
  AddSquare({0, 0, 0}, Colours::Green);
  AddMenuCamera();
  AddSprite({-5, -5, 0}, Colours::Blue);
  const Image before = AtRest();
  glClear(GL_COLOR_BUFFER_BIT);  // behind the back of the drawing layer
  // After this call a single frame has to bring back the whole picture, with nothing taken from
  // the wiped pixels.
  Draw::TargetsLost();
  EXPECT_EQ(DrawFrame().Pixels, before.Pixels);
}

TEST_P(SparedPictures, MoveWithTheClockOnlyWhereAShaderReadsIt) {
  const auto pulse = std::make_shared<Material>(Shader::Compile("Pulse", R"(
@pass Main
@vertex
void main() { gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() { Output = vec4(fract(Clock.x)); })"));
  SamePicture::ShimmerTime = 0;
  AddSquare({0, 0, 0}, Colours::White);
  const Image still = AtRest();
  MeshRenderer* moving = AddSquare({5, 0, 0}, pulse);
  for (int i = 0; i < 5; ++i) {
    DrawFrame();
    EXPECT_FALSE(SamePicture::Holds());
  }
  // With the clock standing still, even the pulse lets the picture hold. Once it is hidden, the
  // clock may run again without disturbing the rest.
  Time::SetScale(0);
  AtRest();
  Time::SetScale(1);
  moving->SetShown(false);
  EXPECT_EQ(AtRest().Pixels, still.Pixels);
}

TEST_P(SparedPictures, WhatIsDoneOnceHappensInAFrameThatIsDrawn) {
  static int sWanted, sDone;
  sWanted = sDone = 0;
  Eye->AfterDraw.Add(+[](Camera&) {
    // The count goes down only in a frame that is really drawn; otherwise the one red picture
    // would be used up without being seen.
    if (!sWanted || !SamePicture::IsTimeForOnce()) return;
    --sWanted;
    ++sDone;
    Draw::Full(*Plain(Colours::Red));
  });
  AtRest();
  sWanted = 1;
  EXPECT_EQ(DrawFrame().At(9, 9), Colours::Red);
  EXPECT_EQ(sDone, 1);
  EXPECT_EQ(AtRest().At(9, 9), Colours::Black);
}

INSTANTIATE_TEST_SUITE_P(Drivers, SparedPictures, testing::Bool());
