/*
 * Plays clips written as JSON on a small object tree and checks poses, events and the clips'
 * states frame by frame. Tracks find fields by object and field name, and events call methods of
 * the Lamp component, which note themselves in one shared text. Frame::Run moves time on by a
 * chosen step, so each expected value can be worked out from the keys.
 */
#include "engine/draw/clips/animation.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/object/frame.h"
#include "engine/object/scene_object.h"

namespace {

// The lamp's event methods append to it, so it shows which events came and in what order.
std::string gHeard;

// Any problem in the JSON fails the test with its line and field. The name set here is the one
// Play and Find ask for.
Asset<Clip> MakeClip(const std::string& name, const std::string& text) {
  std::shared_ptr<Clip> clip = Clip::Read(text, [](const JsonProblem& problem) {
    ADD_FAILURE() << problem.Line << ": " << problem.Field << ": " << problem.Text;
  });
  clip->SetName(name);
  return clip;
}

}  // namespace

// A target for tracks and events. FIELDS lets a track reach "Lamp.Tint.a" or "Lamp.Power" by name,
// and METHODS does the same for the private methods that events call. Changes counts how often the
// lamp was told that it changed.
class Lamp : public Component {
 public:
  Colour Tint = Colours::White;
  float Power = 0;
  int Changes = 0;
  // Lets a test act from within an event, while the animation is still busy with its frame.
  Callback<> WhenDone;

 private:
  void OnChanged() override { ++Changes; }
  void OnTick(int number) { gHeard += std::to_string(number); }
  void OnDone() {
    gHeard += "done ";
    WhenDone();
  }
  FIELDS(Component, Tint, Power)
  METHODS(Component, OnTick, OnDone)
};
COMPONENT(Lamp)

class Animations : public testing::Test {
 protected:
  Animations() {
    mChild = new SceneObject("Child", mObject);
    mLamp = mObject->Add<Lamp>();
    mAnimation = mObject->Add<Animation>();
    // Each key begins with its time, followed by the values. A track without "Object" belongs to
    // the animation's own object. "Show" lasts one second, and its child is inactive from 0.5
    // until the last key.
    mAnimation->AddClip(MakeClip("Show", R"({
      "Tracks": [ { "Object": "Child", "Field": "position", "Ease": "Linear", "Keys": [[0, 0, 0, 0], [1, 10, 0, 4]] },
                  { "Field": "Lamp.Tint.a", "Ease": "Linear", "Keys": [[0, 0], [1, 0.7]] },
                  { "Object": "Child", "Field": "active", "Ease": "Step", "Keys": [[0, 1], [0.5, 0], [1, 1]] } ],
      "Events": [ { "Time": 0, "Method": "OnTick", "Number": 1 }, { "Time": 0.5, "Method": "OnTick", "Number": 2 },
                  { "Time": 1, "Method": "OnDone" } ] })"));
    mAnimation->AddClip(MakeClip("Pulse", R"({ "Wrap": "PingPong",
      "Tracks": [ { "Field": "Lamp.Power", "Ease": "Linear", "Keys": [[0, 0], [1, 1]] } ],
      "Events": [ { "Time": 0.5, "Method": "OnTick", "Number": 5 } ] })"));
  }
  void Run(double seconds) {
    // Whole frames of a quarter second: a remainder is rounded up to one more frame, except one so
    // small that it can only come from rounding.
    for (; seconds > 0.001; seconds -= 0.25) Frame::Run(0.25);
  }

  SceneObject* mObject = new SceneObject("Panel");
  SceneObject* mChild;
  Lamp* mLamp;
  Animation* mAnimation;
};

TEST_F(Animations, PoseExactlyAndEndWithTheirLastFrame) {
  mAnimation->Play("Show");
  EXPECT_EQ(mLamp->Tint.A, 0);  // posed at once
  EXPECT_EQ(gHeard, "");
  // Three frames pass the events at 0 and 0.5. Play itself had set the pose but called no event,
  // not even the one at time 0.
  Run(0.75);
  EXPECT_EQ(gHeard, "12");
  EXPECT_NEAR(mChild->LocalPosition().x, 7.5f, 1e-4f);
  EXPECT_FALSE(mChild->IsActive());
  bool playingInLastFrame = false;
  // Looks in the middle of a frame: the clip still counts as playing while its last pose is drawn,
  // and only afterwards has it ended.
  Frame::Draw.Add(Callback<>(mObject, [&] { playingInLastFrame = mAnimation->IsPlaying("Show"); }));
  Run(0.25);
  EXPECT_EQ(gHeard, "12done ");
  EXPECT_EQ(mLamp->Tint.A, 0.7f);
  EXPECT_EQ(mChild->LocalPosition(), Vector3(10, 0, 4));
  EXPECT_TRUE(mChild->IsActive());
  EXPECT_TRUE(playingInLastFrame);
  EXPECT_FALSE(mAnimation->IsPlaying());
  EXPECT_GT(mLamp->Changes, 3);
}

