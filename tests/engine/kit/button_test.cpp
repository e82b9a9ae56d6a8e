/*
 * Follows fingers and the mouse from reported events to the calls that buttons make, and checks
 * that an anchored object keeps to its corner of the window. The Buttons fixture has one camera
 * and a listener whose Log collects the calls as text. Events take effect when a frame runs, so
 * the helpers report an event and then run one; a tap therefore takes two frames.
 */
#include "engine/kit/button.h"

#include <gtest/gtest.h>

#include "engine/app/window.h"
#include "engine/draw/camera.h"
#include "engine/input/input.h"
#include "engine/kit/screen_anchor.h"
#include "engine/kit/sprite.h"
#include "engine/object/frame.h"
#include "engine/object/world.h"

class Clicks : public Component {
 public:
  void OnClicked(Button* button) { Log += button->Owner()->Name(); }
  void OnPress() { Log += "!"; }
  // Destroys the button in the middle of its own click, which the button has to survive.
  void Leave(Button* button) {
    Log += "x";
    DestroyNow(button->Owner());
  }
  std::string Log;

  // These two are found by name, as SetTarget asks for them. OnClicked is passed as a member
  // pointer and needn't be listed.
  METHODS(Component, OnPress, Leave)
};
COMPONENT(Clicks)

namespace {

using Kind = InputEvent::Kind;

class Buttons : public testing::Test {
 protected:
  Buttons() {
    auto* eye = (new SceneObject("GUICamera"))->Add<Camera>();
    eye->Owner()->SetPosition({0, 0, -10});
    eye->Orthographic = true;
    Heard = (new SceneObject("Screen"))->Add<Clicks>();
    Input::Start();
    // This is (1.3, 1.45) in UI units, away from the middle, so that the resting mouse isn't over
    // the small buttons there.
    Point({900, 650});
  }

  Button* AddButton(const char* name, Vector3 place, float width = 1, float height = 0.5f) {
    auto* button = (new SceneObject(name))->Add<Button>();
    button->Owner()->SetPosition(place);
    button->SetSize(width, height);
    button->Clicked.Add(Heard, &Clicks::OnClicked);
    return button;
  }

  // Places are in UI units, from the middle of the screen.
  static Vector2 Pixel(Vector2 place) { return Vector2(640, 360) + place * 200.0f; }
  static void Point(Vector2 pixel) { Input::Report({Kind::MouseMove, pixel}); }
  static void Run(int frames = 1) {
    while (frames-- > 0) Frame::Run(1.0 / 60);
  }
  static void Finger(Kind kind, Vector2 place, int finger = 1) {
    Input::Report({kind, finger, Pixel(place)});
    Run();
  }
  std::string Tap(Vector2 place) {
    Heard->Log.clear();
    Finger(Kind::FingerDown, place);
    Finger(Kind::FingerUp, place);
    return Heard->Log;
  }

