/*
 * A lamp's flare shows through the lamp's own local scale, which depends on the flare's size, the
 * camera's angle and the colliders in between. The fixture puts lamp, car and camera into one
 * scene; the tests change something there, step some frames and read the scale or the size.
 */
#include "visuals/effects/car_light_flare.h"

#include <gtest/gtest.h>

#include "engine/draw/camera.h"
#include "engine/draw/collider.h"
#include "support/test_game.h"

namespace {

// A lamp of size 2 that shines along +z, at a camera 10 m away.
class LampFlare : public testing::Test {
 protected:
  LampFlare() {
    mLamp->SetLocalScale(2);
    mLamp->Add<CarLightFlareData>();
    // Adding the data has already brought the flare along, so it can be fetched here.
    mFlare = mLamp->Get<CarLightFlare>();
    mCamera->SetPosition({0, 0, 10});
    mCamera->Add<Camera>();
  }
  float Scale() const { return mLamp->LocalScale().x; }
  static Collider* BoxAt(float z) {
    auto* box = new SceneObject("Box");
    box->SetPosition({0, 0, z});
    return box->Add<Collider>();
  }

  TestGame mGame;
  SceneObject* mLamp = new SceneObject("Lamp", new SceneObject("Car"));
  SceneObject* mCamera = new SceneObject("Camera");
  Ref<CarLightFlare> mFlare;
};

TEST_F(LampFlare, IsLargestStraightOnAndGoneAtOnceFromTheSide) {
  EXPECT_EQ(Scale(), 0);
  mGame.Step(15);
  EXPECT_FLOAT_EQ(Scale(), 2 * (1 + 1.0f / 512));

  mCamera->SetPosition({10, 0, 3});
  mGame.Step();
  EXPECT_NEAR(Scale(), 1.38f, 0.01f);
  // The camera stands about 73 degrees off the lamp's axis, atan(10 / 3); turning the car 30
  // degrees the other way makes it 103, past the side.
  mLamp->Parent()->SetLocalEuler({0, -30, 0});
  mGame.Step();
  EXPECT_EQ(Scale(), 0) << "it shines where its car points, though it has turned to the camera";
}

TEST_F(LampFlare, GrowsOnceInAFrameHoweverOftenItIsDrawn) {
  const auto growth = [&] {
    const float before = mFlare->Size;
    mGame.Step();
    return mFlare->Size - before;
  };
  while (mFlare->Size == 0) mGame.Step();
  const float withOneCamera = growth();
  auto* another = new SceneObject("Another");
  another->SetPosition(mCamera->Position());
  another->Add<Camera>();
  EXPECT_FLOAT_EQ(growth(), withOneCamera);
}

TEST_F(LampFlare, FadesBehindWhatStandsBetweenItAndTheCamera) {
  mFlare->RequiresCollider = true;
  mGame.Step(15);
  EXPECT_EQ(Scale(), 0);
  // The null is passed over, and a box at z 15 blocks nothing for a camera at 10.
  mFlare->AddColliders({nullptr, BoxAt(15)});
  mGame.Step(15);
  EXPECT_EQ(mFlare->Size, 1) << "that one is behind the camera";

  mFlare->AddColliders({BoxAt(5)});
  mGame.Step(5);
  EXPECT_GT(mFlare->Size, 0);
  EXPECT_LT(mFlare->Size, 1);
  mGame.Step(8);
  EXPECT_EQ(Scale(), 0);

  // The flare starts again from full although the box at 5 still stands in between.
  mFlare->ResetToFullSize();
  mGame.Step();
  EXPECT_GT(Scale(), 2);
}

}  // namespace
