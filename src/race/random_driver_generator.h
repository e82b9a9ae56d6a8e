// Names and plates for drivers who have none of their own, from the career data's lists. "unknown" from an
// empty one.
#pragma once

#include <string>
#include <vector>

struct RandomDriverGenerator {
  static inline std::vector<std::string> FirstNames, SecondNames, NumberPlates;

  static std::string GetRandomFirstName();
  static std::string GetRandomName();  // the two names without a blank between them
  // The same for the same seed.
  static std::string GetSeededFirstName(int seed);
  static std::string GetSeededNumberPlate(int seed);
};
