/*
 * Answers questions about an event from its own fields and from the group it was given when the
 * career was put together. Those about the crew's story and the ladder rest on PlaceInFirstGroup,
 * which yields -1 and a count of 0 for events elsewhere. The cash reward and the tutorial test
 * also read shared state: the player's car and the current event.
 */
#include "race/race_event_data.h"

#include <algorithm>

#include "cars/car_rules.h"
#include "cars/car_stats_calculator.h"
#include "engine/base/lists.h"
#include "race/boss_events.h"
#include "race/race_event_database.h"
#include "race/race_event_info.h"

int RaceEventReward::GetCashReward() const {
  // A fixed prize wins over the range; with neither, the result is 0.
  if (CashPrize != 0 || (MinCashPrize == 0 && MaxCashPrize == 0)) return CashPrize;
  const auto& car = CarStatsCalculator::Instance().playerCarPhysicsSetup();
  if (!car) return MinCashPrize;
  const float ratio = CarPerformanceIndexCalculator::GetPPIndexRatioWithinTierIgnoreTierBoundaries(
      CarRules::Current().CarPPData, car->NewPerformanceIndex, car->carInfo.BaseCarTier);
  // A linear blend, cut to whole cash: from 1000 to 3000, a ratio of 0.25 gives 750 + 750 = 1500.
  return static_cast<int>((1 - ratio) * static_cast<float>(MinCashPrize) +
                          ratio * static_cast<float>(MaxCashPrize));
}

const RaceEventTopLevelCategory* RaceEventData::Parent() const {
  return Group ? Group->Parent : nullptr;
}

bool RaceEventData::IsHighStakesEvent() const {
  return IsAmong(EventID, BossEvents::ChallengeBossEvents);
}

bool RaceEventData::IsTutorial() {
  const RaceEventDatabaseData* career = RaceEventDatabase::Instance().EventData();
  const RaceEventData* event = RaceEventInfo::Instance().CurrentEvent;
  // Compares addresses, so a copy of a tutorial event doesn't count as one.
  return career && (event == &career->Tutorial || event == &career->Tutorial2);
}

// ---- Its place in the crew's story, and on the ladder

static int PlaceInFirstGroup(const RaceEventData& event, bool isOfThisKind, int& numberOfEvents) {
  // Parent() is null for an event without a group, which ends the test before FirstGroup is
  // reached.
  const bool isInIt = isOfThisKind && event.Parent() && event.Group == event.Parent()->FirstGroup();
  numberOfEvents = isInIt ? event.Group->NumOfEvents() : 0;
  return isInIt ? event.EventOrder : -1;
}

int RaceEventData::IsProgressionRace(int& numberOfProgressionEvents) const {
  return PlaceInFirstGroup(*this, IsCrewBattle(), numberOfProgressionEvents);
}

constexpr int kBossRaces = 3;

bool RaceEventData::IsFirstCrewMemberRace() const {
  int count;
  return IsProgressionRace(count) == 0;
}
bool RaceEventData::IsCrewRace() const {
  int count;
  const int place = IsProgressionRace(count);
  // In a group of seven, places 0 to 3 are the crew's and 4 to 6 the boss's.
  return place >= 0 && place < count - kBossRaces;
}
bool RaceEventData::IsBossRace() const {
  int count;
  const int place = IsProgressionRace(count);
  // The first test is needed: elsewhere place is -1 and count 0, and -1 >= -3 would pass.
  return place >= 0 && place >= count - kBossRaces;
}
int RaceEventData::BossRaceIndex() const {
  constexpr int kCrewMembers = 4;
  // Counts from the front while IsBossRace counts from the end; in a group of seven, places 4, 5
  // and 6 give 0, 1 and 2.
  return IsBossRace() ? EventOrder - kCrewMembers : -1;
}
bool RaceEventData::IsFinalRaceInGroup() const {
  // Goes by address too, so it holds only for the event inside the group's own list.
  return Group && this == &Group->RaceEvents.back();
}

int RaceEventData::GetLadderRaceInfo(int& numberOfLadderEvents) const {
  return PlaceInFirstGroup(*this, IsLadderEvent(), numberOfLadderEvents);
}
bool RaceEventData::IsLadderSemiFinal() const {
  int count;
  const int place = GetLadderRaceInfo(count);
  // Of ten events, place 8 is the semi-final and place 9 the final.
  return place >= 0 && place + 2 == count;
}
bool RaceEventData::IsLadderFinal() const {
  int count;
  const int place = GetLadderRaceInfo(count);
  return place >= 0 && place + 1 == count;
}

// ---- Restrictions

bool RaceEventData::DoesMeetRestrictions(const CarPhysicsSetupCreator& car, std::string& reason) const {
  reason.clear();
  // Stops at the first restriction that fails, so later ones can't overwrite its reason. An event
  // without restrictions lets every car in.
  return std::ranges::all_of(Restrictions, [&](const RaceEventRestriction& restriction) {
    return restriction.DoesMeetRestriction(car, reason);
  });
}

RaceEventRestriction::RestrictionMet RaceEventData::DoesMeetRestrictions(const CarInfo& car) const {
  using Met = RaceEventRestriction::RestrictionMet;
  Met answer = Met::TRUE;
  for (const RaceEventRestriction& restriction : Restrictions) {
    const Met met = restriction.DoesMeetRestrictionNaive(car);
    if (met == Met::FALSE) return met;
    // Remembered rather than returned, because a later FALSE still outweighs it: TRUE, UNKNOWN,
    // TRUE gives UNKNOWN, but UNKNOWN, FALSE gives FALSE.
    if (met == Met::UNKNOWN) answer = met;
  }
  return answer;
}
