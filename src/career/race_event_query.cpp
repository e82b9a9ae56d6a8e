/*
 * Finds the race to offer next for each kind of event in a tier, counts the races won and tells
 * which tiers are open. Wins of ordinary races are in the profile's common list and those of
 * promoted cars in the feature's own record, so the counting helpers are handed the list to use. A
 * null result means there is nothing to offer, and forceFirstEvent passes over the player's
 * progress. The getters for cars and manufacturers aren't mere lookups: they remember a target per
 * tier in the profile.
 */
#include "career/race_event_query.h"

#include <algorithm>

#include "career/feature_car_controller.h"
#include "cars/car_database.h"
#include "data/currency_database.h"
#include "engine/base/lists.h"
#include "handover/guidance.h"
#include "profile/player_profile.h"

using RaceEvent = RaceEventQuery::RaceEvent;
using Tier = RaceEventQuery::Tier;
using Groups = RaceEventQueryHelpers::Groups;

static bool IsCompleted(const RaceEventData& event) {
  return IsAmong(event.EventID, Player().EventsCompleted);
}

static int CountCompleted(const std::vector<RaceEventData>& events, const std::vector<int>& completed) {
  return static_cast<int>(std::ranges::count_if(
      events, [&](const RaceEventData& event) { return IsAmong(event.EventID, completed); }));
}

static RaceEvent NextUncompleted(const std::vector<RaceEventData>& events,
                                 const std::vector<int>& completed) {
  for (const RaceEventData& event : events)
    if (!IsAmong(event.EventID, completed)) return &event;
  return nullptr;
}

static RaceEvent FirstEvent(const RaceEventTopLevelCategory& category) {
  const RaceEventGroup* group = category.FirstGroup();
  return group && !group->RaceEvents.empty() ? &group->RaceEvents.front() : nullptr;
}
// Looks at the category's first group alone, so the result is null once that group is done.
static RaceEvent FirstOrNextEvent(const RaceEventTopLevelCategory& category, bool forceFirstEvent) {
  if (forceFirstEvent) return FirstEvent(category);
  const RaceEventGroup* group = category.FirstGroup();
  return group ? RaceEventQuery::GetNextUnCompletedEventFromGroup(*group) : nullptr;
}

int RaceEventQuery::NumEventsComplete(const RaceEventGroup& group) {
  // The common list doesn't serve for promoted cars, so their wins are read from the current
  // feature's record. Without a current feature the count is 0.
  if (group.Parent && group.Parent->Kind == eRaceEventKind::FeatureCar) {
    FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
    return feature ? CountCompleted(group.RaceEvents, feature->GetProfileData().EventsCompleted) : 0;
  }
  return CountCompleted(group.RaceEvents, Player().EventsCompleted);
}
int RaceEventQuery::NumEventsComplete(const RaceEventTopLevelCategory& category) {
  int count = 0;
  for (const RaceEventGroup& group : category.RaceEventGroups) count += NumEventsComplete(group);
  return count;
}

// ---- Tiers

bool RaceEventQuery::IsTierUnlocked(eCarTier tier) {
  // Comes before the check for a profile, so the first tier is open even without one. The others
  // need their unlock event among the completed ones.
  if (tier == eCarTier::TIER_1) return true;
  if (!PlayerProfile::Active()) return false;
  const RaceEventDatabase& database = RaceEventDatabase::Instance();
  const BaseCarTierEvents* events = database.Ready() ? database.EventData()->GetTierEvents(tier) : nullptr;
  return events && IsAmong(events->UnlockEventID, Player().EventsCompleted);
}

eCarTier RaceEventQuery::HighestUnlockedClass() {
  // Goes down from the top and stops at the first open tier, without looking at those below. It
  // ends at 0 at the latest, so there is a result without a profile too.
  int tier = static_cast<int>(eCarTier::TIER_5);
  while (tier > 0 && !IsTierUnlocked(static_cast<eCarTier>(tier))) tier--;
  return static_cast<eCarTier>(tier);
}

// ---- Pins

