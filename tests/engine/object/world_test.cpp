/*
 * Drives the object system through Frame::Run and checks which hooks, routines and calls come, and
 * in what order. Components append words to gHeard as they run; a test compares them through
 * Heard(), which empties the list for the next check. Witness reports its hooks and lets a test
 * act from inside some of them, while Worker reports the progress of coroutines and calls by name.
 * The length of a frame matters: a fixed step stands for 0.02 s, so a much shorter frame may bring
 * no step.
 */
#include "engine/object/world.h"

#include <gtest/gtest.h>

#include "engine/base/log.h"
#include "engine/object/frame.h"
#include "engine/object/time.h"

namespace {

std::vector<std::string> gHeard;

std::string Heard() {
  std::string all;
  for (const std::string& each : std::exchange(gHeard, {})) all += (all.empty() ? "" : " ") + each;
  return all;
}

void RunFrames(int count, double seconds = 0.02) {
  for (int i = 0; i < count; ++i) Frame::Run(seconds);
}

}  // namespace

// Says which of its hooks run.
class Witness : public Component {
 public:
  std::string Label;
  Callback<> WhenStarted, WhenFrame, WhenDisabled, WhenDestroyed;
  Ref<Witness> Friend;
  Ref<SceneObject> Place;
  std::vector<Ref<Witness>> Others;
  Routine DoIn(float seconds, std::function<void()> what) {
    co_await Seconds(seconds);
    what();
  }

 private:
  void Hear(const char* hook) { gHeard.push_back(Label + "." + hook); }
  void OnCreate() override { Hear("create"); }
  void OnEnable() override { Hear("enable"); }
  void OnStart() override {
    Hear("start");
    WhenStarted();
  }
  void OnFixedStep() override { Hear("step"); }
  void OnFrame() override {
    Hear("frame");
    WhenFrame();
  }
  void OnLateFrame() override { Hear("late"); }
  void OnDisable() override {
    Hear("disable");
    WhenDisabled();
  }
  void OnDestroy() override {
    Hear("destroy");
    WhenDestroyed();
  }
  void OnAppPause(bool paused) override { Hear(paused ? "pause" : "resume"); }

  FIELDS(Component, Label, Friend, Place, Others)
};
COMPONENT(Witness)

namespace {

// The object is switched off while the component is added; otherwise create and enable would run
// before Label is set and be recorded without a name. Switching it on runs both.
Witness* MakeWitness(const std::string& label, SceneObject* parent = nullptr) {
  auto* object = new SceneObject(label, parent);
  object->SetActive(false);
  Witness* witness = object->Add<Witness>();
  witness->Label = label;
  object->SetActive(true);
  return witness;
}

}  // namespace

// Each stage passes through both objects before the next begins. Switched off and on again, a
// gives neither create nor start a second time and returns to its place before b.
TEST(World, HooksRunInTheirOrder) {
  Witness* a = MakeWitness("a");
  Witness* b = MakeWitness("b");
  EXPECT_EQ(Heard(), "a.create a.enable b.create b.enable");
  Frame::Run(0.02);
  EXPECT_EQ(Heard(), "a.start b.start a.step b.step a.frame b.frame a.late b.late");
  a->SetEnabled(false);
  Frame::Run(0.02);
  a->SetEnabled(true);
  EXPECT_EQ(Heard(), "a.disable b.step b.frame b.late a.enable");
  Frame::Run(0.001);  // too short for a step; back in the order of creation
  EXPECT_EQ(Heard(), "a.frame b.frame a.late b.late");
  b->Owner()->SetActive(false);
  DestroyNow(b->Owner());
  EXPECT_EQ(Heard(), "b.disable b.destroy");
}

TEST(World, WhatAFrameCreatesIsStartedBeforeItIsDrawn) {
  Witness* parent = MakeWitness("parent");
  bool made = false;
  parent->WhenFrame = Callback<>(parent, [&] {
    if (!std::exchange(made, true)) MakeWitness("child", parent->Owner());
  });
  std::string beforeDrawing;
  // The child made in the frame hook has had its start and its late hook by the time of drawing,
  // but no frame hook of its own.
  Frame::Draw.Add(Callback<>(parent, [&] { beforeDrawing = Heard(); }));
  Frame::Run(0.001);
  EXPECT_EQ(beforeDrawing,
            "parent.create parent.enable parent.start parent.frame child.create child.enable child.start "
            "parent.late "
            "child.late");
}

