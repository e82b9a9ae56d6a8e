/*
 * Polls the function keys once a frame and switches the developer's tools. The menu is a screen,
 * so its key goes by the state of the screen stack. The free camera and the car pictures are
 * objects built here, and the key that built one destroys it again.
 */
#include "debug/tools/debug_keys.h"

#include "debug/tools/performance_stats.h"
#include "debug/tools/skarn_free_cam.h"
#include "debug/tools/trovik_memory_test_script.h"
#include "engine/draw/camera.h"
#include "engine/input/input.h"
#include "engine/object/template.h"
#include "handover/game_systems.h"
#include "race_scene/race/pause_game.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/scene_load_manager.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(DebugKeys)

void DebugKeys::OnFrame() {
  if (!GameSystems::SystemsReady) return;
  if (Input::IsPressed(Key::F12)) ToggleMenu();
  if (Input::IsPressed(Key::F10)) {
    // Wraps around: from Memory, the last of three modes, (2 + 1) % 3 leads back to Off.
    const size_t next =
        (static_cast<size_t>(PerformanceStats::Mode()) + 1) % EnumValues<PerfStatsMode>().size();
    PerformanceStats::SetMode(static_cast<PerfStatsMode>(next));
  }
  if (Input::IsPressed(Key::F9)) ToggleFreeCamera();
  if (Input::IsPressed(Key::F8)) TakeInventory();
  if (Input::IsPressed(Key::F7)) ToggleCarPictures();
}

// In a race it opens over the pause screen, and so only where the race can be paused.
void DebugKeys::ToggleMenu() {
  const Ref screens = VexaScreenManager::Instance();
  const SceneLoadManager::Scene scene = SceneLoadManager::Instance().CurrentScene();
  // A stack that isn't idle is left alone, so a second press in the middle of a change of screens
  // does nothing.
  if (scene == SceneLoadManager::Scene::Loading || screens->CurrentState() != ScreenManager::State::IDLE ||
      screens->CurrentScreen() == ScreenID::Splash || PopUpManager::Instance()->isShowingPopUp())
    return;
  if (screens->CurrentScreen() == ScreenID::FancyDebug) return screens->PopScreen();
  // The menu is there but covered: the screens above it go, and no second menu is pushed.
  if (screens->IsScreenOnStack(ScreenID::FancyDebug)) return screens->PopToScreen(ScreenID::FancyDebug);
  if (scene == SceneLoadManager::Scene::Race) {
    PauseGame::PauseIfInRace();
    // The call above may leave the race unpaused. Only a pause screen that is on its way shows
    // that it worked.
    if (screens->NominalNextScreen() != ScreenID::Pause) return;
  }
  screens->PushScreen(ScreenID::FancyDebug);
}

// The game goes on moving its own camera, so this is another one, which draws over it.
void DebugKeys::ToggleFreeCamera() {
  if (mFreeCamera) return Destroy(mFreeCamera.Get());
  const Camera* main = Camera::Main();
  if (!main) return;
  mFreeCamera = new SceneObject("FreeCamera");
  mFreeCamera->SetPosition(main->Owner()->Position());
  mFreeCamera->SetRotation(main->Owner()->Rotation());
  Camera& camera = *mFreeCamera->Add<Camera>();
  camera.FieldOfView = main->FieldOfView;
  camera.Near = main->Near;
  camera.Far = main->Far;
  camera.Layers = main->Layers;
  // With the main camera at 0 this one is at 0.5, still below a camera at 1.
  camera.Depth = main->Depth + 0.5f;
  mFreeCamera->Add<SkarnFreeCam>();
}

void DebugKeys::ToggleCarPictures() {
  if (mCarPictures) return Destroy(mCarPictures.Get());
  // Asked only when building, so the pictures can be put away in whatever scene they are.
  if (SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend))
    mCarPictures = BuildTemplate("Debug/CarPictures");
}

void DebugKeys::TakeInventory() {
  if (TrovikMemoryTestScript::Instance)
    TrovikMemoryTestScript::Instance->LogNow();
  else
    Add<TrovikMemoryTestScript>();
}
