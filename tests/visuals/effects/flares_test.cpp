/*
 * Flares and a full-screen flash are built from their templates and driven by hand. A flare
 * manager places its elements on a line given by the light's position and fades their tints; new
 * positions and fades are not visible at once, so the tests make a further call before they look.
 */
#include "ui/widget_fixture.h"
#include "visuals/flares/flare_element.h"
#include "visuals/flares/flare_manager.h"
#include "visuals/flares/full_screen_flash.h"

namespace {

class Flares : public Widgets {};

TEST_F(Flares, LieOnTheLineFromTheLightAndFollowItOneUpdateBehind) {
  FlareManager* flare = Build<FlareManager>("Flares/GoldenFlare");
  const Ref<SceneObject> ring = flare->Owner()->FindBelow("Ring");
  ring->Get<FlareElement>()->ElementPosition = 1.5f;
  flare->Length = 0.5f;
  mGame.Step();
  EXPECT_EQ(ring->LocalPosition(), Vector3(-3.2f, 0, 0));
  EXPECT_EQ(ring->Get<Sprite>()->Window, (Rect{0, 384, 128, 128}));
  EXPECT_EQ(flare->Owner()->FindBelow("Star")->Get<Sprite>()->Window, (Rect{0, 256, 256, 256}));
  EXPECT_EQ(flare->Owner()->FindBelow("Middle")->Get<Sprite>()->Window, (Rect{192, 384, 64, 64}));

  flare->UpdateAnimation(0, 1);
  EXPECT_EQ(ring->LocalPosition(), Vector3(-3.2f, 0, 0));
  flare->UpdateAnimation(0);
  EXPECT_EQ(ring->LocalPosition(), Vector3(0)) << "along x only";
  // Has to come before the call that reports it: a light at the exact centre gives the line no
  // direction.
  mGame.ExpectError("centre of screen");
  flare->UpdateAnimation(0, 0);
  EXPECT_EQ(ring->LocalPosition(), Vector3(0, -3.2f, 0));
  flare->UpdateAnimation(1, 0);
  EXPECT_EQ(ring->LocalPosition(), Vector3(3.2f, 0, 0));
}

TEST_F(Flares, FadeFromTheirFirstColoursWhenTheyAreTold) {
  FlareManager* flare = Build<FlareManager>("Flares/GoldenFlare");
  mGame.Step();
  const Colour& tint = flare->Owner()->FindBelow("Star")->Get<Sprite>()->Tint;
  flare->FadeColorsMultiply(0.5f);
  // The fades count from the first colours and the later one wins: 1 - 0.25 = 0.75, where stacking
  // them would give 0.5 - 0.25 = 0.25.
  flare->FadeColorsDelta(0.25f);
  EXPECT_EQ(tint.A, 1);
  flare->UpdateColors();
  EXPECT_EQ(tint.A, 0.75f);
  flare->InitialiseAnimation(1, 0);
  EXPECT_EQ(tint.A, 1);
}

TEST_F(Flares, AFlashEndsByItselfAndCanComeAgain) {
  FullScreenFlash* flash = Build<FullScreenFlash>("Flares/FullScreenFlash");
  const Ref<Sprite> white = flash->Owner()->GetBelow<Sprite>();
  for (const int frames : {30, 48}) {
    flash->StartFlashAnimation();
    mGame.Step(5);
    EXPECT_GT(white->Tint.A, 0.5f);
    EXPECT_EQ(white->GetSize(), Vector2(6.4f, 3.6f));
    // With the 5 frames above this makes 29 of 30, or 47 of 48 after the switch to the explosion
    // state; the next two go past the end.
    mGame.Step(frames - 6);
    EXPECT_TRUE(white->IsActive());
    mGame.Step(2);
    EXPECT_FALSE(white->IsActive());
    flash->SwitchToExplosionState();
  }
}

}  // namespace
