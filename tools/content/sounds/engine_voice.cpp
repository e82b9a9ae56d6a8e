#include "content/sounds/engine_voice.h"

#include <algorithm>
#include <numbers>

#include "content/sounds/spectrum.h"
#include "engine/base/random.h"

namespace {

using Complex = std::complex<float>;

constexpr float kWantedRate = 32000;  // nothing of an engine is heard above half of it
constexpr float kTurn = 2 * std::numbers::pi_v<float>;
constexpr float kHotSound = 520, kWarmSound = 430;  // metres in a second, in the headers and further behind
constexpr float kLowestRing = 500;  // hertz: below it a random echo would swallow the root note
constexpr float kCycle = 720;       // degrees of the crank in which each cylinder fires once

// The sound of one cycle: its harmonics.
std::vector<Complex> CycleOf(const Samples& samples, int cycles) {
  constexpr size_t kHarmonics = 80;
  Spectrum spectrum(samples);
  std::vector<Complex> cycle;
  for (size_t i = 1; i <= kHarmonics; ++i) cycle.push_back(spectrum[i * static_cast<size_t>(cycles)]);
  return cycle;
}

// Turns a sound round its cycle until it fires when the other does, so that they add up in place of hollowing
// each other out.
void Align(Samples& samples, int cycles, const std::vector<Complex>& other) {
  const std::vector<Complex> own = CycleOf(samples, cycles);
  constexpr int kPlaces = 1440;
  float best = -1, bestTurn = 0;
  for (int place = 0; place < kPlaces; ++place) {
    const float turn = static_cast<float>(place) / kPlaces;
    float alike = 0;
    for (size_t i = 0; i < own.size(); ++i) {
      const Complex both = own[i] * std::conj(other[i]);
      const float weight = 1 / std::sqrt(std::abs(both) + 1e-9f);
      alike += weight * (both * std::polar(1.0f, kTurn * turn * static_cast<float>(i + 1))).real();
    }
    if (alike > best) best = alike, bestTurn = turn;
  }
  const float shift = bestTurn * static_cast<float>(samples.size()) / static_cast<float>(cycles);
  std::ranges::rotate(samples, samples.begin() + static_cast<std::ptrdiff_t>(shift));
}

// One repeating piece of the engine's run, at one speed. Everything in it is placed on the circle, so that
// its end runs into its beginning.
class Run {
 public:
  Run(const EngineRecipe& recipe, int cycles, int flutters, size_t size, float rate, EngineRunning running)
      : mRecipe(recipe),
        mCycles(cycles),
        mFlutters(flutters),
        mSize(size),
        mRate(rate),
        mRunning(running),
        mLoaded(running != EngineRunning::Free),
        mDegree(static_cast<float>(size) / (static_cast<float>(cycles) * kCycle)),
        mRpm(static_cast<float>(cycles) * 120 * rate / static_cast<float>(size)),
        mRevs(mRpm / recipe.Redline),
        mRandom(static_cast<uint64_t>(recipe.Seed) * 1000003 +
                static_cast<uint64_t>(cycles * 4 + static_cast<int>(running))),
        mHunting(mRandom.Range(0.0f, kTurn)) {}

  Samples Make() {
    Samples sound = Exhaust();
    Scale(sound, 1 / Loudness(sound));
    Shock(sound);
    Scale(sound, 1 / Loudness(sound));

    if (mRunning != EngineRunning::Bang) {
      AddIntake(sound);
      AddMechanics(sound);
      AddWhines(sound);
    }

    // Louder with speed and load, but less than in life: quiet turns must be heard, too.
    const float decibels = (mLoaded ? -24.5f + 12.5f * mRevs : -25 + 9 * mRevs) +
                           (mRunning == EngineRunning::Bang ? 3.0f : 0.0f);
    Scale(sound, std::pow(10.0f, decibels / 20) / Loudness(sound) * mRecipe.Volume);
    for (float& sample : sound) sample = Limit(sample);
    return sound;
  }

