// The events of one kind that a tier of the career has, in groups: a pin on the map.
#pragma once

#include "race/race_event_data.h"

struct BaseCarTierEvents;

struct UIPinPosition {
  int x = 0, y = 0;
  RECORD(x, y)
};

struct RaceEventGroup {
  std::string EventGroupName;
  int16_t GroupPriority = 0;  // restriction events: -2 and below come first
  std::vector<RaceEventData> RaceEvents;

  RECORD(EventGroupName, GroupPriority, RaceEvents)

  const RaceEventTopLevelCategory* Parent = nullptr;  // set when the career is put together

  void ProcessEvents(const RaceEventTopLevelCategory& parent);
  int NumOfEvents() const { return static_cast<int>(RaceEvents.size()); }
};

class RaceEventTopLevelCategory {
 public:
  UIPinPosition UIPosition;  // carried along: the map has places of its own
  std::vector<RaceEventGroup> RaceEventGroups;

  RECORD(UIPosition, RaceEventGroups)

  RaceEventTopLevelCategory() = default;
  explicit RaceEventTopLevelCategory(eRaceEventKind kind) : Kind(kind) {}

  eRaceEventKind Kind = eRaceEventKind::None;
  std::string FeatureCar;  // the key, where the events are a featured car's

  // Tells groups and events where they are, and makes the events known. Nothing may move from then on.
  void ProcessEvents(const BaseCarTierEvents& tier);
  const BaseCarTierEvents* GetTierEvents() const { return mTier; }
  const RaceEventGroup* FirstGroup() const {
    return RaceEventGroups.empty() ? nullptr : &RaceEventGroups.front();
  }
  int NumOfEvents() const;

  // ---- How the pin of an event looks: pictures below the folders of the map, texts in the player's language
  std::string GetBackgroundTextureName(const RaceEventData& event) const;
  std::string GetOverlayTextureName(const RaceEventData& event) const;
  std::string GetBossTextureName(const RaceEventData& event) const;  // empty without a boss
  std::string GetProgressBarText(const RaceEventData& event) const;  // what the kind is called
  Vector2 GetOverlayOffset() const;
  std::string GetPinString(const RaceEventData& event, bool canRace) const;
  Vector2 GetPinPosition() const;  // unused: the map has places of its own

 private:
  void FixupLadderNames();

  const BaseCarTierEvents* mTier = nullptr;
};
