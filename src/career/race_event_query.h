// Which event does a pin of the map lead to? And how far has the player come?
//
//   const RaceEventData* next = RaceEventQuery::GetLadderEvent(tier, false);
//
// Without force, there may be none: everything is won, or nothing is on offer today. With it, the pin's first
// event comes anyway, for a pin that shows what was completed.
#pragma once

#include <vector>

#include "race/race_event_database.h"

class FeatureCarConfig;

class RaceEventQuery {
 public:
  using RaceEvent = const RaceEventData*;  // null when there is none
  using Tier = const BaseCarTierEvents&;

  static bool IsTierUnlocked(eCarTier tier);
  static eCarTier HighestUnlockedClass();

  // ---- By pin
  static RaceEvent GetNextEventOnPin(const RaceEventData& event);  // after this one
  static RaceEvent GetCrewBattleEvent(Tier tier, bool forceFirstEvent);
  static RaceEvent GetLadderEvent(Tier tier, bool forceFirstEvent);
  static RaceEvent GetRestrictionEvent(
      Tier tier, bool forceFirstEvent);  // preferably one that the player's car may enter
  // These two take up a car or a manufacturer that the player doesn't have, and stay with it until its events
  // are won.
  static RaceEvent GetCarSpecificEvent(Tier tier, bool forceFirstEvent);
  static RaceEvent GetManufacturerSpecificRaceEvent(Tier tier, bool forceFirstEvent);
  // As the tier opens. Once their pins come, he has bought a car there, and would be sent for another.
  static void TakeUpCups(eCarTier tier);
  static RaceEvent GetDailyBattleEvent(Tier tier, bool forceFirstEvent);  // on one tier only
  static const RaceEventGroup* GetRegulationRaceEvent(Tier tier);         // its pin offers the whole group

  static std::vector<RaceEvent> GetEvents(eCarTier tier);  // of all pins, without those that offer nothing
  static std::vector<const RaceEventGroup*> GetEventGroups(eCarTier tier);
  static RaceEvent GetNextUnCompletedEventFromGroup(const RaceEventGroup& group);

  static int NumEventsComplete(const RaceEventGroup& group);  // by the player
  static int NumEventsComplete(const RaceEventTopLevelCategory& category);

  // ---- Feature cars
  static RaceEvent GetFeatureCarEvent(FeatureCarConfig& feature, bool forceFirstEvent);
  static RaceEvent GetLastCompletedFeatureCarEvent(FeatureCarConfig& feature);
  static int GetFeatureCarEventCount(const FeatureCarConfig& feature);
  static int GetFeatureCarEventsCompleted(FeatureCarConfig& feature);

  static float GetRewardMultiplier(const RaceEventData& event);  // of cash and gold

  // ---- Daily battles
  static float GetDailyBattleRewardMultiplier(bool isAskForTomorrow);
};

// The car or the manufacturer that the events of a group are about.
class RaceEventQueryHelpers {
 public:
  using Groups = std::vector<RaceEventGroup>;

  // That of all the opponents; empty when they differ.
  static std::string GetCarForCarSpecificEventGroup(const RaceEventGroup& group);
  static std::string GetManufacturerForManufacturerSpecificEvent(const RaceEventGroup& group);  // an id
  static const RaceEventGroup* GetFirstEventGroupForCarWeDontOwn(const Groups& groups);
  static const RaceEventGroup* GetFirstEventGroupForManufacturerWeDontOwn(const Groups& groups);
};