TEST(World, AnObjectThatWasNeverActiveHasNoHooks) {
  auto* object = new SceneObject("sleeper");
  object->SetActive(false);
  object->Add<Witness>()->Label = "x";
  RunFrames(2);
  DestroyNow(object);
  EXPECT_EQ(Heard(), "");
}

TEST(World, DestroyingWaitsForTheEndOfTheFrame) {
  Witness* a = MakeWitness("a");
  Witness* b = MakeWitness("b", a->Owner());
  const Ref<Witness> toB = b;
  a->WhenFrame = Callback<>(a, [&] {
    Destroy(a->Owner());
    Destroy(a->Owner());
    EXPECT_TRUE(toB);
  });
  Frame::Run(0.001);
  EXPECT_EQ(
      Heard(),
      "a.create a.enable b.create b.enable a.start b.start a.frame b.frame a.late b.late a.disable b.disable "
      "a.destroy b.destroy");
  EXPECT_FALSE(toB);
  EXPECT_THROW(toB->SetEnabled(false), NullReferenceError);
  EXPECT_EQ(World::Find("b", true), nullptr);
}

TEST(World, ACallbackEndsWithItsObject) {
  // Traced: the first two calls add "aa". Once a is destroyed, neither adds anything. The
  // ownerless function revives the callback, but not the event, which was given the callback
  // earlier, so the last two calls add one n.
  Witness* a = MakeWitness("a");
  std::string calls;
  Callback<> callback(a, [&calls] { calls += 'a'; });
  Event<> event;
  event.Add(callback);
  callback(), event();
  DestroyNow(a->Owner());
  callback(), event();
  EXPECT_TRUE(callback.HasEnded());
  callback += {nullptr, [&calls] { calls += 'n'; }};  // nobody's: it is always called
  EXPECT_FALSE(callback.HasEnded());
  RunFrames(2);
  callback(), event();
  EXPECT_EQ(calls, "aan");
}

// Hears another of its kind.
class Listener : public Component {
 public:
  static inline int sAlive = 0;
  Listener() { ++sAlive; }
  ~Listener() override { --sAlive; }
  void OnSaid() { gHeard.push_back("said"); }
  Event<> Said;
};
COMPONENT(Listener)

TEST(World, ThoseWhoListenToEachOtherAreFreed) {
  // The two hold callbacks to each other, a ring that must not keep them in memory. Destroy waits
  // for the end of a frame, hence the frame before the count is read.
  auto* object = new SceneObject("object");
  auto *a = object->Add<Listener>(), *b = object->Add<Listener>();
  a->Said.Add(b, &Listener::OnSaid);
  b->Said.Add(a, &Listener::OnSaid);
  a->Said();
  EXPECT_EQ(Heard(), "said");
  DestroyNow(b);
  a->Said();
  EXPECT_EQ(Heard(), "");
  EXPECT_TRUE(a->Said.Empty());
  Destroy(object);
  Frame::Run(0.01);
  EXPECT_EQ(Listener::sAlive, 0);
}

// The routines of a screen that went long ago go on where somebody else has started them.
TEST(World, WhatARoutineReachesOfADestroyedObjectIsSafe) {
  const LogCapture log;
  Witness* shop = MakeWitness("shop", new SceneObject("screens"));
  SceneObject* screens = shop->Owner()->Parent();
  shop->Add<Witness>();
  // till starts the routine, so it isn't ended with shop. Three frames of 0.01 s leave it waiting
  // while shop and screens are destroyed; the frame of 0.05 s then passes the wait, and the
  // function works on a shop that is already gone.
  MakeWitness("till")->StartRoutine(shop->DoIn(0.05f, [shop] {
    gHeard.push_back(shop->Path());
    shop->CallAfter(0, "Nothing");
    EXPECT_EQ(shop->Owner()->Components().size(), 1u) << "only what is still there";
    shop->SetEnabled(false);
    EXPECT_THROW(shop->Get<Witness>(), NullReferenceError);
    EXPECT_THROW(new SceneObject("tile", shop->Owner()), std::logic_error);
    // Throws, and nothing in the function catches it. The routine ends there, and the error is
    // logged under till, which started it, not under shop.
    Ref<Witness>()->SetEnabled(true);
  }));
  DestroyNow(shop->Owner());
  Frame::Run(0.01);
  DestroyNow(screens);
  RunFrames(2, 0.01);
  Heard();
  Frame::Run(0.05);
  EXPECT_NE(Heard().find("/screens/shop:Witness"), std::string::npos);
  EXPECT_TRUE(log.Contains("/till:Witness: routine: an empty reference was used"));
  RunFrames(2);
}

