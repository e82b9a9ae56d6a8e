/*
 * Draws a recording column by column, each standing for an equal stretch of time. The channels are
 * first mixed into one; then every column gets the spectrum around its middle in the upper part,
 * and its peak and mean level as bars in the lower. Rows count from the bottom: the levels take 0
 * to 179, the tones start at 186. Lines are laid over what is already painted, and the labels of
 * tones and levels come last, so that nothing covers them.
 */
#include "sound_picture/sound_picture.h"

#include <numbers>

#include "content/sounds/spectrum.h"
#include "engine/base/maths.h"

namespace {

constexpr int kWidth = 1600, kTones = 560, kLevels = 180, kGap = 6;
constexpr float kLowest = 40, kHighest = 16000;
constexpr float kDeepest = -60;  // decibels

float Decibels(float level) {
  // The small addend keeps silence finite: 0 gives -140, while 0.1 gives about -20.
  return 20 * std::log10(level + 1e-7f);
}

Colour Glow(float strength) {
  constexpr Colour kSteps[] = {
      {0, 0, 0.02f}, {0.24f, 0.06f, 0.42f}, {0.72f, 0.2f, 0.42f}, {0.99f, 0.6f, 0.3f}, {1, 1, 0.85f}};
  const float at = Clamp01(strength) * (std::size(kSteps) - 1);
  // Held to the last pair, so that step + 1 exists: full strength gives at = 4, step 3 and weight
  // 1, the last colour.
  const auto step = std::min(static_cast<size_t>(at), std::size(kSteps) - 2);
  return Lerp(kSteps[step], kSteps[step + 1], at - static_cast<float>(step));
}

// The left end of the line's label stands at this place, its foot a bit above. Digits and a minus.
void Label(Image& picture, int x, int y, int number) {
  // Three dots by five for each sign, from the top, each row an octal digit.
  constexpr int kDigits[] = {075557, 026227, 071747, 071717, 055711, 074717, 074757, 071111, 075757, 075717};
  constexpr int kMinus = 000700, kDot = 3;
  for (const char sign : std::to_string(number)) {
    const int dots = sign == '-' ? kMinus : kDigits[sign - '0'];
    for (int i = 0; i < 15 * kDot * kDot; ++i) {
      const int across = i % (3 * kDot), up = i / (3 * kDot);
      // The lowest octal digit is the bottom row, its highest bit the left dot: across 4 and up 7
      // ask for bit 2 * 3 + 2 - 1 = 7.
      if ((dots >> (up / kDot * 3 + 2 - across / kDot) & 1) != 0)
        picture.Set(x + across, y + kDot + up, Colours::White);
    }
    x += 4 * kDot;
  }
}

// Both channels together.
Samples Mono(const Wave& wave) {
  Samples mono(static_cast<size_t>(wave.Frames));
  const auto channels = static_cast<size_t>(wave.Channels);
  // Channels alternate, so with two of them samples 6 and 7 are averaged into mono[3].
  for (size_t i = 0; i < mono.size() * channels; ++i)
    mono[i / channels] += static_cast<float>(wave.Samples[i]) / 32768 / static_cast<float>(channels);
  return mono;
}

// How loud each tone is around a moment.
Spectrum Look(const Samples& sound, size_t middle) {
  constexpr size_t kWindow = 4096;
  Samples window(kWindow);
  for (size_t i = 0; i < kWindow; ++i) {
    // Half a window too far on, because size_t can't go below zero; the half is taken off after
    // the check. Beyond either end of the sound the window stays silent.
    const size_t from = middle + i;
    if (from < kWindow / 2 || from - kWindow / 2 >= sound.size()) continue;
    const float place = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kWindow;
    window[i] = sound[from - kWindow / 2] * (1 - std::cos(place)) / kWindow * 2;
  }
  return Spectrum(window);
}

}  // namespace

Image DrawSound(const Wave& wave) {
  Image picture(kWidth, kTones + kGap + kLevels, {0.05f, 0.06f, 0.08f});
  const Samples sound = Mono(wave);
  const float column = static_cast<float>(sound.size()) / kWidth;
  const auto rowOf = [](float decibels) {
    return static_cast<int>(Clamp01(1 - decibels / kDeepest) * (kLevels - 1));
  };
  const auto rowOfTone = [](float hertz) {
    return kLevels + kGap +
           static_cast<int>(kTones * std::log(hertz / kLowest) / std::log(kHighest / kLowest));
  };
  const auto faint = [&](int x, int y) { picture.Set(x, y, Lerp(picture.At(x, y), Colours::White, 0.14f)); };

  for (int x = 0; x < kWidth; ++x) {
    const auto from = static_cast<size_t>(column * static_cast<float>(x));
    // The + 1 gives even a short sound a sample for each column: with 800 frames, column 0 runs
    // from 0 to 1.
    const auto to = std::min(sound.size(), static_cast<size_t>(column * static_cast<float>(x + 1)) + 1);
    Spectrum tones = Look(sound, (from + to) / 2);
    const float harmonic = static_cast<float>(wave.Rate) / static_cast<float>(2 * tones.Size());
    for (int y = 0; y < kTones; ++y) {
      const float hertz = kLowest * std::pow(kHighest / kLowest, static_cast<float>(y) / kTones);
      const float decibels = Decibels(std::abs(tones[static_cast<size_t>(hertz / harmonic)]));
      // From -90 decibels, the darkest, to -20, the brightest; -55 falls on the middle colour.
      picture.Set(x, kLevels + kGap + y, Glow((decibels + 90) / 70));
    }

    float energy = 0, peak = 0;
    for (size_t i = from; i < to; ++i)
      energy += sound[i] * sound[i], peak = std::max(peak, std::abs(sound[i]));
    // The peak goes first, since the level is no higher and is painted over its lower part.
    for (int y = 0; y <= rowOf(Decibels(peak)); ++y) picture.Set(x, y, {0.2f, 0.26f, 0.36f});
    const float level = std::sqrt(energy / static_cast<float>(std::max<size_t>(1, to - from)));
    for (int y = 0; y <= rowOf(Decibels(level)); ++y) picture.Set(x, y, {0.95f, 0.55f, 0.2f});
    for (float line = -10; line > kDeepest; line -= 10) faint(x, rowOf(line));
    for (const float hertz : {100.0f, 1000.0f, 10000.0f}) faint(x, rowOfTone(hertz));
  }
  for (int second = 1; static_cast<float>(second) < wave.Seconds(); ++second) {
    const int x = static_cast<int>(static_cast<float>(second * wave.Rate) / column);
    for (int y = 0; y < picture.Height; ++y) faint(x, y);
    if (second % 5 == 0 && x < kWidth - 30) Label(picture, x + 4, 0, second);
  }
  for (const int hertz : {100, 1000, 10000}) Label(picture, 4, rowOfTone(static_cast<float>(hertz)), hertz);
  for (const int decibels : {-10, -20, -30, -40})
    Label(picture, 4, rowOf(static_cast<float>(decibels)), decibels);
  return picture;
}
