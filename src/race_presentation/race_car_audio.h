// The sounds of the cars in a race.
#pragma once

class RaceCarAudio {
 public:
  static void QuietForPause() {}
  static void UnquietAfterPause() {}
};
