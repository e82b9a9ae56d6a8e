// The kinds of content as they are, on small folders of their own.
#include <gmock/gmock.h>

#include <filesystem>

#include "assets/asset_database_data.h"
#include "content/builder.h"
#include "content/pictures/clear_pixels.h"
#include "content/pictures/drawn_out.h"
#include "content/pictures/seamless.h"
#include "engine/base/file.h"
#include "engine/draw/mesh.h"
#include "engine/draw/pictures/image.h"
#include "engine/draw/pictures/picture_info.h"
#include "engine/object/asset_bundle.h"
#include "engine/object/component.h"
#include "engine/object/content.h"
#include "engine/object/template.h"

using testing::ElementsAre;
using testing::IsEmpty;

// Gives the tests a component with a method that can be called by name. Press aims at it in the
// templates, and the clip's event looks for its OnPlay, so renaming either breaks the expected
// texts.
class Screen : public Component {
 public:
  void OnPlay() {}
  METHODS(Component, OnPlay)
};
COMPONENT(Screen)

struct Choice {
  TextId Label;
  RECORD(Label)
};

// Has a field for each way a template can name something: another component, a method of it, a
// text, a template, and a list of records that hold names themselves.
class Press : public Component {
 public:
  Ref<Component> Target;
  MethodName Method;
  TextId Text;
  TemplatePath Opens;
  std::vector<Choice> Choices;
  FIELDS(Component, Target, Method, Text, Opens, Choices)
};
COMPONENT(Press)

class Row : public Component {
 public:
  // Is filled by its own name: the build looks for an object called Divider below the component. A
  // template without one has to say null, while Shadow may be missing without a word, as in
  // Row.json below.
  Ref<SceneObject> Divider;
  OptionalRef<SceneObject> Shadow;
  FIELDS(Component, Divider, Shadow)
};
COMPONENT(Row)

namespace {

class KindsTest : public testing::Test {
 protected:
  // Clears what an earlier run with the same process number may have left. The destructor does it
  // again, so each test starts with an empty folder even when several run in one process.
  KindsTest() { std::filesystem::remove_all(mFolder); }
  ~KindsTest() override { std::filesystem::remove_all(mFolder); }

  void Source(const std::string& path, std::string_view text) {
    WriteFile(mFolder + "/content/" + path, text);
  }
  Strings Build() {
    Strings lines;
    // Each call makes a new Builder on the same folders. A test can therefore build, change some
    // sources and build again, with the earlier sources and output still in place.
    for (const Mistake& mistake : Builder({mFolder + "/content", mFolder + "/out", {}, 2}).Run())
      lines.push_back(mistake.File + ":" + std::to_string(mistake.Line) + ": " + mistake.Text);
    return lines;
  }

  // The process number keeps test programs that run at the same time out of each other's folders.
  const std::string mFolder = testing::TempDir() + "kinds_test_" + std::to_string(getpid());
};

TEST_F(KindsTest, WhatTemplatesNameMustExist) {
  for (const char* language : {"en", "de", "fr", "es", "it"})
    Source("texts/" + std::string(language) + "/common.json", R"({ "TEXT_OK": "OK" })");
  const std::string start =
      R"({ "components": [ { "Screen": {} } ], "children": [ { "name": "Button", "components": [
  { "Press": { "Target": "/:Screen",
    )";
  Source("templates/Screens/Home.json", start + R"("Method": "OnPlay", "Text": "TEXT_OK",
    "Opens": "Screens/Home", "Choices": [ { "Label": "TEXT_OK" } ] } } ] } ] })");
  Source("templates/Row.json",
         R"({ "components": [ { "Row": {} } ], "children": [ { "name": "Divider" } ] })");
  // Has no child called Divider, and is right all the same because it says null.
  Source("templates/LastRow.json", R"({ "components": [ { "Row": { "Divider": null } } ] })");
  EXPECT_THAT(Build(), IsEmpty());

  Source("templates/Screens/Home.json", start + R"("Method": "OnPaly", "Text": "TEXT_KO",
    "Opens": "Screens/Hmoe",
    "Choices": [ { "Label": "TEXT_NO" } ], "Colour": "red" } } ] } ] })");
  // With the child renamed, Divider finds nothing. LastRow.json stays as it was and must still
  // cause no mistake.
  Source("templates/Row.json", R"({ "components": [ { "Row": {} } ], "children": [ { "name": "Line" } ] })");
  for (const char* scene : {"Start", "Splash", "Frontend", "Intermission", "RaceMultiHigh"})
    Source(Format("scenes/{0}.json", scene), "{}");
  Source("scenes/Race.json", "{\n\"from\": \"Screens/Lost\" }");
  // ElementsAre wants exactly these mistakes in this order: by file, then line, then text. That is
  // why the unknown field Colour comes before TEXT_NO, though it stands after it in the source.
  EXPECT_THAT(
      Build(),
      ElementsAre("scenes/Race.json:2: there is no template Screens/Lost",
                  "templates/Row.json:1: Row.Divider finds nothing of its name below /Row: name something, "
                  "or null",
                  "templates/Screens/Home.json:3: /Home:Screen has no method OnPaly",
                  "templates/Screens/Home.json:3: there is no text \"TEXT_KO\"",
                  "templates/Screens/Home.json:4: there is no template \"Screens/Hmoe\"",
                  "templates/Screens/Home.json:5: Press has no field Colour",
                  "templates/Screens/Home.json:5: there is no text \"TEXT_NO\""));
}