TEST(World, HooksOfDestructionMayDestroyAgainAndSaveChildren) {
  Witness* cache = MakeWitness("cache");
  Witness* tile = MakeWitness("tile", cache->Owner());
  Heard();
  // Tied to tile, so it still runs while cache is being destroyed. It takes tile out of the dying
  // tree, and tile becomes active again without a second create. The nested DestroyNow must not
  // give cache a second destroy.
  cache->WhenDestroyed = Callback<>(tile, [&] {
    tile->Owner()->SetParent(nullptr);
    DestroyNow(cache->Owner());
  });
  DestroyNow(cache->Owner());
  EXPECT_EQ(Heard(), "cache.disable tile.disable cache.destroy tile.enable");
  RunFrames(1, 0.001);
  EXPECT_EQ(World::Roots(), std::vector<SceneObject*>{tile->Owner()});
  EXPECT_EQ(Heard(), "tile.start tile.frame tile.late");
}

TEST(World, EveryCreationIsFollowedByOneDestruction) {
  const auto switchAnew = [](Witness* witness) {
    return Callback<>(witness->Owner(), [object = witness->Owner()] {
      object->SetActive(false);
      object->SetActive(true);
    });
  };
  Witness* screen = MakeWitness("screen");
  Witness* tile = MakeWitness("tile", screen->Owner());
  Witness* guest = MakeWitness("guest");
  Heard();
  tile->WhenDestroyed = switchAnew(tile);
  DestroyNow(tile);
  EXPECT_EQ(Heard(), "tile.disable tile.destroy");

  screen->WhenDisabled = screen->WhenDestroyed = switchAnew(screen);
  screen->WhenDestroyed += Callback<>(guest->Owner(), [&] { guest->Owner()->SetParent(screen->Owner()); });
  DestroyNow(screen->Owner());
  EXPECT_EQ(Heard(), "screen.disable screen.destroy guest.disable guest.destroy");
}

TEST(World, TheWindowIsHeardInTheOrderOfCreation) {
  // Made first, but without a component. In the order of the tree, b below this root would come
  // before a; the expected order shows that creation counts. c is switched off and hears nothing.
  auto* parent = new SceneObject("parent");
  MakeWitness("a");
  MakeWitness("b", parent);
  MakeWitness("c")->SetEnabled(false);
  Heard();
  Frame::SetPaused(true);
  Frame::SetPaused(false);
  EXPECT_EQ(Heard(), "a.pause b.pause a.resume b.resume");
}

TEST(World, AnErrorEndsOnlyTheHookInWhichItHappens) {
  const LogCapture log;
  Witness* a = MakeWitness("a");
  MakeWitness("b", a->Owner());
  a->WhenStarted = Callback<>(a, [a] { a->Friend->SetEnabled(false); });
  Frame::Run(0.001);
  EXPECT_TRUE(log.Contains("/a:Witness"));
  EXPECT_NE(Heard().find("b.start"), std::string::npos);
}

TEST(World, CopiesPointIntoThemselves) {
  Witness* root = MakeWitness("root");
  Witness* child = MakeWitness("child", root->Owner());
  Witness* outside = MakeWitness("outside");
  // What points into the copied tree must lead to the copies: the root's Friend to the copied
  // child, Place and Others[0] back to the copied root. outside isn't part of the tree, so the
  // copy refers to the same one as the original.
  root->Friend = child;
  child->Friend = outside;
  child->Place = root->Owner();
  child->Others = {root, outside};
  root->Owner()->SetLocalPosition(1, 2, 3);
  Heard();
  SceneObject* copy = root->Owner()->Copy();
  EXPECT_EQ(Heard(), "root.create root.enable child.create child.enable");
  EXPECT_EQ(copy->Name(), "root(Clone)");
  EXPECT_EQ(copy->Position(), Vector3(1, 2, 3));
  const Ref childCopy = copy->Children()[0]->Get<Witness>();
  EXPECT_EQ(copy->Get<Witness>()->Friend, childCopy);
  EXPECT_EQ(childCopy->Friend, outside);
  EXPECT_EQ(childCopy->Place, copy);
  EXPECT_EQ(childCopy->Others[0], copy->Get<Witness>());
}

