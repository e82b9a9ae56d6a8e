/*
 * Takes samples apart into harmonics and puts them together again. The constructor transforms
 * forward, Multiply and Add work on the harmonics, and ToSamples goes back on a copy, so the
 * spectrum can be used further. Only harmonics 0 to Size() have to be right in between.
 */
#include "content/sounds/spectrum.h"

#include <numbers>

namespace {

// Written out, since the library's own product also cares for infinities.
std::complex<float> Product(std::complex<float> a, std::complex<float> b) {
  return {a.real() * b.real() - a.imag() * b.imag(), a.real() * b.imag() + a.imag() * b.real()};
}

// The fast Fourier transform, in place.
void Transform(std::vector<std::complex<float>>& values, bool back) {
  const size_t count = values.size();
  // Sorts the values by their index with its bits reversed, j being that of i: among 8, 1 goes to
  // 4 and 3 to 6. With i < j each pair is swapped only once.
  for (size_t i = 1, j = 0; i < count; ++i) {
    size_t bit = count >> 1;
    for (; j & bit; bit >>= 1) j ^= bit;
    j ^= bit;
    if (i < j) std::swap(values[i], values[j]);
  }
  std::vector<std::complex<float>> turns(count / 2);
  for (size_t i = 0; i < turns.size(); ++i) {
    const double angle = 2 * std::numbers::pi * static_cast<double>(i) / static_cast<double>(count);
    turns[i] = {static_cast<float>(std::cos(angle)),
                static_cast<float>(back ? std::sin(angle) : -std::sin(angle))};
  }
  for (size_t half = 1; half < count; half *= 2)
    for (size_t start = 0; start < count; start += 2 * half)
      for (size_t i = 0; i < half; ++i) {
        // The table is for the last round; earlier ones take every second, fourth and so on of it.
        const std::complex<float> turn = turns[i * (count / 2 / half)];
        const std::complex<float> a = values[start + i], turned = Product(values[start + i + half], turn);
        values[start + i] = a + turned;
        values[start + i + half] = a - turned;
      }
}

}  // namespace

Spectrum::Spectrum(const Samples& samples) : mValues(samples.begin(), samples.end()) {
  Transform(mValues, false);
}

Samples Spectrum::ToSamples() const {
  std::vector<std::complex<float>> values = mValues;
  // Of 8 values, 5, 6 and 7 come from 3, 2 and 1.
  for (size_t i = Size() + 1; i < values.size(); ++i) values[i] = std::conj(values[values.size() - i]);
  Transform(values, true);
  Samples samples(values.size());
  for (size_t i = 0; i < samples.size(); ++i)
    samples[i] = values[i].real() / static_cast<float>(samples.size());
  return samples;
}

void Spectrum::Add(const Spectrum& other) {
  for (size_t i = 0; i < mValues.size(); ++i) mValues[i] += other.mValues[i];
}

// Both need the same size. An echo that runs past the end comes round to the start, unless the
// samples had enough zeros behind them.
void Spectrum::Multiply(const Spectrum& filter) {
  for (size_t i = 0; i <= Size(); ++i) mValues[i] = Product(mValues[i], filter.mValues[i]);
}
