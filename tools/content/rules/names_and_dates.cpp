/*
 * Checks that the names and dates in five kinds of settings can be resolved, so that a misspelt
 * one is reported at the line where it was written. Each CheckRecord walks the records of its
 * settings and hands their strings to Item, mostly through a NamesAndDates made for that one call.
 * Names are looked up by kind, such as car or manufacturer, while dates and kinds of upgrade are
 * put to functions of the game.
 */
#include "content/rules/names_and_dates.h"

#include "career/feature_car_database.h"
#include "core/date_time_utils.h"
#include "data/season_prize_metadata.h"
#include "economy/rp_bonus_database.h"
#include "economy/special_offers_controller.h"
#include "engine/base/field_limits.h"
#include "engine/base/text.h"
#include "offers/agent_deals_database.h"

// Discounts are written as fractions: 0.25 is in range, 25 is not.
LIMITS(DealDiscount, {"Discounts", 0, 1})
LIMITS(AgentDealsConfiguration, {"PostSuperNitrousDiscount AllCarsAffordableDiscount", 0, 1})

namespace {

// Holds references only, so it must not outlive the item and the lines it was made from.
class NamesAndDates {
 public:
  NamesAndDates(Item& item, const WrittenLines& lines) : mItem(item), mLines(lines) {}

  void NeedAll(const char* what, const std::vector<std::string>& names) const {
    for (const std::string& name : names) Need(what, name);
  }
  // An empty name counts as left out and passes.
  void Need(const char* what, const std::string& name) const {
    if (!name.empty()) mItem.Need(what, name, mLines.Of(name));
  }
  // Its name, or one of its keys, in small or capital letters.
  void NeedCarOrMaker(const std::string& name) const {
    // Only the lookup gets small letters, so MiniCooperS is sought as minicoopers; its line is
    // still asked for with the string as written.
    if (!name.empty()) mItem.Need("car or manufacturer", ToLower(name), mLines.Of(name));
  }
  // Unlike an empty name, an empty date is not skipped here but goes to the parser.
  void NeedDate(const char* field, const std::string& date) const {
    if (!DateTimeUtils::GetDateTimeFromString(date))
      mItem.Mistake(mLines.Of(date),
                    Format("{0}: \"{1}\" is no date; write it as 25/12/2026 18:00:00", field, date));
  }
  // What has always begun, or always holds, leaves it out.
  void NeedDateIfAny(const char* field, const std::string& date) const {
    if (!date.empty()) NeedDate(field, date);
  }
  void NeedKindOfUpgrade(const std::string& name) const {
    if (!SpecialOffersController::IsKindOfUpgrade(name))
      mItem.Mistake(mLines.Of(name), Format("\"{0}\" is no kind of upgrade, and no stage of one", name));
  }

 private:
  Item& mItem;
  const WrittenLines& mLines;
};

}  // namespace

void CheckRecord(Item& item, const AgentDealsConfiguration& settings, const WrittenLines& lines) {
  NamesAndDates(item, lines).NeedAll("car", settings.CarExclusionList);
}

void CheckRecord(Item& item, const FeatureCarData& settings, const WrittenLines& lines) {
  const NamesAndDates check(item, lines);
  for (const FeatureCarConfig& feature : settings.FeatureCars) {
    check.Need("car", feature.Car);
    // Goes to the item directly, because the lookup takes the id while the line is that of the
    // field as written.
    if (!feature.ManufacturerFeature.empty())
      item.Need("manufacturer", feature.ManufacturerID(), lines.Of(feature.ManufacturerFeature));
    check.NeedDateIfAny("StartDate", feature.StartDate);
    check.NeedDate("EndDate", feature.EndDate);
    for (const RaceEventData& event : feature.RaceEvents) {
      check.Need("car", event.AICar);
      for (const RaceEventRestriction& rule : event.Restrictions) {
        check.Need("car", rule.Model);
        check.Need("manufacturer called", rule.Manufacturer);
      }
    }
  }
}

void CheckRecord(Item& item, const RPBonusConfiguration& settings, const WrittenLines& lines) {
  const NamesAndDates check(item, lines);
  for (const RPMultiplierBonus& bonus : settings.RPBonuses) {
    check.NeedAll("car", bonus.Cars);
    check.NeedAll("manufacturer", bonus.Manufacturers);
    check.NeedDateIfAny("StartTime", bonus.StartTime);
    check.NeedDateIfAny("EndTime", bonus.EndTime);
  }
}

void CheckRecord(Item& item, const SeasonPrizesMetadata& settings, const WrittenLines& lines) {
  // Data is taken for a car only when the type says so; for other types it is not looked up.
  for (const SeasonPrizeMetadata& prize : settings.Prizes)
    if (prize.Type == SeasonPrizeMetadata::ePrizeType::Car)
      item.Need("car", prize.Data, lines.Of(prize.Data));
}

void CheckRecord(Item& item, const SpecialOffers& settings, const WrittenLines& lines) {
  const NamesAndDates check(item, lines);
  for (const SpecialOffer& offer : settings.Offers) {
    check.NeedDateIfAny("StartDate", offer.StartDate);
    check.NeedDate("EndDate", offer.EndDate);
    // The folder is added for the lookup only: Agent is sought as CharacterCards/Agent.
    if (!offer.MessageImage.empty())
      item.Need("texture", "CharacterCards/" + offer.MessageImage, lines.Of(offer.MessageImage));
    // The else belongs to the inner if. Specifics of offers that are about neither cars nor
    // upgrades are not looked up.
    for (const std::string& specific : offer.Specifics)
      if (offer.IsAboutCars())
        check.NeedCarOrMaker(specific);
      else if (offer.Type == SpecialOffer::OfferType::Upgrades)
        check.NeedKindOfUpgrade(specific);
  }
}
