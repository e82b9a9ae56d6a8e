// When and where the player is asked to watch a video.
#pragma once

#include <vector>

class AdDatabase {
 public:
  static AdDatabase& Instance() {
    static AdDatabase database;
    return database;
  }
  // Above so many pips, each question for fuel may be asked again.
  const std::vector<int>& FuelAdPromptResetThreshold() const { return mFuelAdPromptResetThreshold; }

 private:
  std::vector<int> mFuelAdPromptResetThreshold;
};
