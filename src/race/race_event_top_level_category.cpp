/*
 * Ties the events of a career tier to their place and tells how their pins look on the map.
 * ProcessEvents runs from the top down: the category notes its tier, each group its category, and
 * each event gets kind, tier and group before it is registered. What is stored are plain pointers
 * into the tier, the category and its vectors, which is why these must stay where they are. The
 * look methods read a table by Kind and turn to the event itself where the kind alone does not
 * settle the answer.
 */
#include "race/race_event_top_level_category.h"

#include "race/race_event_database.h"
#include "texts/localisation_manager.h"

using EventKind = eRaceEventKind;

namespace {

// One row for each kind, filled by position.
struct Looks {
  eRaceEventKind Kind;
  const char* Background;
  const char* Overlay;  // null: it depends on the event
  const char* ProgressBarText;
  float OverlayOffset;
  const char* PinText;
};

// The crew battle has an empty overlay, not a null one. Empty is returned as it is, while null
// makes GetOverlayTextureName go on to look at the event.
const Looks kLooks[] = {
    {EventKind::CrewBattle, "", "", "TEXT_EVENTTYPE_CREW_BATTLE", 0.06f, "TEXT_RACE_PIN_CREW_BATTLE"},
    {EventKind::Restriction, "Backgrounds/Star_Orange", nullptr, "TEXT_EVENTTYPE_RESTRICTION", 0,
     "TEXT_RACE_PIN_RESTRICTION"},
    {EventKind::DailyBattle, "Backgrounds/Pin_Brown", "Restrictions/Pin_battle",
     "TEXT_EVENTTYPE_DAILY_BATTLE", 0, "TEXT_RACE_PIN_DAILY_BATTLE"},
    {EventKind::Ladder, "Backgrounds/Star_Blue", "Restrictions/Pin_ladder", "TEXT_EVENTTYPE_LADDER", 0,
     "TEXT_RACE_PIN_LADDER"},
    {EventKind::RegulationRace, "Backgrounds/Star_Green", "Restrictions/Star_regulationrace",
     "TEXT_EVENTTYPE_REGULATION_RACE", 0.01f, "TEXT_RACE_PIN_REGULATION_RACE"},
    {EventKind::CarSpecific, "Backgrounds/Pin_Purple", nullptr, "TEXT_EVENTTYPE_CAR_SPECIFIC", 0.08f,
     "TEXT_RACE_PIN_CAR_SPECIFIC"},
    {EventKind::ManufacturerSpecific, "Backgrounds/Star_Orange", nullptr, "TEXT_EVENTTYPE_MANUFACTURER", 0,
     "TEXT_RACE_PIN_MANUFACTURER_SPECIFIC"},
    {EventKind::Challenge, "Backgrounds/Pin_Red", "Restrictions/Pin_challenge", "TEXT_EVENTTYPE_CHALLENGE", 0,
     "TEXT_EVENTDESCRIPTION_CHALLENGE"},
    {EventKind::ZaduVadOvuza, "Backgrounds/Multiplayer_Blue", "Multiplayer/pin_overlay_ziz",
     "TEXT_MULTIPLAYER_ZADUVADOVUZA", 0, "TEXT_MULTIPLAYER_ZADUVADOVUZA_DESCRIPTION"},
    {EventKind::OnlineQuickRace, "Backgrounds/Star_Orange", "Multiplayer/pin_overlay_quickrace",
     "TEXT_MULTIPLAYER_QUICKRACE", 0, "TEXT_MULTIPLAYER_ONLINEQUICKRACE_DESCRIPTION"},
    {EventKind::FeatureCar, "Backgrounds/Shield_Blue", nullptr, "TEXT_EVENTTYPE_FEATURE_CAR", 0,
     "TEXT_RACE_PIN_FEATURE"},
};

const Looks& LooksOf(eRaceEventKind kind) {
  // Static because a reference to it is returned. It serves any kind that has no row.
  static const Looks none{EventKind::None, "Backgrounds/Blue_Star", "Restrictions/Pin_battle", "", 0, ""};
  for (const Looks& looks : kLooks)
    if (looks.Kind == kind) return looks;
  return none;
}

// Several types share the weight picture, among them power and the ban on turbos. Manufacturer and
// model never get here, as RestrictionOverlay handles them first.
const char* OverlayOf(eRaceEventRestrictionType type) {
  using Type = eRaceEventRestrictionType;
  switch (type) {
    case Type::CAR_CONCOURSE:
      return "Restrictions/star_rest_concourse";
    case Type::CAR_TYRE:
    case Type::CAR_TYRES_NEEDED:
      return "Restrictions/star_rest_tyre";
    case Type::CAR_NO_NITROUS_ALLOWED:
      return "Restrictions/star_rest_NOS_strike";
    case Type::CAR_NO_TYRES_ALLOWED:
      return "Restrictions/star_rest_tyre_strike";
    case Type::CAR_NITROUS_NEEDED:
      return "Restrictions/star_rest_NOS";
    default:
      return "Restrictions/star_weight";
  }
}

std::string PinOfCar(const std::string& key) {
  return "Cars/pin_" + key;
}
std::string PinOfManufacturer(const std::string& name) {
  return "Manufacturers/rest_" + name;
}

std::string RestrictionOverlay(const RaceEventRestriction& first) {
  if (first.RestrictionType == eRaceEventRestrictionType::CAR_MANUFACTURER)
    return PinOfManufacturer(first.Manufacturer);
  if (first.RestrictionType == eRaceEventRestrictionType::CAR_MODEL) return PinOfCar(first.Model);
  return OverlayOf(first.RestrictionType);
}

// Of the first two restrictions, the one that names a manufacturer.
std::string ManufacturerOverlay(const std::vector<RaceEventRestriction>& restrictions) {
  // Both bounds are needed, as an event may have fewer than two restrictions.
  for (size_t i = 0; i < restrictions.size() && i < 2; i++)
    if (restrictions[i].RestrictionType == eRaceEventRestrictionType::CAR_MANUFACTURER)
      return PinOfManufacturer(restrictions[i].Manufacturer);
  return "";
}

}  // namespace

