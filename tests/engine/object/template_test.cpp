/*
 * Writes small JSON files into a temporary content folder, builds objects and scenes from them,
 * and checks the result. Gauge and TurboGauge are components made for this: their fields cover
 * references, lists, an enum and plain values, and Seen records what was there when OnCreate ran.
 * The tests go from inheritance between templates, through the problems that Template::Read
 * reports, to the sharing of assets and the change of scenes, which takes effect in Frame::Run and
 * not at the call.
 */
#include "engine/object/template.h"

#include <filesystem>

#include <gtest/gtest.h>

#include "engine/base/file.h"
#include "engine/base/log.h"
#include "engine/object/component.h"
#include "engine/object/content.h"
#include "engine/object/frame.h"
#include "engine/object/scenes.h"
#include "engine/object/world.h"

// The gap before 100 shows that files give the value by its name and not by its position.
ENUM(GaugeLook, Pips, Bar, Unlimited = 100)

class Gauge : public Component {
 public:
  // No file of the first test sets this one; it is filled with the child that has the field's
  // name.
  Ref<SceneObject> Countdown;
  Ref<Gauge> Twin;
  std::vector<Ref<SceneObject>> Pips;
  GaugeLook Look = GaugeLook::Pips;
  float FadeTime = 0.25f;
  std::string Title;
  // Not among the FIELDS, so files can't set it; OnCreate alone writes it.
  std::string Seen;

 private:
  void OnCreate() override {
    for (const SceneObject* pip : Pips) Seen += pip->Name();
  }
  // Names the base class first, then the fields that a template file may set.
  FIELDS(Component, Countdown, Twin, Pips, Look, FadeTime, Title)
};
COMPONENT(Gauge)

class TurboGauge : public Gauge {
 public:
  int Boost = 1;
  // With Gauge as the base, files can set its fields on a TurboGauge, too, such as Title and Twin
  // below.
  FIELDS(Gauge, Boost)
};
COMPONENT(TurboGauge)

class Templates : public testing::Test {
 protected:
  Templates() {
    mFolder =
        (std::filesystem::temp_directory_path() / ("vexa_templates_" + std::to_string(getpid()))).string();
    Content::SetFolder(mFolder);
  }
  ~Templates() override { std::filesystem::remove_all(mFolder); }
  // The path is relative to the content folder, begins with the folder of its kind and goes
  // without the ending.
  void Write(const std::string& path, const std::string& text) {
    WriteFile(mFolder + "/" + path + ".json", text);
  }

  std::string mFolder;
};