TEST_F(KindsTest, ClipsAreCheckedWhereTheyPlay) {
  Source("clips/Slide.json",
         R"({ "Tracks": [ { "Object": "Panel", "Field": "position", "Keys": [[0, 0, 0, 0]] } ],
    "Events": [ { "Time": 1, "Method": "OnPlay" } ] })");
  const std::string components =
      R"("components": [ { "Screen": {} }, { "Animation": { "Clips": ["Slide"] } } ])";
  Source("templates/Good.json", "{ " + components + R"(, "children": [ { "name": "Panel" } ] })");
  EXPECT_THAT(Build(), IsEmpty());
  // Plays the same clip with neither a Panel nor a component that has OnPlay. The mistakes are
  // told at the clip's lines and name the template at their end. Good.json is still there and adds
  // none.
  Source("templates/Bad.json", R"({ "components": [ { "Animation": { "Clips": ["Slide"] } } ] })");
  EXPECT_THAT(Build(), ElementsAre("clips/Slide.json:1: there is no object Panel in /Bad",
                                   "clips/Slide.json:2: nobody has the method OnPlay in /Bad"));
}

TEST_F(KindsTest, WhatCodeNamesMustExist) {
  Source("pictures/_Style.svg", "");
  for (const char* name : {"Tier1", "Tier2", "TierGold"})
    Source("pictures/" + std::string(name) + ".svg",
           R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>)");
  for (const char* language : {"en", "de", "fr", "es", "it"})
    Source("texts/" + std::string(language) + "/common.json",
           R"({ "TEXT_OK": "OK", "TEXT_COST": "{0} or {1}" })");
  // Braces stand for several names and can be nested: the second line gives Tier1 and Tier2, the
  // third TierGold, TierSilver and TierCopver. Only the last two have no picture.
  WriteFile(mFolder + "/src/ui/tiers.uses",
            "# By their number\ntexture Tier{1..2}\ntexture Tier{Gold,{Sil,Cop}ver}\n");
  WriteFile(
      mFolder + "/src/ui/tiers.cpp",
      "Translate(\"TEXT_OK\") + Translate(\"TEXT_TIER_\" + n);\nSet(\"TEXT_GO\");\n"
      "Format(\"TEXT_COST\", Price(1, \",\"), 2);\n"
      "Format(\"TEXT_COST\", Price(1, 2));\n"
      "Show(PopUp::Named(IsNew(player) ? \"Home/Hello\" : \"Home/Helo\"), PopUp::Named(\"Home/Bye\"));");
  Source("popups/Home.json", R"({ "Hello": {} })");
  // Within a line the mistakes go by their text: Home/Bye comes before Home/Helo, though the code
  // names it later. Files outside of content are told relative to it, hence the two dots.
  EXPECT_THAT(Build(), ElementsAre("../src/ui/tiers.cpp:2: there is no text \"TEXT_GO\"",
                                   "../src/ui/tiers.cpp:4: the text \"TEXT_COST\" takes 2 values, and gets 1",
                                   "../src/ui/tiers.cpp:5: there is no popup \"Home/Bye\"",
                                   "../src/ui/tiers.cpp:5: there is no popup \"Home/Helo\"",
                                   "../src/ui/tiers.uses:3: there is no texture \"TierCopver\"",
                                   "../src/ui/tiers.uses:3: there is no texture \"TierSilver\""));
}

