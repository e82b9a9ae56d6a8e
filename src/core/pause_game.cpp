/*
 * Stops the game by setting the time scale to 0, and sets it going again. Pause notes in hasPopup
 * whether it opened the pause screen, so that UnPause knows whether there is one to close.
 * Initialise ties PauseIfInRace to the moment when the app loses the foreground.
 */
#include "core/pause_game.h"

#include <utility>

#include "core/scene_load_manager.h"
#include "core/vexa_initialisation.h"
#include "engine/object/time.h"
#include "platform/ios_events.h"
#include "race/race_controller.h"
#include "race_presentation/audio_manager.h"
#include "race_presentation/race_car_audio.h"
#include "ui/vexa_screen_manager.h"

COMPONENT(PauseGame)

void PauseGame::OnStart() {
  isGamePaused = hasPopup = false;
}

void PauseGame::Initialise() {
  iOSEvents::ApplicationWillResignActiveEvent.Add(&PauseIfInRace);
}

bool PauseGame::Pause(bool withPopup) {
  // The result is true only if the game was paused already; it is false after a fresh pause and
  // also when disablePause prevents one.
  if (isGamePaused || disablePause) return isGamePaused;
  isGamePaused = true;
  hasPopup = withPopup;
  RaceCarAudio::QuietForPause();
  AudioManager::Instance()->PlaySound("Misc/GamePause");
  Time::SetScale(0);
  if (hasPopup) VexaScreenManager::Instance()->PushScreen(ScreenID::Pause);
  return false;
}

void PauseGame::UnPause(bool restarting) {
  if (!isGamePaused) return;
  isGamePaused = false;
  Time::SetScale(1);
  Time::SetFixedDelta(VexaInitialisation::fixedDeltaTime);
  // Car sounds stay quiet when the race restarts or has reached its end state.
  if (!restarting && RaceController::Instance()->Machine().StateBefore(RaceStateEnum::end))
    RaceCarAudio::UnquietAfterPause();
  // Reads and clears the flag in one step.
  if (!std::exchange(hasPopup, false)) return;
  VexaScreenManager* screens = VexaScreenManager::Instance();
  // Another screen on top, or a change of screens under way, is left alone.
  if (screens->PeekScreen() == ScreenID::Pause && screens->CurrentState() == ScreenManager::State::IDLE)
    screens->PopScreen();
}

void PauseGame::PauseIfInRace() {
  if (isGamePaused || SceneLoadManager::Instance().CurrentScene() != SceneLoadManager::Scene::Race) return;
  VexaScreenManager* screens = VexaScreenManager::Instance();
  if (!screens) return;
  const ScreenID current = screens->CurrentScreen();
  // A race counts as over once the player's time is set, even before the results appear.
  const bool isOver = current == ScreenID::RaceResults || current == ScreenID::RaceRewards ||
                      current == ScreenID::LevelUp || RaceController::Instance()->HasHumanTimeBeenSet();
  if (!isOver) Pause();
}