RaceEvent RaceEventQuery::GetNextEventOnPin(const RaceEventData& event) {
  const RaceEventTopLevelCategory* category = event.Parent();
  // No pin moves on during a lesson, and an event outside a tier's categories has nothing to
  // follow it.
  if (Ask::IsInLesson() || !category || !category->GetTierEvents()) return nullptr;
  const BaseCarTierEvents& tier = *category->GetTierEvents();
  switch (category->Kind) {
    case eRaceEventKind::RegulationRace:
    case eRaceEventKind::DailyBattle:
    case eRaceEventKind::ZaduVadOvuza:
      // For these kinds the event itself is handed back, won or not; the kinds below look for the
      // next one by the player's progress.
      return &event;
    case eRaceEventKind::CrewBattle:
      return GetCrewBattleEvent(tier, false);
    case eRaceEventKind::Ladder:
      return GetLadderEvent(tier, false);
    case eRaceEventKind::Restriction:
      return GetRestrictionEvent(tier, false);
    case eRaceEventKind::CarSpecific:
      return GetCarSpecificEvent(tier, false);
    case eRaceEventKind::ManufacturerSpecific:
      return GetManufacturerSpecificRaceEvent(tier, false);
    case eRaceEventKind::FeatureCar: {
      FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
      // Goes by the current feature, not by the car of the event that was passed in.
      return feature ? GetFeatureCarEvent(*feature, false) : nullptr;
    }
    default:
      return nullptr;
  }
}

RaceEvent RaceEventQuery::GetNextUnCompletedEventFromGroup(const RaceEventGroup& group) {
  return NextUncompleted(group.RaceEvents, Player().EventsCompleted);
}

RaceEvent RaceEventQuery::GetCrewBattleEvent(Tier tier, bool forceFirstEvent) {
  return FirstOrNextEvent(tier.CrewBattleEvents, forceFirstEvent);
}

RaceEvent RaceEventQuery::GetLadderEvent(Tier tier, bool forceFirstEvent) {
  return FirstOrNextEvent(tier.LadderEvents, forceFirstEvent);
}

const RaceEventGroup* RaceEventQuery::GetRegulationRaceEvent(Tier tier) {
  return tier.RegulationRaceEvents.FirstGroup();
}

// Of the groups with priority, the one that the player has done least of; otherwise the first.
static const RaceEventGroup* ChooseRestrictionGroup(const Groups& groups) {
  constexpr int kPriority = -2;
  const RaceEventGroup *first = nullptr, *chosen = nullptr;
  int fewest = 0;
  for (const RaceEventGroup& group : groups) {
    const int completed = RaceEventQuery::NumEventsComplete(group);
    // A finished group must drop out here, or it could be returned as the first and leave nothing
    // to race.
    if (completed == group.NumOfEvents()) continue;
    if (!first) first = &group;
    // A lower number means more priority, and -2 or less qualifies. Beyond that only the wins
    // count: with 3 wins at -2 and 1 win at -3, the second group is taken because 1 is fewer. On a
    // tie the earlier group stays.
    if (group.GroupPriority > kPriority || (chosen && completed >= fewest)) continue;
    chosen = &group;
    fewest = completed;
  }
  return chosen ? chosen : first;
}

RaceEvent RaceEventQuery::GetRestrictionEvent(Tier tier, bool forceFirstEvent) {
  if (forceFirstEvent) return FirstEvent(tier.RestrictionEvents);
  const RaceEventGroup* group = ChooseRestrictionGroup(tier.RestrictionEvents.RaceEventGroups);
  if (!group) return nullptr;
  const std::shared_ptr<CarPhysicsSetupCreator>& car = Player().PlayerPhysicsSetup;
  // Two candidates are kept: the first race left, and the best one that the present car may enter.
  RaceEvent firstLeft = nullptr, chosen = nullptr;
  for (const RaceEventData& event : group->RaceEvents) {
    if (IsCompleted(event)) continue;
    if (!firstLeft) firstLeft = &event;
    std::string reason;
    // Without a car setup no race counts as open to the player, and the result falls back to the
    // first race left. A race without restrictions isn't counted either, and the check keeps
    // front() off an empty list.
    const bool canEnter =
        car && !event.Restrictions.empty() && event.Restrictions.front().DoesMeetRestriction(*car, reason);
    // Among the races the car can enter, the lowest EventOrder wins; on a tie the earlier in the
    // list.
    if (canEnter && (!chosen || event.EventOrder < chosen->EventOrder)) chosen = &event;
  }
  // A race is offered even if the car can't enter any, so null comes only when the group has none
  // left.
  return chosen ? chosen : firstLeft;
}

// ---- Events of one car, or of one manufacturer

