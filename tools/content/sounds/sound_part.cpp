/*
 * Computes the samples of parts and of the room around them. AddPart works out time, pitch,
 * strength and place for each repeat; for each voice of it MakeTone gives the raw tone, Shape
 * bends, filters and fades it, and the result is added to the mix. AddRoom folds a sent mix with
 * generated noise by way of Spectrum. Parts draw their chance from the caller's Random, so the
 * order of the draws decides how they sound; the room has a generator of its own.
 */
#include "content/sounds/sound_part.h"

#include <bit>
#include <numbers>

namespace {

constexpr float kCircle = 2 * std::numbers::pi_v<float>;
constexpr float kRate = kSoundRate;
constexpr size_t kFirstEcho = 400;  // samples until the walls answer

// Runs through points in order of time; much faster than a search for each sample. Without any it is 1.
class Envelope {
 public:
  // Keeps a reference, so the points must outlive the envelope.
  Envelope(const std::vector<Vector2>& points, bool byRatio) : mPoints(points), mByRatio(byRatio) {}

  // The time must not go back from one call to the next, as mNext only moves forward. Before the
  // first point its value holds, after the last one that one's.
  float At(float time) {
    if (mPoints.size() < 2) return mPoints.empty() ? 1 : mPoints.front().y;
    while (mNext + 1 < mPoints.size() && time >= mPoints[mNext].x) ++mNext;
    const Vector2 from = mPoints[mNext - 1], to = mPoints[mNext];
    if (time >= to.x) return to.y;
    const float t = std::max(0.0f, (time - from.x) / (to.x - from.x));
    // By ratio, halfway from 100 to 400 is 200, an equal step for the ear; otherwise it is 250.
    return mByRatio ? from.y * std::exp(std::log(to.y / from.y) * t) : from.y + (to.y - from.y) * t;
  }

 private:
  const std::vector<Vector2>& mPoints;
  size_t mNext = 1;
  bool mByRatio;
};

// A filter whose pitch may move while it rings.
class Filter {
 public:
  // May be called while sound runs through, because the two states stay as they are. The clamp
  // keeps the tangent finite: 0.45 of the rate is 19845 Hz, and at half the rate it would have no
  // bound.
  void Set(float hertz, float resonance) {
    const float g = std::tan(std::numbers::pi_v<float> * Clamp(hertz, 10.0f, kRate * 0.45f) / kRate);
    mDamping = 1 / resonance;
    mA1 = 1 / (1 + g * (g + mDamping));
    mA2 = g * mA1;
    mA3 = g * mA2;
  }
  // Low and High each move the filter on by one sample, so a filter serves as one or the other,
  // never both for the same sample.
  float Low(float in) {
    Step(in);
    return mLow;
  }
  float High(float in) {
    Step(in);
    return in - mDamping * mBand - mLow;
  }

 private:
  void Step(float in) {
    const float v3 = in - mState2;
    mBand = mA1 * mState1 + mA2 * v3;
    mLow = mState2 + mA2 * mState1 + mA3 * v3;
    mState1 = 2 * mBand - mState1;
    mState2 = 2 * mLow - mState2;
  }

