// All events of the career.
#pragma once

#include "data/race_event_data.h"

class RaceEventDatabase {
 public:
  static RaceEventDatabase& Instance() {
    static RaceEventDatabase database;
    return database;
  }
  const RaceEventData* GetEventByEventIndex(int /*eventID*/) const { return nullptr; }
};
