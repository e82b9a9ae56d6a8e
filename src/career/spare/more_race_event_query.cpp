// More questions about the career.
// Would be used by a map that lists what a tier has to offer.
#include "career/race_event_query.h"

#include "career/feature_car_config.h"
#include "engine/base/lists.h"
#include "race/race_event_database.h"

using RaceEvent = RaceEventQuery::RaceEvent;

std::vector<RaceEvent> RaceEventQuery::GetEvents(eCarTier tier) {
  const RaceEventDatabaseData* career = RaceEventDatabase::Instance().EventData();
  if (!career) return {};
  // A value outside the five tiers is answered with the events of the first one.
  const bool isTier = tier >= eCarTier::TIER_1 && tier <= eCarTier::TIER_5;
  Tier events = isTier ? *career->GetTierEvents(tier) : career->Tier1;
  // With false, a pin may answer null; these are erased below, so the list holds none to six
  // events, in this order.
  std::vector<RaceEvent> offered = {GetCrewBattleEvent(events, false),
                                    GetRestrictionEvent(events, false),
                                    GetLadderEvent(events, false),
                                    GetCarSpecificEvent(events, false),
                                    GetManufacturerSpecificRaceEvent(events, false),
                                    GetDailyBattleEvent(events, false)};
  std::erase(offered, nullptr);
  return offered;
}

// Regulation races are offered as a whole group, so the list has one entry at most. It is empty
// without career data, tier or group.
std::vector<const RaceEventGroup*> RaceEventQuery::GetEventGroups(eCarTier tier) {
  const RaceEventDatabaseData* career = RaceEventDatabase::Instance().EventData();
  const BaseCarTierEvents* events = career ? career->GetTierEvents(tier) : nullptr;
  const RaceEventGroup* group = events ? GetRegulationRaceEvent(*events) : nullptr;
  return group ? std::vector{group} : std::vector<const RaceEventGroup*>();
}

// Runs to the end of the list, so "last" means the order of RaceEvents, not the time of winning:
// if the third was won before the first, the third is still returned. Null when none is completed.
RaceEvent RaceEventQuery::GetLastCompletedFeatureCarEvent(FeatureCarConfig& feature) {
  RaceEvent last = nullptr;
  for (const RaceEventData& event : feature.RaceEvents)
    if (IsAmong(event.EventID, feature.GetProfileData().EventsCompleted)) last = &event;
  return last;
}
