/*
 * Checks three small helpers of the interface through what can be seen from outside: a flight
 * along a bent path, a placeholder that builds its template late, and the reading of fingers as
 * camera motions. The first two depend on frames, so their tests step the game between a request
 * and its check. The last is a plain calculation, fed from a table.
 */
#include "ui/spare/motion_helpers.h"

#include "core/scene/template_placeholder.h"
#include "ui/spare/touch_to_motion.h"
#include "ui/ui_fixture.h"

class SmallHelpers : public UiFixture {};

TEST_F(SmallHelpers, SomethingFliesInABow) {
  auto* flight = (new SceneObject("Coin"))->Add<WhizzHelper>();
  // The coin starts at the origin. Halfway, x is 1 and the curve's peak of 1 shows as 2 units
  // sideways, as long as the way itself.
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
  const Ref placeholder = BuildTemplate("Pane")->Get<TemplatePlaceholder>();
  EXPECT_EQ(placeholder->GetBehaviourOnTemplate<ThrobHelper>(), nullptr);
  EXPECT_EQ(placeholder->GetSceneObject(), nullptr);
  // The first step starts the placeholder, and only then is the coin built. Its inactive child
  // must be found too.
  mGame.Step();
  EXPECT_NE(placeholder->GetBehaviourOnTemplate<ThrobHelper>(), nullptr);
  EXPECT_EQ(placeholder->GetBehaviourOnTemplate<WhizzHelper>(), nullptr);
  EXPECT_EQ(placeholder->GetSceneObject()->LocalPosition(), Vector3(1, 2, 3));
}

TEST_F(SmallHelpers, FingersFlyTheCamera) {
  using enum TouchToMotion::Motions;
  // A finger at low or high chooses between turning and moving; the one at right steers, and its
  // longer axis decides: {1, 5} counts as forward.
  const Vector2 low{100, 100}, high{100, 600}, right{900, 300};
  const struct {
    std::vector<std::pair<Vector2, Vector2>> Fingers;  // where each is, and how it moved
    TouchToMotion::Motions Motion;
  } cases[] = {
      {{}, None},
      {{{right, {9, 0}}}, None},
      {{{high, {9, 0}}}, None},  // a finger that chooses doesn't fly
      {{{high, {0, 0}}, {right, {0, 0}}}, None},
      {{{high, {0, 0}}, {right, {1, 5}}}, MoveForward},
      {{{right, {1, -5}}, {high, {0, 0}}}, MoveBackward},
      {{{high, {0, 0}}, {right, {-5, 1}}}, MoveLeft},
      {{{low, {0, 0}}, {right, {5, 1}}}, RotateRight},
      {{{low, {0, 0}}, {right, {1, -5}}}, RotateUp},
      {{{high, {0, 0}}, {right, {0, 2}}, {right, {0, -5}}}, MoveDown},
      {{{high, {0, 0}}, {right, {0, 5}}, {right, {0, -5}}}, MoveUp},
      {{{low, {0, 0}}, {right, {0, 5}}, {right, {0, 5}}}, None},
  };
  for (const auto& [fingers, motion] : cases) {
    // The order of the fingers is kept, because it settles a tie: of 5 up and 5 down the first
    // wins, hence MoveUp.
    std::vector<GenericTouch> touches(fingers.size());
    for (size_t i = 0; i < fingers.size(); i++)
      std::tie(touches[i].Position, touches[i].DeltaPosition) = fingers[i];
    EXPECT_EQ(TouchToMotion::Calculate(touches), motion) << "with " << fingers.size() << " fingers";
  }
}
