#include "engine/sound/synthesis/engine_voice.h"

#include <numbers>

#include "engine/base/random.h"
#include "engine/sound/synthesis/spectrum.h"

namespace {

using Complex = std::complex<float>;

constexpr float kRate = 32000;  // nothing of an engine is heard above half of it
constexpr float kTurn = 2 * std::numbers::pi_v<float>;
constexpr float kHotSound = 520, kWarmSound = 430;  // metres in a second, in the headers and further behind
constexpr float kCycle = 720;                       // degrees of the crank in which each cylinder fires once

// One repeating piece of the engine's run, at one speed. Everything in it is placed on the circle, so that
// its end runs into its beginning.
class Run {
 public:
  Run(const EngineRecipe& recipe, int cycles, size_t size, bool loaded)
      : mRecipe(recipe),
        mCycles(cycles),
        mSize(size),
        mLoaded(loaded),
        mDegree(static_cast<float>(size) / (static_cast<float>(cycles) * kCycle)),
        mRpm(static_cast<float>(cycles) * 120 * kRate / static_cast<float>(size)),
        mRevs(mRpm / recipe.Redline),
        mRandom(static_cast<uint64_t>(recipe.Seed) * 1000003 + static_cast<uint64_t>(cycles * 2 + loaded)) {}

  Samples Make() {
    Samples sound = Exhaust();
    Scale(sound, 1 / Loudness(sound));
    Shock(sound);
    Scale(sound, 1 / Loudness(sound));

    AddIntake(sound);
    AddMechanics(sound);
    AddWhines(sound);

    // Louder with speed and load, but less than in life: quiet turns must be heard, too.
    const float decibels = mLoaded ? -19 + 6 * mRevs : -20 + 5 * mRevs;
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
        action(static_cast<float>(cycle) * kCycle + mRecipe.Firing[i], i, cycle);
  }

  // A short, dense ringing that dies away: metal, floor and road around the engine. It gives each car its
  // colour.
  Spectrum Ringing(float seconds, float dry, float wet, uint64_t seed) const {
    Random random(static_cast<uint64_t>(mRecipe.Seed) * 7919 + seed);
    Samples samples(mSize);
    samples[0] = dry;
    const float length = seconds * kRate;
    float soft = 0;
    for (size_t i = 1; static_cast<float>(i) < 5 * length && i < mSize; ++i) {
      const float age = static_cast<float>(i) / length;
      soft +=
          (random.Range(-1.0f, 1.0f) - soft) * std::max(0.15f, 0.8f - 0.25f * age);  // high tones die first
      samples[i] = soft * wet * std::exp(-age) / std::sqrt(length);
    }
    return Spectrum(samples);
  }

  // What a pipe does whose far end throws part of the wave back: it sounds at its own tones.
  static Complex Pipe(float hertz, float metres, float speed, float reflection) {
    const float back = reflection / (1 + hertz * hertz / 4e6f);
    return 1.0f / (1.0f + back * std::polar(1.0f, -kTurn * hertz * 2 * metres / speed));
  }