TEST_F(KindsTest, OneDrawingMakesManyPictures) {
  Source("pictures/_Style.svg", "<style>\n.face { fill: #fff }\n</style>");
  Source("pictures/Buttons/_Button.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="32" height="16">
  <rect x="4" y="2" width="24" height="10" fill="{frame}"/></svg>)");
  // Two variants times two cuts make four pictures, each named after folder, variant and cut, such
  // as Buttons/BlueRight. A cut is x, y, width and height in the drawing's units, so Right covers
  // x from 12 to 32.
  Source("pictures/Buttons/Buttons.json", R"({ "drawing": "_Button.svg", "edges": true,
    "variants": { "Red": { "frame": "#f00" }, "Blue": { "frame": "#00f" } },
    "cut": { "Left": [0, 0, 12, 16], "Right": [12, 0, 20, 16] } })");
  EXPECT_THAT(Build(), IsEmpty());

  const PictureInfo& right = PictureInfo::Find("Buttons/BlueRight");
  EXPECT_EQ(right.Width, 20);
  EXPECT_EQ(right.Height, 16);
  // The rectangle covers x from 4 to 28 and y from 2 to 12 of a drawing of 32 by 16. That leaves 2
  // clear at the top, 32 - 28 = 4 at the right and 16 - 12 = 4 at the bottom.
  EXPECT_EQ(right.CountClear(PictureEdge::Top), 2);
  EXPECT_EQ(right.CountClear(PictureEdge::Right), 4);
  EXPECT_EQ(right.CountClear(PictureEdge::Bottom), 4);
  // Column 19 of the cut is column 31 of the drawing, beyond the rectangle's end at 28, so all 16
  // rows count as clear.
  EXPECT_EQ(right.CountClear(PictureEdge::Bottom, 19), 16);  // nothing opaque on this line
  const std::optional<Image> image = Image::Unpack(*Content::Read("textures/Buttons/BlueRight.pixels"));
  // The 20 units of the cut are stored in 40 pixels, while PictureInfo above still tells the size
  // in units.
  EXPECT_EQ(image->Width, 40);
  EXPECT_EQ(image->At(0, image->Height / 2), Colour(0, 0, 1));
  EXPECT_EQ(image->At(39, 0).B, 1) << "clear pixels keep the colour beside them";
}

TEST(Pictures, ClearPixelsTakeTheColourOfTheirNeighbours) {
  Image dot(5, 5);
  dot.Set(2, 2, Colours::Red);
  SpreadEdges(dot);
  // The corner is two steps from the dot in both directions, so the colour has to spread further
  // than to direct neighbours. Alpha stays 0: only the hidden colour changes.
  EXPECT_EQ(dot.At(0, 4), Colour(1, 0, 0, 0));
  EXPECT_EQ(dot.At(2, 2), Colours::Red);
}

TEST(Pictures, NoiseRepeatsWithoutASeamAndStaysAsRough) {
  Image slope(64, 32);
  // Red runs from 0 to 1 across and green from 0 to 1 down, so opposite edges start as far apart
  // as they can be.
  for (int y = 0; y < 32; ++y)
    for (int x = 0; x < 64; ++x)
      slope.Set(x, y, Colour(static_cast<float>(x) / 63, static_cast<float>(y) / 31, 0.5f));
  JoinEdges(slope);
  // i is a row in the first check and a column in the second, so the top and bottom edges are
  // compared over the left 32 of 64 columns.
  for (int i = 0; i < 32; ++i) {
    EXPECT_NEAR(slope.At(0, i).R, slope.At(63, i).R, 0.06f) << i;
    EXPECT_NEAR(slope.At(i, 0).G, slope.At(i, 31).G, 0.08f) << i;
  }
  EXPECT_NEAR(slope.At(20, 16).R, 20.0f / 63, 0.01f) << "the middle stays";
}

