/*
 * Pauses the first race when it is time to change up, and lets it go on once the player does.
 * StateUpdate has two phases, told apart by mHasBroughtUpDialog: first it asks WordsForLight in
 * each frame whether there is something to say, then it waits for the gear change. BringUpBubble
 * sets the pause and StateOnExit lifts it, so the race also goes on when the lesson is ended from
 * outside.
 */
#include "race_scene/lessons/ingame_lesson_gear_up.h"

#include "cars/physics/car_physics.h"
#include "core/metrics_log.h"
#include "handover/race.h"
#include "race_scene/hud/gauges/gear_lights_display.h"
#include "race_scene/hud/gauges/text_gauges.h"
#include "race_scene/hud/race_hud_animator.h"
#include "race_scene/hud/race_hud_controller.h"
#include "race_scene/lessons/watched_race.h"
#include "race_scene/race/pause_game.h"
#include "race_scene/race/race_controller.h"
#include "ui/popups/bubble_manager.h"

COMPONENT(IngameLessonGearUp)

// What to say now; null while there is time. A slow computer may have shown no frame while the light was green.
static const char* WordsForLight(const CarPhysics& car) {
  constexpr float kEarliestForGreen = 0.2f, kEarliestForRed = 5;  // seconds of the race
  const Ref hud = RaceHUDController::IfThere();
  // The bubble waits until a gear is in and any other pause is over, since the lesson brings a
  // pause of its own.
  if (!hud || car.GearBox.CurrentGear <= 0 || Handover::Pause.isGamePaused) return nullptr;
  const float clock = hud->hudRaceTime->currentTime;
  // Green at 0.1 s is still ignored, green at 3 s gives the normal words. Red at 4 s gives nothing
  // yet, red at 6 s gives the late ones.
  if (clock >= kEarliestForGreen && hud->hudGearLightsDisplay2->GreenLightIsOn())
    return "TEXT_POPUPS_TUTORIAL_GEARUP_BODY";
  if (clock >= kEarliestForRed && hud->hudGearLightsDisplay2->RedLightIsOn())
    return "TEXT_POPUPS_TUTORIAL_GEARUP_LATE_BODY";
  return nullptr;
}

bool IngameLessonGearUp::StateUpdate() {
  const CarPhysics* car = WatchedRace::Car();
  const Ref race = RaceController::IfThere();
  if (!car || !race) return false;
  if (!mHasBroughtUpDialog) {
    // Whoever gets to the finish without having been stopped is let through, or the lesson would
    // never end.
    if (car->DistanceTravelled >= RaceController::RaceDistance()) return true;
    if (const char* words = WordsForLight(*car)) BringUpBubble(words);
    return false;
  }
  if (!race->Pressed().GearChangeUp) return false;
  Log::AnEvent(Events::TeachShiftUp);
  BubbleManager::Instance()->DismissMessages();
  WatchedRace::HUD()->SetGearUpHightlight(false);
  return true;
}

void IngameLessonGearUp::BringUpBubble(const char* words) {
  mHasBroughtUpDialog = true;
  const Ref hud = WatchedRace::HUD();
  BubbleManager::Instance()->ShowMessage(WatchedRace::TextWithKeys(words), true,
                                         {hud->GearUpButton(), {0.04f, 0.36f, -1}}, true, 0.1f);
  hud->SetGearUpHightlight(true);
  Dim(true);
  PauseGame::Pause(false);
}

void IngameLessonGearUp::StateOnExit() {
  ClosePopUp();
  // The tutorial also calls this when it is destroyed, and by then the race may be gone.
  if (RaceController::IfThere()) PauseGame::UnPause();
  Dim(false);
}