TEST(World, AnObjectMayBeCopiedBelowItself) {
  Witness* outer = MakeWitness("outer");
  Witness* inner = MakeWitness("inner", outer->Owner());
  outer->Friend = inner;
  // The copy is put below a part of its own source. It must hold the tree as it stood before,
  // outer with inner; taking in children while they are being added would go on without end.
  const SceneObject* copy = outer->Owner()->Copy(inner->Owner());
  EXPECT_EQ(copy->Path(), "/outer/inner/outer(Clone)");
  ASSERT_EQ(copy->Children().size(), 1u);
  EXPECT_TRUE(copy->Children()[0]->Children().empty());
  EXPECT_EQ(copy->Get<Witness>()->Friend->Owner(), copy->Children()[0]);
}

TEST(World, ObjectsAreFoundByNamePathAndTag) {
  auto* home = new SceneObject("Home");
  auto* tiles = new SceneObject("Tiles", home);
  auto* race = new SceneObject("Race", tiles);
  race->SetTag("Tile");
  EXPECT_EQ(World::Find("/Home/Tiles/Race"), race);
  EXPECT_EQ(World::Find("Race"), race);
  EXPECT_EQ(home->Child("Tiles/Race"), race);
  EXPECT_EQ(World::FindWithTag("Tile"), race);
  tiles->SetActive(false);
  EXPECT_EQ(World::Find("Race"), nullptr);
  EXPECT_EQ(World::Find("Race", true), race);
  auto* other = new SceneObject("Race", new SceneObject("Tiles", home));
  EXPECT_EQ(World::Find("/Home/Tiles/Race"), other) << "the first path leads through an inactive one";
  EXPECT_EQ(World::Find("/Home/Tiles/Race", true), race);
}

TEST(World, PlacesFollowTheirParents) {
  auto* parent = new SceneObject("parent");
  auto* child = new SceneObject("child", parent);
  child->SetLocalPosition(1, 0, 0);
  // A quarter turn about y takes the local (1, 0, 0) to z = -1, and the scale of 2 doubles it.
  // Leaving the parent keeps the place in the world, so the child takes over the scale of 2 as its
  // own.
  parent->SetLocalEuler({0, 90, 0});
  EXPECT_NEAR(child->Position().z, -1, 1e-5);  // yaw turns x away from z
  parent->SetLocalScale(2);
  EXPECT_NEAR(child->Position().z, -2, 1e-5);
  const Vector3 place = child->Position();
  child->SetParent(nullptr);
  EXPECT_NEAR(glm::length(child->Position() - place), 0, 1e-5);
  EXPECT_NEAR(child->LocalScale().x, 2, 1e-5);
  EXPECT_THROW(parent->SetParent(parent), std::logic_error);
}

// ---- Moves by its steps, one unit in each.
class Runner : public Component {
 private:
  void OnFixedStep() override { Owner()->SetLocalPosition(Owner()->LocalPosition() + Vector3(1, 0, 0)); }
};
COMPONENT(Runner)

// Is made smooth and put on its place by its start, which comes in a step.
class Starter : public Component {
 private:
  void OnStart() override {
    Owner()->SetSmooth(true);
    Owner()->SetLocalPosition(50, 0, 0);
  }
};
COMPONENT(Starter)

