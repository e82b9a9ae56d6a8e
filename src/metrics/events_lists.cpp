/*
 * Holds the fixed tables that say which parameters go with which event, and which group of the
 * record a parameter falls in. The values come from elsewhere: MetricsCalculate::Get finds the
 * text for a parameter. The tables are filled once, before main runs, and are constant afterwards.
 * They are built from top to bottom, and the map of events copies three of the parameter lists, so
 * those lists have to stay above it.
 */
#include "metrics/events_lists.h"

using enum Parameters;

// Platform is in this set and in the next as well, so the two can't be treated as exclusive; the
// other five are here alone. Of what CompleteRace lists, Rlength is found here, Rname in the next
// set, and BCsh in neither.
const std::set<Parameters> ParametersLists::ValidForBWOnly{Rlength, Platform, OpCr, OpCrPP, QNam, Rwd};

// The set sorts its names by enum value, so the order they are written in is lost. A parameter
// newly added to some event's list falls in the second group unless it is entered here or above.
const std::set<Parameters> ParametersLists::ValidForFlurry{
    ktid,  Platform, openUDID, mac, bckt,      brnch,     tst,     lgdin,  Rname, PFin,
    OpFin, PResult,  Pntrs,    Itm, ItmClss,   Shortcut,  Upsl,    RecVer, QStrt, QCmp,
    Anm,   frm,      to,       tme, CmlCshPur, CmlGldPur, InvtTyp, InvtP};

// The list that each event of GuidanceEvents gets. All its parameters have a calculator in
// MetricsCalculate, so such an event can be logged by its name alone, as Logs does, and still have
// a source for each field.
const std::vector<Parameters> ParametersLists::TutorialEventsParameters{Ver,  Snapshot, Platform,   brnch,
                                                                        bckt, tst,      Progression};

// The seven parameters above are written out again here, so a change there doesn't reach this
// list. Of the two in front, the count falls back to "0", while IntelligentTutorial comes out
// empty unless the event's own data brings it.
const std::vector<Parameters> ParametersLists::IntelligentTutorialEventsParameters{
    IntelligentTutorial, IntelligentTutorialCount, Ver, Snapshot, Platform, brnch, bckt, tst, Progression};

// BGld or PLvl can be worked out at any moment, but Itm, ItmClss, IAPBought, StoreType and
// StoreOption have neither a calculator nor a default, so they are empty when the event's data
// leaves them out. Currency then becomes "NA" and DGld "0".
const std::vector<Parameters> ParametersLists::NotEnoughEventParameters{
    Ver,     Snapshot,  Platform, brnch,     bckt,        tst,  Currency, Itm, ItmClss,
    CmlRCmp, IAPBought, PLvl,     StoreType, StoreOption, BGld, BCsh,     DGld};

// Each event here has a parameter list in the map below. SwitchPlayMode and MultiplayerPurchase
// also carry H1 to H8, which MetricsCalculate fills from the history that SessionAddHistoryEvent
// keeps.
const std::set<Events> EventsLists::EventsForSessionHistory{
    Events::PlayerStat,         Events::MultiplayerRaceComplete, Events::ListRefresh,
    Events::RequestMatches,     Events::SwitchPlayMode,          Events::PrizeCardWon,
    Events::CarPuzzleCompleted, Events::MultiplayerPurchase,     Events::MultiplayerRestart,
    Events::LeagueRestart,      Events::WinStreakComplete};