  float mA1 = 0, mA2 = 0, mA3 = 0, mDamping = 1, mState1 = 0, mState2 = 0, mBand = 0, mLow = 0;
};

// Rounds the corner of a saw or square wave, so that it has no false high tones.
float Corner(float phase, float step) {
  if (phase < step) {
    const float t = phase / step;
    return t + t - t * t - 1;
  }
  if (phase > 1 - step) {
    const float t = (phase - 1) / step;
    return t * t + t + t + 1;
  }
  return 0;
}

float Oscillate(SoundSource source, float phase, float step) {
  switch (source) {
    case SoundSource::Triangle:
      return 4 * std::abs(phase - 0.5f) - 1;
    case SoundSource::Saw:
      return 2 * phase - 1 - Corner(phase, step);
    case SoundSource::Square: {
      // A square also jumps in mid-cycle, so the phase half a turn away gives the corner for its
      // fall.
      const float other = phase < 0.5f ? phase + 0.5f : phase - 0.5f;
      return (phase < 0.5f ? 1.0f : -1.0f) + Corner(phase, step) - Corner(other, step);
    }
    default:
      return std::sin(kCircle * phase);
  }
}

// Each mode is a tone that dies away by itself; a soft blow wakes the high ones less.
void AddStrike(Samples& samples, const SoundPart& part, float base) {
  // Above this many Hz the modes get weaker: 200 for hardness 0, about 2436 for 0.5, about 29700
  // for 1.
  const float soft = 200 * std::exp(5 * part.Hardness);
  for (const Vector3& mode : part.Modes) {
    const float tone = base * mode.x;
    if (tone > kRate * 0.45f) continue;
    const float turn = kCircle * tone / kRate;
    // The factor for one sample. After mode.z seconds they multiply to exp(-6.9), about a
    // thousandth, which is 60 decibels down.
    const float fade = std::exp(-6.9f / (std::max(mode.z, 0.001f) * kRate));
    const float level = mode.y / std::sqrt(1 + tone * tone / (soft * soft));
    // A rotation that shrinks with each step.
    float x = 0, y = level;
    // Turning the point (x, y) replaces a sine for each sample. It starts with x at 0, so the tone
    // sets in without a jump; both new values need the old x, hence next.
    const float c = std::cos(turn) * fade, s = std::sin(turn) * fade;
    for (float& sample : samples) {
      sample += x;
      const float next = x * c + y * s;
      y = y * c - x * s;
      x = next;
    }
  }
}

// One voice, without filters and level.
Samples MakeTone(const SoundPart& part, size_t size, float pitch, float detune, Random& random) {
  Samples samples(size);
  if (part.Source == SoundSource::Noise) {
    for (float& sample : samples) sample = random.Range(-1.0f, 1.0f);
    return samples;
  }
  Envelope hertz(part.Pitch, true);

  if (part.Source == SoundSource::Strike) {
    // A strike takes its pitch from time 0 alone; later points of the curve don't bend it.
    AddStrike(samples, part, hertz.At(0) * pitch * detune);
    return samples;
  }

  // Several voices start at phases of their own, so that they don't begin as one; a single voice
  // starts at 0.
  float phase = part.Voices > 1 ? random.Value() : 0, other = 0;
  const float wobbleStart = random.Range(0.0f, kCircle);
  for (size_t i = 0; i < size; ++i) {
    const float time = static_cast<float>(i) / kRate;
    float tone = hertz.At(time) * pitch * detune;
    if (part.Wobble > 0)
      tone *= std::exp2(part.Wobble / 1200 * std::sin(wobbleStart + kCircle * part.WobbleRate * time));
    // The cap keeps the two ranges in Corner apart, which would overlap from half a cycle per
    // sample on.
    const float step = std::min(tone / kRate, 0.45f);
    float at = phase;
    if (part.Ring > 0) {
      // Ring counts in radians: it is the furthest that the other tone pushes the phase to either
      // side.
      at += part.Ring / kCircle * std::sin(kCircle * other);
      at -= std::floor(at);
      other += step * part.RingRatio;
      other -= std::floor(other);
    }
    samples[i] = Oscillate(part.Source, at, step);
    // Adding up the phase, rather than computing it from the time, keeps the wave unbroken while
    // the pitch moves.
    phase += step;
    phase -= std::floor(phase);
  }
  return samples;
}

// The order matters: drive adds overtones which the filters can then take away, and the level
// comes after both, so it doesn't change how much is bent.
void Shape(Samples& samples, const SoundPart& part, float held, float pitch) {
  Envelope level(part.Level, false), low(part.LowPass, true), high(part.HighPass, true);
  Filter lowPass, highPass;
  // For a note at 880 Hz the filters' points count double.
  const float follow = part.FilterFollows ? pitch / 440 : 1;
  for (size_t i = 0; i < samples.size(); ++i) {
    const float time = static_cast<float>(i) / kRate;
    float sample = samples[i];
    if (part.Drive > 0) sample = std::tanh(sample * (1 + 6 * part.Drive)) / (1 + part.Drive);
    // Tangents are costly, so the filters move only every 16 samples, about 0.4 ms. Sample 0 is
    // among them, which sets them before their first use.
    if (i % 16 == 0) {
      if (!part.LowPass.empty()) lowPass.Set(low.At(time) * follow, part.Resonance);
      if (!part.HighPass.empty()) highPass.Set(high.At(time) * follow, 0.7f);
    }
    if (!part.LowPass.empty()) sample = lowPass.Low(sample);
    if (!part.HighPass.empty()) sample = highPass.High(sample);
    sample *= level.At(time);
    // The exponential alone would never reach 0. The second factor stays 1 for one Release and
    // then falls to 0 at one and a half, which is where AddPart ends the samples.
    if (time > held)
      sample *= std::exp(-4 * (time - held) / part.Release) * Clamp01(3 - 2 * (time - held) / part.Release);
    samples[i] = sample;
  }
}

}  // namespace

