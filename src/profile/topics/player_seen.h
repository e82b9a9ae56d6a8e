// What the player has been shown, and needn't be shown again.
#pragma once

#include "profile/intelligent_tutorial_usage.h"
#include "profile/records/story_to_tell.h"
#include "profile/topics/topic.h"

// clang-format off
#define PLAYER_SEEN_FIELDS(FIELD) \
  FIELD(bool, MultiplayerTutorial_SuccessfullyCompletedStreak, "mscs") \
  FIELD(bool, MultiplayerTutorial_VersusRaceTeamCompleted, "mtvr") \
  FIELD(bool, MultiplayerTutorial_ConsumablesTimeRaceTeamCompleted, "mcmt") \
  FIELD(bool, MultiplayerTutorial_FirstSinglePrizeCompleted, "mtsp") \
  FIELD(bool, MultiplayerTutorial_MysteryRacerPopupShown, "mtms") \
  FIELD(bool, MultiplayerTutorial_MysteryRacerUseItOrLoseItShown, "mtmu") \
  FIELD(int, MultiplayerTutorial_IntroduceSilver, "mtis") \
  FIELD(int, MultiplayerTutorial_IntroduceGold, "mtig") \
  FIELD(bool, MultiplayerTutorial_PayForBetterLeagueSilver, "mtls") \
  FIELD(bool, MultiplayerTutorial_PayForBetterLeagueGold, "mtlg") \
  FIELD(bool, MultiplayerTutorial_FirstPrizeCompleted, "mtfp") \
  FIELD(bool, MultiplayerTutorial_CardsButNoCarPartCompleted, "mtnc") \
  FIELD(bool, MultiplayerTutorial_LostWinStreakCompleted, "mtlw") \
  FIELD(bool, MultiplayerTutorial_MapRaceTeamCompleted, "mtmr") \
  FIELD(bool, MultiplayerTutorial_FirstCarPartCompleted, "mtfc") \
  FIELD(bool, MultiplayerTutorial_PrizeScreenCompleted, "mtps") \
  FIELD(bool, MultiplayerTutorial_BloggerRPInfoCompleted, "mtrb") \
  FIELD(bool, MultiplayerTutorial_RespectBubbleDisplayed, "mtrd") \
  FIELD(bool, MultiplayerTutorial_HasSeenRespectScreen, "mrps") \
  FIELD(bool, MultiplayerTutorial_HasSeenHireTeamTooltip, "mttt") \
  FIELD(bool, MultiplayerTutorial_HasSeenRestartRaceTooltip, "mtrt") \
  FIELD(bool, MultiplayerTutorial_HasSeenRPBonusPopup, "mtrp") \
  FIELD(bool, HasSeenNitrousTutorial, "hsnt") \
  FIELD(int, TutorialNitrousNumConsecutiveRacesNitrousUnusedFor, "tncr") \
  FIELD(bool, InformedAboutNitrous5, "ian5") \
  FIELD(std::vector<::IntelligentTutorialUsage>, IntelligentTutorialUsages, "ints") \
  FIELD(bool, HaveShownFirstMechanicPopUp, "sfmp") \
  FIELD(bool, HasHadMechanicSlowMotionIntroduction, "msmi") \
  FIELD(bool, HaveShownFlipPaintPopUp, "hsfp") \
  FIELD(bool, HasVisitedUnlovedCar, "hvuc") \
  FIELD(bool, HasVisitedLovedCar, "hvlc") \
  FIELD(int, LastIntroCamSeen, "lics", GameRandom().Range(0, 20)) \
  FIELD(bool, CrewProgressionIntroductionPlayed, "cpip") \
  FIELD(bool, AttemptedFirstCrewRace, "hafc") \
  FIELD(::StoryToTell, StoryToTell, "stot") \
  FIELD(bool, ShouldShowSkipTo2ndCrewMemberPopup, "sscp") \
  FIELD(bool, DoneUpgradeWarningOnNewTier, "duwt") \
  FIELD(bool, SharingTutorial_VideoShareCompleted, "stvs") \
  FIELD(DateTime, LastAgentNag, "lang", Now().AddSeconds(-128700)) \
  FIELD(DateTime, LastUpgradeDateTimeNag, "ludn", Now()) \
  FIELD(int, WelcomeMessageId, "wmid") \
  FIELD(int, WelcomeMessageCount, "wmco") \
  FIELD(int, LastServerMessageDisplayedID, "lsmd", -1) \
  FIELD(int, LastServerMessageDisplayedCount, "lsmc") \
  FIELD(int, LastLegalAgreementVersion, "llav") \
  FIELD(bool, HasSeenLegalMigration, "hslm2024") \
  FIELD(bool, AgreedLegal2024, "al2024") \
  FIELD(int, CloudSaveOffPopupCount, "csop") \
  FIELD(int, Vexa2PromoPopupCount, "vexa2")
// clang-format on

PROFILE_TOPIC(PlayerSeen, PLAYER_SEEN_FIELDS)
