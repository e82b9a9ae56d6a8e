#include "content/sounds/sound_recipe.h"

#include <numbers>

namespace {

// How loud the loudest 0.2 s are to the ear, which hears low tones less.
float HeardLoudness(const Stereo& mix) {
  const size_t window = kSoundRate / 5, hop = window / 4;
  // Takes away what is below some 150 Hz, and lifts what is above 2 kHz.
  const float low = 1 - std::exp(-2 * std::numbers::pi_v<float> * 150 / kSoundRate);
  const float high = 1 - std::exp(-2 * std::numbers::pi_v<float> * 1700 / kSoundRate);
  std::vector<float> sums(mix.Size() / hop + 1);
  for (const Samples* side : {&mix.Left, &mix.Right}) {
    float slow = 0, middle = 0;
    for (size_t i = 0; i < side->size(); ++i) {
      const float sample = (*side)[i];
      slow += (sample - slow) * low;
      middle += (sample - middle) * high;
      const float heard = sample - slow + 0.5f * (sample - middle);
      sums[i / hop] += heard * heard;
    }
  }
  float loudest = 0;
  for (size_t i = 0; i < sums.size(); ++i) {
    float sum = 0;
    for (size_t j = i; j < std::min(i + 4, sums.size()); ++j) sum += sums[j];
    loudest = std::max(loudest, sum);
  }
  return std::sqrt(loudest / static_cast<float>(2 * window)) + 1e-9f;
}

float Limit(float x) {  // straight up to 0.7, then bent so that it stays below 1
  const float size = std::abs(x);
  return size <= 0.7f ? x : std::copysign(0.7f + 0.27f * std::tanh((size - 0.7f) / 0.27f), x);
}

}  // namespace

Wave Finish(Stereo mix, float loudness, bool stereo) {
  const float factor = std::pow(10.0f, loudness / 20) / HeardLoudness(mix);
  Wave wave;
  wave.Channels = stereo ? 2 : 1;
  wave.Rate = kSoundRate;
  wave.Frames = static_cast<int>(mix.Size());
  wave.Samples.reserve(mix.Size() * static_cast<size_t>(wave.Channels));
  const auto add = [&](float sample) {
    wave.Samples.push_back(static_cast<int16_t>(std::lrint(Limit(sample * factor) * 32767)));
  };
  for (size_t i = 0; i < mix.Size(); ++i) {
    if (stereo) {
      add(mix.Left[i]);
      add(mix.Right[i]);
    } else {
      add((mix.Left[i] + mix.Right[i]) / 2);
    }
  }
  return wave;
}

Wave MakeEffect(const SoundRecipe& recipe, int take, bool loop, bool stereo) {
  Random random(static_cast<uint64_t>(recipe.Seed * 977 + take));
  const auto size = static_cast<size_t>(recipe.Length * kSoundRate);
  // A loop is made longer than it is, and its overhang fades into its beginning.
  const size_t overlap = loop ? size / 4 : 0;
  const float length = static_cast<float>(size + overlap) / kSoundRate;
  const auto wholePeriods = [&](float hertz) { return std::round(hertz * recipe.Length) / recipe.Length; };

  Stereo mix(size);
  for (SoundPart part : recipe.Parts) {
    if (loop) {
      part.WobbleRate = wholePeriods(part.WobbleRate);
      for (Vector2& point : part.Pitch) point.y = wholePeriods(point.y);
    }
    Stereo made(size + overlap);
    AddPart(made, part, length, 1, random);
    for (const auto& [from, to] : {std::pair(&made.Left, &mix.Left), std::pair(&made.Right, &mix.Right)}) {
      for (size_t i = 0; i < overlap; ++i) {
        // Both ends of a tone are alike and add up; those of a noise aren't.
        const float t = static_cast<float>(i) / static_cast<float>(overlap);
        const bool isNoise = part.Source == SoundSource::Noise;
        (*from)[i] = (*from)[i] * (isNoise ? std::sqrt(t) : t) +
                     (*from)[size + i] * (isNoise ? std::sqrt(1 - t) : 1 - t);
      }
      for (size_t i = 0; i < size; ++i) (*to)[i] += (*from)[i];
    }
  }
  if (recipe.Room > 0) AddRoom(mix, Stereo(mix), recipe.RoomLength, recipe.RoomBright, recipe.Room, loop);
  // Nothing ends with a click.
  const size_t fade = loop ? 0 : std::min(size, size_t{400});
  for (Samples* side : {&mix.Left, &mix.Right})
    for (size_t i = 0; i < fade; ++i)
      (*side)[size - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
  return Finish(std::move(mix), recipe.Loudness, stereo);
}