TEST_F(Animations, AnEventMayStartTheNextClip) {
  // The event at the end of "Show" starts "Pulse" in the same frame. The ending of the first clip
  // must not stop the second, which moves on only from the next frame: 0.25 after one more step.
  mLamp->WhenDone = Callback<>(mLamp, [this] { mAnimation->Play("Pulse"); });
  mAnimation->Play("Show");
  Run(1);
  EXPECT_TRUE(mAnimation->IsPlaying("Pulse"));
  EXPECT_FALSE(mAnimation->IsPlaying("Show"));
  EXPECT_EQ(mAnimation->Find("Show")->Time, 0) << "the next time it begins at its start";
  Run(0.25);
  EXPECT_NEAR(mLamp->Power, 0.25f, 1e-4f);
}

TEST_F(Animations, AnEventMayHoldItsClipUntilLater) {
  mAnimation->AddClip(MakeClip("Flow", R"({ "Events": [ { "Time": 0.3, "Method": "OnDone" },
    { "Time": 0.4, "Method": "OnTick", "Number": 4 }, { "Time": 0.6, "Method": "OnTick", "Number": 6 } ] })"));
  Animation::State* flow = mAnimation->Find("Flow");
  mLamp->WhenDone = Callback<>(mLamp, [&] { flow->Speed = 0; });
  mAnimation->Play("Flow");
  // This frame would reach 0.33, but the event at 0.3 sets the speed to zero, so time stays at
  // exactly 0.3 and the event at 0.4 has to wait. Later 0.3 + 0.33 = 0.63 passes both remaining
  // events and the end, without repeating the first.
  Frame::Run(0.33);
  Frame::Run(0.33);
  EXPECT_EQ(gHeard, "done ");
  EXPECT_EQ(flow->Time, 0.3f);
  flow->Speed = 1;
  Frame::Run(0.33);
  EXPECT_EQ(gHeard, "done 46");
  EXPECT_FALSE(mAnimation->IsPlaying());
}

TEST_F(Animations, GoBackAndForth) {
  mAnimation->Play("Pulse");
  // Time turns at 1, so 1.25 shows 0.75 and 1.75 shows 0.25. After 2.25 it is on its way forth
  // again, at 0.25. The event at 0.5 was passed at 0.5 and at 1.5, hence "55".
  Run(1.25);
  EXPECT_NEAR(mLamp->Power, 0.75f, 1e-4f);
  Run(0.5);
  EXPECT_NEAR(mLamp->Power, 0.25f, 1e-4f);
  Run(0.5);
  EXPECT_NEAR(mLamp->Power, 0.25f, 1e-4f);
  EXPECT_EQ(gHeard, "55");
  EXPECT_TRUE(mAnimation->IsPlaying());
}

TEST_F(Animations, LoopBackwards) {
  mAnimation->AddClip(MakeClip("Spin", R"({ "Wrap": "Loop", "Length": 1, "Events": [
    { "Time": 0.25, "Method": "OnTick", "Number": 1 }, { "Time": 0.75, "Method": "OnTick", "Number": 2 } ] })"));
  Animation::State* spin = mAnimation->Find("Spin");
  spin->Time = 0.5f;
  spin->Speed = -1;
  mAnimation->Play("Spin");
  // From 0.5 down past 0.25, over the start to the end, and past 0.75 back to 0.5. The two steps
  // of 0.3 then go to 0.2, passing 0.25 once more, and on to 0.9, short of 0.75.
  Run(1);
  EXPECT_EQ(gHeard, "12");
  EXPECT_NEAR(spin->Time, 0.5f, 1e-4f);
  Frame::Run(0.3);
  Frame::Run(0.3);
  EXPECT_EQ(gHeard, "121");
}

TEST_F(Animations, GetThroughAnyNumberOfRounds) {
  mAnimation->AddClip(MakeClip("Spin", R"({ "Wrap": "Loop", "Length": 1 })"));
  // One frame of 0.25 s holds 250 million rounds of this clip, and endless speed holds no finite
  // number, so rounds cannot be walked one by one.
  mAnimation->AddClip(MakeClip("Blink", R"({ "Wrap": "Loop", "Length": 1e-9 })"));
  mAnimation->Find("Spin")->Speed = std::numeric_limits<float>::infinity();
  for (const char* clip : {"Spin", "Blink"}) {
    mAnimation->Play(clip);
    Run(0.5);
    EXPECT_TRUE(mAnimation->IsPlaying(clip));
  }
}

