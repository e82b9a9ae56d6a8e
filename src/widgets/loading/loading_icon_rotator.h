// Small signs of life while something loads.
#pragma once

#include "engine/object/component.h"

// Turns its object clockwise, in steps.
class LoadingIconRotator : public Component {
 private:
  void OnFrame() override;

  int chunks = 4;     // steps of a turn
  float time = 0.1f;  // seconds for a turn

  int mChunk = 0;
  float mTimer = 0;

  FIELDS(Component, chunks, time)
};
