/*
 * Runs a small scrolling text and measures it by how far the parent of its lines has moved. Left
 * alone it climbs at 0.4 units a second; a tap, a drag or a flick disturbs that, and the tests
 * wait some frames for the speed to return. Once its end has passed, the text closes the screen it
 * stands on.
 */
#include "screens/home/scrolling_text_controller.h"

#include <gtest/gtest.h>

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "support/test_player.h"
#include "ui/stack/base_screen.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

// Three lines, of which the last is a heading.
class ThreeLines : public ScrollingTextController {
 public:
  float Moved() const { return textScrollParent->LocalPosition().y; }
  ChildList Lines() const { return textScrollParent->Children(); }

 private:
  // The empty item gets no object but keeps its number, and the @ is taken off: the lines become
  // 000 and 002.
  void SetupTextItems() override { textItems = {"One", "", "@TWO"}; }
};
COMPONENT(ThreeLines)

class ScrollingText : public testing::Test {
 protected:
  ScrollingText() {
    BuildTemplate("UI");
    // Achievements lies on top, so its closing can be told by Dummy coming up.
    for (ScreenKey id : {ScreenID::Dummy, ScreenID::Achievements}) Screens().PushScreen(id);
    mGame.Step(2);
    mText = (new SceneObject("Text"))->Add<ThreeLines>();
    mGame.Step();
  }
  static VexaScreenManager& Screens() { return *VexaScreenManager::Instance(); }
  // In UI units a second, over some frames.
  float Speed(int frames = 6) {
    const float before = mText->Moved();
    mGame.Step(frames);
    // At 60 frames a second, 0.04 units in 6 frames make 0.04 * 60 / 6 = 0.4.
    return (mText->Moved() - before) * 60 / static_cast<float>(frames);
  }

  TestPlayer mGame;
  Ref<ThreeLines> mText;
};

TEST_F(ScrollingText, LinesStandBelowEachOtherAndShowWhileTheyAreInTheBand) {
  const ChildList lines = mText->Lines();
  ASSERT_EQ(lines.size(), 2u);
  EXPECT_EQ(lines[0]->Name(), "CreditsText 000: \"One\"");
  EXPECT_EQ(lines[1]->Name(), "CreditsText 002: \"TWO\"");
  EXPECT_FLOAT_EQ(lines[0]->LocalPosition().y, -2);
  EXPECT_FLOAT_EQ(lines[1]->LocalPosition().y, -3);
  EXPECT_TRUE(lines[0]->Get<TextSprite>()->IsEnabled());
  EXPECT_FALSE(lines[1]->Get<TextSprite>()->IsEnabled());
  // 160 frames bring 160 / 60 * 0.4, about 1.07 units, so the second line stands near -1.93, a
  // little past the place where the first one already showed.
  mGame.Step(160);
  EXPECT_TRUE(lines[1]->Get<TextSprite>()->IsEnabled());
}

TEST_F(ScrollingText, FollowsFingersAndFindsBackToItsSpeed) {
  EXPECT_NEAR(Speed(), 0.4f, 0.001f);
  mGame.Play("tap 640,360");
  EXPECT_LT(Speed(3), 0.1f);
  mGame.Step(30);
  EXPECT_NEAR(Speed(), 0.4f, 0.001f);

  const float before = mText->Moved();
  // 200 pixels of finger are 1 unit of text, and a finger that then rests holds the text still.
  mGame.Play("press 640,200\nmove 640,400\n+20 move 640,400");
  EXPECT_NEAR(mText->Moved(), before + 1, 0.1f);
  EXPECT_EQ(Speed(), 0);
  mGame.Play("release");
  mGame.Step(40);
  EXPECT_NEAR(Speed(), 0.4f, 0.001f);

  mGame.Play("flick 640,600 640,300");
  EXPECT_LT(Speed(3), 0);
  mGame.Step(40);
  EXPECT_NEAR(Speed(), 0.4f, 0.001f);
}

TEST_F(ScrollingText, ADragThatIsCutOffHoldsNothing) {
  mGame.Play("press 640,200\nmove 640,400");
  mGame.Step(3);
  // Disabled, it misses the release; were the drag still held afterwards, the speed would not come
  // back.
  mText->SetEnabled(false);
  mGame.Play("release");
  mText->SetEnabled(true);
  mGame.Step(40);
  EXPECT_NEAR(Speed(), 0.4f, 0.001f);
}

TEST_F(ScrollingText, ItsScreenClosesOnceTheEndHasPassed) {
  const auto gone = [] { return Screens().CurrentScreen() == ScreenID::Dummy; };
  // From 3.5 units below the middle to 2 above it.
  EXPECT_FALSE(mGame.StepUntil(gone, static_cast<int>(5.4f / 0.4f * 60)));
  // The whole 5.5 units take 825 frames: about 810 aren't enough, 30 more are.
  EXPECT_TRUE(mGame.StepUntil(gone, 30));
}

TEST_F(ScrollingText, CreditsStayOnADarkSheetInAWiderWindow) {
  Screens().PushScreen(ScreenID::Credits);
  mGame.Step(2);
  mGame.Play("resize 1680x720");
  mGame.Step();
  // 1680 pixels at 200 to a unit.
  EXPECT_FLOAT_EQ(Screens().ActiveScreen()->Owner()->FindBelow("Background")->Get<Sprite>()->Width(), 8.4f);
}
