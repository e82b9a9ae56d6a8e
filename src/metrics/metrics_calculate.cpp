/*
 * Turns a metrics parameter into the text that goes in the record. Get looks first in the data
 * that came with the event, then in a table of calculators, and last in the defaults. The
 * calculators are made once, on the first Get, but ask their sources anew at each call, so a
 * change of player, car or race shows in the next value. The session's start time, card count and
 * recent events live in static fields shared by the methods at the end.
 */
#include "metrics/metrics_calculate.h"

#include <cstdio>

#include "assets/asset_database_client.h"
#include "cars/car_database.h"
#include "core/metrics_log.h"
#include "core/vexa_date_time.h"
#include "engine/base/text.h"
#include "handover/dealer.h"
#include "net/user_manager.h"
#include "online/replays/player_info.h"
#include "online/streak_manager.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"
#include "profile/topics/player_offers.h"
#include "profile/topics/player_sharing.h"
#include "race/race_event_data.h"
#include "race/race_event_info.h"
#include "race/race_results_tracker.h"
#include "social/kettleby_game_center_controller.h"
#include "social/social_game_platform_selector.h"

using enum Parameters;

// Get comes here last, so an entry matters for a parameter without a calculator. PLvl is the
// exception: its calculator takes the entry with at() for when there is no player, and at() throws
// if the entry is gone.
const std::map<Parameters, std::string> MetricsCalculate::defaults = [] {
  std::map<Parameters, std::string> texts{
      {Pltfrm, "UnknownSocialPlatform"}, {Intfrm, "UnknownSocialIntFrm"}, {ModeSwitch, "Unknown"}};
  // clang-format off
  for (Parameters each : {
           DCsh, DGld, DXp, Dfuel, CostCash, CostGold, RestartCount, Duration, PieceID, Shortcut, PaidPuzzlePieces,
           PurchaseLovedPrizeCar, RaceCount, RPStreakDelta, RPBonus, WinningsCash, WinningsCards,
           RacedMysteryRacer, BloggerUsed, Race1PPDelta, Race1RPDelta, Race1Result, Race2PPDelta, Race2RPDelta,
           Race2Result, Race3PPDelta, Race3RPDelta, Race3Result, Race4PPDelta, Race4RPDelta, Race4Result,
           Race5PPDelta, Race5RPDelta, Race5Result, Race6PPDelta, Race6RPDelta, Race6Result, SsnAwded,
           IntelligentTutorialCount, AdRwAmt})
    texts[each] = "0";
  for (Parameters each : {
           Type, TSU, P1PPDelta, P2PPDelta, P3PPDelta, P4PPDelta, P5PPDelta, P6PPDelta, P7PPDelta, P8PPDelta,
           P9PPDelta, P10PPDelta, P11PPDelta, CarCompleted, Result, PlayerCar, Consumables, PLvl, SsnPID, SsnAwdT,
           Currency})
    texts[each] = "NA";
  // clang-format on
  return texts;
}();

