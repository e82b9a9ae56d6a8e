/*
 * Wheelspin and speed go into the smoke manager step by step and come out as alpha and lifetime
 * for the player or the opponent; the renderer on the camera lays puffs along the wheel's way.
 * Updates set the strength, and stepping the game afterwards emits and ages the puffs. Initialise
 * must come before both, and again after the components are disposed of.
 */
#include <gtest/gtest.h>

#include "engine/draw/camera.h"
#include "engine/object/template.h"
#include "support/test_game.h"
#include "visuals/effects/tyre_smoke_manager.h"
#include "visuals/effects/tyre_smoke_renderer.h"

namespace {

constexpr float kStep = 0.02f;

class TyreSmoke : public testing::Test {
 protected:
  TyreSmoke() { Initialise(); }

  void Initialise() {
    mPlane = BuildTemplate("TyreSmokePlane");
    mSmoke->Initialise({mWheel, nullptr, nullptr, nullptr}, mCamera, mPlane, 1, 1);
  }
  TyreSmokeRenderer& Renderer() const { return *mCamera->Get<TyreSmokeRenderer>(); }
  long Puffs() const {
    return std::ranges::count(Renderer().Emitter().Particles(), true, &GLParticle::Active);
  }
  void Update(bool isPlayer, float wheelspin, float speed, int steps = 1) {
    while (steps-- > 0) mSmoke->UpdateTyreSmoke(isPlayer, wheelspin, speed, kStep);
  }

  TestGame mGame;
  const Ref<TyreSmokeManager> mSmoke = TyreSmokeManager::Instance();
  Camera* mCamera = (new SceneObject("Camera"))->Add<Camera>();
  SceneObject* mWheel = new SceneObject("Wheel");
  Ref<SceneObject> mPlane;
};

TEST_F(TyreSmoke, ThePlayerSmokesFromHisSecondSpinningStepAndTheOpponentWhenHeMoves) {
  Update(true, 0.1f, 0);
  EXPECT_EQ(Renderer().Player.Alpha, 0);
  Update(true, 0.1f, 0, 20);
  EXPECT_EQ(Renderer().Player.Alpha, 0.5f);
  EXPECT_FLOAT_EQ(Renderer().Player.Lifetime, 1.875f);
  EXPECT_FLOAT_EQ(mSmoke->SmokePlaneMaterial->GetFloat("_BlendMultiplier"), 0.875f);
  Update(true, 0.09f, 30);
  // One step of 0.02 s takes off 1.7 * 0.02 = 0.034, so 0.5 becomes 0.466.
  EXPECT_FLOAT_EQ(Renderer().Player.Alpha, 0.5f - 1.7f * kStep);
  EXPECT_FLOAT_EQ(Renderer().Player.Lifetime, 0.5f);

  Update(false, 1, 0, 10);
  EXPECT_EQ(Renderer().Opponent.Alpha, 0);
  Update(false, 0, 1);
  EXPECT_NEAR(Renderer().Opponent.Alpha, 1, 0.01);
  Update(false, 1, 1, 200);
  EXPECT_EQ(Renderer().Opponent.Alpha, 0);
}

TEST_F(TyreSmoke, PuffsLieAlongTheWheelsWayUntilThePoolIsEmpty) {
  Update(true, 1, 10, 20);
  mWheel->SetPosition({0, 0, 1});
  mGame.Step();
  ASSERT_EQ(Puffs(), 5);
  EXPECT_NEAR(Renderer().Emitter().Particles()[0].Position.z, 0.85f, 0.001f);
  EXPECT_NEAR(Renderer().Emitter().Particles()[1].Position.z, 0.48f, 0.001f);

  mWheel->SetPosition({0, 0, 100});
  mGame.Step();
  // The first metre took 5 puffs, so 99 more ask for far more than there are; 80 is the whole
  // pool.
  EXPECT_EQ(Puffs(), 80);
  mGame.Step(60);
  EXPECT_EQ(Puffs(), 0);
}

TEST_F(TyreSmoke, AWheelThatSpinsOnTheSpotSmokesAndARestartBeginsClean) {
  Update(true, 1, 0, 20);
  mGame.Step(30);
  EXPECT_GT(Puffs(), 2);
  // A way of length zero has no direction, and dividing by it would show here as NaN.
  for (const GLParticle& puff : Renderer().Emitter().Particles()) EXPECT_FALSE(std::isnan(puff.Position.z));

  // Copied because Initialise puts a new plane into mPlane; this one reads as null once its object
  // is destroyed.
  const Ref oldPlane = mPlane;
  mSmoke->FlushParticles();
  mSmoke->DisposeRenderComponents();
  Initialise();
  // The first spinning step gives no smoke, so a count left over from before the restart would
  // show as puffs.
  Update(true, 1, 0);
  mGame.Step(30);
  EXPECT_FALSE(oldPlane);
  EXPECT_EQ(mCamera->Owner()->GetAll<TyreSmokeRenderer>().size(), 1u);
  EXPECT_EQ(Puffs(), 0);
}

}  // namespace
