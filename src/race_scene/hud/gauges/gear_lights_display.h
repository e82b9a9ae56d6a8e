// The lights that say when to launch and to change gear: three blue ones count up, the green one flashes while a change
// would be perfect, and the red one means late.
#pragma once

#include "cars/physics/gear_change_logic.h"
#include "engine/base/colour.h"
#include "engine/object/component.h"
#include "race_scene/hud/gauges/blinker.h"

class Sprite;
class TachoBand;

// All that is drawn on its object and below it is one light.
class GearChangeLight : public Component {
 public:
  void Reset();
  bool IsLit() const { return mBlinker.IsOn; }  // at this moment

  bool isOn = false, shouldFlash = false;
  bool turnOffPreviousLight = false;
  Colour DialColour = Colours::White;  // of the dial while this is the last one on; its alpha is the halo's

 private:
  void OnLateFrame() override;
  void Show();

  float flickerSpeed = 0.05f;  // seconds on, and seconds off

  Blinker mBlinker;

  FIELDS(Component, turnOffPreviousLight, DialColour, flickerSpeed)
};

class GearLightsDisplay : public Component {
 public:
  void Reset(bool shouldDisplay);
  bool GreenLightIsOn() const { return lights.at(kGreen)->IsLit(); }
  bool RedLightIsOn() const { return lights.at(kRed)->IsLit(); }

  GearChangeLogic::OutputState state;
  std::vector<Ref<GearChangeLight>> lights;

 private:
  static constexpr size_t kGreen = 3, kRed = 4;
  void OnFrame() override;
  void ColourDial(size_t lit);

  // The whole dial takes the colour of the lights, to be seen without looking.
  Ref<TachoBand> Sweep;
  Ref<Sprite> Halo;

  FIELDS(Component, lights, Sweep, Halo)
};
