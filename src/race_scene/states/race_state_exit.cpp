/*
 * Ends the race in a fixed order, with CleanUp held back by a counter of fixed steps so that what
 * Enter started can settle. CleanUp takes down the scene's parts first, then the screens, and
 * fills in the next race, if there is one, before the new scene loads.
 */
#include "race_scene/states/race_state_exit.h"

#include "assets/async_switching.h"
#include "handover/results.h"
#include "race/race_event_info.h"
#include "race_scene/cameras/sequence_manager.h"
#include "race_scene/effects/race_lights_manager.h"
#include "race_scene/race/clean_down_manager.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/pause_game.h"
#include "race_scene/race/race_car_audio.h"
#include "race_scene/race/race_controller.h"
#include "race_scene/states/race_tyre_smoke.h"
#include "ui/input/touch_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/car_name_stats.h"
#include "widgets/bars/common_ui.h"

void RaceStateExit::Enter() {
  PauseGame::UnPause();  // its clean-up needs steps
  CompetitorManager::Instance()->StopAudio();
  RaceCarAudio::FadeDownAllAudio(0);
  mWaitFrames = 2;
  if (const Ref name = CommonUI::Instance()->GetCarNameStats()) name->ResetHaveCar();
  // The end state does this only on its way to the usual results; a race that was left earlier
  // still has its smoke.
  RaceTyreSmoke::Dispose();
  Controller().PauseOnLowBattery(false);
}

void RaceStateExit::FixedUpdate() {
  // From 2 the counter reaches 0 in the second step, which cleans up. After that the first test
  // fails, so it can't happen twice.
  if (mWaitFrames > 0 && --mWaitFrames == 0) CleanUp();
}

void RaceStateExit::CleanUp() {
  if (const Ref lights = RaceLightsManager::IfThere()) lights->Owner()->SetActive(false);
  SequenceManager::Instance()->StopSequence();
  RaceController::ResetTime();
  CommonUI::Instance()->HideAll();
  // The racing parts go before the slots that hold the opponent's car are cleared. The player's
  // slots aren't touched here.
  CompetitorManager::Instance()->DestroyCompetitorComponents();
  AsyncSwitching::Instance()->ClearSlot(AsyncBundleSlotDescription::AICar);
  AsyncSwitching::Instance()->ClearSlot(AsyncBundleSlotDescription::AICarLivery);
  RaceController::SetRaceRunning(false);
  Handover::ResultsScreen(ResultsStep::Remove);
  if (!RaceEventInfo::Instance().IsOnlineEvent()) CleanDownManager::Instance()->OnSinglePlayerRaceFinished();
  CleanDownManager::Instance()->OnRaceStateExit();
  TouchManager::Instance()->SetGesturesEnabled(true);
  VexaScreenManager::Instance()->PopToScreen(ScreenID::Dummy);
  // Its drivers take the places of the old ones, which are no longer needed.
  if (const RaceEventData* next = Controller().NextRace())
    RaceEventInfo::Instance().PopulateFromRaceEvent(*next);
  // Last, because the race's data must already be that of the next race when its scene loads.
  SceneLoadManager::Instance().LoadRequestedScene();
}
