/*
 * Runs the steps of the boot and owns the object below which the made systems live. Init gathers
 * the table's rows into steps and calls them either in one go or one per frame, and the last step,
 * FinishInitialisation, hands over to the start of the systems. From then on the component counts
 * play time and passes on pause and resume.
 */
#include "boot/vexa_initialisation.h"

#include "boot/vexa_system_order.h"
#include "engine/app/app.h"
#include "engine/base/text.h"
#include "engine/object/time.h"
#include "platform/base_platform.h"
#include "platform/ios_events.h"
#include "profile/player_profile.h"
#include "race_scene/race/pause_game.h"
#include "social/rate_the_app_nagger.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/system_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(VexaInitialisation)

AT_START {
  // The plus turns the lambda into a plain function pointer. If the boot is already under way,
  // Init returns false and nothing happens twice.
  GameSystems::BootNeeded.Add(+[] { VexaInitialisation::Instance().Init(false); });
}

VexaInitialisation& VexaInitialisation::Instance() {
  static Ref<VexaInitialisation> instance;
  if (!instance) {
    auto* persistence = new SceneObject("Persistence");
    persistence->KeepAcrossScenes();
    instance = persistence->Add<VexaInitialisation>();
  }
  return *instance;
}

void VexaInitialisation::Persist(SceneObject* object) {
  object->SetParent(Owner());
}

std::vector<VexaIDInfo> VexaInitialisation::Initialisers() {
  std::vector<VexaIDInfo> steps;
  // One entry for each value of BootStep, even without rows, so that a step's number is its index
  // below. This holds as long as the values count up from 0 without gaps.
  for (const auto& [name, number] : EnumValues<BootStep>()) steps.push_back({.name = name.c_str()});
  for (System& system : Systems()) {
    VexaIDInfo& step = steps[static_cast<size_t>(system.Step)];
    step.initTakesAWhile |= system.IsHeavy;
    step.makes.push_back(&system);
  }
  return steps;
}

bool VexaInitialisation::Init(bool asyncronous) {
  // Nothing sets the flag back, so the boot runs once, even after a failure.
  if (std::exchange(mInitialising, true)) return false;
  Complete = false;
  GameSystems::StartUpFixedDelta = Time::FixedDelta();
  GameSystems::StartUpTimeScale = Time::Scale();
  BasePlatform::ActivePlatform();
  std::vector<VexaIDInfo> steps = Initialisers();
  if (asyncronous)
    StartRoutine(RunInitAsyncRoutine(std::move(steps)));
  else
    for (const VexaIDInfo& step : steps) step.callMe();
  return true;
}

Routine VexaInitialisation::RunInitAsyncRoutine(std::vector<VexaIDInfo> steps) {
  co_await EndOfFrame();
  for (const VexaIDInfo& step : steps) {
    while (step.initTakesAWhile && !okToGoBig) co_await EndOfFrame();
    try {
      step.callMe();
    } catch (const std::exception& error) {
      // The later steps are left out, so Complete stays false.
      App::Fail(Format("The game can't start ({0}: {1}). Please install it anew.", step.name, error.what()));
      co_return;
    }
    co_await EndOfFrame();
  }
}

void VexaInitialisation::FinishInitialisation() {
  RateTheAppNagger::Init();
  if (!VexaScreenManager::IfThere()) throw std::runtime_error("there is no user interface");
  VexaScreenManager::Instance()->PushScreen(ScreenID::Dummy);
  PauseGame::Initialise();
  StartRoutine(SessionTimer(60), "SessionTimer");
  // Says that everything is made, not that the data is loaded.
  Complete = true;
  VexaSystemOrder::StartUpGameSystems();
}

// Counts the minutes of play, and those in the garage.
Routine VexaInitialisation::SessionTimer(float interval) {
  for (;;) {
    co_await Seconds(interval);
    PlayerProfile* profile = PlayerProfile::Active();
    // A minute without a profile isn't counted. Each pass adds 1, which is a minute only with an
    // interval of 60.
    if (!profile) continue;
    profile->TotalPlayTime += 1;
    if (VexaScreenManager::Instance()->CurrentScreen() == ScreenID::Workshop) profile->TotalGarageTime += 1;
  }
}

void VexaInitialisation::OnAppPause(bool paused) {
  if (paused)
    iOSEvents::PauseApp();
  else
    iOSEvents::ResumeApp();
}