namespace {

using Calculator = std::function<std::string()>;
using Calculators = std::map<Parameters, Calculator>;

// ---- How values are written

std::string Significant(double number, int digits) {
  // At 15 digits the longest text, with sign, point and exponent, stays under 32 characters. %G
  // drops trailing zeros and turns to an exponent for big numbers: with 7 digits, 12.50 gives 12.5
  // and 12345678 gives 1.234568E+07.
  char text[32];
  std::snprintf(text, sizeof text, "%.*G", digits, number);
  return text;
}

template <class Value>
std::string Written(const Value& value) {
  // bool has to come first, because it is an integral type too and would be written as 1 or 0. The
  // last branch takes just what converts to a string; a double doesn't compile.
  if constexpr (std::is_same_v<Value, bool>)
    return value ? "yes" : "no";
  else if constexpr (std::is_same_v<Value, float>)
    return Significant(static_cast<double>(value), 7);
  else if constexpr (std::is_integral_v<Value>)
    return std::to_string(value);
  else
    return value;
}

int Percent(int part, int whole) {
  // 2 of 3 gives 67. With nothing played yet the answer is 0, which avoids a division by zero.
  return whole == 0 ? 0 : RoundToInt(100.0 * part / whole);
}

// ---- Where they come from. Each source may be absent.

const PlayerProfile* ThePlayer() {
  return PlayerProfile::Active();
}
const Account* TheAccount() {
  return UserManager::CurrentAccount();
}
bool AreCarsReady() {
  return CarDatabase::IfThere() && CarDatabase::Instance().Ready();
}
CarGaragePtr TheCar() {
  return ThePlayer() && AreCarsReady() ? ThePlayer()->GetCurrentCar() : nullptr;
}
const CarInfo* TheModel() {
  const CarGaragePtr car = TheCar();
  return car ? CarDatabase::Instance().GetCar(car->CarDBKey, true) : nullptr;
}
const RaceEventData* CurrentEvent() {
  return RaceEventInfo::Instance().CurrentEvent;
}
const RaceEventData* TheEvent() {
  return AreCarsReady() ? CurrentEvent() : nullptr;
}
const PlayerInfo* TheOpponent() {
  return MetricsCalculate::OpponentCard();
}
const RaceResultsData* You() {
  return RaceResultsTracker::You().get();
}
const RaceResultsData* Them() {
  return RaceResultsTracker::Them.get();
}
const RaceResultsData* Best() {
  return RaceResultsTracker::Best.get();
}
const AssetDatabaseData* TheAssets() {
  AssetDatabaseClient& client = AssetDatabaseClient::Instance();
  return client.IsReadyToUse() ? &client.Data() : nullptr;
}

// Reads a field of the source, calls a method of it, or hands it to a function.
template <class Source, class Read>
Calculator From(Source source, Read read, std::string whenAbsent = {}) {
  // Captures by value, since the calculator is kept long after From has returned. The source is
  // asked once per call, so what was tested is what is read. std::invoke lets read be a method
  // such as &P::GetFuel, a field such as &P::CumulativeSessions, or a lambda.
  return [=] {
    const auto found = source();
    return found ? Written(std::invoke(read, *found)) : whenAbsent;
  };
}

// ---- The calculators

Calculators OfBuildAndAccount() {
  const auto version = [](const AssetDatabaseData& assets) {
    return Format("{0}:{1}", assets.GetAppVersion(), assets.GetVersion());
  };
  return {
      {Ver, From(TheAssets, version, "Notavailable")},
      {BuildVersion, [] { return "0"; }},
      {Snapshot, From(TheAssets, &AssetDatabaseData::GetVersion, "NotApplicable")},
      {Platform, [] { return BasePlatform::ActivePlatform().GetDeviceOS(); }},
      {OSVersion, [] { return BasePlatform::ActivePlatform().GetDeviceOSVersion(); }},
      {bckt, From(TheAccount, &Account::ABTestBucketName)},
      {brnch, From(TheAccount, &Account::AssetDatabaseBranch)},
      {tst, From(TheAccount, &Account::ABTestCode)},
      {CmlCshPur, From(TheAccount, &Account::Cash)},
      {CmlGldPur, From(TheAccount, &Account::Gold)},
      {SysTime, [] { return VexaDateTime::UtcNow().ToString("MM-dd-yyyy HH:mm:ss"); }},
      {Upsl, [] { return Written(Handover::Dealer.ScreenMode == ShowroomMode::SpecialOffer); }},
  };
}

// What the account has bought, and what the player has earned.
Calculator BoughtAndEarned(int Account::* bought, int PlayerProfileData::* earned) {
  return [=] {
    // The sum is made in 64 bits, because two int amounts can pass the int limit together:
    // 2000000000 and 500000000 make 2500000000, above 2147483647. If account or player is missing,
    // the text is empty, not half a sum.
    return TheAccount() && ThePlayer() ? Written(int64_t{TheAccount()->*bought} + ThePlayer()->*earned) : "";
  };
}

Calculators OfProfile() {
  using P = PlayerProfile;
  const auto of = [](auto read) { return From(ThePlayer, read); };
  constexpr const char* kSixPacks = "{0},{1},{2},{3},{4},{5}";
  // Without a player a field made by of is empty, even MPRaceTotal, though TotalOnlineRaces by
  // itself would answer 0. League asks the streak manager directly, and the opponent's two fields
  // depend on his card, not on the profile.
  return {
      {BCsh, of(&P::GetCurrentCash)},
      {BGld, of(&P::GetCurrentGold)},
      {BXp, of(&P::GetPlayerXP)},
      {Bfuel, of(&P::GetFuel)},
      {CmlCsh, BoughtAndEarned(&Account::Cash, &P::CashEarned)},
      {CmlGld, BoughtAndEarned(&Account::Gold, &P::GoldEarnt)},
      {CmlCr, of([](const P& p) { return p.CarsOwned.size(); })},
      {CmlSns, of(&P::CumulativeSessions)},
      {SessionNum, of(&P::CumulativeSessions)},
      {CmlMchR, of(&P::MechanicFettledRaces)},
      {Cmltwt, of([](const P& p) { return p.Sharing().CumulativeTweets; })},
      {Cmlfb, of([](const P& p) { return p.Sharing().CumulativeFBPosts; })},
      {CmlRCmp, of([](const P& p) { return p.RacesEntered + p.TutorialRacesEntered; })},
      {PLvl, From(ThePlayer, &P::GetPlayerLevel, MetricsCalculate::defaults.at(PLvl))},
      {RP, of(&P::GetPlayerRP)},
      {PMchR, of(&P::GetMechanicServicesAvailable)},
      {Progression, of(&P::MetricsProgression)},
      {StartedPlaying, of([](const P& p) { return p.UserStartedPlaying.ToString("yyyyMMdd"); })},
      {FB, of(&P::MetricsFaceBookIsLoggedIn)},
      {IAPCash, of([](const P& p) {
         return Format(kSixPacks, p.Offers().NumIAPCash1, p.Offers().NumIAPCash2, p.Offers().NumIAPCash3,
                       p.Offers().NumIAPCash4, p.Offers().NumIAPCash5, p.Offers().NumIAPCash6);
       })},
      {IAPGold, of([](const P& p) {
         return Format(kSixPacks, p.Offers().NumIAPGold1, p.Offers().NumIAPGold2, p.Offers().NumIAPGold3,
                       p.Offers().NumIAPGold4, p.Offers().NumIAPGold5, p.Offers().NumIAPGold6);
       })},
      {IAPNox, of([](const P& p) { return p.Offers().NumIAPSuperNitrous1; })},
      {PlayerID, of(&P::Name)},
      {PlayerName, of(&P::GetPlayerRaceName)},

      {MPRaceTotal, of([](const P&) { return MetricsCalculate::TotalOnlineRaces(); })},
      {MPConsecWin, of(&P::ConsecutiveOnlineWins)},
      {MPWinRate, of([](const P& p) {
         return Percent(p.Online().OnlineRacesWon, MetricsCalculate::TotalOnlineRaces());
       })},
      {SPWinRate, of([](const P& p) { return Percent(p.RacesWon, p.RacesEntered); })},
      {MPDiff, of([](const P& p) { return p.Online().MultiplayerDifficulty; })},
      {CardsWon, of(&P::TotalCardCount)},
      {League, StreakManager::GetLeagueLetter},
      {OpponentID, From(TheOpponent, &PlayerInfo::VexaUserID)},
      {OpponentName, From(TheOpponent, &PlayerInfo::DisplayName)},
  };
}

Calculators OfCar() {
  const auto fitted = [](eUpgradeType type) {
    return From(TheCar, [=](const CarGarageInstance& car) { return car.StatusOf(type).levelFitted; });
  };
  const auto index = [] { return Written(MetricsCalculate::PlayerCarPPInt()); };
  // PCr asks for the model first, so it is empty unless the database returns one; by then TheCar
  // has given a car and needs no check. PCrPP and PCrPUpgdPP say 0 without a car.
  return {
      {PCr, From(TheModel, [](const CarInfo&) { return TheCar()->CarDBKey; })},
      {PCrPP, index},
      {PCrPUpgdPP, index},
      {CmlUpg, From(TheCar, &CarGarageInstance::NumUpgradesBought)},
      {PerfTime, From(TheCar, &CarGarageInstance::TightLoopQuarterMileTime)},
      {Eng, fitted(eUpgradeType::ENGINE)},
      {Trb, fitted(eUpgradeType::TURBO)},
      {Intk, fitted(eUpgradeType::INTAKE)},
      {Nit, fitted(eUpgradeType::NITROUS)},
      {Bdy, fitted(eUpgradeType::BODY)},
      {Trs, fitted(eUpgradeType::TYRES)},
      {Trns, fitted(eUpgradeType::TRANSMISSION)},
  };
}

std::string RaceTier(const CarInfo& model) {
  const RaceEventData* event = CurrentEvent();
  // The event's tier counts if the event has a parent and isn't a feature car event; otherwise the
  // base tier of the player's car does. RTier needs that car's model in both cases.
  return EnumName(event && event->Parent() && !event->IsFeatureCarEvent() ? event->Tier : model.BaseCarTier);
}

std::string RaceName(const RaceEventData& event) {
  // EventOrder counts from 0 and the names from 1, so the first ladder race is Ladder1. An event
  // of several kinds takes the first name that fits.
  if (event.IsLadderEvent()) return Format("Ladder{0}", event.EventOrder + 1);
  if (event.IsCrewRace() || event.IsCrewBattle()) return Format("CrewBoss{0}", event.EventOrder + 1);
  return event.IsChallenge() ? "Challenge" : std::string(event.EventName);
}

std::string AICarName() {
  return ThePlayer() && CurrentEvent() ? RaceEventInfo::Instance().OpponentCarDBKey : "";
}

// The stored score has this race in it already. It comes as hundreds of milliseconds.
std::string ResultNewPB(const RaceResultsData& you) {
  if (!TheCar()) return "";
  const int best = RoundToInt(Kettleby_GameCenterController::GetBestScoreForEvent(CurrentEvent()) * 100);
  // A new best is equal to the stored score, not below it, so a plain < would miss it. With a
  // stored 12.34, best is 1234: a race that converts to 1234 gives yes, 1235 gives no. A best of 0
  // gives no as well.
  return Written(best > 0 && SocialGamePlatformSelector::ConvertTimeForGamePlatform(you.RaceTime) <= best);
}

Calculators OfRace() {
  using R = RaceResultsData;
  const auto of = [](auto read) { return From(You, read); };
  // A field made by of is empty until the player has results; OpFin then says 0.0 if the opponent
  // has none. Pntrs is 0 for nitrous not used, 2 if used while the boost kind was available, and 1
  // for other use. OpCr, Rwd and OpCrPP go by the current event and don't wait for results.
  return {
      {RTier, From(TheModel, RaceTier)},
      {Rname, From(TheEvent, RaceName)},
      {Rlength, From(TheEvent, [](const RaceEventData& event) { return event.IsHalfMile ? ".5" : ".25"; })},
      {OpCr, AICarName},
      {Rwd, AICarName},
      {OpCrPP, [] { return Written(MetricsCalculate::AIPPInt()); }},
      {PResult, of([](const R& you) { return you.IsWinner ? "win" : "lose"; })},
      {PFin, of(&R::RaceTime)},
      {OpFin, of([](const R&) { return Them() ? Written(Them()->RaceTime) : "0.0"; })},
      {Pntrs, of([](const R& you) { return !you.UsedNitrous               ? 0
                                           : you.HadBoostNitrousAvailable ? 2
                                                                          : 1; })},
      {PErlShft, of(&R::NumberOfEarlyChanges)},
      {PGdShft, of(&R::NumberOfGoodChanges)},
      {PPrfShft, of(&R::NumberOfOptimalChanges)},
      {PLteShft, of(&R::NumberOfLateChanges)},
      {PGrtLnch, of(&R::GreatLaunch)},
      {PTrmSpd, of(&R::SpeedWhenCrossingFinishLine)},
      {PQck60ft, From(Best, &R::Nought60Time)},
      {P0to60, of(&R::Nought60Time)},
      {P0to100, of(&R::Nought100Time)},
      {PBstAwd, of(ResultNewPB)},
      {PPDelta, of([](const R& you) {
         // Positive when the player has the higher figure: 520 against 500 gives 20.
         return Them() ? Written(you.PerformancePotential - Them()->PerformancePotential) : "";
       })},
  };
}

}  // namespace

