/*
 * Checks how a carousel screen slides its row in and out, hides, and gives way to the back key.
 * Each test builds the UI template, whose managers it needs, and pushes a TileScreen with one
 * empty list. The height of the carousels' object tells where the slide is: -1 is hidden, 0 is
 * fully in.
 */
#include "ui/stack/vexa_carousel_screen.h"

#include "engine/kit/screen_anchor.h"
#include "engine/object/template.h"
#include "support/test_game.h"
#include "ui/input/touch_manager.h"
#include "ui/lists/horizontal_list.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

// A screen with a row of tiles that a test builds itself.
class TileScreen : public VexaCarouselScreen {
 public:
  // The flag makes the row start at -1, which the tests of the slide count on.
  TileScreen() {
    CarouselHiddenOnActivate = true;
    ScreenBackground = BackgroundType::Gradient;
  }
  ScreenKey ID() const override { return ScreenID::Tuning; }
  // Has to run before the screen is pushed, since it sets the object and the list that the slide
  // works on.
  void Build() {
    Carousels = new SceneObject("Carousels", Owner());
    CarouselLists = {(new SceneObject("List", Carousels))->Add<HorizontalList>()};
  }
  float Place() const { return Carousels->LocalPosition().y; }
  using VexaCarouselScreen::CreateCrosshair;
};
COMPONENT(TileScreen)

class CarouselScreen : public testing::Test {
 protected:
  CarouselScreen() {
    BuildTemplate("UI");
    mGame.Step();
  }
  // The object stays inactive until the row is built, and the manager gets the screen only then.
  // The frame at the end lets the push take effect before a test looks.
  TileScreen* Show() {
    auto* object = new SceneObject("TuningScreen");
    object->SetActive(false);
    auto* screen = object->Add<TileScreen>();
    screen->Build();
    VexaScreenManager::Instance()->PushScreenFromSceneObject(screen, ScreenID::Tuning);
    mGame.Step();
    return screen;
  }

  TestGame mGame;
};

TEST_F(CarouselScreen, StartsHiddenWhicheverScreenWasThereBefore) {
  EXPECT_EQ(Show()->Place(), -1);
  // The second screen is pushed on top of the first, which has the same ID, and must start at -1
  // as well.
  EXPECT_EQ(Show()->Place(), -1);
}

TEST_F(CarouselScreen, SlidesAndTurnsRoundOnItsWay) {
  TileScreen* screen = Show();
  screen->StartAnimIn();
  // While the row is on its way, no button may be used.
  EXPECT_FALSE(TouchManager::AttemptToUseButton("a tile"));
  // Six frames are a tenth of a second, which leaves the row about half way; until it has arrived
  // it counts as having no height.
  mGame.Step(6);
  const float way = screen->Place();
  EXPECT_GT(way, -0.6f);
  EXPECT_LT(way, -0.3f);
  EXPECT_EQ(screen->GetCurrentHeightOfCarousels(false), 0);
  // Turning round must not start again from 0: one frame later the row may be at most 0.1 from
  // where it was.
  screen->StartAnimOut();
  mGame.Step();
  EXPECT_NEAR(screen->Place(), way, 0.1f);  // it goes on from where it is
  mGame.Step(6);
  EXPECT_EQ(screen->Place(), -1);
  EXPECT_TRUE(screen->HasFinishedAnimation());
  screen->StartAnimIn();
  mGame.Step(20);
  EXPECT_EQ(screen->Place(), 0);
  EXPECT_FLOAT_EQ(VexaScreenManager::Instance()->GetHeightOfCurrentScreensUI(false), 0.61f);
}

TEST_F(CarouselScreen, DoesWithoutABracketThatIsMissing) {
  // The error has to be announced before the call that causes it.
  mGame.ExpectError("Misc/Nothing");
  TileScreen* screen = Show();
  screen->CreateCrosshair("Misc/Nothing");
  mGame.Play("resize 1024x768");
  EXPECT_TRUE(screen->Owner()->IsActive());
}

// What screen anchors place comes along, and stays where it is when the window changes.
TEST_F(CarouselScreen, HidesWithAllThatStandsOnIt) {
  TileScreen* screen = Show();
  auto* corner = new SceneObject("Corner", screen->Owner());
  corner->SetLocalPosition(1, 1, -0.5f);
  corner->Add<ScreenAnchor>()->Place();
  const Vector3 place = corner->Position();
  screen->Unhide();  // it isn't hidden
  screen->Hide({0, 0, 5});
  // A second Hide while hidden changes nothing: the corner ends up 5 further back, not 7 or 12.
  screen->Hide({0, 0, 7});
  mGame.Play("resize 1024x768");
  EXPECT_EQ(corner->Position().z, place.z + 5);
  // The whole position can be compared only at the size it was placed for.
  mGame.Play("resize 1280x720");
  screen->Unhide();
  EXPECT_EQ(corner->Position(), place);
}

// The back key belongs to the popup while there is one.
TEST_F(CarouselScreen, TheBackKeyLeadsBack) {
  const Ref<VexaScreenManager> screens = VexaScreenManager::Instance();
  // Something has to lie below the tuning screen for the second Escape to lead back to.
  screens->PushScreen(ScreenID::Dummy);
  mGame.Step();
  Show()->ChangeAnimState(VexaScreen::AnimState::IN);
  PopUp popUp;
  popUp.ConfirmText = "TEXT_BUTTON_OK";
  PopUpManager::Instance()->TryShowPopUp(popUp);
  // The first Escape closes the popup and goes no further, so the screen below is still the
  // current one.
  mGame.Play("key Escape");
  mGame.Step(2);
  EXPECT_EQ(screens->CurrentScreen(), ScreenID::Tuning);
  EXPECT_FALSE(PopUpManager::Instance()->isShowingPopUp());
  mGame.Play("key Escape");
  mGame.Step(2);
  EXPECT_EQ(screens->CurrentScreen(), ScreenID::Dummy);
}