TEST(Pictures, AreDrawnOutSidewaysAcrossTheirSeam) {
  Image post(40, 1);
  post.Set(1, 0, Colour(1, 0.5f, 0));
  // DrawOut changes the image it is given, so the copy has to be made before either call.
  Image repeated = post;
  DrawOut(repeated, 12, true);
  DrawOut(post, 12, false);
  // Pixel 38 is only three steps from pixel 1 across the seam, by way of 39 and 0, but 37 the
  // other way. So it gets some of the colour only when the picture repeats. Pixel 20 is 19 steps
  // or more away on both sides and stays clear.
  EXPECT_GT(repeated.At(38, 0).A, 0.02f);
  EXPECT_EQ(post.At(38, 0).A, 0);
  EXPECT_EQ(repeated.At(20, 0).A, 0);
  EXPECT_NEAR(repeated.At(3, 0).G, 0.5f, 0.05f) << "what is clear has no colour to add";
}

TEST_F(KindsTest, ProductCodesCantBeTakenForEachOther) {
  Source("settings/signing.json",
         R"({ "Client_Everything": "a", "Server_Accounts": "b", "Server_ZIZ": "c" })");
  Source("settings/InAppPurchases.json",
         R"([{ "Code": "gold1" }, { "Code": "gold10" }, { "Code": "cashpack" }])");
  Source("configuration/IAPConfiguration.json", "{}");
  // cashpack is both a product and the code of an offer, and cash9 is in no list of products.
  // gold1 as an item is fine by itself: its mistake is that gold10 contains it.
  Source("configuration/BundleOfferConfiguration.json", R"({ "TimedRepeatStarterPacks": [
      { "IAPCode": "cashpack", "StarterPackItem1": "gold1", "StarterPackItem2": "cash9" }] })");
  // Only asks that these three are among the mistakes, and leaves open what else the small folder
  // lacks.
  const Strings mistakes = Build();
  for (const char* mistake :
       {"the code gold1 is part of gold10", "cashpack is sold by an offer", "there is no product cash9"})
    EXPECT_THAT(mistakes, testing::Contains(testing::HasSubstr(mistake)));
}

TEST_F(KindsTest, BundlesPackWhatIsBuilt) {
  Source("clips/Spin.json", R"({ "Length": 2 })");
  Source("templates/Cars/Falcon.json", "{}");
  Source("templates/Cars/Falcon/Wheel.json", "{}");
  Source("settings/signing.json",
         R"({ "Client_Everything": "a", "Server_Accounts": "b", "Server_ZIZ": "c" })");
  for (const char* name : {"accounts", "links", "servers", "social"})
    Source(Format("settings/{0}.json", name), "{}");
  // The two assets become entries in the order they are listed. What the pattern after "with"
  // finds, here the wheel, goes along without an entry of its own, hence a size of 2 below.
  Source("bundles/Car_Falcon.json",
         R"({ "type": "vehicle", "version": 3, "assets": ["template Cars/Falcon", "clip Spin"],
    "with": ["templates/Cars/Falcon/*"] })");
  EXPECT_THAT(Build(), IsEmpty());
  // The name ends in the version from the bundle's file, and the bundle's own name is written
  // small. Changing the version above means changing it here and in the database check.
  const auto bundle = AssetBundle::Unpack(*Content::Read("AssetBundles/High/car_falcon.High.3"));
  ASSERT_EQ(bundle->Entries().size(), 2u);
  EXPECT_EQ(bundle->Entries()[1].Kind + bundle->Entries()[1].Name, "clipSpin");
  EXPECT_TRUE(bundle->Load<Template>(0));
  const std::string database = Content::Read("asset_database_Default_Android").value_or("");
  AssetDatabaseData data;
  EXPECT_TRUE(data.ValidateAssetDatabase(database));
  EXPECT_TRUE(data.Deserialize(database));
  EXPECT_EQ(data.GetAssetsOfType(VexaAssetTypes::vehicle).size(), 1u);
  EXPECT_EQ(data.GetAssetVersion("Car_Falcon"), 3);

  Source("bundles/Car_Falcon.json", R"({ "assets": ["template Cars/Flacon"] })");
  EXPECT_THAT(Build(),
              ElementsAre("bundles/Car_Falcon.json:0: no built file is called templates/Cars/Flacon.*"));
}

