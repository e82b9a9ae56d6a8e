/*
 * Checks how materials find their values, how shaders and materials are read from files, and how
 * renderers share or copy them. The fixture points the content folder at a temporary directory, so
 * a test writes its files first and then loads them by name. Most results are judged by Shown,
 * which fills the window with a material and reads one pixel, while LogCapture holds the messages
 * that faulty files must leave. A LogCapture has to exist before the step whose messages it should
 * catch.
 */
#include "engine/draw/shading/material.h"

#include <filesystem>

#include "engine/base/file.h"
#include "engine/base/log.h"
#include "engine/draw/drawing.h"
#include "engine/draw/pictures/picture_info.h"
#include "engine/draw/shading/light.h"
#include "engine/object/content.h"
#include "engine/object/template.h"

namespace {

// A folder of content that is made on the way, and gone afterwards.
class MaterialFiles : public Drawing {
 protected:
  // mkdtemp writes the final name over the X characters, so it needs a string it may change and
  // not a literal.
  MaterialFiles() {
    std::string folder = testing::TempDir() + "contentXXXXXX";
    mFolder = mkdtemp(folder.data());
    Content::SetFolder(mFolder);
  }
  // Runs before the base destructor, so the files are already gone while the world is being
  // cleared.
  ~MaterialFiles() override { std::filesystem::remove_all(mFolder); }
  void Write(const std::string& path, std::string_view text) const { WriteFile(mFolder + "/" + path, text); }

  // Pixel (9, 9) is near the lower left corner, at about 0.03 of the width, so a texture is read
  // close to its left edge unless its place is shifted.
  Colour Shown(const Material& material) const {
    Draw::SetTarget(nullptr);
    Draw::Full(material);
    return Draw::Capture().At(9, 9);
  }

 private:
  std::string mFolder;
};

// Each part leaves its own trace in the colour: _Tint and _Power multiply it, GREY copies red into
// green and blue, and a detail level below 600 sets blue to 1.
constexpr const char* kSimple = R"(
@texture _MainTex white
@colour _Tint 1 1 1 1
@float _Power 1
@feature GREY
@detail 600 400
passed vec2 Uv;
@pass Main
@vertex
void main() { Uv = VertexUv; gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() {
  Output = texture(_MainTex, Place(Uv, _MainTex_Place)) * _Tint * _Power;
#if GREY
  Output.rgb = vec3(Output.r);
#endif
#if DETAIL < 600
  Output.b = 1.0;
#endif
}
)";

}  // namespace

TEST_F(MaterialFiles, ValuesComeFromTheMaterialThenFromAllThenFromTheShader) {
  Material material(Shader::Compile("Simple", kSimple));
  EXPECT_TRUE(material.Has("_Power"));
  EXPECT_FALSE(material.Has("_Other"));
  EXPECT_TRUE(Same(Shown(material), Colours::White));
  Draw::SetGlobalColour("_Tint", Colours::Green);
  EXPECT_TRUE(Same(Shown(material), Colours::Green));
  // Reading follows the same order as drawing: with no value of its own, the material reports the
  // one set for all.
  EXPECT_EQ(material.GetColour("_Tint"), Colours::Green);
  material.SetColour("_Tint", Colours::Red);
  EXPECT_TRUE(Same(Shown(material), Colours::Red));
  material.SetFloat("_Power", 0.5f);
  EXPECT_TRUE(Same(Shown(material), {0.5f, 0, 0}));
  material.SetFeature("GREY");
  EXPECT_TRUE(Same(Shown(material), {0.5f, 0.5f, 0.5f}));
  material.SetFeature("GREY", false);
  // Features add up, unlike values: the material has just switched GREY off, yet the global switch
  // is enough to turn it on.
  Draw::SetGlobalFeature("GREY", true);
  EXPECT_TRUE(Same(Shown(material), {0.5f, 0.5f, 0.5f}));
}