void AddPart(Stereo& mix, const SoundPart& part, float length, float pitch, Random& random) {
  const size_t end = mix.Size();
  for (int time = 0; time < part.Repeat; ++time) {
    const auto count = static_cast<float>(time);
    const float stray = part.Stray * random.Range(-1.0f, 1.0f);
    const float from = std::max(0.0f, part.At + part.Every * (count + stray));
    const float held = part.Length > 0 ? part.Length : std::max(0.0f, length - part.At);
    const auto first = static_cast<size_t>(from * kRate);
    auto size = static_cast<size_t>((held + part.Release * 1.5f) * kRate);
    size = std::min(size, end > first ? end - first : 0);
    if (size == 0) continue;
    const float tone =
        pitch * std::pow(part.RepeatPitch, count) * std::exp2(part.Scatter * random.Range(-1.0f, 1.0f) / 12);
    const float middle = part.Pan + part.Spread * random.Range(-1.0f, 1.0f);
    // Voices out of step add up by their power, so four of them get half the strength each. Stray
    // can only take strength away here.
    const float strength = std::pow(part.RepeatLevel, count) * (1 + part.Stray * random.Range(-1.0f, 0.0f)) /
                           std::sqrt(static_cast<float>(part.Voices));
    for (int voice = 0; voice < part.Voices; ++voice) {
      // Runs from -1 to 1 over the voices: -1, 0, 1 for three. The outer ones are tuned half of
      // Detune down and up, 6 hundredths each for 12.
      const float side =
          part.Voices == 1 ? 0 : 2 * static_cast<float>(voice) / static_cast<float>(part.Voices - 1) - 1;
      Samples samples = MakeTone(part, size, tone, std::exp2(side * part.Detune / 2400), random);
      Shape(samples, part, held, tone);
      const float place = Clamp(middle + 0.7f * side, -1.0f, 1.0f) * std::numbers::pi_v<float> / 4;
      // Both are 1 in the middle; at the far right left is 0 and right about 1.41. The sum of
      // their squares stays 2, so moving a voice doesn't change its power.
      const float left = strength * (std::cos(place) - std::sin(place)),
                  right = strength * (std::cos(place) + std::sin(place));
      for (size_t i = 0; i < size; ++i) {
        mix.Left[first + i] += samples[i] * left;
        mix.Right[first + i] += samples[i] * right;
      }
    }
  }
}

// The mix must be at least as long as what is sent, and must not be the same object, or the echo
// of one piece would be sent again with the next.
void AddRoom(Stereo& mix, const Stereo& sent, float seconds, float brightness, float level, bool wrap) {
  const auto tail = static_cast<size_t>(seconds * kRate);
  if (level <= 0 || tail <= kFirstEcho) return;
  const size_t block =
      std::bit_ceil(std::min(sent.Size() + tail, 3 * tail));  // long ones are done piece by piece
  // The fixed seed gives the same room each time. The right side draws on where the left one
  // stopped, so their echoes differ and sound wide.
  Random random(17);
  for (const bool isLeft : {true, false}) {
    // A room answers with dense, even noise that dies away, its high tones first.
    Samples echo(block);
    float soft = 0, energy = 0;
    for (size_t i = kFirstEcho; i < tail; ++i) {
      const float age = static_cast<float>(i) / static_cast<float>(tail);
      soft += (random.Range(-1.0f, 1.0f) - soft) * (0.04f + brightness * (1 - age) * (1 - age));
      echo[i] = soft * std::exp(-5.5f * age) * std::min(1.0f, static_cast<float>(i - kFirstEcho) / 900);
      energy += echo[i] * echo[i];
    }
    // Dividing by the echo's energy makes level mean the same for long and short, bright and dark
    // rooms.
    const float strength = level / std::sqrt(energy + 1e-9f);
    const Spectrum room(echo);
    const Samples& dry = isLeft ? sent.Left : sent.Right;
    Samples& into = isLeft ? mix.Left : mix.Right;
    // A piece has block - tail samples, so that it and its echo fit into one block; with more, the
    // end of the echo would come round to the block's start. The echoes of neighbouring pieces
    // overlap and add up.
    for (size_t start = 0; start < dry.size(); start += block - tail) {
      const size_t end = std::min(dry.size(), start + block - tail);
      Samples piece(dry.begin() + static_cast<std::ptrdiff_t>(start),
                    dry.begin() + static_cast<std::ptrdiff_t>(end));
      piece.resize(block);
      Spectrum sound(piece);
      sound.Multiply(room);
      const Samples wet = sound.ToSamples();
      const size_t reach = wrap ? end - start + tail : std::min(end - start + tail, into.size() - start);
      for (size_t i = 0; i < reach; ++i) into[(start + i) % into.size()] += wet[i] * strength;
    }
  }
}