TEST_F(KindsTest, ShadersAreCompiledWithEachFeature) {
  Source("shaders/Common/Fade.glsl", "float Fade(float value) {\n  return valeu;\n}");
  const std::string code = R"(@feature FADE
@pass Main
@vertex
void main() { gl_Position = ToScreen(ToWorld(VertexPosition)); }
@fragment
)";
  Source("shaders/Plain.glsl", code + "void main() { Output = vec4(1); }");
  // Fade.glsl is already there with its misspelled variable, but no shader includes it yet, so
  // nothing compiles it.
  EXPECT_THAT(Build(), IsEmpty());
  Source("shaders/Fading.glsl", code + "@include Common/Fade\nvoid main() { Output = vec4(Fade(1)); }");
  Source("shaders/Switched.glsl", code + "void main() {\n#if FADE\n  Output = 1;\n#endif\n}");
  Source("materials/Paint.json", "{ \"shader\": \"Plain\",\n  \"values\": { \"_Tnit\": 1 } }");
  const Strings mistakes = Build();
  // Compares just file and line, since the words after them are the shader compiler's own.
  const auto has = [](const char* start) { return testing::Contains(testing::StartsWith(start)); };
  EXPECT_THAT(mistakes, has("shaders/Common/Fade.glsl:2: "));
  EXPECT_THAT(mistakes, has("shaders/Switched.glsl:8: "));
  EXPECT_THAT(mistakes, has("materials/Paint.json:2: "));
  // Shows that the mistakes of the others don't spill over to a shader that is right, even though
  // a faulty material uses it.
  EXPECT_THAT(mistakes, testing::Not(has("shaders/Plain.glsl")));
}

// At this size a drawing is stored in 1.5 pixels for each of the game's.
TEST_F(KindsTest, PartsOfALargeDrawingEndWithIt) {
  Source("pictures/_Style.svg", "<style/>");
  Source("pictures/_Wall.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="642" height="4">
  <rect width="640" height="4" fill="#f00"/><rect x="640" width="2" height="4" fill="#00f"/></svg>)");
  // The last unit of the drawing, at 1.5 pixels each, goes from 961.5 to 963, so it doesn't start
  // on a whole pixel. Blue begins at 960. A piece rounded past the end would take in pixels that
  // the drawing doesn't have, and the loop below would find one that isn't pure blue.
  Source("pictures/Wall.json", R"({ "drawing": "_Wall.svg", "cut": { "Corner": [641, 3, 1, 1] } })");
  EXPECT_THAT(Build(), IsEmpty());
  const std::optional<Image> corner = Image::Unpack(*Content::Read("textures/WallCorner.pixels"));
  for (int x = 0; x < corner->Width; ++x) EXPECT_EQ(corner->At(x, 0), Colour(0, 0, 1)) << x;
}

TEST_F(KindsTest, AShadowFallsAwayFromTheSunAndIsCutOffWhereItsGroundEnds) {
  Source("shapes/Post.json", R"({ "parts": [ { "box": [1, 4, 1], "at": [0, 2, 0] } ] })");
  Source("shapes/Shadow.json",
         R"({ "parts": [ { "shape": "Post", "sun": [-0.5, 0.5, 0.25], "within": [0, 3] } ] })");
  EXPECT_THAT(Build(), IsEmpty());
  const std::optional<MeshData> shadow = MeshData::FromBytes(*Content::Read("meshes/Shadow.mesh"));
  // The sun is at x -0.5 for 0.5 of height, so each unit of height moves the shadow by 1 in x and,
  // with 0.25 in z, by -0.5 in z. The top, at height 4, would end at x = 4.5, but the ground ends
  // at 3.
  const Bounds ground = shadow->GetBounds();  // all of it would reach from -0.5 to 4.5
  EXPECT_FLOAT_EQ(ground.Min.x, 0);
  EXPECT_FLOAT_EQ(ground.Max.x, 3);
  // At the cut, x = 3, the post's edge at x = -0.5 throws its shadow from height 3.5, which moves
  // it by -1.75 in z.
  EXPECT_NEAR(ground.Min.z, -0.5f - 1.75f, 0.01f);
  EXPECT_FLOAT_EQ(ground.Max.z, 0.5f);
  EXPECT_EQ(ground.Min.y, ground.Max.y);
  for (const Colour& colour : shadow->Colours) EXPECT_EQ(colour.A, 0);
}

