// Random numbers. The same seed gives the same numbers on every machine.
//
//   float wait = GameRandom().Range(0.5f, 2.0f);          // the game's one shared source, which tests seed
//   Random random(eventId);
//   std::string name = random.Pick(names);                // the same choice every time
#pragma once

#include <cstdint>
#include <utility>

class Random {
 public:
  explicit Random(uint64_t seed = 0) { Seed(seed); }
  void Seed(uint64_t seed);

  float Value();                       // from 0 to 1, both included
  float Range(float low, float high);  // both ends included
  int Range(int low, int high);        // the upper end excluded; low when there is nothing between them
  uint32_t Bits();

  // An element of a list that has some.
  template <class List>
  auto& Pick(List& list) {
    return list[static_cast<size_t>(Range(0, static_cast<int>(list.size())))];
  }
  template <class List>
  void Shuffle(List& list) {
    for (int i = static_cast<int>(list.size()) - 1; i > 0; --i) {
      using std::swap;
      swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(Range(0, i + 1))]);
    }
  }

 private:
  uint64_t mState = 0;
};

Random& GameRandom();
