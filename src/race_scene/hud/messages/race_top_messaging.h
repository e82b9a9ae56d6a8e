// The upper line of the HUD: says how good a launch or a gear change was.
#pragma once

#include "race_scene/hud/messages/race_message_area.h"

class RaceTopMessaging : public RaceMessageArea {
 public:
  void HookupGearEvents(GearChangeLogic& logic) override;
  void StartGlow() { mGlow = 1; }

 private:
  void OnFrame() override;
  void OnRegion(RPMRegion region, bool isRacing) override;
  void OnGearUp(GearChangeRating rating);

  Ref<Sprite> gearMessageGlow;  // behind what was perfect
  Ref<Sprite> Ripple;           // leaves the rev counter in the verdict's colour, for eyes that stay there
  eName ColorStartedSlow = eName::Red, ColorStartedGood = eName::White, ColorStartedPerfect = eName::Green;
  eName ColorStartedWheelspin = eName::Red;
  eName ColorShiftedVeryEarly = eName::Red, ColorShiftedEarly = eName::Amber, ColorShiftedGood = eName::White;
  eName ColorShiftedPerfect = eName::Green, ColorShiftedLate = eName::Red;

  float mGlow = 0, mRipple = 0;  // each falls from 1 to 0

  FIELDS(RaceMessageArea, gearMessageGlow, Ripple, ColorStartedSlow, ColorStartedGood, ColorStartedPerfect,
         ColorStartedWheelspin, ColorShiftedVeryEarly, ColorShiftedEarly, ColorShiftedGood,
         ColorShiftedPerfect, ColorShiftedLate)
};