  Samples Exhaust() {
    const size_t cylinders = mRecipe.Firing.size();
    const float cylinderLitres = mRecipe.Litres / static_cast<float>(cylinders);
    const float size = std::cbrt(cylinderLitres / 0.6f);
    const float rise = std::max(9 * mDegree, 0.00016f * kRate);
    const float fall = (mLoaded ? 26 : 20) * mDegree * size + 0.0004f * kRate * size;
    const float push = 190 * mDegree;

    // What differs between the cylinders, always, and between their cycles: much at idle with a wild cam.
    std::vector<float> strength(cylinders), header(cylinders);
    Random build(static_cast<uint64_t>(mRecipe.Seed) * 31 + 5);
    for (size_t i = 0; i < cylinders; ++i) {
      strength[i] = 1 + build.Range(-0.07f, 0.07f);
      header[i] = mRecipe.Header * (1 + mRecipe.HeaderSpread * build.Range(-1.0f, 1.0f));
    }
    const float slow = Clamp01((2600 - mRpm) / 1700);
    const float unsteady = (mLoaded ? 0.05f : 0.09f) + 0.42f * mRecipe.Cam * slow;

    Samples flow[2] = {Samples(mSize), Samples(mSize)};
    std::vector<float> last(cylinders, 1);
    ForEachFiring([&](float degrees, size_t i, int) {
      // A weak burn leaves more for the next one.
      const float burn =
          Clamp(1 + unsteady * (Noise() + 0.8f * (1 - last[i]) / (unsteady + 0.01f)), 0.08f, 1.7f);
      last[i] = burn;
      const float delay = header[i] / kHotSound * kRate / mDegree;
      const float early = Noise() * (0.8f + 5 * mRecipe.Cam * slow);
      const float power = strength[i] * burn;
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
        sample *= 1 + (mLoaded ? 0.13f : 0.1f) * rough;
      }
      Spectrum spectrum(flow[bank]);
      const float length = mRecipe.Pipe * (bank == 0 ? 1 : 1.13f);
      const float top = 5200 * std::pow(0.11f, mRecipe.Muffler);
      const float chamber = 3 * mRecipe.Muffler;
      spectrum.Apply(kRate, [&](float hertz) {
        const float muffled = 1 / std::sqrt(1 + hertz * hertz / (top * top));
        const float hollow = chamber * std::sin(kTurn * hertz * 0.42f / kWarmSound);
        const Complex open =
            Complex(40, hertz) / Complex(600, hertz);  // low tones don't get away from a pipe's end
        return open * (muffled / std::sqrt(1 + hollow * hollow)) *
               Pipe(hertz, mRecipe.Header, kHotSound, 0.45f) * Pipe(hertz, length, kWarmSound, 0.62f) *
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
    spectrum.Apply(kRate, [](float hertz) { return hertz < 25 ? 0.0f : 1.0f; });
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
    spectrum.Apply(kRate, [&](float hertz) {
      const auto resonance = [&](float at, float width) {
        return Complex(0, hertz * width) / Complex(at * at - hertz * hertz, hertz * width) * at;
      };
      return (resonance(box, 120) + 0.5f * resonance(box * 2.7f, 420) + 0.3f * resonance(2100, 1900)) / box;
    });
    spectrum[0] = 0;
    Mix(sound, spectrum.ToSamples(), loudness);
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
      spectrum.Apply(kRate, [&](float hertz) {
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
    const auto turns = static_cast<size_t>(std::lround(order * static_cast<float>(mCycles) * 2));
    if (turns * 23 >= mSize * 10) return;  // too high for the rate
    const float step = kTurn / static_cast<float>(mSize);
    for (size_t i = 0; i < mSize; ++i) {
      const float at = step * static_cast<float>(i);
      const float wave = step * static_cast<float>(turns * i % mSize) +
                         wavering * (std::sin(3 * at) + 0.6f * std::sin(7 * at + 1));
      sound[i] += loudness * 1.414f * std::sin(wave);
    }
  }
  void AddWhines(Samples& sound) {
    AddTone(sound, 19.5f, 0.02f * mRecipe.Valves, 0.4f);
    AddTone(sound, 31, 0.012f * mRecipe.Valves, 0.6f);
    if (mRecipe.Turbo > 0) {
      const float spin = mRecipe.Turbo * (mLoaded ? 1 : 0.25f) * mRevs;
      AddTone(sound, 66, 0.10f * spin, 5);
      AddTone(sound, 67.5f, 0.05f * spin, 7);
      Samples air(mSize);
      for (float& sample : air) sample = Noise();
      Spectrum spectrum(air);
      const float middle = 1500 + 3800 * mRevs;
      spectrum.Apply(kRate, [&](float hertz) { return std::exp(-std::pow((hertz - middle) / 1300, 2.0f)); });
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
  int mCycles;
  size_t mSize;
  bool mLoaded;
  float mDegree;  // samples in a degree of the crank
  float mRpm, mRevs;
  Random mRandom;
};

constexpr size_t kLongLoop = 1 << 16, kShortLoop = 1 << 15;

float RpmOf(int cycles, size_t size) {
  return static_cast<float>(cycles) * 120 * kRate / static_cast<float>(size);
}

}  // namespace

EngineVoice::EngineVoice(const EngineRecipe& recipe) : mRecipe(recipe) {
  for (const bool loaded : {true, false}) {
    // So close together that each is re-pitched by a few semitones only.
    const float step = loaded ? 1.3f : 1.42f;
    const float range = std::log(recipe.Redline * 0.97f / recipe.Idle);
    const int count = static_cast<int>(std::ceil(range / std::log(step))) + 1;
    for (int i = 0; i < count; ++i) {
      const float rpm = recipe.Idle * std::exp(range * static_cast<float>(i) / static_cast<float>(count - 1));
      const size_t size = rpm < 1500 ? kLongLoop : kShortLoop;
      const int cycles = static_cast<int>(std::round(rpm / RpmOf(1, size)));
      EngineLoop& loop = mLoops.emplace_back();
      loop.Rpm = RpmOf(cycles, size);
      loop.Loaded = loaded;
      loop.Name = (loaded ? "Load" : "Free") + std::to_string(static_cast<int>(loop.Rpm));
      loop.Sound.Rate = static_cast<int>(kRate);
      loop.Sound.Frames = static_cast<int>(size);
      for (const float sample : Run(recipe, cycles, size, loaded).Make())
        loop.Sound.Samples.push_back(static_cast<int16_t>(std::lrint(sample * 32767)));
    }
  }
}

SoundEvent EngineVoice::Event(const std::string& folder) const {
  const float scale = kTopRevs / mRecipe.Redline;
  SoundEvent event;
  event.Bus = "Audio_SFXAudio_Engines";
  event.Loop = true;
  event.Volume = 1.4f;  // the front of the mix is theirs
  event.Near = 6;
  event.FadeIn = 0.08f;
  event.FadeOut = 0.12f;
  event.Parameters = {{"rpm", mRecipe.Idle * scale}, {"load", 0}};
  for (size_t i = 0; i < mLoops.size(); ++i) {
    const EngineLoop& loop = mLoops[i];
    const bool hasLower = i > 0 && mLoops[i - 1].Loaded == loop.Loaded;
    const bool hasHigher = i + 1 < mLoops.size() && mLoops[i + 1].Loaded == loop.Loaded;
    const float at = loop.Rpm * scale;
    SoundFollow revs{"rpm", {}, {}, at};
    // Halfway between two loops each has a bit more than half: their bangs fall together, their noise
    // doesn't.
    if (hasLower) {
      const float lower = mLoops[i - 1].Rpm * scale;
      revs.Volume = {{lower, 0}, {(lower + at) / 2, 0.58f}};
    }
    revs.Volume.emplace_back(at, 1);
    if (hasHigher) {
      const float higher = mLoops[i + 1].Rpm * scale;
      revs.Volume.emplace_back((at + higher) / 2, 0.58f);
      revs.Volume.emplace_back(higher, 0);
    }
    SoundFollow load{"load", {}, {}, 0};
    load.Volume = loop.Loaded ? std::vector<Vector2>{{0, 0}, {0.5f, 0.62f}, {1, 1}}
                              : std::vector<Vector2>{{0, 1}, {0.5f, 0.62f}, {1, 0}};
    SoundLayer& layer = event.Layers.emplace_back();
    layer.Waves = {folder + "/" + loop.Name};
    layer.Follow = {revs, load};
  }
  return event;
}