TEST_F(Templates, StartFromOthersAndChangeWhatIsTheirOwn) {
  // "One" is looked up from the object itself, "/Two" from the root of the file. Both lead to
  // children here, so Seen becomes "OneTwo".
  Write("templates/Common/Gauge", R"({
    "layer": "GUI", "position": [1, 2],
    "components": [ { "Gauge": { "Title": "fuel", "FadeTime": 2, "Pips": ["One", "/Two"], "Look": "Unlimited" } } ],
    "children": [ { "name": "One" }, { "name": "Two" }, { "name": "Countdown", "active": false } ] })");
  // The child One has the name of an inherited one and changes that instead of adding another. In
  // "Small:Gauge", the part before the colon is the object and the part after it the component's
  // class.
  Write("templates/Home", R"({
    // a derived class takes the place of its base and keeps its values
    "from": "Common/Gauge",
    "components": [ { "TurboGauge": { "Boost": 3, "Title": "turbo", "Twin": "Small:Gauge" } } ],
    "children": [ { "name": "One", "tag": "first" },
                  { "from": "Common/Gauge", "name": "Small", "scale": 0.5,
                    "components": [ { "Gauge": { "Pips": ["Two"], "Twin": "/:Gauge" } }, { "Gauge": {} } ] } ] })");

  const Ref<SceneObject> home = BuildTemplate("Home");
  ASSERT_TRUE(home);
  EXPECT_EQ(home->Name(), "Home(Clone)");
  EXPECT_EQ(home->LocalPosition(), Vector3(1, 2, 0));
  // The TurboGauge has replaced the inherited Gauge; had it been added, there would be two.
  ASSERT_EQ(home->Components().size(), 1u);
  const Ref gauge = home->Get<TurboGauge>();
  ASSERT_TRUE(gauge);
  EXPECT_EQ(gauge->Boost, 3);
  EXPECT_EQ(gauge->Title, "turbo");
  EXPECT_EQ(gauge->FadeTime, 2);
  EXPECT_EQ(gauge->Look, GaugeLook::Unlimited);
  EXPECT_EQ(gauge->Seen, "OneTwo");                       // references are there when the first hook runs
  EXPECT_EQ(gauge->Countdown, home->Child("Countdown"));  // left out: found by the field's name
  EXPECT_EQ(home->Child("One")->Tag(), "first");

  const Ref<SceneObject> small = home->Child("Small");
  EXPECT_EQ(small->Layer(), Layers::Named("GUI"));
  // The first entry in the file changes the inherited Gauge, and the second, empty one adds
  // another.
  EXPECT_EQ(small->GetAll<Gauge>().size(), 2u);
  // A list in the file replaces the inherited list, so One is gone.
  EXPECT_EQ(small->Get<Gauge>()->Seen, "Two");
  EXPECT_EQ(small->Get<Gauge>()->Twin, gauge);  // "/" is the root of the file that says so
  EXPECT_EQ(gauge->Twin, small->Get<Gauge>());

  // What code builds below another object has its layer, too, where the file names none.
  auto* below = new SceneObject("Below");
  below->SetLayer(Layers::Named("Map"));
  const Ref<SceneObject> second = BuildTemplate("Home", below);
  // Home gets GUI from Common/Gauge, and an inherited layer counts as named, so Map isn't taken
  // over.
  EXPECT_EQ(second->Layer(), Layers::Named("GUI"));
  Write("templates/Plain", R"({ "children": [ { "name": "Own", "layer": "GUI" }, { "name": "None" } ] })");
  const Ref<SceneObject> plain = BuildTemplate("Plain", below);
  EXPECT_EQ(plain->Layer(), Layers::Named("Map"));
  EXPECT_EQ(plain->Child("None")->Layer(), Layers::Named("Map"));
  EXPECT_EQ(plain->Child("Own")->Layer(), Layers::Named("GUI"));
  // The new layer reaches the child that names none, while Own keeps the GUI of its file.
  Write("templates/Moved", R"({ "from": "Plain", "layer": "Far" })");
  const Ref<SceneObject> moved = BuildTemplate("Moved", below);
  EXPECT_EQ(moved->Child("None")->Layer(), Layers::Named("Far"));
  EXPECT_EQ(moved->Child("Own")->Layer(), Layers::Named("GUI"));
}

TEST_F(Templates, NameFileLineAndMistakeAndBuildTheRest) {
  Write("templates/Broken", R"({
    "colour": 3,
    "components": [
      { "Gauge": { "Titel": "x", "FadeTime": "slow", "Countdown": "Nowhere", "Title": "right" } },
      { "Gage": {} } ],
    "children": [ { "from": "Missing" }, { "from": "Broken", "name": "Again" } ] })");
  Write("templates/Cut", "{ \"name\": ");

  std::vector<Template::Problem> problems;
  // Reading goes on after a mistake and still gives a template, so one call collects all these
  // problems and the valid Title can be built.
  const std::shared_ptr<Template> broken = Template::Read("templates", "Broken", problems);
  std::string text;
  for (const Template::Problem& problem : problems)
    text += problem.File + ":" + std::to_string(problem.Line) + ": " + problem.Text + "\n";
  EXPECT_NE(text.find("templates/Broken.json:2: objects have no 'colour'"), std::string::npos) << text;
  EXPECT_NE(text.find("templates/Broken.json:4: Gauge has no field Titel"), std::string::npos) << text;
  EXPECT_NE(text.find("templates/Broken.json:4: Gauge.FadeTime:"), std::string::npos) << text;
  EXPECT_EQ(text.find("Nowhere"), std::string::npos) << "it may stand in what is missing\n" << text;
  EXPECT_NE(text.find("templates/Broken.json:5: there is no component class Gage"), std::string::npos)
      << text;
  EXPECT_NE(text.find("there is no template Missing"), std::string::npos) << text;
  EXPECT_NE(text.find("Broken starts from itself"), std::string::npos) << text;
  EXPECT_EQ(broken->Build()->Get<Gauge>()->Title, "right");

  problems.clear();
  // Even a file that breaks off in the middle gives a template, with a single problem.
  EXPECT_TRUE(Template::Read("templates", "Cut", problems));
  ASSERT_EQ(problems.size(), 1u);
  EXPECT_EQ(problems[0].Line, 1);

  // No template is missing here, so nothing else could hold the object, and the same name is
  // reported this time.
  Write("templates/Lost", R"({ "components": [ { "Gauge": { "Countdown": "Nowhere", "Title": "" } } ] })");
  problems.clear();
  EXPECT_TRUE(Template::Read("templates", "Lost", problems));
  ASSERT_FALSE(problems.empty());
  EXPECT_EQ(problems[0].Text, "Gauge.Countdown: there is no object Nowhere");

  // What the engine itself refuses is a mistake like the others.
  std::string layers;
  for (int i = 1; i <= 32; ++i) layers += "\n{ \"layer\": \"Layer" + std::to_string(i) + "\" },";
  Write("templates/Layers", "{ \"children\": [" + layers + "{} ] }");
  problems.clear();
  EXPECT_TRUE(Template::Read("templates", "Layers", problems));
  ASSERT_EQ(problems.size(), 1u);
  EXPECT_EQ(problems[0].Line, 33);
  const LogCapture log;
  EXPECT_EQ(BuildTemplate("Nothing"), nullptr);
}

