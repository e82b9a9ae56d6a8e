/*
 * Pauses a race by stopping time and quieting the cars, and undoes both. The state lies in
 * Handover::Pause, which the pause screen reads too, and Pause and UnPause check it first, so
 * repeated calls do nothing. Lost focus, leaving the foreground and a logout all go through
 * PauseIfInRace, which decides whether there is still a race to pause.
 */
#include "race_scene/race/pause_game.h"

#include <utility>

#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "engine/object/time.h"
#include "handover/game_systems.h"
#include "handover/race.h"
#include "platform/ios_events.h"
#include "race_scene/race/race_car_audio.h"
#include "race_scene/race/race_controller.h"
#include "social/kettleby_game_center_controller.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/career_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(PauseGame)

void PauseGame::OnStart() {
  // The state outlives the scene, so a new race would otherwise inherit the last one's pause or
  // its ban on pausing.
  Handover::Pause = {};
}

// Another window has the keys, and he can't shift.
void PauseGame::OnAppFocus(bool focused) {
  if (!focused) PauseIfInRace();
}

void PauseGame::Initialise() {
  iOSEvents::ApplicationWillResignActiveEvent.Add(&PauseIfInRace);
  Kettleby_GameCenterController::LoggedOutEvent.Add(&PauseIfInRace);
}

bool PauseGame::Pause(bool withPopup) {
  // False also comes back when pausing is disabled, so it doesn't prove that the race now stands
  // still.
  if (Handover::Pause.isGamePaused || Handover::Pause.disablePause) return Handover::Pause.isGamePaused;
  Handover::Pause.isGamePaused = true;
  Handover::Pause.hasPopup = withPopup;
  RaceCarAudio::QuietForPause();
  AudioManager::PlaySound(AudioEvent::Misc_GamePause);
  Time::SetScale(0);
  if (Handover::Pause.hasPopup) VexaScreenManager::Instance()->PushScreen(ScreenID::Pause);
  return false;
}

void PauseGame::UnPause() {
  if (!Handover::Pause.isGamePaused) return;
  Handover::Pause.isGamePaused = false;
  Time::SetScale(1);
  Time::SetFixedDelta(GameSystems::StartUpFixedDelta);
  RaceCarAudio::UnquietAfterPause();
  if (!std::exchange(Handover::Pause.hasPopup, false)) return;
  const Ref<VexaScreenManager> screens = VexaScreenManager::Instance();
  // Another screen may be on top by now, and a pop would then take the wrong one.
  if (screens->PeekScreen() == ScreenID::Pause && screens->CurrentState() == ScreenManager::State::IDLE)
    screens->PopScreen();
}

void PauseGame::PauseIfInRace() {
  if (Handover::Pause.isGamePaused || !SceneLoadManager::IsIn(SceneLoadManager::Scene::Race)) return;
  const Ref<VexaScreenManager> screens = VexaScreenManager::IfThere();
  if (!screens) return;
  const ScreenKey current = screens->CurrentScreen();
  const Ref race = RaceController::IfThere();
  // Either sign is enough: one of the three screens after a race, or the player's time already
  // set.
  const bool isOver = current == ScreenID::RaceResults || current == ScreenID::RaceRewards ||
                      current == ScreenID::LevelUp || (race && race->HasHumanTimeBeenSet());
  if (!isOver) Pause();
}