TEST(World, SmoothObjectsAreSeenBetweenTheirLastTwoPlaces) {
  auto* object = new SceneObject("car");
  object->Add<Runner>();
  object->SetSmooth(true);
  Frame::Run(0.03);  // one step, and half of the next one
  // The step at 0.02 s moved the car from 0 to 1, and the 0.01 s left is half of the next: 0.5. At
  // 0.05 s two steps are done, and the car is seen half way from 1 to 2.
  EXPECT_NEAR(object->Position().x, 0.5f, 1e-3);
  Frame::Run(0.02);
  EXPECT_NEAR(object->Position().x, 1.5f, 1e-3);
  // Both remembered places must become 100, or the next frame would show a point between 2 and
  // 100.
  object->SetPosition({100, 0, 0});  // a jump is a jump
  EXPECT_EQ(object->Position().x, 100);
  Frame::Run(0.001);
  EXPECT_EQ(object->Position().x, 100);

  auto* starting = new SceneObject("starting");
  starting->Add<Starter>();
  // This step leaves 0.011 s over. Blended from 0, the place would be about 27 and not 50.
  Frame::Run(0.02);
  EXPECT_EQ(starting->Position().x, 50);
}

// ---- Routines and calls

class Worker : public Component {
 public:
  // Inner begins in the frame in which it is awaited, and Work goes on in the frame in which Inner
  // ends: 2 and 3 are heard together, and so are 4 and 5.
  Routine Work(std::string label) {
    gHeard.push_back(label + "1");
    co_await NextFrame();
    gHeard.push_back(label + "2");
    co_await Inner(label);
    gHeard.push_back(label + "5");
  }
  Routine Inner(std::string label) {
    gHeard.push_back(label + "3");
    co_await Seconds(0.05f);
    gHeard.push_back(label + "4");
  }
  Routine WaitFor(bool& flag) {
    co_await Until{[&flag] { return flag; }};
    gHeard.push_back("until");
    co_await EndOfFrame();
    gHeard.push_back("end");
    co_await FixedStep();
    gHeard.push_back("step");
    throw std::runtime_error("no more work");
  }
  void Ring(int times) { gHeard.push_back("ring" + std::to_string(times)); }
  void Hello() { gHeard.push_back("hello"); }
  Routine Loop() {
    for (;;) {
      gHeard.push_back("loop");
      co_await NextFrame();
    }
  }

  METHODS(Component, Ring, Hello, Loop)
};
COMPONENT(Worker)

TEST(Routines, GoOnInTheOrderInWhichTheyWereStarted) {
  auto* worker = (new SceneObject("worker"))->Add<Worker>();
  worker->StartRoutine(worker->Work("a"));
  const RunningRoutine b = worker->StartRoutine(worker->Work("b"));
  EXPECT_EQ(Heard(), "a1 b1");
  Frame::Run(0.02);
  EXPECT_EQ(Heard(), "a2 a3 b2 b3");
  RunFrames(2);
  EXPECT_EQ(Heard(), "");
  EXPECT_TRUE(b.IsRunning());
  Frame::Run(0.02);
  EXPECT_EQ(Heard(), "a4 a5 b4 b5");
  EXPECT_FALSE(b.IsRunning());
}

TEST(Routines, WaitWhereTheySay) {
  const LogCapture log;
  auto* worker = (new SceneObject("worker"))->Add<Worker>();
  bool ready = false;
  worker->StartRoutine(worker->WaitFor(ready));
  Frame::Run(0.02);
  EXPECT_EQ(Heard(), "");
  ready = true;
  // Too short for a step: the routine passes its condition and the end of the frame, then waits
  // until the next frame takes the time past 0.04 s.
  Frame::Run(0.001);
  EXPECT_EQ(Heard(), "until end");
  Frame::Run(0.02);
  EXPECT_EQ(Heard(), "step");
  EXPECT_TRUE(log.Contains("no more work"));
  worker->StartRoutine(worker->WaitFor(ready));
  EXPECT_EQ(Heard(), "until");  // the condition holds: no wait at all
}

TEST(Routines, EndWithTheirObjectButNotWithTheirComponentsSwitch) {
  auto* worker = (new SceneObject("worker"))->Add<Worker>();
  worker->StartRoutine(worker->Loop(), "loop");
  worker->StartRoutine(worker->Loop(), "loop");  // takes the place of the first
  // Both starts ran to their first wait and spoke; that is cleared here. Two frames then give two
  // words, where two living routines would give four.
  Heard();
  worker->SetEnabled(false);
  RunFrames(2);
  EXPECT_EQ(Heard(), "loop loop");
  worker->Owner()->SetActive(false);
  worker->Owner()->SetActive(true);
  RunFrames(2);
  EXPECT_EQ(Heard(), "");
}

