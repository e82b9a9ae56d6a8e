#include "ui/input/desk_keys.h"

#include "ui/ui_fixture.h"

class AtTheDesk : public UiFixture {
 protected:
  AtTheDesk() {
    mGestures->Tap.Add(mGestures, [this] { mHeard += "tap "; });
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
  EXPECT_EQ(After("key RightArrow"), "left ");
  EXPECT_EQ(After("wheel 1"), "right ");
  EXPECT_EQ(After("key down LeftArrow\n+0.6s key up LeftArrow"), "right right right ") << "held, it repeats";
  mGestures->Pinch.Add(mGestures, [this](float notches) { mHeard += Format("pinch {0}", notches); });
  EXPECT_EQ(After("wheel -1"), "pinch -1");
}
