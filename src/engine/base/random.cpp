/*
 * Advances one 64-bit state with each Bits call and derives the other draws from it, so the order
 * of calls is part of what a seed repeats.
 */
#include "engine/base/random.h"

#include <random>

// PCG: small, fast, and its first numbers are good for neighbouring seeds, too.
void Random::Seed(uint64_t seed) {
  mState = 0;
  Bits();
  mState += seed;
  Bits();
}

uint32_t Random::Bits() {
  const uint64_t state = mState;
  mState = state * 6364136223846793005ULL + 1442695040888963407ULL;
  const auto mixed = static_cast<uint32_t>((state >> 18 ^ state) >> 27);
  const auto turn = static_cast<uint32_t>(state >> 59);
  // The mask keeps the left shift below 32 when turn is 0.
  return mixed >> turn | mixed << (-turn & 31);
}

float Random::Value() {
  return static_cast<float>(Bits() >> 8) / 16777215.0f;
}

float Random::Range(float low, float high) {
  const float value = Value();
  return value == 1.0f ? high : low + (high - low) * value;
}

int Random::Range(int low, int high) {
  if (high <= low) return low;
  const auto count = static_cast<uint64_t>(int64_t{high} - low);
  // Scales 32 random bits to the count: in Range(0, 6), bits of 2147483648 give 3. The product
  // fits into 64 bits.
  return static_cast<int>(low + static_cast<int64_t>(count * Bits() >> 32));
}

Random& GameRandom() {
  static Random random(std::random_device{}());
  return random;
}
