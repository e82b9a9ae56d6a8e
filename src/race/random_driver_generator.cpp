/*
 * Draws from a list through Pick; the random calls use the game's generator, while the seeded ones
 * build a fresh one from the seed and leave the game's sequence untouched.
 */
#include "race/random_driver_generator.h"

#include "engine/base/random.h"

static std::string Pick(const std::vector<std::string>& list, Random& random) {
  return list.empty() ? "unknown" : random.Pick(list);
}

static std::string PickSeeded(const std::vector<std::string>& list, int seed) {
  Random random(static_cast<uint64_t>(seed));
  return Pick(list, random);
}

std::string RandomDriverGenerator::GetRandomFirstName() {
  return Pick(FirstNames, GameRandom());
}

std::string RandomDriverGenerator::GetRandomName() {
  // Checked up front, as Pick would otherwise join "unknown" to a real name.
  if (FirstNames.empty() || SecondNames.empty()) return "unknown";
  // A statement of its own fixes which name is drawn first; within one sum the order would be the
  // compiler's choice.
  const std::string first = Pick(FirstNames, GameRandom());
  return first + Pick(SecondNames, GameRandom());
}

std::string RandomDriverGenerator::GetSeededFirstName(int seed) {
  return PickSeeded(FirstNames, seed);
}
std::string RandomDriverGenerator::GetSeededNumberPlate(int seed) {
  return PickSeeded(NumberPlates, seed);
}
