/*
 * Asks for the end of the camera sequence, then unpauses the game.
 */
#include "race_scene/spare/skipped_taunt.h"

#include "race_scene/cameras/sequence_manager.h"
#include "race_scene/race/pause_game.h"

void OnTauntDismissRace() {
  SequenceManager::Instance()->TriggerSequenceEndCall();
  PauseGame::UnPause();
}
