/*
 * Plays small timelines built from templates and checks where their targets are after a given
 * number of steps. A controller holds triggers, each trigger starts an element, and an element
 * finds its target by name below the host and lets its variables change it. The loader creates the
 * controllers, plays them by name and can redirect an element to another target. A step is a
 * sixtieth of a second, which ties the step counts to the lengths in the templates. The last test
 * brings its own game, because it needs one that draws.
 */
#include "engine/draw/particles.h"
#include "engine/kit/sprite.h"
#include "ui/cameras/gui_camera_shake.h"
#include "ui/spare/more_anim_variables.h"
#include "ui/spare/more_chainable_trigger.h"
#include "ui/spare/parameterised_target.h"
#include "ui/timelines/anim_controller.h"
#include "ui/timelines/anim_loader.h"
#include "ui/timelines/anim_variables.h"
#include "ui/timelines/chainable_trigger.h"
#include "ui_fixture.h"

namespace {

using enum PlayableState;

// A goes from 0 to 1 in the first second. B follows a quarter later and takes two. C borrows A's move, twice as fast.
constexpr const char* kThreeMoves = R"({ "children": [ { "name": "Show",
  "components": [ { "AnimController": {} },
    { "TriggerElement": { "Element": "First" } },
    { "TriggerElement": { "Element": "Second", "RelativeTo": "PreviousTriggerEnd", "Offset": 0.25 } },
    { "TriggerElement": { "Element": "Third", "RelativeTo": "PreviousTriggerStart", "Offset": -5 } },
    { "ParameterisedTarget": { "Name": "Who", "Elements": ["First"] } } ],
  "children": [
    { "name": "First", "components": [ { "AnimElement": { "TargetName": "A" } },
      { "VariableTransformPosition": { "IdleValue": [-1, 0, 0], "EndValue": [1, 0, 0] } } ] },
    { "name": "Second", "components": [ { "AnimElement": { "TargetName": "B", "Length": 2 } },
      { "VariableTransformPosition": { "IdleValue": [-1, 0, 0], "EndValue": [1, 0, 0] } } ] },
    { "name": "Third", "components": [ { "ElementReuser": {
      "TargetName": "C", "ElementToReuse": "/Show/First", "OverrideLength": true, "Length": 0.5 } } ] } ] } ] })";

class Timelines : public UiFixture {
 protected:
  Timelines() {
    // The targets have to exist by name before a timeline plays; they all start at 0.
    for (const char* name : {"A", "B", "C", "D"}) new SceneObject(name, mHost);
  }
  AnimController& Load(const std::string& text) {
    WriteTemplate("Timelines", text);
    // Without this the timeline could start on loading, and the tests want to choose the moment
    // themselves.
    mLoader->AutoTrigger = false;
    mLoader->LoadControllerTemplate("Timelines");
    return *mLoader->GetController("Show");
  }
  // One piece with these components, started by a trigger of this kind.
  AnimController& LoadOne(const std::string& trigger, const std::string& field,
                          const std::string& components) {
    // The fields of the trigger and the components of the piece are put into the text as they are,
    // so they have to be valid JSON.
    return Load(R"({ "children": [ { "name": "Show", "components": [ { "AnimController": {} }, { ")" +
                trigger + R"(": { ")" + field +
                R"(": "Piece" } } ], "children": [ { "name": "Piece", "components": [)" + components +
                "] } ] } ] }");
  }
  float X(const char* name) const { return mHost->Child(name)->LocalPosition().x; }
  Callback<> Counter() {
    return {nullptr, [this] { ++mEnds; }};
  }

  SceneObject* mHost = new SceneObject("Host");
  // Needs the host, which is declared first and therefore initialised first.
  AnimLoader* mLoader = mHost->Add<AnimLoader>();
  int mEnds = 0;
};

TEST_F(Timelines, PiecesStartAsTheirTriggersAreChained) {
  AnimController& show = Load(kThreeMoves);
  // A ends at 1, B starts at 1.25 and takes 2 seconds, which makes 3.25.
  EXPECT_FLOAT_EQ(show.GetLength(), 3.25f);
  show.SpeedMultiplier = 2;
  mLoader->Play("Show", {}, Counter());
  mGame.Step(15);
  // At double speed 15 steps are half a second of the show. A is halfway, C with its length of 0.5
  // is done, so its offset of -5 was held at the beginning, and B waits at its idle value.
  EXPECT_NEAR(X("A"), 0.5f, 0.01f);
  EXPECT_EQ(X("B"), -1);
  EXPECT_NEAR(X("C"), 1, 0.01f);

  // Together 105 steps cover 3.5 seconds of the show, past its end at 3.25.
  mGame.Step(90);
  EXPECT_TRUE(mLoader->Finished());
  EXPECT_EQ(X("B"), 1);
  EXPECT_EQ(mEnds, 1);
}

