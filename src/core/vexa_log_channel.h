// What a log message can be about. Channels are switched on and off one by one.
#pragma once

#include "engine/base/reflect.h"

// clang-format off
ENUM(VexaLogChannel,
      _, Adverts, AgentDeals, AgentDealsFilters, AgentDealsUtilities, AI, Android, Anim, Animation,
      ArrivalManager, Apsalar, AppBackgrounding, AssetBackgroundDownloader, AssetDatabaseClient,
      AssetDirectory, AssetProviderClient, AsyncSwitching, Audio, BackgroundManager, Battery, BundleOffers,
      CachedLoader, CameraPostRender, CarAvailability, CarDatabase, CarReflectionManager, CarSnapshot,
      CarVisuals, CleanDownManager, CommonUI, Conditionals, Consumables, CashStatsDisplay, DCB,
      DeviceSpecifics, DeviceQualitySettings, DynamicFonts, Execute, EventPane, TesselCalls, FakeKeyChain,
      FeatureCar, FileUtils, FuelManager, GameCenter, GameDataDatabase, Garage, GamePlatform,
      GooglePlayGames, IAPs, Initialisation, Input, Keyboard, Keychain, KillSwitches, Leaderboards,
      LeagueScreen, LightmapSwitcher, BriskJson, Livery, Localisation, Map, ManufacturerDatabase,
      ManufacturerScreen, Metrics, MiniStore, MultiplayerVersusScreen, Multiplayer, NativeToCSCallback,
      NetworkRematch, NetworkReplay, NetworkReplaySerialisation, NetworkStatus, Notification, NumberPlate,
      Objectives, ObjectivesDetail, OpponentCards, ParaboloidReflections, PersonalityPopup,
      PhysicsCalculations, PlatformSpecifics, PlayerMatching, PlayerProfile, PlayerProgressionLoader,
      PolledNetworkState, Popups, PredefinedUpgradeSets, DerevaduradAwards, DerevaduradCarChooser,
      DerevaduradCard, PrizePieceScreen, ProductManager, Profiler, RaceEventDatabase, RaceLightsManager,
      RaceOrganiser, RaceRewardScreen, RaceStateSetup, ReplayKit, Restrictions, RespectRankingScreen,
      RPBonus, RPCalculator, Replay, SceneLoadManager, Screens, ScreenManager, ScreenshotCapture, Seasons,
      SeasonFutures, SeasonScreens, SeasonPrizes, SequenceManager, ServerSynchronisedTime, ShitForTolvek,
      ShopScreen, Showroom, Social, SportsPackScreen, StarterPacks, Streaks, SystemOrder, Timings, Tutorial,
      Tutorial2, UASDKIntegration, UI, UUID, UserManager, WebClient, WebRequest, WebRequestQueue,
      WebUsageCapture)
// clang-format on
