// Measurements of how the game is played. This edition sends none, and keeps none.
//
//   Log::AnEvent(Events::LevelUp, {{Parameters::DGld, "10"}});
#pragma once

#include <map>
#include <string>

#include "engine/base/reflect.h"
#include "engine/object/event.h"

// Events says what happened, and Parameters names the values that go with it. Both are used with
// their enum's name in front, so a name such as IntelligentTutorial can stand in both lists.
// Log::Data is a map sorted by Parameters, so the order of that list is also the order in which a
// listener walks through the values; moving an entry there changes the order of whatever is
// written out in a loop.
ENUM(Events, StartVexa, EndVexa, GameCenterStarted, UserLogin, CompleteRace, PurchaseItem, TuneNOS,
     TuneRatios, LevelUp, InviteFriend, SocialInteraction, HeyYou, PressGas, TeachShiftUp, EarlyShift,
     NowDo2ndRace, FocusGoodStart, YouCanDoBetter, HeresCashForYourFirstCar, LovedUnlovedCarExplanation,
     CantAffordLovedCar, UnlovedCarVisited, LovedCarVisited, FreeLiveryOfferAccepted, FreeLiveryOfferDeclined,
     FreeLiveryAreYouSureAccepted, FreeLiveryAreYouSureDeclined, LiveryUnlockExplained,
     UpgradeBodySuggestionSeen, FootRace, TimeToDeliverCar, TryAgainTapCar, IntroToGarage, TapCar,
     TheseAreRegulationRaces, TheseAreCrewRaces, IntroToCrews, PriorTo1stCrewRace, PapaGrief,
     AgentConsoles1stCrewDefeat, TapToUpgrade, TapToShop, TheseAreLadderRaces, MechanicTune,
     AgentIntroToUpgrades, AgentSuggestsUpgrade, Bought1stUpgrade, NoReallyYouShouldBuyUpgrade,
     TheseAreDailyBattles, FacebookSignIn, FacebookNotNowThx, MoreDailyBattles, TheseAreChallengeRaces,
     ThisIsNitrous, DealerShipTour, TapCarDealer, YouShouldBuyBetterCar, GambleRace, CompleteQuest,
     CompleteAchievement, TierCompleted, PlayerStat, MultiplayerRaceComplete, WinStreakComplete, ListRefresh,
     SwitchPlayMode, PrizeCardWon, CarPuzzleCompleted, MultiplayerPurchase, MultiplayerRestart, LeagueRestart,
     RequestMatches, PssstKid, OkVerazaz, TapGoOnline, TapsGarageNextToOnline, TapsMultiplayer, FreeEntryOK,
     TapsWorld, GoRaceMP, MysteryRacerIntro, MysteryRacerUseItOrLoseIt, MysteryRacerBeaten, IntroduceSilver,
     IntroduceGold, IntroducePayForBetterLeagueSilver, IntroducePayForBetterLeagueGold, IntroduceRPInfo,
     BackOut, HeyKid, LeagueIntro, LeagueOK, PlayerlistOK, SelectOpponent1, GreatJob, OKRaceTeamIntro,
     YesHireRaceTeam, NoHireRaceTeam, HireMember, ContinueStreak, Bank, UnBank, ConfirmBank, MPRace1Win,
     MPRace1Lose, NextOpponent, MPRace2Win, TwoDown, MPRace2Lose, MPRace3Win, MPRace3Lose, NextOneCard,
     MPRace4Win, MPRace4Lose, OneCardGood, MPRace5Win, MPRace5Lose, GonnaBeRich, MPRace6Win, MPRace6Lose,
     VerazazFeelsFine, HeresYourCards, IKnowHowToLose, SoreLoserLeavelist, StickWithItStay, TapPrizeCard,
     ComeBackSoon, FirstCarPartPrize, PrizeGalleryShown, OKMultiplayerTrackSide, CongratsUsePro,
     SportsPackNag, SeasonPrize, OfferWallAwardGold, IntelligentTutorial, AdStaticInterstitialDisplayed,
     AdUserStartV4R, AdUserCancelV4R, AdUserV4RStopEarly, AdUserV4RComplete, ManufacturerFeatureWelcome,
     FeatureWelcome, FutureFeatureWelcome, FeatureShowroomExit, DealShown, DealCompleted, DealBackOut,
     LaunchedWithNotification, StarterPackOffered, LastChanceOffered, StartPackBought, NotEnough)

