// A hint at the gear lights, while it is time to change up.
// Would be used by a race that teaches the lights, in each of its steps.
#include "cars/physics/car_physics.h"
#include "race_scene/hud/gear_lights_hint.h"
#include "race_scene/states/race_state_race.h"

void RaceStateRace::HandleGearShiftTutorial() {
  const GearChangeLogic::OutputState& lights = mHuman->GearChangeState();
  if (!(lights.normalisedLightsNumber > lights.earlyGearStartNumber && mHuman->GearBox.CurrentGear > 0))
    DismissHint(mShiftTutorialMessage);
  else if (!mShiftTutorialMessage)
    mShiftTutorialMessage = ShowGearLightsHint("TEXT_TUTORIAL_MESSAGE_RACE_SHIFTING", 0, 0.12f);
}