TEST_F(Templates, AnAssetIsSharedWhileSomebodyHoldsIt) {
  Write("templates/Tile", "{}");
  Asset<Template> first = Assets::Load<Template>("Tile");
  EXPECT_EQ(Assets::Load<Template>("Tile"), first);
  EXPECT_EQ(first->Path(), "Tile");
  // That was the last holder, so the asset is unloaded: the list of loaded assets doesn't keep it
  // alive. Using the empty reference throws.
  first = nullptr;
  EXPECT_THROW(first->Path(), NullReferenceError);
  EXPECT_FALSE(Assets::IsLoaded(KeyOf<Template>(), "Tile"));
}

TEST_F(Templates, AScenePutsItselfInThePlaceOfTheFormerOne) {
  Write("scenes/Splash",
        R"({ "children": [ { "name": "Logo", "components": [ { "Gauge": { "Pips": ["/Lamp"] } } ] },
                                            { "name": "Lamp" } ] })");
  Write("templates/Common/Road", R"({ "tag": "Wet" })");
  Write("scenes/Race", R"({ "children": [ { "name": "Road", "from": "Common/Road" } ] })");
  (new SceneObject("Persistence"))->KeepAcrossScenes();
  // Opening is a request that the next frame carries out, so there is no current scene yet.
  Scenes::Open("Splash");
  EXPECT_EQ(Scenes::Current(), "");
  Frame::Run(0.02);
  EXPECT_EQ(Scenes::Current(), "Splash");
  ASSERT_TRUE(World::Find("/Logo"));
  // Lamp comes after Logo in the file, so references must be looked up once all the objects are
  // there.
  EXPECT_EQ(World::Find("Logo")->Get<Gauge>()->Pips[0], World::Find("/Lamp"));

  // The reference turns false when the scene's objects are destroyed, which shows that Logo really
  // went.
  const Ref<SceneObject> logo = World::Find("Logo");
  Scenes::OpenInBackground("Race");
  EXPECT_TRUE(Scenes::IsLoading());
  Frame::Run(0.02);
  EXPECT_FALSE(logo);
  // Persistence, which was kept, and Road; both roots of the former scene are gone.
  EXPECT_EQ(World::Roots().size(), 2u);
  EXPECT_TRUE(World::Find("Persistence"));
  EXPECT_EQ(World::Find("Road")->Tag(), "Wet") << "scenes start from templates";

  // A long one is read over several frames, while the present one goes on.
  std::string lamps;
  // Sixty lamps make the scene long enough to need a third frame.
  for (int i = 0; i < 60; ++i)
    lamps += R"({ "name": "Lamp", "components": [ { "Gauge": { "Title": "x" } } ] },)";
  Write("scenes/City", R"({ "children": [ )" + lamps + R"({ "name": "End" } ] })");
  Scenes::OpenInBackground("City");
  Frame::Run(0.02);
  Frame::Run(0.02);
  // After two frames the new scene isn't finished, so Race and its Road must still be there
  // untouched. The third frame changes both together.
  EXPECT_EQ(Scenes::Current(), "Race");
  EXPECT_TRUE(World::Find("Road"));
  Frame::Run(0.02);
  EXPECT_EQ(Scenes::Current(), "City");
  EXPECT_FALSE(World::Find("Road"));
  // One for each lamp; End has none, and nothing is built twice.
  EXPECT_EQ(World::FindAll<Gauge>().size(), 60u);
  // Back to a known scene, which the failing request below has to leave in place.
  Scenes::Open("Race");
  Frame::Run(0.02);

  const LogCapture log;
  Scenes::Open("Nowhere");
  Frame::Run(0.02);
  EXPECT_EQ(Scenes::Current(), "Race");
  EXPECT_TRUE(log.Contains("there is no scene Nowhere"));
}