// The using enum in the body is local, so a bare name there means an event and hides a parameter
// of the same name; IntelligentTutorial, for one, is in both enums. A new tutorial step gets its
// parameter list by being added here. A repeated name does no harm, since the loop below just
// writes the same list again.
static std::vector<Events> GuidanceEvents() {
  using enum Events;
  // clang-format off
  return {
      HeyYou, PressGas, TeachShiftUp, EarlyShift, NowDo2ndRace, FocusGoodStart, YouCanDoBetter,
      HeresCashForYourFirstCar, LovedUnlovedCarExplanation, CantAffordLovedCar, UnlovedCarVisited,
      LovedCarVisited, FreeLiveryOfferAccepted, FreeLiveryOfferDeclined, FreeLiveryAreYouSureAccepted,
      FreeLiveryAreYouSureDeclined, LiveryUnlockExplained, UpgradeBodySuggestionSeen, FootRace,
      TimeToDeliverCar, TryAgainTapCar, IntroToGarage, TapCar, TheseAreRegulationRaces, TheseAreCrewRaces,
      IntroToCrews, PriorTo1stCrewRace, PapaGrief, AgentConsoles1stCrewDefeat, TapToUpgrade, TapToShop,
      TheseAreLadderRaces, MechanicTune, AgentIntroToUpgrades, AgentSuggestsUpgrade, Bought1stUpgrade,
      NoReallyYouShouldBuyUpgrade, TheseAreDailyBattles, FacebookSignIn, FacebookNotNowThx,
      MoreDailyBattles, TheseAreChallengeRaces, ThisIsNitrous, DealerShipTour, TapCarDealer,
      YouShouldBuyBetterCar, PssstKid, OkVerazaz, TapGoOnline, TapsGarageNextToOnline, TapsMultiplayer,
      FreeEntryOK, TapsWorld, GoRaceMP, MysteryRacerIntro, MysteryRacerUseItOrLoseIt, MysteryRacerBeaten,
      IntroduceSilver, IntroduceGold, IntroducePayForBetterLeagueSilver, IntroducePayForBetterLeagueGold,
      IntroduceRPInfo, BackOut, HeyKid, LeagueIntro, LeagueOK, PlayerlistOK, SelectOpponent1, GreatJob,
      OKRaceTeamIntro, YesHireRaceTeam, NoHireRaceTeam, HireMember, ContinueStreak, Bank, UnBank,
      ConfirmBank, MPRace1Win, MPRace1Lose, NextOpponent, MPRace2Win, TwoDown, MPRace2Lose, MPRace3Win,
      MPRace3Lose, NextOneCard, MPRace4Win, MPRace4Lose, OneCardGood, MPRace5Win, MPRace5Lose, GonnaBeRich,
      MPRace6Win, MPRace6Lose, VerazazFeelsFine, HeresYourCards, IKnowHowToLose, SoreLoserLeavelist,
      StickWithItStay, TapPrizeCard, ComeBackSoon, FirstCarPartPrize, PrizeGalleryShown,
      OKMultiplayerTrackSide, CongratsUsePro, SportsPackNag, ManufacturerFeatureWelcome, FeatureWelcome,
      FutureFeatureWelcome};
  // clang-format on
}

