// The game's systems: what each is, when it is made, and how it starts anew. Whoever adds a manager writes a row
// in the table of systems.cpp, and nothing else.
#pragma once

#include <vector>

#include "engine/base/reflect.h"
#include "engine/object/object.h"

class SceneObject;

// The steps of the boot, one in a frame. Some are only a name: what they are for is made when it is first asked
// for.
ENUM(BootStep, AndroidPreprocess, MakeCleanDownManager, MakeMemoryTracker, MakeVexaApplicationManager,
     InitJson, MakePreUI, MakePlayerProfileManager, MakeGameCenterController, MakeGameCenterEventListener,
     MakeWebRequestQueue, MakeArrivalManager, MakeDummyCarPhysics, MakeSceneLoadManager, MakeCurrencyDatabase,
     MakeSocialDatabase, MakeRaceEventQuery, MakeProductManager, PlatformSpecificSetup, MakeUserManager,
     MakeUICache, MakeAssetDatabaseClient, MakeMetricsIntegration, DeviceSpecificSetup, WarmUpShaders1,
     WarmUpShaders2, MakeAssetDatabaseVersionPoll, MakeAssetProviderClient, MakeAIPlayerDatabase,
     MakeRaceOrganiser, MakeManufacturerDatabase, MakeCarDatabase, MakeRaceEventDatabase, MakeXPDatabase,
     MakeSeasonsDebugManager, MakeBubbleManager, MakeGameDataDatabase, MakeAsyncSwitching,
     MakeDynamicFontManager, MakeFuelSystem, MakeUI, MakePerformanceStats, MakeCommonUI, MakeInGameTutorial,
     MakeCarInfoUI, MakeAchievementsController, MakeAdManager, MakeAudioTemplate, MakeObjectiveManager,
     MakeNumberPlateManager, MakeCarSnapshotManager, MakeScreenshotCapture, MakeNetworkReplayManager,
     MakeNetworkStatusManager, MakeSocialManager, MakeServerProfileProductVersionProblemChecker,
     MakeAssetBackgroundDownloader, MakeVideoForRewardsManager, MakeAssetSystemManager,
     MakeServerSynchronisedTime, CallStaticConstructors, MakeStarterPacks, MakeMiniStore, InitKeyboard,
     CheckForLaunchNotifications, ClearSkarnCache, MakeBundleOfferSnapshopGenerator, MakeReplayKit,
     FinishInitialisation)

// What a system is: a component on an object of its own, a copy of a template, or whatever Make makes.
struct SystemParts {
  const char *Component = nullptr, *Template = nullptr;
  const char* Name = nullptr;  // of the object
  void (*Make)() = nullptr;
};

// How it starts with the others, at the end of the boot and anew after each kick-back: all load, then all hear of
// the player, then each goes to work, always in the order of the table.
struct SystemStart {
  void (*Load)() = nullptr;
  bool (*IsReady)() = nullptr;  // it has loaded: nobody goes on before all have
  void (*OnProfileChanged)() = nullptr;
  // With a number its component or copy is switched on only now, and off at a kick-back, where those with 1 go first.
  // 0: always on.
  int Stops = 0;
  void (*Begin)() = nullptr;

  void (*Unload)() = nullptr;  // at a kick-back, once they are off
};

struct System {
  BootStep Step;  // that makes it; several may share one
  bool IsHeavy;   // the step waits until nothing moves on the screen
  SystemParts Parts;
  SystemStart Start = {};

  Ref<SceneObject> Object = {};  // once it is made, of a component or a copy

  void Make();
  void Switch(bool on) const;
};

std::vector<System>& Systems();
