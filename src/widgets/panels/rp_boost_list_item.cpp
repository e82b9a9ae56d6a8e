/*
 * Fills a list row for one kind of bonus. OnStart finds BonusType in kKinds, which gives the icon,
 * the description and, for some kinds, a function for a count or for a name within the
 * description. Kinds that run for a time get a window instead, and OnFrame turns it into a
 * countdown. Multiplier sets both the percentage and the length of the bar.
 */
#include "widgets/panels/rp_boost_list_item.h"

#include "cars/car_database.h"
#include "cars/manufacturer_database.h"
#include "core/string_utils.h"
#include "economy/arrival_manager.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "net/server_synchronised_time.h"
#include "profile/player_profile.h"
#include "texts/localisation_manager.h"

COMPONENT(RPBoostListItem)

namespace {

using Texts = LocalisationManager;
using enum RP_BONUS_TYPE;

std::string CarsOwned() {
  // Cars still on order count as owned.
  const int cars =
      static_cast<int>(Player().CarsOwned.size()) + ArrivalManager::Instance().HowManyCarsAreOnOrder();
  return Format("{0} {1}", cars,
                StringUtils::ToCamelCase(Texts::Translate(cars == 1 ? "TEXT_CAR" : "TEXT_CARS")));
}

std::string BossesBeaten() {
  const int bosses = Player().GetNumBossesBeaten();
  return bosses == 1 ? "1 " + Texts::Translate("TEXT_BOSS_BEATEN")
                     : Texts::Format("TEXT_BOSSES_BEATEN", bosses);
}

std::string ListedCar(const RPBonus& bonus) {
  // With several cars listed, the first gives the name; with none, the name is empty.
  return bonus.CarsOrManufacturers.empty()
             ? ""
             : CarDatabase::Instance().GetCarShortName(bonus.CarsOrManufacturers[0]);
}

// That of the player's car, if it is among them.
std::string ListedManufacturer(const RPBonus& bonus) {
  const std::vector<std::string>& listed = bonus.CarsOrManufacturers;
  if (listed.empty()) return "";
  const std::string own = CarDatabase::Instance().GetCarManufacturerID(Player().CurrentlySelectedCarDBKey());
  // Failing that, the first in the list is named. If the database has no entry for it, the name is
  // empty.
  const Manufacturer* maker =
      ManufacturerDatabase::Instance().Get(std::ranges::count(listed, own) ? own : listed[0]);
  return maker ? Texts::Translate(maker->translatedName()) : "";
}

struct Kind {
  RP_BONUS_TYPE Type;
  const char *Icon, *Description;
  std::string (*Count)() = nullptr;               // in place of a countdown
  std::string (*Name)(const RPBonus&) = nullptr;  // for the description
};
// Looked up by type, so the order is free. A type without a row here, such as INVALID, leaves the
// icon, description and count as they were in the template.
constexpr Kind kKinds[] = {
    {WEEKEND_BONUS, "Textures/rp_timed_boost", "TEXT_RPINFO_RP_BOOST_WEEKEND"},
    {SEASON_END_BONUS, "Textures/rp_timed_boost", "TEXT_RPINFO_END_OF_SEASON_BONUS"},
    {CAR_BONUS, "Textures/rp_garage_boost", "TEXT_RPINFO_GARAGE_CARS_BONUS", CarsOwned},
    {CAR_SPECIFIC_BONUS, "Textures/rp_garage_boost", "TEXT_RPINFO_CAR_SPECIFIC_BONUS", nullptr, ListedCar},
    {CARD_BONUS, "Textures/rp_card_boost", "TEXT_RPINFO_ACTIVE_CARD_BONUS"},
    {PROGRESSION_BONUS, "Textures/rp_blogger_boost", "TEXT_RPINFO_PROGRESSION_BONUS", BossesBeaten},
    {FEATURE_CAR_BONUS, "Textures/rp_garage_boost", "TEXT_RPINFO_FEATURE_CAR_BONUS"},
    {MANUFACTURER_BONUS, "Textures/rp_garage_boost", "TEXT_RPINFO_CAR_SPECIFIC_BONUS", nullptr,
     ListedManufacturer},
};

// The first in the manager's order that is being awarded now. If there is none, a default bonus
// comes back, and OnStart compares its Type to tell the difference.
RPBonus FirstAwarding(RP_BONUS_TYPE type) {
  for (const RPBonus& bonus : RPBonusManager::Bonuses)
    if (bonus.Type == type && bonus.AwardThisBonus()) return bonus;
  return {};
}

std::string Countdown(TimeSpan left, bool bySeconds) {
  constexpr int kMostHours = 72;
  // Minutes are the total, not the part within the hour: 1 hour, 5 minutes and 5 seconds give 65
  // and 5.
  if (bySeconds)
    return Texts::Format("TEXT_UNITS_TIME_MINUTES_AND_SECONDS", static_cast<int>(left.TotalMinutes()),
                         left.Seconds());
  const int hours = static_cast<int>(left.TotalHours());
  // 72 hours and 30 minutes still show as hours and minutes; from 73 hours on whole days are
  // shown, here 3.
  return hours > kMostHours ? StringUtils::ToCamelCase(Texts::Format("TEXT_AGENT_X_DAYS", left.Days()))
                            : Texts::Format("TEXT_UNITS_TIME_HOURS_AND_MINUTES", hours, left.Minutes());
}

}  // namespace

void RPBoostListItem::OnStart() {
  if (const Kind* kind = std::ranges::find(kKinds, BonusType, &Kind::Type); kind != std::end(kKinds)) {
    const RPBonus bonus = FirstAwarding(BonusType);
    MainIcon->Picture = Texture::Load(kind->Icon);
    ItemDescriptionText->Text = kind->Name ? Texts::Format(kind->Description, kind->Name(bonus))
                                           : Texts::Translate(kind->Description);
    ItemCountText->Text = kind->Count ? kind->Count() : "";
    // A card keeps the window that its maker set, and a kind with a count must not get one, or
    // OnFrame would write a countdown over the count. The type check leaves out the default bonus
    // of FirstAwarding.
    if (!kind->Count && BonusType != CARD_BONUS && bonus.Type == BonusType) bonusWindow = bonus.Window;
  }
  Texts::AdjustText(*ItemDescriptionText, BarBackground->Width() - 0.9f);
  // A multiplier of 0.25 gives "+25%" and a quarter of the bar. One of 1.5 gives "+150%", while
  // the bar stops at full.
  ItemRPPercentageText->Text = Format("+{0}%", RoundToInt(Multiplier * 100));
  SetBarFill(Multiplier);
  ListItem::OnStart();
}

void RPBoostListItem::OnFrame() {
  if (!bonusWindow) return;
  const DateTime now = ServerSynchronisedTime::Instance().GetDateTime();
  // A window that has ended, or that has no end, counts as ending now, so the time left is 0 and
  // never negative.
  ItemCountText->Text =
      Countdown(std::max(bonusWindow->EndTime.value_or(now), now) - now, BonusType == CARD_BONUS);
}

void RPBoostListItem::SetColour(Colour colour) {
  BarFill->Tint = colour;
}

void RPBoostListItem::SetBarFill(float share) {
  BarFill->SetWidth(Clamp01(share) * BarBackground->Width());
}
