/*
 * Plays short sequences through a SequenceManager and checks them in two ways: by the x of the
 * main camera, which tells the shot since each stands a metre from the next, and by the list of
 * news that the manager's events write. The second half takes splines alone, with their points,
 * their baked form and a tracker on them. Its last test joins the halves in a shot that rides on a
 * spline.
 */
#include <gmock/gmock.h>

#include "engine/draw/camera.h"
#include "profile/topics/player_seen.h"
#include "race_scene/cameras/camera_behaviours.h"
#include "race_scene/cameras/sequence_manager.h"
#include "race_scene/spare/spline_travellers.h"
#include "support/test_player.h"

using testing::ElementsAre;

namespace {

class SequenceTest : public testing::Test {
 protected:
  SequenceTest() {
    camera->SetTag("MainCamera");
    camera->Add<Camera>();
    manager->OnShotStart.Add(
        nullptr, [this](int started, int total) { heard.push_back(Format("{0}/{1}", started, total)); });
    manager->OnSequenceStart.Add(nullptr,
                                 [this](const std::string& name) { heard.push_back("start " + name); });
    manager->OnSequenceEnd.Add(nullptr, [this](const std::string& name) { heard.push_back("end " + name); });
  }

  // Its shots stand at x = first, first + 1...
  ShotSequence* AddSequence(const char* name, int shots, float seconds, float first = 0) {
    auto* object = new SceneObject(name);
    object->SetTag("Sequence");
    for (int i = 0; i < shots; ++i) {
      auto* shot = new SceneObject("Shot", object);
      shot->SetLocalPosition(first + static_cast<float>(i), 0, 0);
      shot->Add<BaseShot>();
      shot->Add<DefaultPosition>();
      shot->Add<Timer>()->Duration = seconds;
    }
    ShotSequence* sequence = object->Add<ShotSequence>();
    // Done after each new sequence, so that the manager knows it before a test plays it by name.
    manager->SetupSequences();
    return sequence;
  }
  float CameraX() const { return camera->Position().x; }

