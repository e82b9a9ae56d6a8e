// Introduces a feature car at the dealer's.
#pragma once

class FeatureCarConfig;

class ShowroomFeatureCarCutsceneScreen {
 public:
  static inline FeatureCarConfig* FeatureCarOverride = nullptr;  // in place of the current one
};
