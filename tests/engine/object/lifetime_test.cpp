// What is looked for and isn't there, and what goes while somebody still means to use it.
#include <gmock/gmock.h>
#include <gtest/gtest-spi.h>

#include "engine/object/template.h"
#include "engine/object/world.h"
#include "support/test_game.h"

namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

class Counter : public Component {
 public:
  // Writes how many marks there are, then adds one: 0 on the first run, 1 after the next frame. It
  // works on a member, so it needs the component's memory whenever it goes on.
  Routine Count(int* counted) {
    for (;;) {
      *counted = static_cast<int>(mMarks.size());
      mMarks.push_back(0);
      co_await NextFrame();
    }
  }

 private:
  std::vector<int> mMarks;
};

struct Loader : PlainObject {
  void OnLoaded(int* calls) { ++*calls; }
  // The count goes up after each wait, so starting the routine adds nothing yet.
  Routine Count(int* calls) {
    for (;; ++*calls) co_await NextFrame();
  }
};

// Has a fitting method but isn't an Object, so callbacks and events must refuse it at compile
// time.
struct NoObject {
  void OnLoaded() {}
};
// As a concept, a refused Add gives false instead of stopping the build.
template <class T>
concept CanListen = requires(Event<> event, T* listener) { event.Add(listener, &T::OnLoaded); };
static_assert(!std::is_constructible_v<Callback<>, NoObject*, decltype(&NoObject::OnLoaded)>);
static_assert(!CanListen<NoObject>);

// References rely on it.
struct Parcel {
  // The virtual destructor gives Parcel a size, so where it is the first base, the Object part no
  // longer lies at the start.
  virtual ~Parcel() = default;
};
struct LoaderOfParcels : Loader, Parcel {};
struct ParcelThatLoads : Parcel, Loader {};
static_assert(kBeginsWith<LoaderOfParcels, Object> && !kBeginsWith<ParcelThatLoads, Object>);

}  // namespace
COMPONENT(Counter)

TEST(Lifetime, UsingWhatWasNotFoundThrowsWithItsName) {
  TestGame game;
  // The missing template in the last case logs an error, which would fail the test if it weren't
  // announced.
  game.ExpectError("No/Such");
  auto* car = new SceneObject("Car");
  // Each lookup finds nothing, and using its result must throw an error that names what was looked
  // for.
  const std::pair<std::function<void()>, const char*> cases[] = {
      {[&] { car->Child("Body/Wing")->Name(); }, "Body/Wing"},
      {[&] { car->FindBelow("Wheel")->Name(); }, "Wheel"},
      {[&] { World::Find("/Garage")->Name(); }, "/Garage"},
      {[&] { World::FindWithTag("Player")->Name(); }, "Player"},
      {[&] { car->Get<Counter>()->Owner(); }, "Counter"},
      {[&] { car->Get("Sprite")->Owner(); }, "Sprite"},
      {[&] { Ref<Object>(BuildTemplate("No/Such"))->Path(); }, "No/Such"},
  };
  for (const auto& [use, name] : cases) EXPECT_THAT(use, ThrowsMessage<NullReferenceError>(HasSubstr(name)));
}

TEST(Lifetime, ChildrenMayGoWhileTheyAreWalked) {
  TestGame game;
  auto* row = new SceneObject("Row");
  for (const char* name : {"A", "B", "C", "D", "E"}) new SceneObject(name, row);
  std::string seen;
  for (SceneObject* child : row->Children()) {
    seen += child->Name();
    // B goes before its turn, and E leaves the row during C's turn, so neither is visited: A, C,
    // D.
    if (seen == "A") DestroyNow(row->Child("B"));
    if (seen == "AC") row->Child("E")->SetParent(nullptr);
    DestroyNow(child);
  }
  EXPECT_EQ(seen, "ACD");
  EXPECT_TRUE(row->Children().empty());
}

TEST(Lifetime, ARoutineKeepsTheMemoryOfTheObjectWhoseMethodItIs) {
  TestGame game;
  Counter* host = (new SceneObject)->Add<Counter>();
  Counter* guest = (new SceneObject)->Add<Counter>();
  int counted = 0;
  // The host runs a routine that works on the guest's members, so it must go on after the guest is
  // destroyed.
  host->StartRoutine(guest->Count(&counted));
  DestroyNow(guest->Owner());
  game.Step(5);
  for (int i = 0; i < 20; ++i) (new SceneObject)->Add<Counter>();  // they would take its place
  game.Step(5);
  // 0 was written at the start, and ten steps add one each.
  EXPECT_EQ(counted, 10);
}

TEST(Lifetime, NothingReachesAPlainObjectThatIsGone) {
  TestGame game;
  auto loader = std::make_unique<Loader>();
  int calls = 0;
  // The pointer is bound here, so the callback takes no arguments and fits an Event<>.
  const Callback<> callback(loader.get(), &Loader::OnLoaded, &calls);
  Event<> event;
  event.Add(callback);
  const RunningRoutine run = (new SceneObject)->Add<Counter>()->StartRoutine(loader->Count(&calls));
  // Three ways to the loader: the callback, the event and the running routine. Each adds one while
  // it lives, and none after.
  const auto reach = [&] { callback(), event(), game.Step(); };
  reach();
  EXPECT_EQ(calls, 3);
  loader.reset();
  reach();
  EXPECT_EQ(calls, 3);
  EXPECT_FALSE(run.IsRunning());
}

TEST(Lifetime, AnErrorInTheLogFailsATestThatDoesNotExpectIt) {
  // The game lives inside the braces, so its complaint falls within the macro, which wants exactly
  // one failure. The expected error matches by a part of its text; "no fuel" remains.
  EXPECT_NONFATAL_FAILURE(
      {
        TestGame game;
        game.ExpectError("flat tyre");
        LogError("a flat tyre");
        LogError("no fuel");
      },
      "no fuel");
}
