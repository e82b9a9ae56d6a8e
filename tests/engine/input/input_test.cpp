/*
 * Checks how reported events are shared out over frames. Input::Report may be called many times
 * between two frames; a step of the game then takes what can be shown together, and leaves the
 * rest for later steps. The tests report a burst of events, step, and compare what the touches or
 * the hooks of a component show.
 */
#include "engine/input/input.h"

#include <gmock/gmock.h>

#include "engine/object/component.h"
#include "engine/object/frame.h"
#include "support/test_game.h"

// Keeps what the hooks of one frame see of the space bar.
class KeyWatcher : public Component {
 public:
  std::string Seen;

 private:
  static std::string Look() {
    return std::string(Input::IsPressed(Key::Space) ? "pressed " : "") +
           (Input::IsHeld(Key::Space) ? "held " : "") + (Input::IsReleased(Key::Space) ? "released " : "") +
           Input::Text();
  }
  // Starts the text anew and OnLateFrame adds behind the bar, so "pressed held |held " tells what
  // each of the two hooks saw in one frame.
  void OnFrame() override { Seen = Look() + "|"; }
  void OnLateFrame() override { Seen += Look(); }
  FIELDS(Component)
};
COMPONENT(KeyWatcher)

namespace {

using Kind = InputEvent::Kind;
using testing::ElementsAre;

// What a component sees of the touches in each frame, as "0 Began 10,20".
std::vector<std::string> NextTouches(TestGame& game) {
  game.Step();
  std::vector<std::string> seen;
  for (const Touch& touch : Input::Touches())
    seen.push_back(std::to_string(touch.Finger) + " " + EnumName(touch.Phase) + " " +
                   std::to_string(static_cast<int>(touch.Position.x)));
  return seen;
}

TEST(Input, NothingThatHappensBetweenTwoFramesIsLost) {
  TestGame game;
  // A whole drag, and the next press, before the frame.
  Input::Report({Kind::MouseDown, 0, {10, 0}});
  Input::Report({Kind::MouseMove, {20, 0}});
  Input::Report({Kind::MouseUp, 0, {30, 0}});
  Input::Report({Kind::MouseDown, 0, {40, 0}});
  EXPECT_THAT(NextTouches(game), ElementsAre("0 Began 10"));
  // The position belongs to the frame being shown, not to the last event reported, which was at
  // 40.
  EXPECT_EQ(Input::MousePosition(), Vector2(10, 0));
  // The move to 20 isn't seen on its own, as the release in the same frame already brings a newer
  // place.
  EXPECT_THAT(NextTouches(game), ElementsAre("0 Ended 30"));
  EXPECT_THAT(NextTouches(game), ElementsAre("0 Began 40"));
  EXPECT_THAT(NextTouches(game), ElementsAre("0 Stationary 40"));
  EXPECT_TRUE(Input::IsMouseHeld(0));
}

TEST(Input, FingersKeepTheirNumbersAndTheMouseIsOne) {
  TestGame game;
  Input::Report({Kind::MouseDown, 0, {1, 0}});
  Input::Report({Kind::FingerDown, 77, {2, 0}});
  Input::Report({Kind::FingerDown, 5, {3, 0}});
  EXPECT_THAT(NextTouches(game), ElementsAre("0 Began 1", "1 Began 2", "2 Began 3"));
  Input::Report({Kind::FingerMove, 5, {4, 0}});
  Input::Report({Kind::FingerCancel, 77, {2, 0}});
  EXPECT_THAT(NextTouches(game), ElementsAre("0 Stationary 1", "1 Canceled 2", "2 Moved 4"));
  Input::Report({Kind::FingerDown, 9, {6, 0}});
  // The number 1 became free with the cancelled finger and goes to the new one, while finger 5
  // keeps its 2. The new touch still comes last in the list.
  EXPECT_THAT(NextTouches(game), ElementsAre("0 Stationary 1", "2 Stationary 4", "1 Began 6"));
}

TEST(Input, KeysArePressedInOneFrameUntilItsClicksAreOver) {
  TestGame game;
  const auto* watcher = (new SceneObject("Watcher"))->Add<KeyWatcher>();
  const auto next = [&] {
    game.Step();
    return watcher->Seen;
  };
  Input::Report({Kind::KeyDown, Key::Space});
  Input::Report(InputEvent("a "));
  Input::Report({Kind::KeyUp, Key::Space});
  // The release waits a frame, so that a quick tap is seen as held at least once. The press and
  // the text are over before the late hook.
  EXPECT_EQ(next(), "pressed held a |held ");
  EXPECT_EQ(next(), "released |");
  EXPECT_EQ(next(), "|");

  Input::Report({Kind::KeyDown, Key::Space});
  EXPECT_EQ(next(), "pressed held |held ");
  Input::Report({Kind::KeyDown, Key::Space});  // a held key repeats
  EXPECT_EQ(next(), "held |held ");
  // Another key isn't kept waiting.
  Input::Report({Kind::KeyUp, Key::Space});
  // This press has to wait, since the same key is being released in this frame. Backspace was
  // reported after it but goes ahead, and puts "\b" into the text.
  Input::Report({Kind::KeyDown, Key::Space});
  Input::Report({Kind::KeyDown, Key::Backspace});
  EXPECT_EQ(next(), "released \b|");
}

TEST(Input, TheWheelAddsUp) {
  TestGame game;
  Input::Report({Kind::Wheel, Vector2(0, 1)});
  Input::Report({Kind::Wheel, Vector2(0, 2)});
  game.Step();
  EXPECT_EQ(Input::Wheel(), 3);
  // The sum belongs to one frame and begins again at 0.
  game.Step();
  EXPECT_EQ(Input::Wheel(), 0);
}

}  // namespace