 private:
  static float Limit(float x) {  // straight up to a half, then bent so that it stays below 1
    const float size = std::abs(x);
    return size <= 0.5f ? x : std::copysign(0.5f + 0.45f * std::tanh((size - 0.5f) / 0.45f), x);
  }
  static float Loudness(const Samples& samples) {
    double sum = 0;
    for (const float sample : samples) sum += static_cast<double>(sample * sample);
    return static_cast<float>(std::sqrt(sum / static_cast<double>(samples.size()))) + 1e-9f;
  }
  static void Scale(Samples& samples, float factor) {
    for (float& sample : samples) sample *= factor;
  }
  static void Mix(Samples& into, const Samples& samples, float loudness) {
    const float factor = loudness / Loudness(samples);
    for (size_t i = 0; i < into.size(); ++i) into[i] += samples[i] * factor;
  }
  float Noise() { return mRandom.Range(-1.0f, 1.0f); }

  // Adds shape(samples since the start), at a moment given in degrees of the whole piece.
  template <class Shape>
  void Add(Samples& into, float degrees, float length, Shape shape) const {
    const float start = degrees * mDegree;
    const auto first = static_cast<int64_t>(std::ceil(start));
    const auto count = static_cast<int64_t>(length);
    const auto size = static_cast<int64_t>(mSize);
    for (int64_t i = first; i < first + count; ++i)
      into[static_cast<size_t>(((i % size) + size) % size)] += shape(static_cast<float>(i) - start);
  }
  // Calls action(degrees at which it fires, cylinder, cycle) for all that burns in the piece.
  template <class Action>
  void ForEachFiring(Action action) const {
    for (int cycle = 0; cycle < mCycles; ++cycle)
      for (size_t i = 0; i < mRecipe.Firing.size(); ++i)
        action(static_cast<float>(cycle) * kCycle + mRecipe.Firing[i] + Hunting(cycle), i, cycle);
  }
  // No crank turns evenly: by these degrees it runs ahead or behind, some times in a second.
  float Hunting(int cycle) const {
    const float at = kTurn * static_cast<float>(cycle) / static_cast<float>(mCycles);
    return 2.5f * std::sin(9 * at + mHunting) + 2 * std::sin(17 * at + 2.3f * mHunting) +
           1.5f * std::sin(31 * at + 4.1f * mHunting);
  }

  // A short, dense ringing that dies away: metal, floor and road around the engine. It gives each car its
  // colour.
  Spectrum Ringing(float seconds, float dry, float wet, uint64_t seed) const {
    Random random(static_cast<uint64_t>(mRecipe.Seed) * 7919 + seed);
    Samples samples(mSize);
    samples[0] = dry;
    const float length = seconds * mRate;
    const float slowing = kTurn * kLowestRing / mRate;
    float soft = 0, low = 0;
    for (size_t i = 1; static_cast<float>(i) < 5 * length && i < mSize; ++i) {
      const float age = static_cast<float>(i) / length;
      soft +=
          (random.Range(-1.0f, 1.0f) - soft) * std::max(0.15f, 0.8f - 0.25f * age);  // high tones die first
      low += (soft - low) * slowing;
      samples[i] = (soft - low) * wet * std::exp(-age) / std::sqrt(length);
    }
    return Spectrum(samples);
  }

  // What a pipe does whose far end throws part of the wave back: it sounds at its own tones.
  static Complex Pipe(float hertz, float metres, float speed, float reflection) {
    const float back = reflection / (1 + hertz * hertz / 4e6f);
    return 1.0f / (1.0f + back * std::polar(1.0f, -kTurn * hertz * 2 * metres / speed));
  }

  // How strongly each firing of the piece burns. At the red line the ignition is cut for a moment again and
  // again, and what gathered in the exhaust goes off with the first spark. A bang is that spark alone.
  std::vector<float> Fuel() {
    const size_t cylinders = mRecipe.Firing.size();
    std::vector<float> fuel(static_cast<size_t>(mCycles) * cylinders, 1);
    if (mRunning != EngineRunning::Limit && mRunning != EngineRunning::Bang) return fuel;
    const bool isLimit = mRunning == EngineRunning::Limit;
    const float firingsInASecond = static_cast<float>(cylinders) * mRpm / 120;
    const auto firings = [&](float seconds) {
      return std::max<size_t>(1, static_cast<size_t>(seconds * (1 + 0.25f * Noise()) * firingsInASecond));
    };
    for (size_t at = 0; at < fuel.size();) {
      const size_t on = isLimit ? firings(0.045f) : 0, off = firings(isLimit ? 0.075f : 0.03f);
      for (size_t i = at + on; i < std::min(at + on + off, fuel.size()); ++i) fuel[i] = 0;
      at += on + off;
      if (at < fuel.size()) fuel[at++] = isLimit ? 2.2f : 1.5f + 0.5f * Noise();
    }
    return fuel;
  }

