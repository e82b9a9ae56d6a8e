// Where the pin of each kind of event stands.
// Would be used by a map that has no places of its own for them.
#include "engine/base/lists.h"
#include "race/race_event_top_level_category.h"

Vector2 RaceEventTopLevelCategory::GetPinPosition() const {
  using enum eRaceEventKind;
  struct Pin {
    eRaceEventKind Kind;
    Vector2 Position;
  };
  static const Pin kPins[] = {
      {CrewBattle, {250.7f, 190.5f}},     {Restriction, {426, 188.5f}},
      {DailyBattle, {100, 120.6f}},       {Ladder, {342.4f, 137}},
      {RegulationRace, {175, 151}},       {CarSpecific, {54.5f, 191.3f}},
      {ManufacturerSpecific, {120, 220}}, {Challenge, {200, 240}},
  };
  const Pin* pin = FindBy(kPins, &Pin::Kind, Kind);
  return pin ? pin->Position : Vector2(0);
}
