// A repeating piece of sound as the sum of its harmonics. What is filtered there repeats without a seam,
// however long the filter rings.
#pragma once

#include <complex>
#include <vector>

using Samples = std::vector<float>;

class Spectrum {
 public:
  explicit Spectrum(const Samples& samples);  // their count is a power of two
  Samples ToSamples() const;

  size_t Size() const { return mValues.size() / 2; }  // harmonics, from 0 on
  std::complex<float>& operator[](size_t harmonic) { return mValues[harmonic]; }

  // Multiplies each harmonic by filter(Hz), a real or complex factor.
  template <class Filter>
  void Apply(float rate, Filter filter) {
    const float step = rate / static_cast<float>(mValues.size());
    for (size_t i = 0; i <= Size(); ++i) mValues[i] *= filter(static_cast<float>(i) * step);
  }
  void Add(const Spectrum& other);
  void Multiply(const Spectrum& filter);

 private:
  std::vector<std::complex<float>>
      mValues;  // the upper half mirrors the lower one, and is filled in at the end
};