  Samples Exhaust() {
    const size_t cylinders = mRecipe.Firing.size();
    const float cylinderLitres = mRecipe.Litres / static_cast<float>(cylinders);
    const float size = std::cbrt(cylinderLitres / 0.6f);
    const float rise = std::max(4 * mDegree, 0.00006f * mRate);
    const float fall = (mLoaded ? 26 : 20) * mDegree * size + 0.0004f * mRate * size;
    const float push = 190 * mDegree;

    // What differs between the cylinders, always, and between their cycles: much at idle with a wild cam.
    std::vector<float> strength(cylinders), header(cylinders);
    Random build(static_cast<uint64_t>(mRecipe.Seed) * 31 + 5);
    for (size_t i = 0; i < cylinders; ++i) {
      strength[i] = 1 + build.Range(-0.16f, 0.16f);
      header[i] = mRecipe.Header * (1 + mRecipe.HeaderSpread * build.Range(-1.0f, 1.0f));
    }
    const float slow = Clamp01((2600 - mRpm) / 1700);
    const float unsteady = (mLoaded ? 0.1f : 0.12f) + 0.42f * mRecipe.Cam * slow;

    Samples flow[2] = {Samples(mSize), Samples(mSize)};
    std::vector<float> last(cylinders, 1);
    const std::vector<float> fuel = Fuel();
    ForEachFiring([&](float degrees, size_t i, int cycle) {
      // A weak burn leaves more for the next one.
      const float burn =
          Clamp(1 + unsteady * (Noise() + 0.8f * (1 - last[i]) / (unsteady + 0.01f)), 0.08f, 1.7f);
      last[i] = burn;
      const float delay = header[i] / kHotSound * mRate / mDegree;
      const float early = Noise() * (1.6f + 5 * mRecipe.Cam * slow);
      const float power = strength[i] * burn * fuel[static_cast<size_t>(cycle) * cylinders + i];
      Samples& bank = flow[i < mRecipe.Banks.size() && mRecipe.Banks[i] != 0 ? 1 : 0];
      Add(bank, degrees + 128 + delay + early, 8 * fall + push, [&](float t) {
        const float burst = (1 - std::exp(-t / rise)) * std::exp(-t / fall);
        const float stroke = t < push ? std::sin(std::numbers::pi_v<float> * t / push) : 0;
        return power * (burst + 0.22f * stroke * stroke);
      });
    });

    Spectrum sum{Samples(mSize)};
    for (int bank = 0; bank < 2; ++bank) {
      if (bank == 1 && mRecipe.Banks.empty()) break;
      // Gas that rushes is rough.
      float rough = 0;
      for (float& sample : flow[bank]) {
        rough += (Noise() - rough) * 0.35f;
        sample *= 1 + (mLoaded ? 0.35f : 0.12f) * rough;
      }
      Spectrum spectrum(flow[bank]);
      const float length = mRecipe.Pipe * (bank == 0 ? 1 : 1.06f);
      const float top = 5200 * std::pow(0.11f, mRecipe.Muffler);
      const float chamber = 3 * mRecipe.Muffler;
      spectrum.Apply(mRate, [&](float hertz) {
        const float muffled = 1 / std::sqrt(1 + hertz * hertz / (top * top));
        const float hollow = chamber * std::sin(kTurn * hertz * 0.42f / kWarmSound);
        const Complex open =
            Complex(40, hertz) / Complex(600, hertz);  // low tones don't get away from a pipe's end
        return open * (muffled / std::sqrt(1 + hollow * hollow)) *
               Pipe(hertz, mRecipe.Header, kHotSound, 0.25f) * Pipe(hertz, length, kWarmSound, 0.3f) *
               std::polar(1.0f, -kTurn * hertz * length / kWarmSound);
      });
      spectrum.Multiply(Ringing(0.011f, 1, 0.9f, static_cast<uint64_t>(bank)));
      sum.Add(spectrum);
    }
    sum[0] = 0;
    return sum.ToSamples();
  }

