/*
 * Checks that keys and the mouse wheel act as taps, flicks and pinches when no control takes them.
 * The fixture listens to the gestures and writes a word for each into one string, and After plays
 * a script and returns what was heard.
 */
#include "ui/input/desk_keys.h"

#include "ui/ui_fixture.h"

// Ends a script five frames later with both keys up, so that the next one doesn't start with a key
// held.
constexpr const char* kBothUp = "+5 key up RightArrow\nkey up Return";

class AtTheDesk : public UiFixture {
 protected:
  AtTheDesk() {
    mGestures->Tap.Add(mGestures, [this] {
      // A tap also notes whether an arrow or the wheel is still waiting in the same frame, which
      // would make one frame count twice.
      mHeard += DeskKeys::TakeAcross() == 0 && DeskKeys::TakeWheel() == 0 ? "tap " : "tap and more ";
    });
    mGestures->Flick.Add(mGestures, [this](GenericTouch touch) {
      mHeard += touch.AverageEndingVelocity().x < 0 ? "left " : "right ";
    });
  }
  std::string After(std::string_view script) {
    mGame.Play(script);
    return std::exchange(mHeard, "");
  }

  Ref<GestureEventSystem> mGestures = GestureEventSystem::Instance();
  std::string mHeard;
};

TEST_F(AtTheDesk, KeysThatNoControlTakesAreGestures) {
  EXPECT_EQ(After("key Return"), "tap ");
  // The right arrow stands for a finger that moves left, as it does to bring up the next item.
  EXPECT_EQ(After("key RightArrow"), "left ");
  EXPECT_EQ(After("wheel 1"), "right ");
  EXPECT_EQ(After("key down LeftArrow\n+0.6s key up LeftArrow"), "right right right ") << "held, it repeats";
  // Once somebody listens for pinches, the wheel goes there instead of making flicks.
  mGestures->Pinch.Add(mGestures, [this](float notches) { mHeard += Format("pinch {0}", notches); });
  EXPECT_EQ(After("wheel -1"), "pinch -1");
}

// Or an arrow would choose what Enter buys, before he has seen it.
TEST_F(AtTheDesk, OneKeyCountsInEachFrameAndTheWheelGivesWay) {
  EXPECT_EQ(After(Format("key down Return\nkey down RightArrow\nwheel 1\n{0}", kBothUp)), "tap ");
  EXPECT_EQ(After(Format("key down RightArrow\nkey down Return\n{0}", kBothUp)), "left ");
  EXPECT_EQ(After("key down A\nkey down Return\n+5 key up A\nkey up Return"), "tap ")
      << "A means nothing here";
  // The arrow repeats somewhere among these frames, so Return is tried on each of them. Repeats
  // may add more flicks, which is why only "more" is looked for.
  for (int frames = 22; frames < 28; ++frames) {
    const std::string heard =
        After(Format("key down RightArrow\n+{0} key down Return\n{1}", frames, kBothUp));
    EXPECT_EQ(heard.find("more"), heard.npos) << "an arrow that repeats after " << frames;
  }
}