ENUM(Parameters, BW_METRICS_ONLY, Rlength, OpCr, OpCrPP, QNam, Rwd, ALL_METRICS, ktid, openUDID, mac, bckt,
     brnch, tst, lgdin, OSVersion, Rname, PFin, OpFin, PResult, Pntrs, Itm, ItmClss, Shortcut, Upsl, RecVer,
     QStrt, QCmp, Anm, frm, to, tme, CmlCshPur, CmlGldPur, InvtTyp, InvtP, Ver, BuildVersion, Platform, RTier,
     DCsh, DGld, BCsh, BGld, BXp, DXp, Bfuel, Dfuel, PCr, PCrPP, PCrPUpgdPP, PPrfShft, PGdShft, PErlShft,
     PLteShft, PTrmSpd, PQck60ft, PBstAwd, P0to60, P0to100, PGrtLnch, PMchR, CmlFrnds, CmlCr, CmlSns, CmlUpg,
     CmlRCmp, CmlTns, PLvl, CmlMchR, CmlCsh, CmlGld, Cmltwt, Cmlfb, Cmleml, Pltfrm, Intfrm, Eng, Bdy, Trns,
     Trs, Trb, Nit, Intk, RP, MPRaceTotal, MPConsecWin, MPWinRate, MPDiff, PerfTime, SPRaceTotal, SPWinRate,
     SessionNum, CardsWon, PPDelta, RPDelta, Consumables, P1PPDelta, P2PPDelta, P3PPDelta, P4PPDelta,
     P5PPDelta, P6PPDelta, P7PPDelta, P8PPDelta, P9PPDelta, P10PPDelta, P11PPDelta, H1, H2, H3, H4, H5, H6,
     H7, H8, ModeSwitch, CardType, CarPart, FuelPips, SessionCardCount, CarCompleted, PurchaseLovedPrizeCar,
     PaidPuzzlePieces, Type, CostCash, CostGold, Duration, PieceID, TSU, Result, RaceCount, PlayerCar,
     RPStreakDelta, RPBonus, WinningsCash, WinningsCards, RacedMysteryRacer, BloggerUsed, Race1PPDelta,
     Race1RPDelta, Race1Result, Race2PPDelta, Race2RPDelta, Race2Result, Race3PPDelta, Race3RPDelta,
     Race3Result, Race4PPDelta, Race4RPDelta, Race4Result, Race5PPDelta, Race5RPDelta, Race5Result,
     Race6PPDelta, Race6RPDelta, Race6Result, Progression, StartedPlaying, FB, IAPCash, IAPGold, IAPNox,
     IntelligentTutorial, IntelligentTutorialCount, SsnAwded, SsnPID, SsnAwdT, AdNwk, AdLoc, AdRwType,
     AdRwAmt, AdSpace, AdRaces, AdsPerSession, AdCfg, Snapshot, FeatureShowroomExitMethod, DealCar,
     DealCarPrice, DealDiscount, DealLoved, LaunchNotificationType, LaunchNotificationTag,
     LaunchNotificationLang, RestartCount, League, PlayerID, PlayerName, OpponentID, OpponentName, SPTitle,
     SPTime, SPIAPCode, Currency, IAPBought, StoreType, StoreOption, SysTime)

class Log {
 public:
  using Data = std::map<Parameters, std::string>;

  // Passes the event on to Logged and stores nothing itself. The values are texts, so callers
  // convert numbers first, and the map holds one text for each parameter. An event without details
  // may leave the map out and arrives with an empty one. The data is passed by reference, and a
  // map written in the call itself is gone once the calling statement ends, so a listener that
  // wants it later must copy it.
  static void AnEvent(Events event, const Data& data = {}) { Logged(event, data); }

  // Being inline, this is one object for the whole program, however many files include the header:
  // a listener added in one place hears the events reported from all others.
  static inline Event<Events, const Data&> Logged;  // for whoever makes records of them
};