TEST_F(KindsTest, AQuadFadesAtItsEndsAndKeepsItsPicture) {
  Source("shapes/Row.json", R"({ "parts": [ { "quad": [10, 2], "fade": 1, "uv": [0.2, 0, 0.5, 1] } ] })");
  EXPECT_THAT(Build(), IsEmpty());
  const std::optional<MeshData> row = MeshData::FromBytes(*Content::Read("meshes/Row.mesh"));
  // Three quads: one unit fades at each end and the 8 between them are solid.
  EXPECT_EQ(row->TriangleCount(), 6u);
  for (size_t i = 0; i < row->Positions.size(); ++i) {
    const float x = row->Positions[i].x;
    EXPECT_EQ(row->Colours[i].A, std::abs(x) < 5 ? 1 : 0);
    // The picture starts at 0.2 and is 0.5 wide, so x = -4, where the fade ends, must have 0.25.
    // Spreading it evenly over each quad instead would squeeze it at the ends.
    EXPECT_NEAR(row->Uv[i].x, 0.2f + 0.5f * (x + 5) / 10, 0.001f);
  }
}

TEST_F(KindsTest, WhatCannotBeMadeIsAMistake) {
  // Post and Lamp contain each other, so following their parts would never end. Both files are
  // told.
  Source("shapes/Post.json", R"({ "parts": [ { "shape": "Lamp" } ] })");
  Source("shapes/Lamp.json", R"({ "parts": [ { "shape": "Post" } ] })");
  Source("shapes/Wall.json", R"({ "parts": [ { "box": [1, 1, 1], "material": -1 } ] })");
  Source("car_rules.json", "{}");
  Source("car_styles.json", R"({ "Coupe": {} })");
  Source("cars/Twin.json", R"({ "From": "Twin" })");
  Source("cars/Flat.json", R"({ "Body": { "Wheelbase": 0 } })");
  // The nearly empty car files may bring further mistakes, so the expected ones only have to be
  // among them.
  const Strings mistakes = Build();
  EXPECT_THAT(mistakes,
              testing::IsSupersetOf(
                  {"shapes/Lamp.json:0: is a part of itself", "shapes/Post.json:0: is a part of itself",
                   "shapes/Wall.json:0: there is no material -1: they count from 0",
                   "car_rules.json:0: CarPPData is missing",
                   "cars/Flat.json:1: Wheelbase: 0 isn't between 1.7 and 3.9",
                   "cars/Twin.json:1: this must be the key of a car that doesn't start from another one"}));
}

TEST_F(KindsTest, FaultyDrawingsSayWhere) {
  // The style's ids count for each drawing: Lost.svg may use Soft without defining it, and
  // Same.svg may not define it again.
  Source("pictures/_Style.svg", "<defs>\n<filter id=\"Soft\"/></defs>");
  const std::string start = "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"4\" height=\"4\">\n";
  Source("pictures/Broken.svg", start + "<g>\n</svg>");
  Source("pictures/Lost.svg",
         start + "<g filter=\"url(#Soft)\"/>\n<g filter=\"url(#Sfot)\" class=\"big\"/></svg>");
  Source("pictures/Same.svg", start + "<filter id=\"Soft\"/></svg>");
  Source("pictures/Shapeless.svg", "<svg>\n</svg>");
  const Strings mistakes = Build();
  // Stops the test here if the number is wrong, since the lines below read the mistakes by their
  // place in the list.
  ASSERT_EQ(mistakes.size(), 5u) << testing::PrintToString(mistakes);
  EXPECT_THAT(mistakes[0], testing::StartsWith("pictures/Broken.svg:3: "));
  EXPECT_EQ(mistakes[1], "pictures/Lost.svg:3: nothing has the id \"Sfot\"");
  EXPECT_EQ(mistakes[2], "pictures/Lost.svg:3: there is no class \"big\"");
  EXPECT_EQ(mistakes[3], "pictures/Same.svg:2: the id \"Soft\" is taken already");
  EXPECT_EQ(mistakes[4], "pictures/Shapeless.svg:1: <svg> needs a width in whole pixels");
}

}  // namespace