// Textures that reach the graphics card only now must not push aside those that are already in place.
TEST_F(MaterialFiles, SeveralTexturesStandSideBySide) {
  Material material(Shader::Compile("Three", R"(
@texture _A
@texture _B
@texture _C
@pass Main
@vertex
void main() { gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() {
  vec2 uv = vec2(0.5);
  Output = vec4(texture(_A, uv).r, texture(_B, uv).g, texture(_C, uv).b, 1.0);
})"));
  // The channels that the shader doesn't read are 1, so a texture in the wrong slot shows. With _C
  // in the place of _A, for example, red would be 1 and not 0.2.
  const auto ofColour = [](float r, float g, float b) {
    return std::make_shared<Texture>(Image(1, 1, {r, g, b}));
  };
  material.SetTexture("_A", ofColour(0.2f, 1, 1));
  material.SetTexture("_B", ofColour(1, 0.4f, 1));
  material.SetTexture("_C", ofColour(1, 1, 0.6f));
  EXPECT_TRUE(Same(Shown(material), {0.2f, 0.4f, 0.6f}));
}

TEST_F(MaterialFiles, DetailStaysBelowBothCeilings) {
  const Asset<Shader> shader = Shader::Compile("Simple", kSimple);
  Material material(shader);
  material.SetColour("_Tint", Colours::Red);
  EXPECT_EQ(shader->Detail(), 600);
  // One below 600 leaves only the 400 level, whose blue of 1 joins the red tint.
  shader->SetDetailCeiling(599);
  EXPECT_TRUE(Same(Shown(material), {1, 0, 1}));
  shader->SetDetailCeiling(1000);
  // The lower ceiling wins: 1000 would allow 600, but 450 leaves 400.
  Shader::SetGlobalDetailCeiling(450);
  EXPECT_EQ(shader->Detail(), 400);
  Shader::SetGlobalDetailCeiling(100);  // something is always drawn
  EXPECT_EQ(shader->Detail(), 400);
}

TEST_F(MaterialFiles, FilesGiveValuesAndFaultsNameTheirLine) {
  Write("shaders/Simple.glsl", kSimple);
  Image halves(2, 1, Colours::Red);
  halves.Set(1, 0, Colours::Green);
  Write("textures/Halves.png", halves.ToPng());
  // The description overrides the picture's real size of 2 by 1. Nearest keeps the two halves from
  // blending.
  Write("textures/Halves.json", R"({ "width": 20, "height": 10, "wrap": "Repeat", "filter": "Nearest" })");
  Write("materials/Good.json", R"({ "shader": "Simple", "queue": 3005,
    "values": { "_MainTex": { "texture": "Halves", "offset": [0.5, 0] }, "_Power": 1 } })");
  const Asset<Material> good = Material::Load("Good");
  ASSERT_TRUE(good);
  EXPECT_EQ(good->Queue(), 3005);
  EXPECT_EQ(good->MainTexture()->Width(), 20);
  // The offset moves the pixel's u from about 0.03 to 0.53, into the green half. Without it the
  // result would be red.
  EXPECT_TRUE(Same(Shown(*good), Colours::Green));

  LogCapture log;
  Write("materials/Bad.json",
        "{ \"shader\": \"Simple\",\n \"values\": {\n \"_Bower\": 1,\n \"_MainTex\": \"Nothing\" } }");
  EXPECT_TRUE(Material::Load("Bad"));
  EXPECT_TRUE(log.Contains("materials/Bad.json:3: its shader has no parameter \"_Bower\""));
  EXPECT_TRUE(log.Contains("materials/Bad.json:4: there is no texture \"Nothing\""));
  Write("materials/Worse.json", "{ \"shader\": \"Simple\",\n \"features\": \"GREY\", \"queue\": 3005 }");
  const Asset<Material> worse = Material::Load("Worse");
  // The queue stands after the faulty entry, so this shows that reading goes on past it.
  EXPECT_EQ(worse->Queue(), 3005);
  EXPECT_TRUE(log.Contains("materials/Worse.json:2: \"features\" holds"));
  // Only a missing file gives no material at all.
  EXPECT_FALSE(Material::Load("Missing"));

  // What a template names has a stand-in, so that those who paint it find something to paint.
  Write("templates/Car.json", R"({ "components": [ { "MeshRenderer": { "Materials": ["Missing"] } } ] })");
  const Ref car = BuildTemplate("Car")->Get<MeshRenderer>();
  ASSERT_TRUE(car->OwnMaterial());
  EXPECT_TRUE(Same(Shown(*car->OwnMaterial()), Colours::White));
}

TEST_F(MaterialFiles, ADamagedPictureDescriptionStillGivesItsSize) {
  // Only the description is written, without a picture, and its one bad entry must not cost the
  // size.
  Write("textures/Strip.json", R"({ "width": 20, "height": 10,  "clearTop": 3 })");
  LogCapture log;
  EXPECT_EQ(PictureInfo::Find("Strip").Width, 20);
  EXPECT_TRUE(log.Contains("textures/Strip.json: \"clearTop\""));
}

TEST_F(MaterialFiles, AFaultyShaderIsReportedAndAPlainOneDraws) {
  Write("shaders/Common/Broken.glsl", "float Half() {\n  return halff;\n}\n");
  struct Case {
    const char* Text;
    const char* Report;
  };
  // Lines count from the top of the file in which the fault stands, so a fault in an included file
  // carries that file's name and line. The list of features holds 26 single letters and 7 pairs,
  // 33 in all, one more than allowed.
  const Case cases[] = {
      {"@pass Main\n@vertex\nvoid main() { gl_Position = vec4(1.0); }\n@fragment\nvoid main() {\n  Output = "
       "nothing;\n}",
       "shaders/Bad.glsl:6: `nothing' undeclared"},
      {"@include Common/Broken\n@pass Main\n@vertex\nvoid main() { gl_Position = vec4(1.0); "
       "}\n@fragment\nvoid main() {}",
       "shaders/Common/Broken.glsl:2: `halff' undeclared"},
      {"@queue Late\n@pass Main", "shaders/Bad.glsl:1: \"Late\" is none of Background, Opaque"},
      {"@blend alpha\n@pass Main", "shaders/Bad.glsl:1: this belongs into a pass"},
      {"@colour _Tint red\n@pass Main", "shaders/Bad.glsl:1: \"red\" is not a number"},
      {"void main() {}", "shaders/Bad.glsl:1: there is no @pass"},
      {"@feature A B C D E F G H I J K L M N O P Q R S T U V W X Y Z AA BB CC DD EE FF GG\n@pass Main",
       "shaders/Bad.glsl:1: a shader may have 32 features"},
      {"@include Nothing\n@pass Main", "shaders/Bad.glsl:1: there is no shaders/Nothing.glsl"}};
  for (const Case& each : cases) {
    LogCapture log;
    Material material(Shader::Compile("Bad", each.Text));
    // The plain shader that steps in draws with _Color, so green proves that it was used.
    material.SetColour("_Color", Colours::Green);
    EXPECT_TRUE(Same(Shown(material), Colours::Green)) << each.Text;
    EXPECT_TRUE(log.Contains(each.Report)) << each.Text << "\n"
                                           << (log.Lines().empty() ? "" : log.Lines()[0].Text);
    EXPECT_FALSE(material.GetShader()->Faults().empty());
    // Once is enough.
    const size_t lines = log.Lines().size();
    Shown(material);
    EXPECT_EQ(log.Lines().size(), lines);
  }
}

TEST_F(MaterialFiles, ARendererGetsItsOwnCopyOnce) {
  const Asset<Material> paint = Plain(Colours::Red);
  paint->SetName("Paint");
  MeshRenderer *a = AddSquare({-5, 0, 0}, paint), *b = AddSquare({5, 0, 0}, paint);
  // The first call makes the copy and later calls return the same one. Painting it leaves the
  // shared material red for the other square.
  a->OwnMaterial()->SetColour("_Color", Colours::Green);
  Material* own = a->OwnMaterial();
  EXPECT_EQ(own->Name(), "Paint (Instance)");
  EXPECT_EQ(a->SharedMaterial().Get(), own);
  EXPECT_EQ(b->SharedMaterial(), paint);
  // A copy of the object shares the material until it asks for one of its own.
  const Ref copy = a->Owner()->Copy()->Get<MeshRenderer>();
  EXPECT_EQ(copy->SharedMaterial().Get(), own);
  EXPECT_NE(copy->OwnMaterial(), own);
  // A copy of a copy doesn't get "(Instance)" added a second time.
  EXPECT_EQ(copy->OwnMaterial()->Name(), "Paint (Instance)");
  const Image picture = DrawFrame();
  EXPECT_TRUE(Same(SeenAt(picture, {-5, 0, 0}), Colours::Green));
  EXPECT_TRUE(Same(SeenAt(picture, {5, 0, 0}), Colours::Red));
}

// A new material often stands where the last own one stood in memory.
TEST_F(MaterialFiles, ARendererNeverTakesASharedMaterialForItsOwn) {
  MeshRenderer* square = AddSquare({0, 0, 0}, Colours::Red);
  for (int i = 0; i < 20; ++i) {
    square->OwnMaterial();
    // Lets go of the own material before the next one is made, so that the new one can get the
    // same address. A renderer that knew its own material by address alone would then take the
    // shared one for it and change it for everybody.
    square->SetSharedMaterial(nullptr);
    const Asset<Material> shared = Plain(Colours::Blue);
    square->SetSharedMaterial(shared);
    ASSERT_NE(square->OwnMaterial(), shared.Get());
  }
}

TEST_F(MaterialFiles, ShadersReadLightmapsAndTheNearestLights) {
  const auto lit = std::make_shared<Material>(Shader::Compile("Lit", R"(
passed vec2 Uv;
@pass Main
@vertex
void main() { Uv = VertexUv2; gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
void main() { Output = texture(Lightmap, Place(Uv, LightmapPlace)) * LightColours[0]; })"));
  Image halves(2, 1, Colours::Red);
  halves.Set(1, 0, Colours::Green);
  Lightmaps::Set({nullptr, std::make_shared<Texture>(halves)});
  MeshRenderer *left = AddSquare({-5, 0, 0}, lit), *right = AddSquare({5, 0, 0}, lit);
  left->Lightmap = right->Lightmap = 1;
  // The first two numbers scale and the last two shift: u runs from 0.1 to 0.11 here, in the red
  // half, and from 0.9 to 0.91 for the right square, in the green half.
  left->LightmapPlace = {0.01f, 1, 0.1f, 0};
  right->LightmapPlace = {0.01f, 1, 0.9f, 0};
  // Each square is 1 unit from one lamp and 11 from the other. As the shader uses only the first
  // light, the left square must get the half-bright lamp and the right one the full lamp.
  for (const float x : {-6.0f, 6.0f}) {
    auto* lamp = (new SceneObject("Lamp"))->Add<Light>();
    lamp->Owner()->SetPosition({x, 0, 0});
    lamp->Kind = LightKind::Point;
    lamp->Intensity = x < 0 ? 0.5f : 1.0f;
  }
  const Image picture = DrawFrame();
  EXPECT_TRUE(Same(SeenAt(picture, {-5, 0, 0}), {0.5f, 0, 0}));
  EXPECT_TRUE(Same(SeenAt(picture, {5, 0, 0}), Colours::Green));
}

TEST_F(Drawing, AValueSwitchesItsFeatureOnAndAnUnknownNameIsAnError) {
  const Asset<Material> material = Material::Make("UI");
  const LogCapture log;
  material->SetColour("_Tint", Colours::Red);
  material->SetFloat("_Gloss", 1);  // of a shader that isn't loaded
  EXPECT_FALSE(material->HasFeatures());
  EXPECT_TRUE(log.Lines().empty());
  // Setting the value is what switches CLIP on, even when the value is 0.
  material->SetFloat("_ClipPos", 0);
  EXPECT_TRUE(material->HasFeature("CLIP"));
  EXPECT_FALSE(material->HasFeature("CLIP_BELOW"));
  material->SetFloat("_ClipPoss", 0);
  EXPECT_TRUE(log.Contains("_ClipPoss"));
}
