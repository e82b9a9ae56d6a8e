/*
 * Adds up the bonuses on respect points that hold at this moment. Initialise builds the list from
 * the configuration's rows and from the cards kept in the profile. GetOverallMultiplier then
 * starts waiting cards, adds the shares of the bonuses that apply and clears ended cards from the
 * profile. The table in KindOf decides for a type which field holds its share, how many times it
 * counts and whether a time window limits it. Whether a window is open is judged by the server's
 * clock, so without a valid server time it pays nothing.
 */
#include "economy/rp_bonus_manager.h"

#include <algorithm>
#include <cmath>

#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "cars/car_database.h"
#include "core/date_time_utils.h"
#include "economy/arrival_manager.h"
#include "economy/notification_manager.h"
#include "net/server_synchronised_time.h"
#include "profile/player_profile.h"
#include "texts/localisation_manager.h"

// ---- Windows

bool RPBonusWindow::IsValid() const {
  return StartTime && EndTime && (StartTime->IsSet() || EndTime->IsSet());
}
// The start belongs to the window, the end does not. IsValid comes first because it makes sure
// that both times are there to be read.
bool RPBonusWindow::IsInsideWindow(DateTime now) const {
  return IsValid() && *StartTime <= now && now < *EndTime;
}
bool RPBonusWindow::IsAbleToAwardBonus() const {
  const ServerSynchronisedTime& server = ServerSynchronisedTime::Instance();
  return server.ServerTimeValid() && IsInsideWindow(server.GetDateTime());
}

// ---- The kinds of bonuses

namespace {

float Always(const RPBonus&) {
  return 1;
}
float OwnedCars(const RPBonus&) {
  return static_cast<float>(Player().CarsOwned.size()) +
         static_cast<float>(ArrivalManager::Instance().HowManyCarsAreOnOrder());
}
float BeatenBosses(const RPBonus&) {
  return static_cast<float>(Player().GetNumBossesBeaten());
}
bool IsListed(const RPBonus& bonus, const std::string& name) {
  return std::ranges::any_of(bonus.CarsOrManufacturers,
                             [&](const std::string& listed) { return EqualsIgnoringCase(listed, name); });
}
float IsListedCar(const RPBonus& bonus) {
  return IsListed(bonus, Player().CurrentlySelectedCarDBKey());
}
float IsOfListedManufacturer(const RPBonus& bonus) {
  return IsListed(bonus, CarDatabase::Instance().GetCarManufacturerID(Player().CurrentlySelectedCarDBKey()));
}
// The player's car counts when it is the featured one or is listed under the same manufacturer
// feature. Keys must match exactly here, while IsListed ignores case.
float IsFeatureCar(const RPBonus&) {
  const FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  const std::string& current = Player().CurrentlySelectedCarDBKey();
  if (!feature) return 0;
  if (feature->Car == current) return 1;
  if (feature->ManufacturerFeature.empty()) return 0;
  return std::ranges::any_of(FeatureCarController::GetManufacturerFeatures(feature->ManufacturerFeature),
                             [&](const FeatureCarConfig* other) { return other->Car == current; });
}

struct Kind {
  // Null when no row can give this type; Initialise passes over such rows.
  float RPMultiplierBonus::*Share;
  float (*Times)(const RPBonus& bonus);
  bool HasWindow;
};
const Kind& KindOf(RP_BONUS_TYPE type) {
  using Row = RPMultiplierBonus;
  // The place in the table is the enum's value, so a new type needs its row at the same place.
  static constexpr Kind kKinds[] = {
      {nullptr, Always, true},                                  // INVALID
      {&Row::WeekendBonus, Always, true},                       // WEEKEND_BONUS
      {&Row::CarBonus, OwnedCars, false},                       // CAR_BONUS
      {&Row::CarBonus, IsListedCar, true},                      // CAR_SPECIFIC_BONUS
      {nullptr, Always, true},                                  // CARD_BONUS: no row gives one
      {&Row::BossBonus, BeatenBosses, false},                   // PROGRESSION_BONUS
      {&Row::CarBonus, IsFeatureCar, true},                     // FEATURE_CAR_BONUS
      {&Row::ManufacturerBonus, IsOfListedManufacturer, true},  // MANUFACTURER_BONUS
      {&Row::WeekendBonus, Always, true},                       // SEASON_END_BONUS
  };
  const auto place = static_cast<size_t>(type);
  // A value beyond the table falls back on INVALID, which has no share, so Initialise leaves its
  // row out.
  return kKinds[place < std::size(kKinds) ? place : 0];
}

// Needs a type with a share field, since reading through a null member pointer is undefined.
// Initialise tests for that first.
RPBonus FromRow(const RPMultiplierBonus& row) {
  const auto date = [](const std::string& text) { return DateTimeUtils::GetDateTimeFromString(text); };
  return {
      .Type = row.Type,
      .Share = row.*KindOf(row.Type).Share,
      .Window = {date(row.StartTime), date(row.EndTime)},
      .WeekendName = row.WeekendName,
      .CarsOrManufacturers = row.Type == RP_BONUS_TYPE::MANUFACTURER_BONUS ? row.Manufacturers : row.Cars};
}

}  // namespace