  Clicks* Heard;
};

TEST_F(Buttons, CallEveryoneWhoListens) {
  Button* button = AddButton("A", {1, 0, 0});
  button->SetTarget(Heard, "OnPress");
  EXPECT_EQ(Tap({1, 0}), "A!");
  // The button is 1 wide and 0.5 high around (1, 0), so it ends at 1.5 and 0.25. This place is
  // just inside, the next just outside.
  EXPECT_EQ(Tap({1.45f, 0.2f}), "A!");
  EXPECT_EQ(Tap({1.55f, 0}), "");
  button->SetTarget(Heard, "Leave");  // destroys the button that is being pressed
  // The listeners of Clicked come before the target, so the name is logged before the button goes.
  EXPECT_EQ(Tap({1, 0}), "Ax");
  EXPECT_EQ(Tap({1, 0}), "");
}

TEST_F(Buttons, TheNearestEnabledOneTakesTheFinger) {
  AddButton("Far", {0, 0, 1});
  Button* near = AddButton("Near", {0, 0, -1}, 0.4f, 0.4f);
  EXPECT_EQ(Tap({0, 0}), "Near");
  // The near one reaches only 0.2 from the middle, the far one 0.5.
  EXPECT_EQ(Tap({0.3f, 0}), "Far");
  // As large as the screen: 1280 by 720 pixels at 200 a unit.
  Button* sheet = AddButton("Sheet", {0, 0, -2}, 6.4f, 3.6f);
  EXPECT_EQ(Tap({0, 0}), "Sheet");
  // A disabled button lets the finger through to what lies behind it.
  sheet->SetDisabled(true);
  EXPECT_EQ(Tap({0, 0}), "Near");
  near->SetEnabled(false);
  EXPECT_EQ(Tap({0, 0}), "Far");
  sheet->SetDisabled(false);
  sheet->Owner()->SetActive(false);
  EXPECT_EQ(Tap({0, 0}), "Far");
  AddButton("Later", {0, 0, 1});
  EXPECT_EQ(Tap({0, 0}), "Later") << "it lies over the one in the same place";
  Button::BlockWhile([] { return true; });
  EXPECT_EQ(Tap({0, 0}), "");
  // The condition isn't tied to a button or to the fixture, so it has to be replaced, or it would
  // go on blocking the tests that follow.
  Button::BlockWhile([] { return false; });
}

TEST_F(Buttons, CamerasThatDrawLaterCountFirst) {
  // Nearer to the cameras than the other one, so distance alone would choose it. The depth of the
  // camera that sees a button counts before that.
  AddButton("Below", {0, 0, -5});
  Button* above = AddButton("Above", {0, 0, 5});
  above->Owner()->SetLayer(Layers::Named("Popups"));
  auto* popups = (new SceneObject("Popups"))->Add<Camera>();
  popups->Owner()->SetPosition({0, 0, -10});
  popups->Orthographic = true;
  popups->Depth = 1;
  popups->Layers = {"Popups"};
  EXPECT_EQ(Tap({0, 0}), "Above");
  popups->SetEnabled(false);
  // Now no enabled camera sees the Popups layer, so the button there must not take the finger.
  World::FindFirst<Camera>()->Layers = {"Default"};
  EXPECT_EQ(Tap({0, 0}), "Below") << "nobody sees the other one";
}

TEST_F(Buttons, AClickIsLostWhenTheFingerMovesAway) {
  Button* button = AddButton("A", {0, 0, 0}, 2, 1);
  Finger(Kind::FingerDown, {0, 0});
  EXPECT_EQ(button->State(), ButtonState::Held);
  EXPECT_TRUE(button->WillClick());
  Finger(Kind::FingerMove, {0, 2});
  EXPECT_EQ(button->State(), ButtonState::Normal);
  // Coming back makes the button held again, but the click stays lost until the next press.
  Finger(Kind::FingerMove, {0, 0.1f});
  EXPECT_TRUE(button->IsHeld());
  EXPECT_FALSE(button->WillClick());
  Finger(Kind::FingerUp, {0, 0.1f});
  EXPECT_EQ(Heard->Log, "");

  Finger(Kind::FingerDown, {0, 0});
  // 0.15 units are 30 pixels. ShowTheirState moves 0.3 units, or 60 pixels, which is too far even
  // inside the button.
  Finger(Kind::FingerUp, {0.15f, 0});  // a little is allowed
  EXPECT_EQ(Heard->Log, "A");
  Finger(Kind::FingerDown, {0, 0});
  Finger(Kind::FingerCancel, {0, 0});
  EXPECT_EQ(Heard->Log, "A");
  EXPECT_EQ(button->State(), ButtonState::Normal);
}

TEST_F(Buttons, RepeatWhileTheyAreHeld) {
  Button* button = AddButton("+", {0, 0, 0});
  button->Repeats = true;
  Finger(Kind::FingerDown, {0, 0});
  // A repeating button clicks as soon as it is pressed, and the release further down adds nothing.
  EXPECT_EQ(Heard->Log, "+");
  // After 20 more frames, a third of a second, it still waits; within the next 40 at least five
  // repeats have to come.
  Run(20);
  EXPECT_EQ(Heard->Log, "+");
  Run(40);
  EXPECT_GE(Heard->Log.size(), 6u);
  const std::string before = Heard->Log;
  Finger(Kind::FingerUp, {0, 0});
  Run(30);
  EXPECT_EQ(Heard->Log, before);
}

TEST_F(Buttons, ShowTheirState) {
  auto* sprite = (new SceneObject("Lamp"))->Add<Sprite>();
  std::vector<Asset<Texture>> frames;
  // 200 pixels make one unit, hence the area of 1 by 1 below. The frames are for normal, over,
  // held and disabled, in this order.
  for (int i = 0; i < 4; ++i) frames.push_back(std::make_shared<Texture>(Image(200, 200)));
  sprite->Animations = {{"States", frames}};
  auto* button = sprite->Owner()->Add<Button>();  // as large as the picture
  EXPECT_EQ(button->Area(), (Rect{-0.5f, -0.5f, 1, 1}));
  button->SetWidth(2);
  EXPECT_EQ(button->Area(), (Rect{-1, -0.5f, 2, 1}));
  EXPECT_EQ(sprite->Picture, frames[0]);
  Point(Pixel({0, 0}));
  Run();
  EXPECT_EQ(button->State(), ButtonState::Over);
  EXPECT_EQ(sprite->Picture, frames[1]);
  button->SetDisabled(true);  // and back before anybody looked, as when a screen is filled anew
  button->SetDisabled(false);
  Run();
  EXPECT_EQ(button->State(), ButtonState::Over) << "the mouse still rests on it";
  Finger(Kind::FingerDown, {0.4f, 0.4f});
  EXPECT_EQ(sprite->Picture, frames[2]);
  Finger(Kind::FingerMove, {0.1f, 0.4f});
  EXPECT_EQ(sprite->Picture, frames[0]) << "it has moved too far for a click";
  button->SetDisabled(true);
  // The picture changes within SetDisabled; no frame has run since.
  EXPECT_EQ(sprite->Picture, frames[3]);
  Finger(Kind::FingerUp, {0.4f, 0.4f});
  button->SetDisabled(false);
  EXPECT_EQ(sprite->Picture, frames[0]);
}

TEST(ScreenAnchor, FollowsTheWindow) {
  Window window(Window::Kind::None, 1280, 720);
  auto* screen = new SceneObject("Screen");
  screen->SetActive(false);
  auto* corner = (new SceneObject("Corner", screen))->Add<ScreenAnchor>();
  corner->Owner()->SetLocalPosition(0, 0, 0.3f);
  corner->Edge = AnchorPoint::UpperRight;
  corner->Offset = {-0.5f, -0.25f};
  // Activated only now, when edge and offset are set, so that the anchor finds them at its start.
  screen->SetActive(true);
  // The screen is 6.4 by 3.6 units, so its corner is at (3.2, 1.8) before the offset. The z of 0.3
  // is left alone.
  EXPECT_EQ(corner->Owner()->LocalPosition(), Vector3(2.7f, 1.55f, 0.3f));
  screen->SetPosition({0, -4, 0});  // slid out of view
  window.SetSize(1200, 900);
  window.ReadEvents();
  // The height stays 3.6 units, so half the width is 1.8 * 1200 / 900 = 2.4. The slide by -4
  // doesn't count, as the place is relative to the parent.
  EXPECT_EQ(corner->Owner()->LocalPosition(), Vector3(2.4f - 0.5f, 1.8f - 0.25f, 0.3f));
}

}  // namespace
