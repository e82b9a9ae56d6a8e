// The sounds of the cars in a race.
//
// STAND-IN: the cars make no sound, so a pause has nothing to silence.
#pragma once

class RaceCarAudio {
 public:
  static void QuietForPause() {}
  static void UnquietAfterPause() {}
};