// A lambda builds the map, because the guidance events are added by a loop and the result has to
// be const. If a key stood twice in the literal part, the first entry would be kept and the second
// dropped silently. Readers have to use find or at, since operator[] doesn't work on a const map.
// A listed parameter without data, calculator or default comes out of MetricsCalculate::Get as
// empty text, not as an error.
const std::map<Events, std::vector<Parameters>> EventsLists::ParametersForEvent = [] {
  // clang-format off
  std::map<Events, std::vector<Parameters>> lists{
      {Events::StartVexa, {Ver, BuildVersion, Platform, brnch, bckt, tst, lgdin, OSVersion, BCsh, BGld, BXp,
          Bfuel, PLvl, CmlCr, CmlSns, CmlUpg, CmlRCmp, CmlMchR, CmlCsh, CmlGld, CmlCshPur, CmlGldPur,
          Progression, StartedPlaying, FB, IAPCash, IAPGold, IAPNox}},
      {Events::EndVexa, {Platform, Ver, Snapshot, brnch, bckt, tst, lgdin, BCsh, BGld, BXp, Bfuel,
          Progression, PLvl, CmlCr, CmlSns, CmlUpg, CmlRCmp, CmlMchR, CmlCsh, CmlGld}},
      {Events::GameCenterStarted, {Platform, Ver, Snapshot, brnch, bckt, tst, Progression, PLvl, CmlCr,
          CmlSns, CmlUpg, CmlRCmp, CmlMchR, CmlCsh, CmlGld}},
      {Events::UserLogin, {Ver, Snapshot, Platform, ktid, openUDID, mac, brnch, bckt, tst, Progression, PLvl,
          CmlCr, CmlSns, CmlUpg, CmlRCmp, CmlMchR, CmlCsh, CmlGld}},
      {Events::CompleteRace, {Platform, Ver, Snapshot, brnch, bckt, tst, DCsh, DGld, DXp, Dfuel, BCsh, BGld,
          BXp, Bfuel, Rname, RTier, Rlength, PCr, PCrPP, Pntrs, PResult, PFin, OpCr, OpCrPP, OpFin, PPrfShft,
          PGdShft, PErlShft, PLteShft, PTrmSpd, PBstAwd, P0to60, P0to100, PGrtLnch, PMchR, Progression, PLvl,
          CmlCr, CmlSns, CmlUpg, CmlRCmp, CmlMchR, CmlCsh, CmlGld, Eng, Bdy, Trns, Trs, Trb, Nit, Intk, QNam,
          SysTime}},
      {Events::PurchaseItem, {Ver, Snapshot, Platform, brnch, bckt, tst, DCsh, DGld, DXp, Dfuel, BCsh, BGld,
          BXp, Bfuel, PCr, PCrPP, PCrPUpgdPP, Progression, PLvl, CmlCr, CmlSns, CmlUpg, CmlRCmp, CmlMchR,
          CmlCsh, CmlGld, Itm, ItmClss, Shortcut, Upsl, RecVer, QNam}},
      {Events::LevelUp, {Ver, Snapshot, Platform, brnch, bckt, tst, DCsh, DGld, DXp, Dfuel, BCsh, BGld, BXp,
          Bfuel, Progression, PLvl, CmlCr, CmlSns, CmlUpg, CmlRCmp, CmlMchR, CmlCsh, CmlGld}},
      {Events::InviteFriend, {Ver, Snapshot, Platform, brnch, bckt, tst, DCsh, DGld, DXp, Dfuel, BCsh, BGld,
          BXp, Bfuel, Progression, PLvl, CmlCr, CmlSns, CmlUpg, CmlRCmp, CmlMchR, CmlCsh, CmlGld, QNam,
          InvtTyp}},
      {Events::SocialInteraction, {Ver, Snapshot, Platform, brnch, bckt, tst, Pltfrm, Intfrm, Cmltwt, Cmlfb,
          Cmleml, PLvl, PCr, DCsh, DGld, CmlRCmp, CmlCsh, CmlGld, BCsh, BGld, CmlCshPur, CmlGldPur, CmlCr,
          Progression}},
      {Events::GambleRace, {Ver, Snapshot, Platform, brnch, bckt, tst, DCsh, DGld, DXp, Dfuel, BCsh, BGld,
          BXp, Bfuel, Rname, RTier, Rlength, PCr, PCrPP, Pntrs, PResult, PFin, OpCr, OpCrPP, OpFin, PPrfShft,
          PGdShft, PErlShft, PLteShft, PTrmSpd, PQck60ft, PBstAwd, P0to60, P0to100, PGrtLnch, PMchR,
          Progression, PLvl, CmlCr, CmlSns, CmlUpg, CmlRCmp, CmlMchR, CmlCsh, CmlGld, Eng, Bdy, Trns, Trs,
          Trb, Nit, Intk, QNam, Rwd}},
      {Events::CompleteQuest, {Ver, Snapshot, Platform, brnch, bckt, tst, lgdin, DCsh, DGld, DXp, Dfuel, BCsh,
          BGld, BXp, Bfuel, Progression, PLvl, CmlCr, CmlSns, CmlUpg, CmlRCmp, CmlMchR, CmlCsh, CmlGld, QStrt,
          QCmp, QNam}},
      {Events::CompleteAchievement, {Ver, Snapshot, Platform, brnch, bckt, tst, lgdin, DCsh, DGld, DXp, Dfuel,
          BCsh, BGld, BXp, Bfuel, Progression, PLvl, CmlCr, CmlSns, CmlUpg, CmlRCmp, CmlMchR, CmlCsh, CmlGld,
          QNam, Anm}},
      {Events::TierCompleted, {Platform, RTier, CmlRCmp, CmlCshPur, CmlGldPur, BCsh, BGld, PLvl, CmlUpg, PCr,
          Progression}},
      {Events::PlayerStat, {Platform, RP, MPRaceTotal, MPWinRate, CmlRCmp, SPWinRate, SessionNum, CardsWon,
          CmlCr, Progression, SysTime}},
      {Events::MultiplayerRaceComplete, {Ver, Platform, PlayerID, PlayerName, OpponentID, OpponentName,
          PResult, League, RacedMysteryRacer, PFin, OpFin, PPDelta, RPDelta, RP, PCr, OpCr, Consumables,
          MPRaceTotal, MPConsecWin, MPDiff, Progression, SysTime}},
      {Events::WinStreakComplete, {Ver, Platform, PlayerID, PlayerName, Result, League, RaceCount, PlayerCar,
          RPStreakDelta, RPBonus, WinningsCash, WinningsCards, RacedMysteryRacer, BloggerUsed, Race1PPDelta,
          Race1RPDelta, Race1Result, Race2PPDelta, Race2RPDelta, Race2Result, Race3PPDelta, Race3RPDelta,
          Race3Result, Race4PPDelta, Race4RPDelta, Race4Result, Race5PPDelta, Race5RPDelta, Race5Result,
          Race6PPDelta, Race6RPDelta, Race6Result, Progression}},
      {Events::ListRefresh, {Platform, PCrPP, RP, P1PPDelta, P2PPDelta, P3PPDelta, P4PPDelta, P5PPDelta,
          P6PPDelta, P7PPDelta, P8PPDelta, P9PPDelta, P10PPDelta, P11PPDelta, Progression}},
      {Events::SwitchPlayMode, {Platform, ModeSwitch, Bfuel, H1, H2, H3, H4, H5, H6, H7, H8, Progression}},
      {Events::PrizeCardWon, {Platform, CardType, CarPart, FuelPips, SessionCardCount, CardsWon, League,
          Progression}},
      {Events::CarPuzzleCompleted, {Platform, CarCompleted, PurchaseLovedPrizeCar, RTier, MPRaceTotal,
          PaidPuzzlePieces, Progression}},
      {Events::MultiplayerPurchase, {Platform, Type, CostCash, CostGold, Duration, PieceID, TSU, League, H1,
          H2, H3, H4, H5, H6, H7, H8, Progression, RestartCount}},
      {Events::MultiplayerRestart, {Platform, Type, CostGold, League, RestartCount}},
      {Events::LeagueRestart, {Platform, Type, League}},
      {Events::RequestMatches, {Platform, RP, PerfTime, MPConsecWin, MPDiff, Progression}},
      {Events::SeasonPrize, {Platform, SsnAwded, SsnPID, SsnAwdT}},
      {Events::OfferWallAwardGold, {DGld, ktid, PLvl, CmlRCmp, CmlSns}},
      {Events::AdStaticInterstitialDisplayed, {Ver, Snapshot, Platform, brnch, bckt, tst, AdNwk,
          Progression}},
      {Events::AdUserStartV4R, {Ver, Snapshot, Platform, brnch, bckt, tst, AdNwk, AdLoc, AdRwType, AdRwAmt,
          Progression}},
      {Events::AdUserCancelV4R, {Ver, Snapshot, Platform, brnch, bckt, tst, AdNwk, AdLoc, AdRwType, AdRwAmt,
          Progression}},
      {Events::AdUserV4RStopEarly, {Ver, Snapshot, Platform, brnch, bckt, tst, AdNwk, AdLoc, AdRwType,
          AdRwAmt, Progression}},
      {Events::AdUserV4RComplete, {Ver, Snapshot, Platform, brnch, bckt, tst, AdNwk, AdLoc, AdRwType, AdRwAmt,
          Progression}},
      {Events::FeatureShowroomExit, {Ver, Snapshot, Platform, brnch, bckt, tst, FeatureShowroomExitMethod,
          Progression}},
      {Events::DealShown, {Platform, Progression, DealCar, DealCarPrice, DealDiscount, DealLoved, BGld}},
      {Events::DealCompleted, {Platform, Progression, DealCar, DealCarPrice, DealDiscount, DealLoved, BGld}},
      {Events::DealBackOut, {Platform, Progression, BGld}},
      {Events::LaunchedWithNotification, {Ver, Snapshot, Platform, brnch, bckt, tst, LaunchNotificationType,
          LaunchNotificationTag, LaunchNotificationLang, Progression}},
      {Events::StarterPackOffered, {SPTitle, SPTime, Progression, BGld, BCsh}},
      {Events::LastChanceOffered, {SPTitle, SPTime, Progression, BGld, BCsh}},
      {Events::StartPackBought, {SPTitle, SPTime, SPIAPCode, Progression, BGld, BCsh}},
      {Events::IntelligentTutorial, ParametersLists::IntelligentTutorialEventsParameters},
      {Events::NotEnough, ParametersLists::NotEnoughEventParameters}};
  // clang-format on
  for (Events event : GuidanceEvents()) lists[event] = ParametersLists::TutorialEventsParameters;
  // The loop above assigns, so an event that stood in both places would lose its own list to the
  // tutorial one; none does at present. Each guidance event holds its own copy of that list.
  return lists;
}();

// Neither event has a key in the map above. Once one of them is given a list there, its name has
// to go from this set; both are kept in step by hand.
const std::set<Events> EventsLists::IgnoreEventsForValidate{Events::TuneNOS, Events::TuneRatios};