TEST_F(Timelines, APauseHoldsWhatRunsAndStartsNothing) {
  AnimController& show = Load(kThreeMoves);
  show.Play();
  mGame.Step(15);
  show.Pause();
  mGame.Step(30);
  // The 30 steps of the pause don't count: A is still where the first 15 left it.
  EXPECT_NEAR(X("A"), 0.25f, 0.01f);
  show.Unpause();
  mGame.Step(15);
  EXPECT_NEAR(X("A"), 0.5f, 0.01f);
  EXPECT_EQ(X("B"), -1);
}

TEST_F(Timelines, SeekingShowsTheExactMomentBothWays) {
  AnimController& show = Load(kThreeMoves);
  show.Play(Counter());
  show.Pause();
  // B has then run for 1 of its 2 seconds and stands at 0.5, while A keeps its end value.
  show.SetPosition(2.25f);
  EXPECT_FLOAT_EQ(X("A"), 1);
  EXPECT_FLOAT_EQ(X("B"), 0.5f);
  // Going back returns B to its idle value, as if it hadn't started.
  show.SetPosition(0.75f);
  EXPECT_FLOAT_EQ(X("A"), 0.75f);
  EXPECT_FLOAT_EQ(X("B"), -1);
  mLoader->Finish();
  EXPECT_FLOAT_EQ(X("B"), 1);
  EXPECT_EQ(mEnds, 0) << "only one that plays reports its end";
}

TEST_F(Timelines, ALoopReportsEveryEndAndStartsOver) {
  AnimController& show = Load(kThreeMoves);
  show.Loop = true;
  show.Play(Counter());
  // One round is 3.25 seconds or 195 steps, so this is two rounds and half a second of the third.
  // The wide tolerance below leaves room for a step or two lost at the turns.
  mGame.Step(2 * 195 + 30);
  EXPECT_EQ(mEnds, 2);
  EXPECT_EQ(show.State(), Playing);
  EXPECT_NEAR(X("A"), 0.5f, 0.04f);
  EXPECT_EQ(X("B"), -1);
}

TEST_F(Timelines, AParameterChoosesTheTargetAndWhatIsMissingIsPassedOver) {
  mLoader->LoadControllerTemplate("Nowhere");
  // A template that isn't there leaves the loader with nothing to play, which counts as finished.
  EXPECT_TRUE(mLoader->Finished());
  Load(kThreeMoves);
  mLoader->Play("Other");
  EXPECT_FALSE(mLoader->AnyState(Playing));
  DestroyNow(mHost->Child("C"));
  // The move meant for A goes to D. The unknown parameter changes nothing, and the missing C
  // doesn't stop the others.
  mLoader->Play("Show", {{"Who", "D"}, {"Unknown", "A"}});
  mGame.Step(30);
  // A isn't even put at the idle value of -1.
  EXPECT_EQ(X("A"), 0);
  EXPECT_NEAR(X("D"), 0.5f, 0.01f);
}

TEST_F(Timelines, WhatGrowsFromNothingGrowsAgainWhenItIsPlayedAgain) {
  mHost->Child("A")->SetLocalScale(2);
  AnimController& show =
      LoadOne("TriggerElement", "Element", R"({ "AnimElement": { "TargetName": "A", "Length": 0.1 } },
    { "VariableTransformScalePercentage": { "EndValue": 1.5 } })");
  for (int round = 0; round < 3; ++round) {
    show.Play();
    mGame.Step(10);
    // The end is 1.5 times the target's own scale of 2. If a round started from the result of the
    // one before, the second would end at 4.5.
    EXPECT_FLOAT_EQ(mHost->Child("A")->LocalScale().x, 3) << round;
  }
}

