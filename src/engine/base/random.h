// Random numbers. The same seed gives the same numbers on every machine.
//
//   float wait = GameRandom().Range(0.5f, 2.0f);          // the game's one shared source, which tests seed
//   int first = Random(eventId).Range(0, names.size());   // the same choice every time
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