namespace {

// What differs between the cups for one car and those for one manufacturer, so that NextEventOf
// can serve both. Of names the car or manufacturer of a group, and Get and Set are member pointers
// that read and write the player's target for a tier.
struct Target {
  std::string (*Of)(const RaceEventGroup&);
  const RaceEventGroup* (*FirstNotOwned)(const Groups&);
  std::string (PlayerProfile::*Get)(eCarTier) const;
  void (PlayerProfile::*Set)(eCarTier, const std::string&);
};

const Target kCar = {RaceEventQueryHelpers::GetCarForCarSpecificEventGroup,
                     RaceEventQueryHelpers::GetFirstEventGroupForCarWeDontOwn,
                     &PlayerProfile::GetTargetCarModelForCarSpecificEvents,
                     &PlayerProfile::SetTargetCarModelForCarSpecificEvents};
const Target kManufacturer = {RaceEventQueryHelpers::GetManufacturerForManufacturerSpecificEvent,
                              RaceEventQueryHelpers::GetFirstEventGroupForManufacturerWeDontOwn,
                              &PlayerProfile::GetTargetManufacturerForManufacturerEvents,
                              &PlayerProfile::SetTargetManufacturerForManufacturerEvents};

// Tries three things in order: the remembered target, the first group whose car or manufacturer
// the player doesn't own, and then whatever is left. The target is kept while its group has races
// left, even if the player buys the car meanwhile; otherwise the offer would jump to another cup
// halfway.
RaceEvent NextEventOf(const Target& target, const RaceEventTopLevelCategory& category, eCarTier tier) {
  const std::string kNone = "None";
  const Groups& groups = category.RaceEventGroups;
  // The word "None" is what the profile stores for no target, so it must match in reading and
  // writing.
  if (const std::string current = (Player().*target.Get)(tier); current != kNone) {
    const auto group =
        std::ranges::find_if(groups, [&](const auto& each) { return target.Of(each) == current; });
    // Its events may be over, or no longer in the game.
    RaceEvent event =
        group == groups.end() ? nullptr : RaceEventQuery::GetNextUnCompletedEventFromGroup(*group);
    if (event) return event;
    (Player().*target.Set)(tier, kNone);
  }
  if (const RaceEventGroup* group = target.FirstNotOwned(groups)) {
    (Player().*target.Set)(tier, target.Of(*group));
    return RaceEventQuery::GetNextUnCompletedEventFromGroup(*group);
  }
  // Reached when the player owns something for each group. No target is stored, so the list's
  // order decides anew at each call.
  for (const RaceEventGroup& group : groups)
    if (RaceEvent event = RaceEventQuery::GetNextUnCompletedEventFromGroup(group)) return event;
  return nullptr;
}

}  // namespace

// With forceFirstEvent the remembered target is neither read nor changed.
RaceEvent RaceEventQuery::GetCarSpecificEvent(Tier tier, bool forceFirstEvent) {
  return forceFirstEvent ? FirstEvent(tier.CarSpecificEvents)
                         : NextEventOf(kCar, tier.CarSpecificEvents, tier.Tier);
}

RaceEvent RaceEventQuery::GetManufacturerSpecificRaceEvent(Tier tier, bool forceFirstEvent) {
  return forceFirstEvent ? FirstEvent(tier.ManufacturerSpecificEvents)
                         : NextEventOf(kManufacturer, tier.ManufacturerSpecificEvents, tier.Tier);
}

void RaceEventQuery::TakeUpCups(eCarTier tier) {
  const BaseCarTierEvents& events = *RaceEventDatabase::Instance().EventData()->GetTierEvents(tier);
  // The results are dropped on purpose: the calls are made because they store the targets for the
  // tier. The race database must be loaded and have this tier, as the pointers are followed
  // unchecked.
  GetCarSpecificEvent(events, false);
  GetManufacturerSpecificRaceEvent(events, false);
}

// Gives the name that the group's races have in common, and an empty string for another kind of
// event, for no races, or for a mixture: cars A, A, B give an empty string.
static std::string SharedByAll(const RaceEventGroup& group, eRaceEventKind kind,
                               std::string (*of)(const RaceEventData&)) {
  if (!group.Parent || group.Parent->Kind != kind) return "";
  std::string shared;
  for (const RaceEventData& event : group.RaceEvents) {
    const std::string own = of(event);
    if (!shared.empty() && shared != own) return "";
    shared = own;
  }
  return shared;
}

std::string RaceEventQueryHelpers::GetCarForCarSpecificEventGroup(const RaceEventGroup& group) {
  return SharedByAll(group, eRaceEventKind::CarSpecific,
                     [](const RaceEventData& event) { return event.AICar; });
}

std::string RaceEventQueryHelpers::GetManufacturerForManufacturerSpecificEvent(const RaceEventGroup& group) {
  return SharedByAll(group, eRaceEventKind::ManufacturerSpecific, [](const RaceEventData& event) {
    return CarDatabase::Instance().GetCarManufacturerID(event.AICar);
  });
}

