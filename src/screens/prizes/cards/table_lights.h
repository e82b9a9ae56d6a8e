// The lights around Verazaz's table.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class Sprite;

// Bulbs that chase each other around a frame. Its picture has every third one in red, green and blue.
class DerevADuradFrameLights : public Component {
 private:
  void OnFrame() override;
  float Intensity(float position) const;

  Ref<Sprite> Lights;
  Colour LightColor1 = Colours::Yellow, LightColor2 = Colours::Yellow, LightColor3 = Colours::Yellow;
  float LightDecaySpeed = 1;

  float mRound = 0;  // from 0 to 1

  FIELDS(Component, Lights, LightColor1, LightColor2, LightColor3, LightDecaySpeed)
};

// A searchlight that swings to and fro, at a pace of its own.
class DerevADuradLightRay : public Component {
 private:
  void OnStart() override;
  void OnFrame() override;

  float RotationStart = -20, RotationEnd = 20;  // degrees
  float RotationDurationMin = 2, RotationDurationMax = 4;

  bool mIsOnWayBack = false;
  float mDuration = 1, mTimer = 0;

  FIELDS(Component, RotationStart, RotationEnd, RotationDurationMin, RotationDurationMax)
};