TEST(Calls, ReachMethodsByName) {
  auto* worker = (new SceneObject("worker"))->Add<Worker>();
  EXPECT_TRUE(worker->Owner()->Send("Ring", 3));
  EXPECT_FALSE(worker->Call("ring"));
  worker->Call("Loop");
  EXPECT_EQ(Heard(), "ring3 loop");
  worker->StopAllRoutines();

  Time::SetScale(0);  // paused: calls after 0 seconds still come
  worker->CallAfter(0, "Hello");
  worker->CallAfter(0.05f, "Hello");
  Frame::Run(0.1);
  EXPECT_EQ(Heard(), "hello");
  Time::SetScale(1);
  // The frame of 0.1 s counted for nothing at scale 0, so the second call still needs its full
  // 0.05 s: two frames give 0.04 s, the third 0.06 s.
  RunFrames(2);
  EXPECT_EQ(Heard(), "");
  Frame::Run(0.02);
  EXPECT_EQ(Heard(), "hello");
}

TEST(World, WhatIsDestroyedStaysOutOfTheWorld) {
  // One that switches itself on again whenever it is switched off.
  Witness* stubborn = MakeWitness("stubborn");
  stubborn->WhenDisabled = Callback<>(stubborn->Owner(), [stubborn] { stubborn->Owner()->SetActive(true); });
  DestroyNow(stubborn->Owner());
  Heard();
  RunFrames(2);
  EXPECT_EQ(Heard(), "");

  // One that is destroyed while its parent is being switched off.
  Witness* closing = MakeWitness("closing");
  Witness* tile = MakeWitness("tile", closing->Owner());
  // Destroys tile while closing's tree is being switched off, before tile's turn has come. Its
  // disable must be heard once, not again when the walk goes on.
  closing->WhenDisabled = Callback<>(closing, [tile] { DestroyNow(tile->Owner()); });
  Heard();
  closing->Owner()->SetActive(false);
  EXPECT_EQ(Heard(), "closing.disable tile.disable tile.destroy");
  RunFrames(2);
  EXPECT_EQ(Heard(), "");

  // A late answer reaches a screen that is gone, and goes on building it.
  SceneObject* parent = new SceneObject("parent");
  SceneObject* screen = new SceneObject("screen", parent);
  SceneObject* row = new SceneObject("row");
  Destroy(screen);
  // Lets the test go on using screen after its destruction, until Release below. In between, the
  // parent no longer lists it and copying a row into it is refused.
  screen->Hold();
  RunFrames(2);
  EXPECT_TRUE(parent->Children().empty());
  screen->SetSmooth(true);
  EXPECT_THROW(row->Copy(screen), std::logic_error);
  screen->Release();
  RunFrames(2);
}

TEST(World, APlaceBelowSomethingScaledToNothingStaysANumber) {
  SceneObject* popup = new SceneObject("popup");
  SceneObject* button = new SceneObject("button", popup);
  popup->SetLocalPosition(1, 0, 0);
  popup->SetLocalScale({0, 2, 1});
  // Worked out by axis: y is 4 / 2 = 2 and z is 5, but x would be (3 - 1) / 0. It becomes 0, so at
  // scale 1 the button stands at (1 + 0, 2, 5).
  button->SetPosition({3, 4, 5});
  popup->SetLocalScale(1);
  EXPECT_EQ(button->Position(), Vector3(1, 2, 5));
}

TEST(Routines, MayEndWhileTheirConditionIsAsked) {
  Witness* a = MakeWitness("a");
  bool wentOn = false;
  // Takes pointers as parameters and captures nothing, because a coroutine keeps its parameters
  // but not the lambda object that holds the captures.
  const auto wait = [](Witness* self, bool* over) -> Routine {
    int asked = 0;
    co_await Until{[self, &asked] {
      // The second question ends the routine from inside its own condition. asked is still read
      // below, so the coroutine's state must last until the condition returns, and the true it
      // gives must not resume the routine.
      if (++asked == 2) self->Owner()->SetActive(false);
      return asked == 2;
    }};
    *over = true;
  };
  a->StartRoutine(wait(a, &wentOn));
  RunFrames(3);
  EXPECT_FALSE(wentOn);
}
