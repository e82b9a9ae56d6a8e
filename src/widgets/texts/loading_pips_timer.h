// The stars behind "Loading": one more after another, and after the fifth they start over.
#pragma once

#include <string>

#include "engine/object/time.h"

class LoadingPipsTimer {
 public:
  void Step(std::string& pips) {  // in every frame
    constexpr size_t kMostPips = 5;
    constexpr float kBetweenPips = 0.3f, kBeforeStartingOver = 0.6f;
    const bool isFull = pips.size() >= kMostPips;
    if ((mTime += Time::Delta()) < (isFull ? kBeforeStartingOver : kBetweenPips)) return;
    mTime = 0;
    pips = isFull ? "" : pips + '*';
  }

 private:
  float mTime = 0;
};
