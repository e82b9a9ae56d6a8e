// The whole career: five tiers, each with its categories of events, and the races that belong to none.
//
//   const BaseCarTierEvents& tier = RaceEventDatabase::Instance().EventData()->Tier1;
//   for (const RaceEventGroup& group : tier.LadderEvents.RaceEventGroups) ...
//
// Events are shared and never change; they stay when others are loaded, so that a race may go on pointing to
// its own.
#pragma once

#include <limits>
#include <map>

#include "engine/object/event.h"
#include "race/race_event_top_level_category.h"

struct BaseCarTierEvents {
  using Category = RaceEventTopLevelCategory;

  BaseCarTierEvents() = default;
  explicit BaseCarTierEvents(eCarTier tier) : Tier(tier) {}

  UIPinPosition UIPosition;
  int UnlockEventID = std::numeric_limits<int>::max();  // whoever wins this event opens the tier
  Category CrewBattleEvents{eRaceEventKind::CrewBattle};
  Category RestrictionEvents{eRaceEventKind::Restriction};
  Category DailyBattleEvents{eRaceEventKind::DailyBattle};
  Category LadderEvents{eRaceEventKind::Ladder};
  Category RegulationRaceEvents{eRaceEventKind::RegulationRace};
  Category CarSpecificEvents{eRaceEventKind::CarSpecific};                    // a group for each car
  Category ManufacturerSpecificEvents{eRaceEventKind::ManufacturerSpecific};  // and for each manufacturer
  Category ChallengeEvents{eRaceEventKind::Challenge};
  RaceEventData WinACarEvent;  // the boss's challenge, for his car

  RECORD(UIPosition, UnlockEventID, CrewBattleEvents, RestrictionEvents, DailyBattleEvents, LadderEvents,
         RegulationRaceEvents, CarSpecificEvents, ManufacturerSpecificEvents, ChallengeEvents, WinACarEvent)

  eCarTier Tier = eCarTier::TIER_1;
  eCarTier GetCarTier() const { return Tier; }

  void ProcessEvents();
  int NumEvents() const;  // that count towards the tier's completion
};

struct RaceEventDatabaseData {
  // In the order in which their events are looked up.
  BaseCarTierEvents Tier4{eCarTier::TIER_4}, Tier3{eCarTier::TIER_3}, Tier2{eCarTier::TIER_2},
      Tier1{eCarTier::TIER_1}, Tier5{eCarTier::TIER_5};
  RaceEventData Tutorial, Tutorial2;
  RaceEventTopLevelCategory ZaduVadOvuzaEvents{eRaceEventKind::ZaduVadOvuza},
      OnlineQuickRaceEvents{eRaceEventKind::OnlineQuickRace};

  RECORD(Tier4, Tier3, Tier2, Tier1, Tier5, Tutorial, Tutorial2, ZaduVadOvuzaEvents, OnlineQuickRaceEvents)

  void ProcessEvents();
  const BaseCarTierEvents* GetTierEvents(eCarTier tier) const;  // null for what is no tier
  bool IsAnUnlockEvent(int eventID) const;                      // it opens a tier
};

class RaceEventDatabase {
 public:
  static RaceEventDatabase& Instance();

  static inline Event<> OnRaceEventDatabaseLoaded;

  void Load();                 // the events of the career data, now or as soon as that is there
  void ProcessLoadedEvents();  // told by the career data
  void Unload();               // the events are no longer found, but stay where they are
  bool Ready() const { return mReady; }

  const RaceEventDatabaseData* EventData() const { return mEventData; }  // null while nothing is loaded
  // Of several events with this id, the one that was registered first. Tutorials and boss challenges aren't
  // found.
  const RaceEventData* GetEventByEventIndex(int eventID) const;
  void RegisterEvent(const RaceEventData& event) { mEvents.emplace(event.EventID, &event); }

 private:
  const RaceEventDatabaseData* mEventData = nullptr;
  std::map<int, const RaceEventData*> mEvents;
  bool mReady = false;
  bool mIsWanted = false;
};
