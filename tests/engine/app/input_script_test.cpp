/*
 * Runs small scripts of taps, drags, keys and window commands against a test game, and checks what
 * the game then sees as input. One test steps a script by hand to pin down the frame of each
 * touch, and the others play a whole script and look at the state it leaves. Mistakes in a script
 * must come out as an exception that names the line.
 */
#include "engine/app/input_script.h"

#include <gmock/gmock.h>

#include "engine/app/screen.h"
#include "engine/draw/camera.h"
#include "engine/input/input.h"
#include "engine/kit/sprite.h"
#include "engine/object/frame.h"
#include "support/test_game.h"

namespace {

// Plays a script and writes down each frame in which a finger or a key does something.
std::vector<std::string> Watch(TestGame& game, std::string_view text) {
  InputScript script(text);
  std::vector<std::string> seen;
  for (int frame = 1; !script.IsDone(); ++frame) {
    // The script goes first, so that the game sees a touch in the frame in which it is made.
    script.Step(1.0 / 60.0);
    game.Step();
    std::string line;
    for (const Touch& touch : Input::Touches())
      if (touch.Phase != TouchPhase::Stationary && touch.Phase != TouchPhase::Moved)
        line += " " + EnumName(touch.Phase) + " " + std::to_string(static_cast<int>(touch.Position.x));
    if (!line.empty()) seen.push_back(std::to_string(frame) + line);
  }
  return seen;
}

TEST(InputScript, DoesOneThingAfterTheOther) {
  TestGame game;
  // A plain number or time counts from the start of the script, and one with a plus from the step
  // before. The first tap ends in frame 2, so +3 gives frame 5, while 0.25s is frame 15 and 40 is
  // frame 40.
  EXPECT_THAT(
      Watch(game,
            "# two taps, and time between them\n"
            "tap 10,20\n"
            "+3 tap 20,20\n"
            "\n"
            "0.25s press 30,0\n"
            "40 release\n"
            "flick 100,0 200,0\n"
            "drag 200,0 300,0 1s\n"),
      testing::ElementsAre("1 Began 10", "2 Ended 10", "5 Began 20", "6 Ended 20", "15 Began 30",
                           "40 Ended 30", "41 Began 100", "46 Ended 200", "47 Began 200", "125 Ended 300"));
}

TEST(InputScript, FindsObjectsOnTheScreen) {
  TestGame game;
  auto* camera = (new SceneObject("Camera"))->Add<Camera>();
  camera->Orthographic = true;
  camera->Owner()->SetLocalPosition(0, 0, -10);
  // The object is named as a copy, and the script has to find it by the plain name.
  const auto addButton = [] {
    auto* button = new SceneObject("Play(Clone)");
    button->SetLocalPosition(1, 1, 0);
    auto* sprite = button->Add<Sprite>();
    sprite->SetSize(0.5f, 0.5f);
    sprite->Anchor = AnchorPoint::UpperLeft;
  };
  // The button appears only after two rounds, so the script really has to wait for it.
  RunInFrame([addButton] { RunInFrame(addButton); });
  game.Play("wait Play\npress Play");
  ASSERT_EQ(Input::Touches().size(), 1u);
  // One unit is 200 pixels here, counted from the middle at 640, 360. The sprite hangs from its
  // upper left corner, so its centre is a quarter of a unit, 50 pixels, further right and lower.
  EXPECT_NEAR(Input::MousePosition().x, 640 + 200 + 50, 0.01f);
  EXPECT_NEAR(Input::MousePosition().y, 360 + 200 - 50, 0.01f);
  EXPECT_THROW(game.Play("tap Nothing"), std::runtime_error);
}

TEST(InputScript, ReachesKeysTextAndTheWindow) {
  TestGame game;
  int resized = 0;
  Screen::Resized.Add(Callback<>(static_cast<Object*>(nullptr), [&] { ++resized; }));
  game.Play("key down UpArrow\nresize 1600x1200\nfullscreen on");
  game.Step();
  EXPECT_TRUE(Input::IsHeld(Key::UpArrow));
  // The height is kept at 720 units and the width follows the shape of the window: 1600 / 1200 *
  // 720 is 960.
  EXPECT_EQ(Screen::Width(), 960);
  EXPECT_EQ(Screen::Height(), 720);
  EXPECT_FLOAT_EQ(Screen::Scale(), 1200.0f / 720);
  EXPECT_TRUE(Screen::IsFullScreen());
  EXPECT_EQ(resized, 1);
}

TEST(InputScript, NamesTheLineThatItCantRead) {
  TestGame game;
  const auto fault = [&](const char* text) -> std::string {
    try {
      game.Play(text);
    } catch (const std::runtime_error& error) {
      return error.what();
    }
    return "";
  };
  // Empty lines count too, so the number is the one an editor shows.
  EXPECT_EQ(fault("tap 1,2\n\nkey Esc"),
            "line 3: the name of a key, such as Escape or UpArrow, is needed, not \"Esc\"");
  // The first line is fine and runs; the fault shows only when the second looks for its object.
  EXPECT_EQ(fault("move 1,2\ntap Nothing"), "line 2: there is no Nothing to tap");
  for (const char* text :
       {"tap", "tap 1", "wait", "drag 1,2", "5", "+2s jump", "wheel", "resize 5", "fullscreen", "screenshot", "key"})
    EXPECT_THAT(fault(text), testing::StartsWith("line 1: ")) << text;
}

}  // namespace
