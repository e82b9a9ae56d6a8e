/*
 * Takes a race scene from loaded to playable over a number of fixed steps. FixedUpdate walks mStep
 * forward: each case waits for one thing to be ready and starts the next load on its way out, so a
 * load is begun once. The player's car comes first, because the opponent's loader is given it.
 * Finish then restores the camera's layers and builds the HUD before the enter state takes over.
 */
#include "race_scene/states/race_state_setup.h"

#include "cars/car_database.h"
#include "engine/base/log.h"
#include "engine/draw/camera.h"
#include "handover/results.h"
#include "race_scene/hints/nitrous_tutorial.h"
#include "race_scene/hud/input_manager.h"
#include "race_scene/hud/quibs_flag.h"
#include "race_scene/hud/race_hud_controller.h"
#include "race_scene/hud/race_hud_manager.h"
#include "race_scene/race/clean_down_manager.h"
#include "race_scene/race/competitor_manager.h"
#include "race_scene/race/pause_game.h"
#include "race_scene/race/race_controller.h"
#include "ui/input/touch_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/vexa_screen_manager.h"
#include "visuals/reflections/car_reflection_map_manager.h"

using Progress = RaceCarLoader::Progress;

void RaceStateSetup::Enter() {
  mCameraLayers = std::exchange(Camera::Main()->Layers, {});  // the overlay hides all that it would draw
  if (const Ref flag = QuibsFlag::IfThere()) flag->Show();
  TouchManager::Instance()->SetGesturesEnabled(false);
  NitrousTutorial::Instance()->ShouldActivate();
}

void RaceStateSetup::FixedUpdate() {
  CleanDownManager::Instance()->OnRaceStateSetupUpdate();
  // Looked at before the steps, so a failure of either loader ends the loading and goes back to
  // the frontend, whatever the step.
  if (mHuman.State() == Progress::Failed || mOpponent.State() == Progress::Failed) {
    LogError("the race can't be run without its cars");
    SceneLoadManager::Instance().CompleteLoadingScene(true);
    return Controller().BackToFrontend();
  }
  switch (mStep) {
    case Step::WaitingForDatabase:
      if (!CarDatabase::Instance().Ready()) return;
      Handover::ResultsScreen(ResultsStep::Build);
      mStep = Step::WaitingForHumanCar;
      return mHuman.LoadPlayer();
    case Step::WaitingForHumanCar:
      if (mHuman.State() != Progress::Ready) return;
      Handover::ResultsScreen(ResultsStep::PutAway);
      // A race without an opponent is done here and never reaches the third step.
      if (!CompetitorManager::Instance()->OtherCompetitor()) return Finish();
      mStep = Step::WaitingForAiCar;
      return mOpponent.LoadOpponent(mHuman);
    case Step::WaitingForAiCar:
      if (mOpponent.State() != Progress::Ready) return;
      CarReflectionMapManager::UnloadCubemap(ReflectionTexType::Workshop);
      return Finish();
  }
}

void RaceStateSetup::Finish() {
  Camera::Main()->Layers = mCameraLayers;
  CreateHUD();
  mMachine.SetState(RaceStateEnum::enter);
}

void RaceStateSetup::CreateHUD() {
  const Ref competitors = CompetitorManager::Instance();
  RaceHUDManager::Instance()->CreateHUD(competitors->LocalCompetitor()->CarPhysics,
                                        RaceController::RaceDistance());
  RaceHUDManager::Instance()->ResetHUD();
  const Ref hud = RaceHUDController::Instance();
  // The inputs come from the HUD just created, so the pause handler can't be added any earlier.
  Controller().Inputs = hud->GetInputManager();
  Controller().Inputs->PausePressed.Add(&PauseGame::PauseIfInRace);
  if (const Ref opponent = competitors->OtherCompetitor()) hud->SetOpponentPhysics(opponent->CarPhysics);
}

// Both loaders are told, even if the opponent's was never started.
void RaceStateSetup::CleanDown() {
  mHuman.Forget();
  mOpponent.Forget();
}