Calculators MetricsCalculate::OfSession() {
  Calculators calculators{
      {lgdin, [] { return Written(sessionLoggedIn); }},
      {tme,
       [] { return Significant((VexaDateTime::UtcNow() - sessionTimeDeltaStart).TotalMilliseconds(), 15); }},
      {SessionCardCount,
       [] {
         return Written(sessionLoggedIn && ThePlayer() ? ThePlayer()->TotalCardCount - sessionMPCardsStart
                                                       : 0);
       }},
  };
  size_t index = 0;
  // Each calculator keeps its own copy of the place, 0 for H1 up to 7 for H8. A reference to index
  // would dangle once this method returns.
  for (Parameters entry : {H1, H2, H3, H4, H5, H6, H7, H8})
    calculators[entry] = [place = index++] { return GetHistoryEvent(place); };
  return calculators;
}

std::string MetricsCalculate::Get(Parameters parameter, const std::map<Parameters, std::string>& data) {
  static const Calculators calcs = [] {
    // Gives tme a start even if no session has begun; a start set earlier is kept.
    if (!sessionTimeDeltaStart.IsSet()) SetTimeToNow();
    Calculators all;
    // merge leaves a key that is already there alone, so a parameter in two groups would keep the
    // calculator of the earlier one.
    for (auto some : {OfBuildAndAccount, OfProfile, OfCar, OfRace, OfSession}) all.merge(some());
    return all;
  }();
  if (const auto given = data.find(parameter); given != data.end()) return given->second;
  // A calculator's answer is final, even an empty one. So BCsh without a player is empty, while
  // DGld, which has no calculator, goes on to its default 0 unless the event brought a value.
  if (const auto calculator = calcs.find(parameter); calculator != calcs.end()) return calculator->second();
  const auto fallback = defaults.find(parameter);
  return fallback == defaults.end() ? "" : fallback->second;
}

