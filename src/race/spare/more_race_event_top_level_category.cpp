// Where the pin of each kind of event stands.
// Would be used by a map that has no places of its own for them.
#include "race/race_event_top_level_category.h"

Vector2 RaceEventTopLevelCategory::GetPinPosition() const {
  switch (Kind) {
    case eRaceEventKind::CrewBattle:
      return {250.7f, 190.5f};
    case eRaceEventKind::Restriction:
      return {426, 188.5f};
    case eRaceEventKind::DailyBattle:
      return {100, 120.6f};
    case eRaceEventKind::Ladder:
      return {342.4f, 137};
    case eRaceEventKind::RegulationRace:
      return {175, 151};
    case eRaceEventKind::CarSpecific:
      return {54.5f, 191.3f};
    case eRaceEventKind::ManufacturerSpecific:
      return {120, 220};
    case eRaceEventKind::Challenge:
      return {200, 240};
    default:
      return {0, 0};
  }
}