TEST_F(Animations, FindWhatWasBuiltAfterTheirFirstPlay) {
  const LogCapture log;
  // From here on mChild points to a destroyed object; only the new child may be used.
  DestroyNow(mChild);
  mAnimation->Play("Show");
  auto* child = new SceneObject("Child", mObject);
  mAnimation->Find("Show")->Time = 0.25f;
  // Playing again has to look for the child anew and keeps the time just set: a quarter of the way
  // to 10 is 2.5.
  mAnimation->Play("Show");
  EXPECT_EQ(child->LocalPosition().x, 2.5f);
}

TEST_F(Animations, HoldAFrameAtSpeedZeroWithoutEvents) {
  Animation::State* show = mAnimation->Find("Show");
  // The event "OnDone" lies at exactly this time, yet at speed zero it is not called, and the clip
  // does not end either.
  show->Time = show->Length();
  show->Speed = 0;
  mAnimation->Play("Show");
  EXPECT_EQ(mChild->LocalPosition().x, 10);
  Run(1);
  EXPECT_EQ(gHeard, "");
  EXPECT_TRUE(mAnimation->IsPlaying("Show"));
}

TEST_F(Animations, CrossFadesMixByWeight) {
  mAnimation->AddClip(MakeClip("Low", R"({ "Wrap": "Hold",
    "Tracks": [ { "Field": "Lamp.Power", "Keys": [[0, 2], [1, 2]] } ] })"));
  mAnimation->AddClip(MakeClip("High", R"({ "Wrap": "Hold",
    "Tracks": [ { "Field": "Lamp.Power", "Keys": [[0, 6], [1, 6]] } ] })"));
  mAnimation->Play("Low");
  mAnimation->CrossFade("High", 1);
  // Halfway through the fade both weigh one half: 2 * 0.5 + 6 * 0.5 = 4. When it is over, the
  // faded clip is stopped.
  Run(0.5);
  EXPECT_NEAR(mLamp->Power, 4, 1e-4f);
  Run(0.5);
  EXPECT_NEAR(mLamp->Power, 6, 1e-4f);
  EXPECT_FALSE(mAnimation->IsPlaying("Low"));
}

TEST_F(Animations, StartAnewWithTheirObject) {
  *static_cast<bool*>(mAnimation->Field("PlayByItself")) = true;
  *static_cast<Asset<Clip>*>(mAnimation->Field("Default")) = mAnimation->Find("Pulse")->Source;
  mObject->SetActive(false);
  mObject->SetActive(true);
  Run(0.5);
  EXPECT_NEAR(mLamp->Power, 0.5f, 1e-4f);
  mObject->SetActive(false);
  EXPECT_FALSE(mAnimation->IsPlaying());
  mObject->SetActive(true);
  // Switched on again, it is posed at the clip's start at once, without waiting for a frame.
  EXPECT_EQ(mLamp->Power, 0);
}

TEST_F(Animations, EventsSeeThePoseOfTheirFrameAndMayStopTheClipThere) {
  float seen = 0;
  // The pose of time 1 is set before the event is called, so it sees 10. Stopping from inside the
  // event leaves that pose as it is.
  mLamp->WhenDone = {mAnimation, [&] {
                       seen = mChild->LocalPosition().x;
                       mAnimation->Stop();
                     }};
  mAnimation->Play("Show");
  Run(1.5);
  EXPECT_EQ(seen, 10);
  EXPECT_EQ(mChild->LocalPosition().x, 10);
}

TEST_F(Animations, ATrackOnOneAngleGoesAllTheWayRound) {
  // The track turns x alone, so the 20 degrees about y must survive, also beyond 90 degrees, where
  // angles worked out from a rotation may come back as a different set of three.
  mChild->SetLocalEuler({0, 20, 0});
  mAnimation->AddClip(MakeClip("Roll", R"({
    "Tracks": [ { "Object": "Child", "Field": "rotation.x", "Ease": "Linear", "Keys": [[0, 0], [2, 320]] } ] })"));
  mAnimation->Play("Roll");
  for (float angle = 40; angle <= 320; angle += 40) {
    Run(0.25);
    // 320 degrees in two seconds make 40 a frame. A quaternion and its negative are the same
    // rotation, hence the absolute value.
    EXPECT_NEAR(std::abs(glm::dot(mChild->LocalRotation(), FromEuler({angle, 20, 0}))), 1, 1e-5f) << angle;
  }
}