// Starts the card count and the clock afresh. The card total is read from the profile active now,
// so that profile has to be in place before the call. The event history isn't cleared.
void MetricsCalculate::BeginUserSession() {
  sessionLoggedIn = true;
  sessionMPCardsStart = ThePlayer() ? ThePlayer()->TotalCardCount : 0;
  SetTimeToNow();
}

void MetricsCalculate::SetTimeToNow() {
  sessionTimeDeltaStart = VexaDateTime::UtcNow();
}

void MetricsCalculate::SessionAddHistoryEvent(Events event) {
  // The oldest event goes before the new one is added, so the queue stays within its limit. The
  // rest then move up a place: what H2 showed, H1 shows next.
  if (sessionHistoryEvents.size() == SESSION_EVENT_HISTORY) sessionHistoryEvents.pop_front();
  sessionHistoryEvents.push_back(event);
}

std::string MetricsCalculate::GetHistoryEvent(size_t index) {
  return index < sessionHistoryEvents.size() ? EnumName(sessionHistoryEvents[index]) : "NA";
}

int MetricsCalculate::TotalOnlineRaces() {
  return ThePlayer() ? ThePlayer()->Online().OnlineRacesWon + ThePlayer()->Online().OnlineRacesLost : 0;
}

int MetricsCalculate::AIPPInt() {
  const RaceEventData* event = CurrentEvent();
  if (!ThePlayer() || !event) return 0;
  // An online race takes the figure from the opponent's card. If there is no card, or the race
  // isn't online, the event's own figure is used.
  return event->IsOnlineEvent() && TheOpponent() ? TheOpponent()->PPIndex
                                                 : event->AIPerformancePotentialIndex;
}

int MetricsCalculate::PlayerCarPPInt() {
  const CarGaragePtr car = TheCar();
  return car ? car->CurrentPPIndex : 0;
}