bool RPBonus::AwardThisBonus() const {
  if (Type == RP_BONUS_TYPE::PROGRESSION_BONUS)
    return RaceEventQuery::HighestUnlockedClass() > eCarTier::TIER_1;
  if (Type == RP_BONUS_TYPE::FEATURE_CAR_BONUS && !FeatureCarController::GetCurrentFeatureCarConfig())
    return false;
  return !KindOf(Type).HasWindow || Window.IsAbleToAwardBonus();
}
float RPBonus::GetMultiplier() const {
  // A share of 0.02 for each car comes to 0.2 with ten cars.
  return Share * KindOf(Type).Times(*this);
}

// ---- All of them

void RPBonusManager::Initialise() {
  Bonuses.clear();
  const std::vector<RPMultiplierBonus>& rows = RPBonusDatabase::Instance().Configuration.RPBonuses;
  for (const RPMultiplierBonus& row : rows)
    if (KindOf(row.Type).Share) Bonuses.push_back(FromRow(row));
  if (!PlayerProfile::Active()) return;
  for (const RPMultiplierProfileData& card : Player().RPMultiplierProfileData) {
    RPBonus& bonus = Bonuses.emplace_back(RPBonus::Card(card.Multiplier, card.Duration));
    // A card that has begun gets its window back from the profile; one that has not stays without,
    // for StartCards to begin.
    if (card.ValidWindow)
      bonus.Window = {DateTime::FromUnixSeconds(card.StartTime), DateTime::FromUnixSeconds(card.EndTime)};
  }
  ScheduleRPBonusNotification();
}

float RPBonusManager::GetOverallMultiplier() {
  if (!PlayerProfile::Active()) return 1;
  // Done before the sum, so that a card counts from this very call on. Shares are added, not
  // multiplied: 0.25 and 0.1 make 1.35.
  StartCards();
  float multiplier = 1;
  for (const RPBonus& bonus : Bonuses)
    if (bonus.AwardThisBonus()) multiplier += bonus.GetMultiplier();
  ForgetOldCards();
  return multiplier;
}

void RPBonusManager::AddBonus(const RPBonus& bonus) {
  Bonuses.push_back(bonus);
  // The profile holds the card without a window until StartCards begins it, so a card that still
  // waits outlasts the next Initialise.
  if (bonus.Type == RP_BONUS_TYPE::CARD_BONUS)
    Player().RPMultiplierProfileData.push_back({.Multiplier = bonus.Share, .Duration = bonus.Duration});
  BonusAdded();
}

int RPBonusManager::GetCardBonusCount() {
  return static_cast<int>(std::ranges::count(Bonuses, RP_BONUS_TYPE::CARD_BONUS, &RPBonus::Type));
}

// ---- Cards

// The profile learns when each began: the first one like it that waits there.
void RPBonusManager::StartCards() {
  const ServerSynchronisedTime& server = ServerSynchronisedTime::Instance();
  // Without the server's time no card begins, so none of its minutes run out unused.
  if (!server.ServerTimeValid()) return;
  const auto isLike = [](float a, float b) { return std::abs(a - b) <= 0.01f; };
  for (RPBonus& bonus : Bonuses) {
    if (bonus.Type != RP_BONUS_TYPE::CARD_BONUS || bonus.Window.IsValid()) continue;
    const DateTime start = server.GetDateTime(), end = start.AddMinutes(static_cast<double>(bonus.Duration));
    bonus.Window = {start, end};
    for (RPMultiplierProfileData& card : Player().RPMultiplierProfileData) {
      if (card.ValidWindow || !isLike(card.Multiplier, bonus.Share) || !isLike(card.Duration, bonus.Duration))
        continue;
      card.ValidWindow = true;
      card.StartTime = DateTimeUtils::GetUnixTimeStampAtDateTime(start);
      card.EndTime = DateTimeUtils::GetUnixTimeStampAtDateTime(end);
      // One entry for one card: without this, two equal cards would both be marked as begun when
      // the first one starts.
      break;
    }
  }
}
void RPBonusManager::ForgetOldCards() {
  const ServerSynchronisedTime& server = ServerSynchronisedTime::Instance();
  if (!server.ServerTimeValid()) return;
  const int now = DateTimeUtils::GetUnixTimeStampAtDateTime(server.GetDateTime());
  // A card pays until just before its end and leaves the profile once the end is past. Its
  // counterpart in Bonuses stays, but adds nothing, as its window is over.
  std::erase_if(Player().RPMultiplierProfileData,
                [=](const RPMultiplierProfileData& card) { return card.ValidWindow && card.EndTime < now; });
}

// ---- The last days of a season

void RPBonusManager::ScheduleRPBonusNotification() {
  const DateTime now = VexaDateTime::UtcNow();
  std::optional<DateTime> next;
  for (const RPBonus& bonus : Bonuses) {
    const std::optional<DateTime>& start = bonus.Window.StartTime;
    // An empty start compares as less than a real time, so it fails here before anything reads it.
    if (bonus.Type == RP_BONUS_TYPE::SEASON_END_BONUS && start > now && (!next || *start < *next))
      next = start;
  }
  if (!next) return;
  // The id is the same each time, so building the list again moves the reminder instead of adding
  // another.
  NotificationManager::Active().FindMatchUpdateID(
      static_cast<int>(next->UnixSeconds() - now.UnixSeconds()), EnumName(NotificationGroupType::RP_BONUS),
      LocalisationManager::Translate("TEXT_MULTIPLAYER_LAST_FEWDAYS"),
      LocalisationManager::Translate("TEXT_BUTTON_SHOW_ME"), NotificationGroupType::RP_BONUS);
}