  // Strong waves steepen on their way, more where they press than where they pull.
  void Shock(Samples& sound) const {
    const float drive =
        (0.25f + 1.5f * mRecipe.Rasp) * (mLoaded ? 0.6f + 0.6f * mRevs : 0.45f + 0.4f * mRevs);
    for (float& sample : sound) {
      const float bent = sample + 0.14f * drive * sample * sample;
      sample = std::tanh(bent * drive) / drive;
    }
    Spectrum spectrum(sound);
    spectrum.Apply(mRate, [](float hertz) { return hertz < 25 ? 0.0f : 1.0f; });
    sound = spectrum.ToSamples();
  }

  void AddIntake(Samples& sound) {
    const float loudness = mRecipe.Intake * (mLoaded ? 0.25f + 0.45f * mRevs : 0.1f + 0.15f * mRevs);
    if (loudness <= 0) return;
    Samples air(mSize);
    const float open = 235 * mDegree;
    ForEachFiring([&](float degrees, size_t, int) {
      const float pull = 1 + 0.1f * Noise();
      Add(air, degrees + 355, open, [&](float t) {
        const float lift = std::sin(std::numbers::pi_v<float> * t / open);
        return pull * lift * lift;
      });
    });
    for (float& sample : air) sample *= 1 + 0.07f * Noise();
    Spectrum spectrum(air);
    const float box = 330 / std::cbrt(mRecipe.Litres / 3);
    spectrum.Apply(mRate, [&](float hertz) {
      const auto resonance = [&](float at, float width) {
        return Complex(0, hertz * width) / Complex(at * at - hertz * hertz, hertz * width) * at;
      };
      return (resonance(box, 120) + 0.5f * resonance(box * 2.7f, 420) + 0.3f * resonance(2100, 1900)) / box;
    });
    spectrum[0] = 0;
    air = spectrum.ToSamples();
    Align(air, mCycles, CycleOf(sound, mCycles));
    Mix(sound, air, loudness);
  }

  void AddMechanics(Samples& sound) {
    Samples ticks(mSize), knocks(mSize);
    ForEachFiring([&](float degrees, size_t, int) {
      for (const float closes : {372.0f, 590.0f})
        Add(ticks, degrees + closes + 3 * Noise(), 3, [&](float) { return 1 + 0.3f * Noise(); });
      const float hard = 1 + 0.4f * Noise();
      Add(knocks, degrees + 6 + 2 * Noise(), 6, [&](float) { return hard; });
    });
    const auto ring = [&](const Samples& hits, float low, float high, float seconds, uint64_t seed,
                          float loudness) {
      if (loudness <= 0) return;
      Spectrum spectrum(hits);
      spectrum.Apply(mRate, [&](float hertz) {
        const float below = hertz / low, above = hertz / high;
        return below * below / (1 + below * below) / (1 + above * above * above * above);
      });
      spectrum.Multiply(Ringing(seconds, 0.1f, 2, seed));
      Mix(sound, spectrum.ToSamples(), loudness);
    };
    ring(ticks, 3200, 8000, 0.0016f, 11, mRecipe.Valves * (0.22f - 0.1f * mRevs));
    ring(knocks, 900, 3000, 0.003f, 12, mRecipe.Knock * (mLoaded ? 0.8f : 0.55f) * (1 - 0.4f * mRevs));
  }