  TestPlayer game;
  SceneObject* camera = new SceneObject("Camera");
  SequenceManager* manager = (new SceneObject("Sequences"))->Add<SequenceManager>();
  std::vector<std::string> heard;
};

TEST_F(SequenceTest, PlaysItsShotsAndTellsOfItsEndUntilItIsStopped) {
  AddSequence("Intro", 2, 0.5f, 1);
  manager->PlaySequence("Nothing");
  manager->PlaySequence("Intro");
  EXPECT_EQ(CameraX(), 1);
  ASSERT_TRUE(game.StepUntil([&] { return heard.size() == 3; }));
  EXPECT_EQ(CameraX(), 2) << "the cut comes with the news of it";
  ASSERT_TRUE(game.StepUntil([&] { return heard.size() == 4; }));
  game.Step();
  // The sequence has ended by itself but hasn't been stopped, so stopping it tells of an end once
  // more. The unknown name at the beginning leaves no trace in the list.
  manager->StopSequence();
  game.Step();
  EXPECT_THAT(heard, ElementsAre("0/2", "start Intro", "1/2", "end Intro", "end Intro"));
}

TEST_F(SequenceTest, WaitsBetweenShotsAndLoops) {
  ShotSequence* sequence = AddSequence("Tour", 2, 0.1f);
  sequence->PauseBetweenShots = true;
  manager->PlaySequence("Tour", true);
  game.Step(30);
  EXPECT_TRUE(sequence->Paused);
  sequence->UnPause();
  game.Step(30);
  // A shot lasts six frames, so the thirty before UnPause show that it waits. Then the second shot
  // ends, the loop begins anew and waits again behind its first shot: no second "1/2" follows.
  EXPECT_THAT(heard, ElementsAre("0/2", "start Tour", "1/2", "end Tour", "0/2", "start Tour"));
}

TEST_F(SequenceTest, AnEndHandlerMayStopIt) {
  AddSequence("Looped", 1, 0.1f);
  AddSequence("OverAtOnce", 1, 0);
  // Runs inside the news of the end, after the fixture's handler has noted it. Stopping there must
  // break the loop and tell of no second end. A shot of 0 s is over before its start is told,
  // hence no "start OverAtOnce".
  manager->OnSequenceEnd.Add(nullptr, [this] { manager->StopSequence(); });
  manager->PlaySequence("Looped", true);
  game.Step(20);
  manager->PlaySequence("OverAtOnce", true);
  game.Step(20);
  EXPECT_THAT(heard, ElementsAre("0/1", "start Looped", "end Looped", "0/1", "end OverAtOnce"));
}

TEST_F(SequenceTest, TheLongIntroGoesOnFromTheShotSeenLast) {
  ShotSequence* sequence = AddSequence("Intro", 6, 0.1f);
  sequence->NumRandomShots = 4;
  sequence->NumRandomShotsToPlay = 2;
  const auto film = [&](bool longVersion) {
    manager->PlaySequence(sequence, false, longVersion);
    // Its size is the number of the shot to wait for: with nothing seen it notes shot 0, with one
    // seen shot 1. So each shot is noted once, however many frames it lasts.
    std::vector<int> seen;
    for (int frame = 0; frame < 30; ++frame, game.Step())
      if (std::ssize(seen) == sequence->CurrentShot) seen.push_back(RoundToInt(CameraX()));
    return seen;
  };
  EXPECT_THAT(film(false), ElementsAre(4, 5));
  for (int race = 0; race < 10; ++race) {
    // Read before the film, which overwrites it with the second of the two shots drawn.
    const int before = game.Player().Seen().LastIntroCamSeen % 4;
    const std::vector<int> seen = film(true);
    ASSERT_THAT(seen, ElementsAre(testing::Ne(before), game.Player().Seen().LastIntroCamSeen, 5));
    EXPECT_NE(seen[0], seen[1]);
  }
}

TEST_F(SequenceTest, ABlendKeepsWhereItBegan) {
  ShotSequence* sequence = AddSequence("Orbit", 1, 100);
  manager->PlaySequence("Orbit");
  game.Step();
  sequence->Owner()->SetLocalPosition(10, 0, 0);
  manager->TransitionToSequence("Orbit", 0.5f);
  game.Step(14);
  // Half of the blend's 30 frames, half of the way from 0 to 10. Were the start taken anew from
  // the moving camera in each frame, it would be further on.
  EXPECT_NEAR(CameraX(), 5, 0.01f);
  game.Step(16);
  EXPECT_EQ(CameraX(), 10);
}

// ---- Splines

Spline* AlongZ(std::initializer_list<float> places) {
  auto* object = new SceneObject("Spline");
  for (const float z : places)
    (new SceneObject("Point", object))->Add<SplinePoint>()->Owner()->SetLocalPosition(0, 0, z);
  return object->Add<Spline>();
}

TEST(Spline, GoesSmoothlyThroughItsPoints) {
  TestGame game;
  Spline* spline = AlongZ({0, 1, 2, 3});
  // Halfway between two points b and c the curve is (9 * (b + c) - a - d) / 16, with a and d their
  // neighbours. At the end the missing neighbour is the end point itself: (9 * (0 + 1) - 0 - 2) /
  // 16 = 0.4375. In the middle, (9 * (1 + 2) - 0 - 3) / 16 = 1.5.
  EXPECT_EQ(spline->GetSplinePoint(0.5f).z, 0.4375f);
  EXPECT_EQ(spline->GetSplinePoint(1.5f).z, 1.5f);
  EXPECT_EQ(spline->GetSplinePoint(9).z, 3);
  EXPECT_EQ(spline->GetSplineTangent(1.5f), Vector3(0, 0, 1));
  EXPECT_FLOAT_EQ(spline->FindNearestTime({4, 0, 1.5f}), 1.5f);
  spline->closed = true;
  // Closed, four points make four stretches, so -0.5 and 3.5 are the same place.
  EXPECT_EQ(spline->GetSplinePoint(-0.5f), spline->GetSplinePoint(3.5f));
}

TEST(Spline, BakingEndsWhateverTheLength) {
  TestGame game;
  for (const float length : {0.3f, 10.0f, 33.3f, 900.0f}) {
    const BakedSpline& baked = AlongZ({0, length / 2, length})->Baked();
    EXPECT_NEAR(baked.length, length, 0.05f);
    // About one baked point a metre and one for the end: 901 for 900 m, give or take 11.
    EXPECT_NEAR(static_cast<float>(baked.Count()), length + 1, 2 + length / 100);
    EXPECT_NEAR(baked.GetPoint(1.0f).pos.z, length, 0.05f);
  }
}

TEST(Spline, ATrackerKeepsUpAndFindsItsWayAfterAJump) {
  TestGame game;
  SplineTracker* tracker = (new SceneObject("Tracked"))->Add<SplineTracker>();
  tracker->spline = AlongZ({0, 100, 200, 300});
  // A step of 2 m and then a leap of 228 m, each with three frames to find the place again.
  for (const float z : {20.5f, 22.5f, 250.5f}) {
    tracker->Owner()->SetPosition({2, 0, z});
    game.Step(3);
    EXPECT_NEAR(tracker->PositionOnSpline().z, z, 0.01f);
  }
  EXPECT_NEAR(tracker->PositionAheadOnSpline(10).z, 260.5f, 0.2f);
}

TEST_F(SequenceTest, ACameraFollowsASplineAndKeepsLookingAheadAtItsEnd) {
  FollowSpline* follow = AddSequence("Ride", 1, 100)->Owner()->Children()[0]->Add<FollowSpline>();
  follow->spline = AlongZ({0, -10, -20});
  follow->PercentageToStartAlongSpline = 50;
  manager->PlaySequence("Ride");
  // 50 percent of 20 m. At the end nothing lies ahead, yet the camera must go on looking along -z.
  EXPECT_NEAR(camera->Position().z, -10, 1.1f);
  game.Step(240);
  EXPECT_NEAR(camera->Position().z, -20, 0.05f);
  EXPECT_NEAR(camera->Forward().z, -1, 0.001f);
}

}  // namespace
