// What the object layer costs, each beside its plain lower bound.
#include <benchmark/benchmark.h>

#include "engine/object/frame.h"
#include "engine/object/world.h"

namespace {

// Volatile, so that the compiler has to keep each store and can't drop the calls that make them.
volatile float gSink;

}  // namespace

// Has work to do in every frame, where IdlePart has fields but no OnFrame.
class BusyPart : public Component {
 public:
  float Value = 1;

 private:
  void OnFrame() override { gSink = Value; }
  FIELDS(Component, Value)
};
COMPONENT(BusyPart)

class IdlePart : public Component {
 public:
  float Width = 1, Height = 1;
  std::string Title = "idle";
  Ref<SceneObject> Target;
  FIELDS(Component, Width, Height, Title, Target)
};
COMPONENT(IdlePart)

// Idle objects beside 100 busy ones: the time must not depend on the former.
static void FrameWithIdleObjects(benchmark::State& state) {
  // The library may call this function several times, and objects of an earlier call would count
  // as well.
  World::Clear();
  for (int i = 0; i < 100; ++i) (new SceneObject("busy"))->Add<BusyPart>();
  for (int i = 0; i < state.range(0); ++i) (new SceneObject("idle"))->Add<IdlePart>();
  // The first frame with the new objects is run outside the measurement.
  Frame::Run(0.001);
  for (auto _ : state) Frame::Run(0.001);
}
BENCHMARK(FrameWithIdleObjects)->Arg(0)->Arg(10000);

// Each function has its own allocation and is reached through a pointer, so the loop pays for 100
// indirect calls and little else.
static void BareLoopOver100(benchmark::State& state) {
  std::vector<std::unique_ptr<std::function<void()>>> calls;
  for (int i = 0; i < 100; ++i) calls.push_back(std::make_unique<std::function<void()>>([] { gSink = 1; }));
  for (auto _ : state)
    for (const auto& call : calls) (*call)();
}
BENCHMARK(BareLoopOver100);

static void CopyOf200Objects(benchmark::State& state) {
  World::Clear();
  auto* root = new SceneObject("root");
  // The root and 199 children make the 200. Every child refers to the root, so the copied tree has
  // references that point into itself.
  for (int i = 1; i < 200; ++i) (new SceneObject("child", root))->Add<IdlePart>()->Target = root;
  Frame::Run(0.001);
  for (auto _ : state) {
    SceneObject* copy = root->Copy();
    benchmark::DoNotOptimize(copy);
    // Destroying the copy, and the frame after it, are not part of the price of copying.
    state.PauseTiming();
    DestroyNow(copy);
    Frame::Run(0.0);
    state.ResumeTiming();
  }
}
BENCHMARK(CopyOf200Objects);

// The same memory without any meaning: two allocations and two texts for each object.
static void BareCopyOf200(benchmark::State& state) {
  struct Plain {
    std::string Name = "child", Title = "idle";
    char Rest[200] = {};
  };
  std::vector<std::unique_ptr<Plain>> model;
  // Two for each of the 200 objects, one standing for the object and one for its part.
  for (int i = 0; i < 400; ++i) model.push_back(std::make_unique<Plain>());
  for (auto _ : state) {
    std::vector<std::unique_ptr<Plain>> copy;
    for (const auto& each : model) copy.push_back(std::make_unique<Plain>(*each));
    benchmark::DoNotOptimize(copy);
  }
}
BENCHMARK(BareCopyOf200);