  // Tones that stand in a fixed relation to the crank's turns, and waver a little.
  void AddTone(Samples& sound, float order, float loudness, float wavering) const {
    // The same in each flutter of every piece, so that they are in tune.
    const float cycles = static_cast<float>(mCycles) / static_cast<float>(mFlutters);
    const size_t turns =
        static_cast<size_t>(std::lround(order * cycles * 2)) * static_cast<size_t>(mFlutters);
    if (turns * 23 >= mSize * 10) return;  // too high for the rate
    const float step = kTurn / static_cast<float>(mSize);
    for (size_t i = 0; i < mSize; ++i) {
      const float at = step * static_cast<float>(i);
      const float flutter = at * static_cast<float>(mFlutters);
      const float wave = step * static_cast<float>(turns * i % mSize) +
                         wavering * (std::sin(flutter) + 0.6f * std::sin(2 * flutter + 1));
      sound[i] += loudness * 1.414f * std::sin(wave);
    }
  }
  void AddWhines(Samples& sound) {
    AddTone(sound, 19.5f, 0.02f * mRecipe.Valves, 0.4f);
    AddTone(sound, 31, 0.012f * mRecipe.Valves, 0.6f);
    if (mRecipe.Turbo > 0) {
      const float spin = mRecipe.Turbo * (mLoaded ? 1 : 0.25f) * mRevs;
      AddTone(sound, 66, 0.06f * spin, 8);
      AddTone(sound, 67.5f, 0.03f * spin, 11);
      Samples air(mSize);
      for (float& sample : air) sample = Noise();
      Spectrum spectrum(air);
      const float middle = 1500 + 3800 * mRevs;
      spectrum.Apply(mRate, [&](float hertz) { return std::exp(-std::pow((hertz - middle) / 1300, 2.0f)); });
      Mix(sound, spectrum.ToSamples(), 0.16f * spin);
    }
    if (mRecipe.Blower > 0) {
      const float spin = mRecipe.Blower * (mLoaded ? 1 : 0.6f) * (0.25f + 0.75f * mRevs);
      constexpr float kHarmonics[] = {0.30f, 0.22f, 0.12f, 0.09f, 0.05f};
      float harmonic = 1;
      for (const float loudness : kHarmonics)
        AddTone(sound, mRecipe.BlowerRatio * harmonic++, loudness * spin, 1.2f);
      AddTone(sound, mRecipe.BlowerRatio * 2 + 2.1f, 0.05f * spin, 1);
    }
  }

  const EngineRecipe& mRecipe;
  int mCycles, mFlutters;  // of whines: in all pieces after the same number of cycles
  size_t mSize;
  float mRate;
  EngineRunning mRunning;
  bool mLoaded;
  float mDegree;  // samples in a degree of the crank
  float mRpm, mRevs;
  Random mRandom;
  float mHunting;  // where in its wandering the piece begins
};

// Each loop holds whole cycles in the same number of samples, and all their counts are parts of one number.
// So at any revs each plays faster or slower by a whole number of the same steps, and they stay together (see
// InStep).
constexpr size_t kSize = 1 << 17;  // long enough that nobody hears its noise come round again
constexpr int kRedlinePart = 4;
constexpr int kLoadParts[] = {4, 5, 6, 8, 10, 12, 15}, kFreeParts[] = {4, 6, 8, 12, 20, 30, 40};
constexpr int kCommon = 120;  // of which all those are parts

Samples ToSamples(const Wave& wave) {
  return {wave.Samples.begin(), wave.Samples.end()};
}

// A shift lets go of the engine for as long as the clutch is open, and its power comes back with a crack.
// With the clutch at rest and open, it revs freely.
std::vector<Vector2> LoadVolume(EngineRunning running) {
  switch (running) {
    case EngineRunning::Free:
      return {{0, 1}, {0.05f, 0.15f}, {0.75f, 0.12f}, {0.95f, 0}};
    case EngineRunning::Bang:
      return {{0.7f, 0}, {0.8f, 1.35f}, {0.95f, 1.35f}, {1, 0}};
    default:
      return {{0.7f, 0}, {0.98f, 1}};
  }
}

// How loud a loop is over the revs of the next lower and the next higher one; 0 where there is none.
std::vector<Vector2> RevsVolume(EngineRunning running, float lower, float own, float higher) {
  constexpr Vector2 kCutIn{0.993f, 0.998f};  // of the red line
  if (running == EngineRunning::Bang) return {};
  if (running == EngineRunning::Limit) return {{own * kCutIn.x, 0}, {own * kCutIn.y, 1}};
  std::vector<Vector2> volume;
  // Halfway between two loops each has a bit more than half: their bangs fall together, their noise doesn't.
  if (lower > 0) volume = {{lower, 0}, {(lower + own) / 2, 0.55f}};
  if (higher > 0) {
    volume.insert(volume.end(), {{own, 1}, {(own + higher) / 2, 0.55f}, {higher, 0}});
  } else if (running == EngineRunning::Load) {
    volume.insert(volume.end(), {{own * kCutIn.x, 1}, {own * kCutIn.y, 0}});
  } else {
    volume.emplace_back(own, 1);
  }
  return volume;
}

}  // namespace

