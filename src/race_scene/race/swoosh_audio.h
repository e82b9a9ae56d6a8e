// The rush of what stands beside the strip, as the camera passes it.
#pragma once

#include "engine/object/component.h"

// Says where those things stand. It belongs on the scene's object "RaceAudioSwooshManager".
class SwooshManager : public Component {
 public:
  std::vector<Vector3> SwooshPositions;
  std::vector<float> SwooshIntensities;  // one for each position

  FIELDS(Component, SwooshPositions, SwooshIntensities)
};

class SwooshAudio {
 public:
  static void Initialise();  // takes the scene's points
  static void Reset();
  static void Update(float cameraZ, float carSpeed);
};
