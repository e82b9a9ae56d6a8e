#include "ui/motion_helpers.h"

#include "ui/template_placeholder.h"
#include "ui/ui_fixture.h"

class SmallHelpers : public UiFixture {};

TEST_F(SmallHelpers, SomethingFliesInABow) {
  auto* flight = (new SceneObject("Coin"))->Add<WhizzHelper>();
  flight->SetTargetPosition({2, 0, 0});
  flight->Scale = Curve::Linear(0, 1, 1, 3);
  flight->Displacement = Curve({{0, 0, 0, 2}, {0.5f, 1, 0, 0}, {1, 0, -2, 0}});
  flight->TimeToWhizz = 0.5f;
  mGame.Step();
  flight->TriggerWhizz();
  mGame.Step(14);
  EXPECT_NEAR(flight->Owner()->Position().x, 1, 1e-4);
  EXPECT_NEAR(flight->Owner()->Position().y, -2, 1e-4);  // to the right of its way
  EXPECT_TRUE(flight->IsWhizzing());
  mGame.Step(16);
  EXPECT_TRUE(flight->IsFinished());
  EXPECT_EQ(flight->Owner()->Position(), Vector3(2, 0, 0));
  EXPECT_EQ(flight->Owner()->LocalScale(), Vector3(3));
}

TEST_F(SmallHelpers, APlaceholderBuildsWhenItIsTime) {
  WriteTemplate(
      "Coin",
      R"({ "children": [ { "name": "Inside", "active": false, "components": [ { "ThrobHelper": {} } ] } ] })");
  WriteTemplate("Pane", R"({ "components": [ { "TemplatePlaceholder": {
      "PathOfTemplateToCreate": "Coin", "DelayCreationUntilStart": true, "TemplateOffset": [1, 2, 3] } } ] })");
  auto* placeholder = BuildTemplate("Pane")->Get<TemplatePlaceholder>();
  EXPECT_EQ(placeholder->GetBehaviourOnTemplate<ThrobHelper>(), nullptr);
  EXPECT_EQ(placeholder->GetSceneObject(), nullptr);
  mGame.Step();
  EXPECT_NE(placeholder->GetBehaviourOnTemplate<ThrobHelper>(), nullptr);
  EXPECT_EQ(placeholder->GetBehaviourOnTemplate<WhizzHelper>(), nullptr);
  EXPECT_EQ(placeholder->GetSceneObject()->LocalPosition(), Vector3(1, 2, 3));
}