EngineVoice::EngineVoice(const EngineRecipe& recipe) : mRecipe(recipe) {
  // So many cycles at the red line that the rate comes close to the wanted one.
  const float cyclesAtRedline = recipe.Redline * static_cast<float>(kSize) / (120 * kWantedRate);
  const int common =
      kCommon * std::max(1, static_cast<int>(std::round(cyclesAtRedline * kRedlinePart / kCommon)));
  const int rate = static_cast<int>(std::round(recipe.Redline * static_cast<float>(kSize) /
                                               (120 * static_cast<float>(common / kRedlinePart))));
  std::vector<Complex> neighbour;
  const auto add = [&](EngineRunning running, int part) {
    const int cycles = common / part;
    const float rpm = static_cast<float>(cycles) * 120 * static_cast<float>(rate) / static_cast<float>(kSize);
    Samples samples = Run(recipe, cycles, kCommon / part, kSize, static_cast<float>(rate), running).Make();
    if (running != EngineRunning::Bang) {  // pipes answer later in the cycle at higher revs
      if (!neighbour.empty()) Align(samples, cycles, neighbour);
      neighbour = CycleOf(samples, cycles);
    }
    EngineLoop& loop = mLoops.emplace_back();
    loop.Name = EnumName(running) + std::to_string(static_cast<int>(rpm));
    loop.Running = running;
    loop.Rpm = rpm;
    loop.Part = part;
    loop.Sound.Rate = rate;
    loop.Sound.Frames = static_cast<int>(kSize);
    for (const float sample : samples)
      loop.Sound.Samples.push_back(static_cast<int16_t>(std::lrint(sample * 32767)));
    return rpm;
  };
  for (const int part : kLoadParts) add(EngineRunning::Load, part);
  neighbour = CycleOf(ToSamples(mLoops.front().Sound), common / kRedlinePart);
  add(EngineRunning::Limit, kRedlinePart);
  neighbour = CycleOf(ToSamples(mLoops.front().Sound), common / kRedlinePart);
  for (const int part : kFreeParts)
    if (add(EngineRunning::Free, part) < recipe.Idle * 1.05f) break;
  add(EngineRunning::Bang, kLoadParts[2]);
}

SoundEvent EngineVoice::Event(const std::string& folder) const {
  const float scale = kRedline / mRecipe.Redline;
  SoundEvent event;
  event.Bus = "Audio_SFXAudio_Engines";
  event.Loop = event.InStep = true;
  event.Volume = 1.3f;  // the front of the mix is theirs
  event.Near = 6;
  event.FadeIn = 0.08f;
  event.FadeOut = 0.12f;
  event.Parameters = {{"rpm", mRecipe.Idle * scale}, {"load", 0}};
  event.Follow = {{"rpm", {}, {}, kRedline * kRedlinePart}};
  for (size_t i = 0; i < mLoops.size(); ++i) {
    const EngineLoop& loop = mLoops[i];
    SoundLayer& layer = event.Layers.emplace_back();
    layer.Waves = {folder + "/" + loop.Name};
    layer.Pitch = static_cast<float>(loop.Part);
    layer.Follow = {{"load", LoadVolume(loop.Running), {}, 0}};
    const auto neighbour = [&](size_t other) {
      return other < mLoops.size() && mLoops[other].Running == loop.Running ? mLoops[other].Rpm * scale : 0;
    };
    const std::vector<Vector2> revs =
        RevsVolume(loop.Running, neighbour(i + 1), loop.Rpm * scale, neighbour(i - 1));
    if (!revs.empty()) layer.Follow.push_back({"rpm", revs, {}, 0});
  }
  return event;
}