// ---- Events

void RaceEventGroup::ProcessEvents(const RaceEventTopLevelCategory& parent) {
  Parent = &parent;
  for (RaceEventData& event : RaceEvents) {
    event.Kind = parent.Kind;
    // Goes through the category to its tier, so mTier must be set before any group is processed.
    event.Tier = parent.GetTierEvents()->Tier;
    event.Group = this;
    // Comes last, so that the database gets an event with kind, tier and group already filled in.
    RaceEventDatabase::Instance().RegisterEvent(event);
  }
}

void RaceEventTopLevelCategory::ProcessEvents(const BaseCarTierEvents& tier) {
  // Set before the groups are processed, since they read the tier back from here. The ladder names
  // are also settled first, before any event is registered.
  mTier = &tier;
  if (Kind == eRaceEventKind::Ladder) FixupLadderNames();
  for (RaceEventGroup& group : RaceEventGroups) group.ProcessEvents(*this);
}

// Names are given by distance from the end of each group. Of ten events, the one at index 9 gets
// RACE24, index 8 RACE23, index 7 RACE22, and the first seven the general text. A group of two
// gets RACE23 and then RACE24. Names set earlier are overwritten.
void RaceEventTopLevelCategory::FixupLadderNames() {
  static const char* const kLastThree[] = {"TEXT_CAREER_LADDER_RACE24", "TEXT_CAREER_LADDER_RACE23",
                                           "TEXT_CAREER_LADDER_RACE22"};
  for (RaceEventGroup& group : RaceEventGroups)
    for (size_t i = 0; i < group.RaceEvents.size(); i++) {
      const size_t fromEnd = group.RaceEvents.size() - 1 - i;
      group.RaceEvents[i].EventName = fromEnd < 3 ? kLastThree[fromEnd] : "TEXT_CAREER_LADDER_RACE";
    }
}

int RaceEventTopLevelCategory::NumOfEvents() const {
  int count = 0;
  for (const RaceEventGroup& group : RaceEventGroups) count += group.NumOfEvents();
  return count;
}

// ---- Looks

std::string RaceEventTopLevelCategory::GetBackgroundTextureName(const RaceEventData&) const {
  return LooksOf(Kind).Background;
}

std::string RaceEventTopLevelCategory::GetOverlayTextureName(const RaceEventData& event) const {
  if (const char* overlay = LooksOf(Kind).Overlay) return overlay;
  // Asked before the check for restrictions, because a featured car's picture does not depend on
  // them.
  if (Kind == eRaceEventKind::FeatureCar)
    return FeatureCar.empty() ? "Restrictions/star_rest_concourse" : PinOfCar(FeatureCar);
  // Guards the reads of the first restriction below.
  if (event.Restrictions.empty()) return "";
  // Takes the Model of the first restriction without looking at its type, so that restriction has
  // to be the one naming the car.
  if (Kind == eRaceEventKind::CarSpecific) return PinOfCar(event.Restrictions[0].Model);
  if (Kind == eRaceEventKind::ManufacturerSpecific) return ManufacturerOverlay(event.Restrictions);
  return RestrictionOverlay(event.Restrictions[0]);
}

std::string RaceEventTopLevelCategory::GetBossTextureName(const RaceEventData& event) const {
  if (Kind != eRaceEventKind::CrewBattle) return "";
  // The pictures are numbered one above the value of the tier.
  return "CrewPins/crew_leader_pin_" + std::to_string(static_cast<int>(event.Tier) + 1);
}

std::string RaceEventTopLevelCategory::GetProgressBarText(const RaceEventData&) const {
  return LocalisationManager::Translate(LooksOf(Kind).ProgressBarText);
}

Vector2 RaceEventTopLevelCategory::GetOverlayOffset() const {
  return {0, LooksOf(Kind).OverlayOffset};
}

// Puts together the rules, the half-mile note and the pin's own text, in this order. With two
// rules over half a mile that gives: first rule, full stop, second rule, full stop, half-mile
// text, pin text.
std::string RaceEventTopLevelCategory::GetPinString(const RaceEventData& event, bool canRace) const {
  const char* text = LooksOf(Kind).PinText;
  if (Kind == eRaceEventKind::CrewBattle && event.Tier == eCarTier::TIER_5)
    text = "TEXT_RACE_PIN_CREW_BATTLE_FINAL";
  // For a featured car the player cannot race, the pin uses the text of a restriction event
  // instead.
  if (Kind == eRaceEventKind::FeatureCar && !canRace) text = "TEXT_RACE_PIN_RESTRICTION";
  std::string rules;  // also for who keeps them: he may change his car
  if (Kind == eRaceEventKind::Restriction)
    for (const RaceEventRestriction& rule : event.Restrictions) rules += rule.ToLocalisedString() + ". ";
  if (event.IsHalfMile) rules += LocalisationManager::Translate("TEXT_RACE_PIN_HALF_MILE") + " ";
  return rules + LocalisationManager::Translate(text);
}
