// Every screen of the frontend. The template of a screen is "Screens/" + its name here + "Screen".
#pragma once

#include "engine/base/reflect.h"

// Names that end in __XXX_DOES_NOT_EXIST_XXX hold the number of a screen that is gone.
ENUM(ScreenID, Invalid, Achievements, CareerModeMap, CrewBattleRaceSelect__XXX_DOES_NOT_EXIST_XXX,
     CustomCarRaceSelect__XXX_DOES_NOT_EXIST_XXX, Workshop, Intro__XXX_DOES_NOT_EXIST_XXX, Leaderboards,
     Options, RaceTypeSelect__XXX_DOES_NOT_EXIST_XXX, Showroom, Stats, Shop, CarSelect, Tuning,
     LiveryCustomise, Manufacturer, Connect__XXX_DOES_NOT_EXIST_XXX, Reconnect__XXX_DOES_NOT_EXIST_XXX,
     ShowroomFreeCam, Credits, FatalError__XXX_DOES_NOT_EXIST_XXX, Agent__XXX_DOES_NOT_EXIST_XXX, Mechanic,
     Legal, LevelUp, Splash, Home, ShopOverview, Spare29__XXX_DOES_NOT_EXIST_XXX, SocialInvite, Customise,
     NumberPlate, GetMoreFuel, HighStakesChallenge, HighStakesFinished, PopUp, Dummy, RaceResults,
     RaceRewards, Pause, Spare41__XXX_DOES_NOT_EXIST_XXX, Debug__XXX_DOES_NOT_EXIST_XXX, FancyDebug,
     CrewProgression, PreCrewProgression, TierUnlocked, DebugChangeBranch, PlayerList,
     RematchList__XXX_DOES_NOT_EXIST_XXX, FriendOverview__XXX_DOES_NOT_EXIST_XXX,
     FriendStats__XXX_DOES_NOT_EXIST_XXX, LuckyDip__XXX_DOES_NOT_EXIST_XXX, Lobby__XXX_DOES_NOT_EXIST_XXX,
     OnlineCarSelect__XXX_DOES_NOT_EXIST_XXX, RespectRanking, Streak__XXX_DOES_NOT_EXIST_XXX,
     MultiplayerProfile, DerevADurad, PrizeList, PrizePieceGive, SpyCardReward__XXX_DOES_NOT_EXIST_XXX,
     ConsumableOverview, ConsumableBuy, SportsPack, SeasonInfo, SeasonIntro, SeasonResult, SeasonPrize,
     SeasonRPChange, KeyRemapping, MultiplayerVSDummy, MultiplayerUnlock, WorkshopCutscene, ShowroomCutscene,
     DeviceNotSupported, PaintCustomise, ShowroomFeatureCarCutscene, WorkshopFeatureLiveryCutscene, League,
     RPInfo, ShowroomManufacturerFeatureCarCutscene, FuelUpgradeShop)