TEST_F(Timelines, ParticlesPlayAtOnceUnlessTheDeviceIsTooWeak) {
  SceneObject* sparks = mHost->Child("A");
  sparks->Add<ParticleSystem>()->Duration = 0.5f;
  AnimController& show =
      LoadOne("TriggerParticleEffectPlayer", "ParticleEffectPlayer",
              R"({ "PlayParticleEffect": { "EffectName": "A", "MinLodAllowed": "High" } })");
  // The effect asks for high detail, which 600 grants and 500 doesn't. The show lasts its half
  // second in both cases, so what follows in a timeline comes at the same time on a weak device.
  for (const int detail : {600, 500}) {
    Shader::SetGlobalDetailCeiling(detail);
    show.Play();
    mGame.Step(2);
    EXPECT_EQ(sparks->IsActive(), detail == 600);
    EXPECT_EQ(show.State(), Playing);
    mGame.Step(32);
    EXPECT_EQ(show.State(), Finished);
  }
}

TEST_F(Timelines, AShakeLastsItsLength) {
  LoadOne("TriggerCameraShake", "CameraShake", R"({ "PlayCameraShake": { "Length": 0.5 } })").Play();
  // The shake lasts 30 steps: at 25 its component is on the camera, at 35 it has been removed.
  mGame.Step(25);
  EXPECT_TRUE(GUICamera::Instance()->Get<GUICameraShake>());
  mGame.Step(10);
  EXPECT_FALSE(GUICamera::Instance()->Get<GUICameraShake>());
}

TEST_F(Timelines, CurvesGoFromNothingToAll) {
  using enum eProgressionType;
  auto* curve = mHost->Add<VariableTransformScale>();
  curve->ProgressionArgument = 2;
  // Power gives 0.5 squared, which is 0.25. EaseOut mirrors EaseIn, 1 - 0.2 = 0.8, and EaseInOut
  // at a quarter is half of EaseIn at a half.
  const std::tuple<eProgressionType, float, float> cases[] = {
      {Linear, 0.3f, 0.3f},  {Power, 0.5f, 0.25f},     {EaseIn, 0.5f, 0.2f},
      {EaseOut, 0.5f, 0.8f}, {EaseInOut, 0.25f, 0.1f}, {Sinusoidal, 0.5f, 0.5f}};
  for (const auto& [kind, ratio, value] : cases) {
    curve->Progression = kind;
    EXPECT_NEAR(curve->Progress(ratio), value, 1e-5f) << EnumName(kind);
    // Ratios outside 0 to 1 are held at the ends.
    EXPECT_NEAR(curve->Progress(-1), 0, 1e-5f);
    EXPECT_NEAR(curve->Progress(2), 1, 1e-5f);
  }
}

TEST(StarBurst, IsThereWhileItPlaysAndLeavesToItsVariablesWhatTheyChange) {
  TestGame game(TestGame::Drawing, 320, 180);
  const auto files = std::make_shared<const Content::Files>(Content::Files{{"templates/Burst.json", R"(
    { "components": [ { "AnimController": {} }, { "TriggerElement": { "Element": "Star" } } ],
      "children": [ { "name": "Star", "components": [
        { "StarShaderElement": { "TargetName": "Rays", "Points": 7 } },
        { "VariableShaderFloat": { "Parameter": "_Opacity", "EndValue": 0.2 } } ] } ] })"}});
  // Makes the template above available under its name, so this has to come before it is loaded.
  Content::LayOver(files);
  auto* camera = new SceneObject("GUICamera");
  camera->SetLocalPosition(0, 0, -10);
  camera->Add<Camera>();
  auto* host = new SceneObject("Host");
  auto* rays = (new SceneObject("Rays", host))->Add<Sprite>();
  rays->SetSharedMaterial(Material::Load("UI/StarBurst"));
  rays->SetSize(1, 1);
  // AutoTrigger is left as it is here, so the burst starts without a call to Play.
  host->Add<AnimLoader>()->LoadControllerTemplate("Burst");

  game.Step(31);
  EXPECT_TRUE(rays->IsActive());
  EXPECT_EQ(rays->SharedMaterial()->GetFloat("_Points"), 7);
  // About half of the element's time has passed, and the opacity is halfway to 0.2: the element
  // sets the points and leaves this value to its variable.
  EXPECT_NEAR(rays->SharedMaterial()->GetFloat("_Opacity"), 0.1f, 0.01f);
  // The sprite shows 7 points while the loaded material still has 24, so other users of that
  // material aren't affected.
  EXPECT_EQ(Material::Load("UI/StarBurst")->GetFloat("_Points"), 24);
  game.Step(35);
  EXPECT_FALSE(rays->IsActive());
}

}  // namespace