template <class IsOwned>
static const RaceEventGroup* FirstNotOwned(const Groups& groups, eRaceEventKind kind, IsOwned isOwned) {
  // The kind is read from the first group only, so the groups must come from one category. The
  // result points into the list passed in, which has to outlive it.
  if (groups.empty() || !groups[0].Parent || groups[0].Parent->Kind != kind) return nullptr;
  const auto found = std::ranges::find_if_not(groups, isOwned);
  return found == groups.end() ? nullptr : &*found;
}

const RaceEventGroup* RaceEventQueryHelpers::GetFirstEventGroupForCarWeDontOwn(const Groups& groups) {
  return FirstNotOwned(groups, eRaceEventKind::CarSpecific, [](const RaceEventGroup& group) {
    const std::string car = GetCarForCarSpecificEventGroup(group);
    // The boss's version of a car has its own key, the plain one with "Boss" added, and owning
    // either counts.
    return Player().IsCarOwned(car) || Player().IsCarOwned(car + "Boss");
  });
}

const RaceEventGroup* RaceEventQueryHelpers::GetFirstEventGroupForManufacturerWeDontOwn(
    const Groups& groups) {
  return FirstNotOwned(groups, eRaceEventKind::ManufacturerSpecific, [](const RaceEventGroup& group) {
    const std::string manufacturer = GetManufacturerForManufacturerSpecificEvent(group);
    // One car of the manufacturer is enough to count as owning it.
    return std::ranges::any_of(CarDatabase::Instance().GetAllCarsFromManufacturer(manufacturer),
                               [](const CarInfo* car) { return Player().IsCarOwned(car->Key); });
  });
}

// ---- Daily battles

RaceEvent RaceEventQuery::GetDailyBattleEvent(Tier tier, bool forceFirstEvent) {
  if (!forceFirstEvent) {
    if (Player().NumDailyBattleEventsAvailable() < 1) return nullptr;
    int offered = static_cast<int>(HighestUnlockedClass());
    const bool hasCarForIt = std::ranges::any_of(Player().CarsOwned, [&](const CarGaragePtr& car) {
      return static_cast<int>(car->CurrentTier) == offered;
    });
    // The battle is offered in the highest open tier, or one below when the player has no car
    // there: class 3 becomes 2. It goes down one step only, without looking for a car again, and
    // not below 0. The other tiers get null, so the battle appears in one tier at a time.
    if (!hasCarForIt) offered = std::max(offered - 1, 0);
    if (static_cast<int>(tier.Tier) != offered) return nullptr;
  }
  return FirstEvent(tier.DailyBattleEvents);
}

float RaceEventQuery::GetDailyBattleRewardMultiplier(bool isAskForTomorrow) {
  const DailyBattleMultipliers& rewards = CurrencyDatabase::DailyBattleRewardMultipliers();
  const float byDays[] = {1, rewards.OneDaysInARow, rewards.TwoDaysInARow, rewards.ThreeDaysInARow};
  // The bool adds 1 when asking about tomorrow: two days in a row then give index 3,
  // ThreeDaysInARow. Longer runs stay at 3, and the clamp keeps the index inside the table.
  return byDays[std::clamp(Player().NumDailyBattlesInARow() + isAskForTomorrow, 0, 3)];
}

float RaceEventQuery::GetRewardMultiplier(const RaceEventData& event) {
  return event.IsDailyBattle() ? GetDailyBattleRewardMultiplier(false) : 1;
}

// ---- Feature cars

RaceEvent RaceEventQuery::GetFeatureCarEvent(FeatureCarConfig& feature, bool forceFirstEvent) {
  // Needed before front(), which is undefined for an empty list.
  if (feature.RaceEvents.empty()) return nullptr;
  return forceFirstEvent ? &feature.RaceEvents.front()
                         : NextUncompleted(feature.RaceEvents, feature.GetProfileData().EventsCompleted);
}

int RaceEventQuery::GetFeatureCarEventCount(const FeatureCarConfig& feature) {
  return static_cast<int>(feature.RaceEvents.size());
}

int RaceEventQuery::GetFeatureCarEventsCompleted(FeatureCarConfig& feature) {
  // Counts in the given feature's own record and not through NumEventsComplete, which asks for the
  // current feature. The search for that one comes back here through IsFeatureCompleted, so the
  // two could call each other without end.
  return CountCompleted(feature.RaceEvents, feature.GetProfileData().EventsCompleted);
}
