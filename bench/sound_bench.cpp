// What the sound of a race costs in each frame: two engines of sixteen layers with new values, beside the
// same numbers written to a map.
#include <benchmark/benchmark.h>

#include <string>
#include <unordered_map>

#include "engine/sound/sound_engine.h"

namespace {

constexpr const char* kEngines[] = {"Engines/First", "Engines/Second"};

void RaceSoundFrame(benchmark::State& state) {
  SoundEngine sound(OpenSilence());
  SoundEvent engine;
  engine.Loop = true;
  for (int i = 0; i < 16; ++i) {
    const auto revs = static_cast<float>(i * 450);
    // Each layer peaks at its own revs and is down to 0 at its neighbours' peaks. At 900, layer 2
    // stands at 1 while layers 1 and 3 stand at 0.
    engine.Layers.push_back({{"Wave" + std::to_string(i)},
                             1,
                             1,
                             {{"rpm", {{revs - 450, 0}, {revs, 1}, {revs + 450, 0}}, {}, revs + 1},
                              {"load", {{0, 0}, {1, 1}}, {}, 0}}});
  }
  sound.AddEvents({{kEngines[0], engine}, {kEngines[1], engine}});
  // Posted once, before the clock runs: the event loops, so both engines are still playing in
  // every measured frame.
  for (const char* name : kEngines) sound.Post(name, SoundAction::Play, 0, {}, nullptr);
  float revs = 1000;
  for (auto _ : state) {
    // A new value in every frame. From 1000 it climbs by 7 up to 6901 and starts again, which
    // stays below 7200, where the last layer's curve ends.
    revs = revs < 6900 ? revs + 7 : 1000;
    for (const char* name : kEngines) {
      sound.SetParameter(name, "rpm", revs, nullptr);
      sound.SetParameter(name, "load", 1, nullptr);
      sound.Post(name, SoundAction::SetPitch, 1.01f, {}, nullptr);
    }
    sound.Update(0.016f, 0.016f);
  }
}
BENCHMARK(RaceSoundFrame);

// Six writes in each pass, as many as the calls for both engines above; each builds its key anew
// from the name.
void PlainMapWrites(benchmark::State& state) {
  std::unordered_map<std::string, float> values;
  float revs = 1000;
  for (auto _ : state)
    for (const char* name : kEngines)
      for (int i = 0; i < 3; ++i) benchmark::DoNotOptimize(values[name] = revs += 1);
}
BENCHMARK(PlainMapWrites);

}  // namespace
