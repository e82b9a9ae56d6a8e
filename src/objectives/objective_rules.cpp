/*
 * Sets out the chain of objectives as one table and registers it with ObjectiveChain. A row joins
 * an objective to its number, a function for its state, one for its line on the map, a factory for
 * its component and, in some rows, a kind of pin. The small functions before the table make these
 * parts: tests look at the profile, Milestone, DoneOnce and Online turn tests into states, and
 * Says and Counts make lines. The profile is read when such a function is called and not while the
 * table is built, so one table serves as the player advances.
 */
#include <algorithm>
#include <array>

#include "career/boost_nitrous.h"
#include "career/race_event_query.h"
#include "cars/car_info.h"
#include "data/kill_switch_database.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "guidance/objective_chain.h"
#include "objectives/career_objectives.h"
#include "objectives/first_steps.h"
#include "objectives/online_objectives.h"
#include "objectives/tier_objectives.h"
#include "online/multiplayer_utils.h"
#include "profile/player_profile.h"
#include "profile/topics/online_record.h"

namespace {

using namespace ObjectiveChain;
using enum ObjectiveEnum;
using enum eCarTier;
using State = eObjectiveState;
using Pin = ObjectivePin;
using Test = std::function<bool()>;

// Both the wins that the DoRacesTier milestones ask for and the number from which their lines
// count down. The two must agree, or the line would give a wrong remainder.
constexpr int kEventsOfATier = 5;

// ---- What the profile shows

const BaseCarTierEvents& EventsOf(eCarTier tier) {
  // Needs the event data to be loaded, so it is called when a test or line is evaluated, never
  // while the table is built.
  return *RaceEventDatabase::Instance().EventData()->GetTierEvents(tier);
}
Test HasWon(int event) {
  // The number is copied into the lambda, which outlives this call; a capture by reference would
  // dangle.
  return [=] { return IsAmong(event, Player().EventsCompleted); };
}
Test HasWonLadderRaces(int count) {
  // Counts the ladder of tier 1 alone, whatever tier he has reached.
  return [=] { return RaceEventQuery::NumEventsComplete(EventsOf(TIER_1).LadderEvents) >= count; };
}
Test HasWonIn(eCarTier tier, int count) {
  return [=] { return Player().GetNumEventsCompleted(tier) >= count; };
}
// Or he has left that tier behind.
template <class Category>
Test HasWonOneOf(eCarTier tier, Category BaseCarTierEvents::*category) {
  // The category is a pointer to a member, so one template serves the restriction, car-specific
  // and manufacturer events. For TIER_2 one such win is enough, and so is a highest unlocked class
  // of TIER_3 with none won.
  return [=] {
    return RaceEventQuery::NumEventsComplete(EventsOf(tier).*category) > 0 ||
           RaceEventQuery::HighestUnlockedClass() > tier;
  };
}
bool HasHisFirstCar() {
  return Player().HasBoughtFirstCar;
}
// An order key is enough here, while DeliverFirstCar waits for HasBoughtFirstCar: that parts
// paying from delivery. The flag is asked as well, so this also holds when no order key is set.
bool HasPaidHisFirstCar() {
  return HasHisFirstCar() || !Player().FirstCarOrderKey.empty();
}
bool HasWonARace() {
  return Player().RacesWon > 0;
}
bool HasAnUpgrade() {
  return Player().HasBoughtFirstUpgrade;
}
// All of a day's, or some on another day: who drives one an evening has learned what they are, too.
bool HasDrivenDailyBattles() {
  PlayerProfile& player = Player();
  // With one driven today and two left, both halves fail. The test for 0 keeps out a player with
  // no earlier day on record, who has none done today either.
  return player.NumDailyBattleEventsAvailable() == 0 ||
         (player.DailyBattleLastEventDayOfYear != 0 && player.DailyBattlesDoneToday == 0);
}
bool HasATier2Car() {
  return std::ranges::any_of(Player().CarsOwned, [](const CarGaragePtr& car) {
    // A car without CarInfo is passed over.
    return car->CarInfo() && car->CarInfo()->BaseCarTier == TIER_2;
  });
}
bool HasRacedOnline() {
  return Player().HasPlayedMultiplayer();
}
bool HasWonOnline() {
  return Player().Online().OnlineRacesWon > 0;
}
bool Never() {
  return false;
}
// That race is won before the introductions. If it counted at once, the next start would take them for done.
bool IsPastFirstCrewRace() {
  // Of looks into the finished table, so this may run only once the rules are built, not from
  // within MakeRules.
  const ObjectiveRule& last = Of(CrewRaces);
  return HasWon(kFirstCrewRace)() && (last.IsRecorded() || last.ShouldForceCompletion());
}

// ---- States

std::function<State()> Milestone(Test isDone) {
  // A failed test says NotComplete outright, so the profile decides both ways. DoneOnce makes no
  // such claim.
  return [=] { return isDone() ? State::Complete : State::NotComplete; };
}
// For tests that can hold and later fail. All daily battles driven one evening passes; the next
// day, with one driven and two left, the same test fails. Unknown then avoids calling the
// objective undone.
std::function<State()> DoneOnce(Test isDone) {
  return [=] { return isDone() ? State::Complete : State::Unknown; };
}
std::function<State()> Online(Test isDone, Test isOpen) {
  return [=] {
    // Asked first, so even a finished step is Disabled while online play is off. Done comes before
    // open, so a player who has raced online is complete even where the step before was not
    // recorded. With Never as its test a step is only Unknown or Disabled here, and its component
    // has to complete it.
    if (MultiplayerUtils::DisableMultiplayer) return State::Disabled;
    return isDone() ? State::Complete : isOpen() ? State::Unknown : State::Disabled;
  };
}
Test After(ObjectiveEnum objective) {
  // The lookup waits until the state is asked for, because the table is still being built when
  // After is called.
  return [=] { return Of(objective).IsRecorded(); };
}
// For rows where no fact in the profile is tested.
State Untold() {
  return State::Unknown;
}

// ---- The line on the map

using Line = std::function<std::string()>;

Line Says(const char* text) {
  // Only the pointer is kept, so the text must live as long as the table, as a literal does.
  // Counts takes a string instead, since CountsEventsIn puts its text together.
  return [=] { return text; };
}
// The text for the number that is left; for one, when it has none.
Line Counts(std::string text, int most, std::function<int()> left) {
  // With most at 5, a remainder of 3 is shown as 3, while 0 or 6 falls outside and becomes 1. The
  // function is called up to three times for one line, so it must be cheap and change nothing.
  return [=] { return Format(text, left() >= 1 && left() <= most ? left() : 1); };
}
Line CountsEventsIn(eCarTier tier) {
  // With two events won the remainder is 3, which goes in for {0}. The tier's number is one above
  // the enum's value and is fixed when the table is built.
  return Counts("TEXT_OBJECTIVE_COMPLETE_{0}_EVENTS_IN_TIER_" + std::to_string(static_cast<int>(tier) + 1),
                kEventsOfATier, [=] { return kEventsOfATier - Player().GetNumEventsCompleted(tier); });
}
Line CountsDailyBattles() {
  return Counts("TEXT_OBJECTIVE_DAILY_BATTLE_{0}_REMAINING", 3,
                [] { return Player().NumDailyBattleEventsAvailable(); });
}
std::string FirstCrewLine() {
  // Either switch is enough to keep the line from promising online play. Both are asked at each
  // call, so the line follows a change at runtime.
  const bool isOffline =
      MultiplayerUtils::DisableMultiplayer ||
      KillSwitchDatabase::Instance().IsSwitchedOffAtRuntime(KillSwitchDatabase::KS_MULTIPLAYER);
  return isOffline ? "TEXT_OBJECTIVE_CREW_RACES" : "TEXT_OBJECTIVE_UNLOCK_MULTIPLAYER";
}
std::string Tier2Line() {
  return RaceEventQuery::HighestUnlockedClass() == TIER_1 ? "TEXT_OBJECTIVE_FINISH_TIER_1"
                                                          : "TEXT_OBJECTIVE_ENTER_TIER_2";
}

std::string LastLine() {
  // Wants all of a tier's events, not just the five of the milestones. Everything won is tested
  // first, so it takes precedence over the tier 5 challenge.
  const auto isWon = [](eCarTier tier) { return HasWonIn(tier, EventsOf(tier).NumEvents())(); };
  if (std::ranges::all_of(std::array{TIER_1, TIER_2, TIER_3, TIER_4, TIER_5}, isWon))
    return "TEXT_OBJECTIVE_ALL_WON";
  return BoostNitrous::HasWonChallenge(TIER_5) ? "TEXT_OBJECTIVE_LEADBOARDS" : "TEXT_OBJECTIVE_RACES_LEFT";
}

// ---- On the screens

template <class Kind, class... Values>
std::function<Objective*(SceneObject&)> Does(Values... values) {
  // The values are copied and handed to SetUp each time the factory runs:
  // Does<ObjectiveEnterTier>(TIER_2) adds the component and calls SetUp(TIER_2). Without values
  // the call isn't compiled, so such a kind needs no SetUp.
  return [=](SceneObject& owner) {
    Kind* objective = owner.Add<Kind>();
    if constexpr (sizeof...(values) > 0) objective->SetUp(values...);
    return objective;
  };
}

// The number in the second column is the UID under which the profile records a completed
// objective; changing one would cut existing profiles off from their record. The numbers follow no
// order. A row may leave out the pin. Finished has Never as its test, so its state stays
// NotComplete and the table ends in a row that the profile can't complete.
std::vector<ObjectiveRule> MakeRules() {
  const Line silent = Says(""), winARace = Says("TEXT_OBJECTIVE_REGULATION_RACES_1_REMAINING"),
             beatTheCrew = Says("TEXT_OBJECTIVE_CREW_RACES"),
             winOnline = Says("TEXT_OBJECTIVE_WIN_MULTIPLAYER");
  // Shared by several rows, since the factory holds no state: each call adds a component of its
  // own.
  const auto waits = Does<ObjectiveWaitsForMilestone>();
  // clang-format off
  return {
    {NewPlayer,           10522, Untold,                       silent,   Does<ObjectiveNewPlayer>(), Pin::Regulation},
    {BuyFirstCar,          1051, DoneOnce(HasPaidHisFirstCar), silent,   Does<ObjectiveBuyFirstCar>()},
    {DeliverFirstCar,      1057, Milestone(HasHisFirstCar),    silent,   Does<ObjectiveDeliverFirstCar>()},
    {IntroduceGarage,     10519, Untold,                       winARace, Does<ObjectiveIntroduceGarage>()},
    {OfferFreeLivery,     12000, Untold,                       silent,   Does<ObjectiveOfferFreeLivery>()},
    {ExplainLiveryUnlock, 12001, Untold,                       silent,   Does<ObjectiveExplainLiveryUnlock>()},
    {IntroduceMap,        10520, Untold,                       silent,   Does<ObjectiveIntroduceMap>()},
    {RegulationRaces,     10523, Milestone(HasWonARace),       winARace, Does<ObjectiveRegulationRaces>()},

    {FirstCrewRace,          15, DoneOnce(HasWon(kFirstCrewRace)), beatTheCrew, Does<ObjectiveFirstCrewRace>(), Pin::Crew},
    {FirstCrewRaceResult, 10516, DoneOnce(HasWon(kFirstCrewRace)), beatTheCrew, Does<ObjectiveFirstCrewRaceResult>()},
    {FirstLadderRace,     10517, Milestone(HasWonLadderRaces(1)),  Says("TEXT_OBJECTIVE_LADDER_RACES_2_REMAINING"), Does<ObjectiveFirstLadderRaces>(), Pin::Ladder},
    {IntroduceMechanic,   10521, Untold,                           Says("TEXT_OBJECTIVE_CHECK_MECHANIC"),           Does<ObjectiveIntroduceMechanic>(), Pin::Mechanic},
    {SecondLadderRace,    10524, Milestone(HasWonLadderRaces(2)),  Says("TEXT_OBJECTIVE_LADDER_RACES_1_REMAINING"), Does<ObjectiveSecondLadderRaces>()},
    {BuyFirstUpgrade,      1052, Milestone(HasAnUpgrade),          Says("TEXT_OBJECTIVE_BUY_UPGRADE"),              Does<ObjectiveBuyFirstUpgrade>()},
    {DailyBattleRaces,     1056, DoneOnce(HasDrivenDailyBattles),  CountsDailyBattles(),                            Does<ObjectiveDailyBattleRaces>(), Pin::Daily},
    {BuyFirstBodyUpgrade, 12002, Untold,                           silent,                                          Does<ObjectiveBuyFirstBodyUpgrade>()},
    {FacebookSignIn,      10645, Untold,                           Says("TEXT_OBJECTIVE_FACEBOOK_SIGNIN"),          Does<ObjectiveFacebookSignIn>()},
    {IntroduceCarDealer,  10518, Untold,                           Says("TEXT_OBJECTIVE_CHECK_CARDEALER"),          Does<ObjectiveIntroduceCarDealer>()},
    {CrewRaces,            1055, Untold,                           Says("TEXT_OBJECTIVE_UNLOCK_ROOKIE"),            Does<ObjectiveCrewRaces>()},
    {CrewRaceFirst,        1200, DoneOnce(IsPastFirstCrewRace),    FirstCrewLine,                                   waits},

    {UnlockMultiplayer,       11001, Online(HasRacedOnline, MultiplayerUtils::IsMultiplayerObjectiveEnabled), Says("TEXT_OBJECTIVE_UNLOCK_MULTIPLAYER"), Does<ObjectiveUnlockMultiplayer>()},
    {PressOnlineWorld,        12003, Online(Never, After(UnlockMultiplayer)),              winOnline, Does<ObjectivePressOnlineWorld>()},
    {PressOnlineNext,         12004, Online(Never, After(PressOnlineWorld)),               winOnline, Does<ObjectivePressOnlineNext>()},
    {CompleteMultiplayerRace, 11002, Online(HasRacedOnline, After(PressOnlineNext)),       winOnline, Does<ObjectiveCompleteMultiplayerRace>()},
    {WinMultiplayerRace,      11003, Online(HasWonOnline, After(CompleteMultiplayerRace)), winOnline, Does<ObjectiveWinMultiplayerRace>()},

    {CrewRaceSecond,  1201, DoneOnce(HasWon(kSecondCrewRace)), Says("TEXT_OBJECTIVE_UNLOCK_ROOKIE_1"), Does<ObjectiveUnlockLevel>(kSecondCrewRace, "Objectives/RookieUnlocked")},
    {UnlockPro,      10527, DoneOnce(HasWon(kThirdCrewRace)),  Says("TEXT_OBJECTIVE_UNLOCK_PRO"),      Does<ObjectiveUnlockLevel>(kThirdCrewRace, "Objectives/ProUnlocked")},

    {EnterTier2,   10511, Untold,                                      Tier2Line,                            Does<ObjectiveEnterTier>(TIER_2)},
    {BuyTier2Car,   1053, Milestone(HasATier2Car),                     Says("TEXT_OBJECTIVE_BUY_TIER2_CAR"), Does<ObjectiveBuyTier2Car>()},
    {DoRacesTier2,  1058, Milestone(HasWonIn(TIER_2, kEventsOfATier)), CountsEventsIn(TIER_2),               waits},
    {CompleteRestrictionEvent, 10528, DoneOnce(HasWonOneOf(TIER_2, &BaseCarTierEvents::RestrictionEvents)),
        Says("TEXT_OBJECTIVE_COMPLETE_RESTRICTION_EVENT"), Does<ObjectiveNewKindOfEvent>("Objectives/RestrictionEvents"), Pin::Restriction},

    {EnterTier3,   10512, DoneOnce(HasWonIn(TIER_3, 1)),               Says("TEXT_OBJECTIVE_FINISH_TIER_2"), Does<ObjectiveEnterTier>(TIER_3)},
    {DoRacesTier3,  1059, Milestone(HasWonIn(TIER_3, kEventsOfATier)), CountsEventsIn(TIER_3),               waits},
    {CompleteCarSpecificEvent, 10525, Milestone(HasWonOneOf(TIER_3, &BaseCarTierEvents::CarSpecificEvents)),
        Says("TEXT_OBJECTIVE_COMPLETE_CAR_SPECIFIC_EVENT"), Does<ObjectiveNewKindOfEvent>("Objectives/CarSpecificEvents"), Pin::CarSpecific},

    {EnterTier4,   10513, DoneOnce(HasWonIn(TIER_4, 1)),               Says("TEXT_OBJECTIVE_FINISH_TIER_3"), Does<ObjectiveEnterTier>(TIER_4)},
    {DoRacesTier4, 10510, Milestone(HasWonIn(TIER_4, kEventsOfATier)), CountsEventsIn(TIER_4),               waits},
    {CompleteManufacturerEvent, 10526, DoneOnce(HasWonOneOf(TIER_4, &BaseCarTierEvents::ManufacturerSpecificEvents)),
        Says("TEXT_OBJECTIVE_COMPLETE_MANUFACTURER_EVENT"), Does<ObjectiveNewKindOfEvent>("Objectives/ManufacturerEvents"), Pin::Manufacturer},

    {EnterTier5, 10514, DoneOnce(HasWonIn(TIER_5, 1)),     Says("TEXT_OBJECTIVE_FINISH_TIER_4"), Does<ObjectiveEnterTier>(TIER_5)},
    {BeatTier5,   1050, Untold,                            Says("TEXT_OBJECTIVE_FINISH_TIER_5"), Does<ObjectiveBeatTier5>()},
    {Finished,   10530, Milestone(Never),                  LastLine,                             Does<Objective>()},
  };
  // clang-format on
}

}  // namespace

AT_START {
  ObjectiveChain::Rules.AnswerWith([] {
    // Built when first asked for and then kept. It must be static, because the span only points
    // into the vector and would dangle if that went with the call.
    static const std::vector<ObjectiveRule> rules = MakeRules();
    return std::span<const ObjectiveRule>(rules);
  });
}
