/*
 * Four small scenery parts are set up by code and stepped or called: a road that moves its pieces
 * on under a traveller, objects that go from one marker to another, a bounce of scale, and a set
 * of lightmaps added to the scene's own.
 */
#include "engine/draw/mesh_renderer.h"
#include "support/test_game.h"
#include "visuals/environment/a_to_b.h"
#include "visuals/spare/environment_scroll.h"
#include "visuals/spare/lightmap_switcher.h"
#include "visuals/spare/scale_bounce.h"

namespace {

TEST(Props, ARoadStepsForwardWithWhatTravelsOnIt) {
  TestGame game;
  auto* road = (new SceneObject)->Add<EnvironmentScroll>();
  road->ObjectLength = 10;
  road->ObjectToScroll = new SceneObject("Piece", road->Owner());
  road->ObjectToKeepUpWith = new SceneObject("Car");
  road->Initialise();
  road->Initialise();
  road->ObjectToKeepUpWith->SetPosition({0, 0, 10.5f});
  game.Step(2);
  std::vector<float> places;
  for (const SceneObject* piece : road->Owner()->Children()) places.push_back(piece->Position().z);
  // In the children's order, not by place: three pieces 10.25 apart reach from 0 to 20.5 around
  // the car at 10.5. The second Initialise has added none.
  EXPECT_EQ(places, (std::vector{10.25f, 0.0f, 20.5f}));
}

TEST(Props, TravelFromMarkerToMarkerAlsoWithoutAWait) {
  TestGame game;
  auto* line = new SceneObject;
  // Kept inactive until the fields are set, so that the trips do not begin without markers or
  // objects.
  line->SetActive(false);
  auto* trips = line->Add<AtoB>();
  auto* train = new SceneObject("Train");
  trips->StartPos = new SceneObject;
  trips->EndPos = new SceneObject;
  trips->EndPos->SetPosition({20, 0, 0});
  trips->Objects = {train};
  trips->MaxWait = 0;
  line->SetActive(true);
  for (int trip = 0; trip < 2; ++trip) {
    ASSERT_TRUE(game.StepUntil([&] { return train->IsActive(); }, 1));
    EXPECT_EQ(train->Position().x, 0);
    ASSERT_TRUE(game.StepUntil([&] { return !train->IsActive(); }, 45));
    EXPECT_EQ(train->Position().x, 20);
  }
}

TEST(Props, ABounceEndsAtTheSizeAtWhichItBegan) {
  TestGame game;
  auto* sign = new SceneObject;
  sign->SetLocalScale(2);
  sign->Add<ScaleBounce>();
  game.Step(7);
  // The bounce multiplies the scale it found: 2 * 1.2 = 2.4.
  EXPECT_NEAR(sign->LocalScale().x, 2.4f, 0.01f);
  game.Step(10);
  EXPECT_EQ(sign->LocalScale().x, 2);
}

TEST(Props, ASetOfLightmapsJoinsTheScenesOnlyOnce) {
  const TestGame game;
  auto* wall = (new SceneObject)->Add<MeshRenderer>();
  auto* set = (new SceneObject("Night", wall->Owner()))->Add<LightmapSwitcher>();
  Lightmaps::Set({Texture::Named("white")});
  set->appendToSceneMaps = true;
  set->farMaps = {Texture::Named("grey")};
  set->indexStore = {0};
  set->tilingStore = {{1, 1, 0, 0}};
  set->SwitchLightmapsToThisSet();
  set->SwitchLightmapsToThisSet();
  EXPECT_EQ(Lightmaps::All().size(), 2u);
  // The set's index 0 is counted from after the scene's one map, so it becomes 0 + 1 = 1. Joining
  // twice would give three maps.
  EXPECT_EQ(wall->Lightmap, 1);
}

}  // namespace
