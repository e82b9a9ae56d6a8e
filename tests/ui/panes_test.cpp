/*
 * Builds window panes and a tiled background from their templates and measures the sprites they
 * lay out. A pane takes its size, tints and options from fields, and they show once Init runs, so
 * the tests set fields first, call Init and then read the named pieces below the pane. The
 * background is shown and faded by calls instead, and the fade needs steps to proceed.
 */
#include "engine/base/log.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"
#include "ui/backgrounds/tiled_background.h"
#include "ui/backgrounds/window_pane_batched.h"
#include "ui/widget_fixture.h"

class Panes : public Widgets {
 protected:
  // The piece has to exist: what is found is used unchecked.
  static const Sprite* Piece(const Component* pane, const char* name) {
    return pane->Owner()->FindBelow(name)->Get<Sprite>();
  }
  static Vector2 Place(const Component* pane, const char* name) {
    return Vector2(pane->Owner()->FindBelow(name)->LocalPosition());
  }
};

// The edges are tiles of 8 pixels, 0.04 units; corners of the small pane are 24 pixels.
TEST_F(Panes, AreFramedWithWholeTiles) {
  auto* pane = Build<WindowPaneBatched>("Panes/Small");
  pane->Width = 1.015f;
  pane->Height = 0.25f;  // 0.01 left between the corners: a tile all the same
  pane->Init();
  const Sprite* top = Piece(pane, "TopCenter");
  // The corners take 0.24 of 1.015, which leaves 0.775. Nineteen whole tiles make 0.76, and the
  // remaining 0.015 is split into 0.0075 on each side.
  EXPECT_NEAR(top->Width(), 0.76f, 1e-5);  // 0.775 is 19.4 tiles
  EXPECT_NEAR(Piece(pane, "MiddleLeft")->Height(), 0.04f, 1e-5);
  // What is left over lies on both sides of the frame.
  EXPECT_NEAR(Place(pane, "TopLeft").x, 0.0075f, 1e-5);
  EXPECT_NEAR(Place(pane, "TopRight").x, 1.015f - 0.0075f - 0.12f, 1e-5);
  EXPECT_NEAR(Place(pane, "TopCenter").x, 0.1275f, 1e-5);
  // The centre reaches below the frame's line on every side.
  const Sprite* centre = Piece(pane, "MiddleCenter");
  // The centre is 0.175 wider than the top edge and starts 0.09 further left, so 0.085 is left for
  // the right side.
  EXPECT_NEAR(centre->Width(), 0.76f + 0.175f, 1e-5);
  EXPECT_NEAR(Place(pane, "MiddleCenter").x, 0.1275f - 0.09f, 1e-5);

  pane->FrameTint = {1, 0.5f, 0, 0.8f};
  pane->OpacityAppliesOnlyToBackground = true;
  pane->Opacity = 0.3f;
  pane->Init();
  // Opacity goes to the centre alone; the frame keeps the 0.8 of its own tint.
  EXPECT_EQ(top->Tint, pane->FrameTint);
  EXPECT_EQ(centre->Tint, Colour(1, 1, 1, 0.3f));
}

TEST_F(Panes, GrowAroundTheirMiddleWhenAsked) {
  auto* pane = Build<WindowPaneBatched>("Panes/Medium");
  pane->Owner()->SetLocalPosition(1, 1, 0);
  pane->Width = 1;
  pane->Height = 0.6f;
  pane->CentrePane = true;
  pane->Init();
  // Growing by 0.4 moves the pane left by half of that, from 1 to 0.8. The height stays, and so
  // does y.
  pane->Width = 1.4f;
  pane->Init();
  EXPECT_EQ(pane->Owner()->LocalPosition(), Vector3(0.8f, 1, 0));
  pane->CentrePane = false;
  pane->Width = 1;
  pane->Init();
  EXPECT_EQ(pane->Owner()->LocalPosition(), Vector3(0.8f, 1, 0));
}

TEST_F(Panes, WithoutTheirPiecesOnlyComplain) {
  auto* pane = (new SceneObject("Pane"))->Add<WindowPaneBatched>();
  LogCapture log;
  // A second frame shows that the pane outlives its complaint.
  Frame::Run(0.02);
  Frame::Run(0.02);
  EXPECT_TRUE(log.Contains("/Pane:WindowPaneBatched"));
  EXPECT_FALSE(pane->IsDestroyed());
}

TEST_F(Panes, TiledBackgroundsFadeWhileTheGameIsPaused) {
  auto* tiles = Build<TiledBackground>("Backgrounds/Tiled");
  tiles->StartFadeOut(1);  // nothing to fade
  tiles->Show(nullptr, true, 2, nullptr);
  const Ref<Sprite> left = tiles->Get<Sprite>();
  const Sprite* right = Piece(tiles, "BackgroundRightColumn");
  EXPECT_NEAR(left->Width(), 4.4f, 1e-5);
  EXPECT_NEAR(right->Width(), 2, 1e-5);
  EXPECT_NEAR(right->Owner()->Position().x, 1.2f, 1e-5);
  // The fade has to go on although game time stands still.
  Time::SetScale(0);
  tiles->StartFadeOut(1);
  mGame.Step(26);
  EXPECT_NEAR(left->Tint.A, 0.5f, 0.03f);
  mGame.Step(30);
  EXPECT_FALSE(left->IsShown());
  EXPECT_FALSE(right->Owner()->IsActive());
}
