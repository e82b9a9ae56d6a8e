// The game's systems: what each is, when it is made, and how it starts anew. Whoever adds a manager writes a row in the
// table of systems.cpp, and nothing else.
#pragma once

#include <vector>

#include "engine/base/reflect.h"

// The steps of the boot, one in a frame. Some are only a name: what they are for is made when it is first asked for.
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

// How it starts with the others: at the end of the boot, and anew after each kick-back.
struct SystemStart {
  void (*Load)() = nullptr;              // first, each is asked to load its data, in the order of the table
  bool (*IsReady)() = nullptr;           // nobody goes on before all are
  void (*OnProfileChanged)() = nullptr;  // then, there is a player
  int Stops = 0;               // with a number, it is off until now, and from a kick-back on: 1 stops first
  void (*Begin)() = nullptr;   // last
  void (*Unload)() = nullptr;  // at a kick-back
};

struct System {
  BootStep Step;  // that makes it; several may share one
  bool IsHeavy;   // the step waits until nothing moves on the screen
  SystemParts Parts;
  SystemStart Start = {};

  void Make() const;
  void Switch(bool on) const;
};

const std::vector<System>& Systems();
