/*
 * Picks the one special offer that counts at the moment, and works out discounts, bonuses and
 * messages from it. Prices and rewards all go through GetCurrentOffer, which reads the offers in
 * the order of the data and marks in the profile those that are over. UpdateAllOffers does the
 * rest on the home screen: it tidies the profile's records, shows a welcome message and sets the
 * reminders. The click on that message comes back to ClickedOfferWelcomeMessage, which finds its
 * offer by the name kept in mWelcomeMessageOffer. Times are Unix seconds, and a locked clock holds
 * them still for prices.
 */
#include "economy/special_offers_controller.h"

#include <algorithm>

#include "cars/car_database.h"
#include "core/date_time_utils.h"
#include "economy/notification_manager.h"
#include "engine/base/lists.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/base/text.h"
#include "handover/guidance.h"
#include "profile/player_profile.h"
#include "ui/attention.h"
#include "ui/popups/pop_up_manager.h"

using OfferType = SpecialOffer::OfferType;

static const std::vector<SpecialOffer>& Offers() {
  return SpecialOffersDatabase::Instance().Configuration.Offers;
}
static int StartOf(const SpecialOffer& offer) {
  return DateTimeUtils::GetUnixTimeStampFromString(offer.StartDate);
}
static int EndOf(const SpecialOffer& offer) {
  return DateTimeUtils::GetUnixTimeStampFromString(offer.EndDate);
}

// ---- Which one

void SpecialOffersController::LockClock() {
  // From here on GetCurrentTime gives this same moment, until UnlockClock sets it back to 0.
  // Locking again takes a new moment.
  mLockedClockTime = DateTimeUtils::GetUnixTimeStampNow();
}
int SpecialOffersController::GetCurrentTime() {
  return mLockedClockTime != 0 ? mLockedClockTime : DateTimeUtils::GetUnixTimeStampNow();
}

// The reference points into the profile's list. A call with a new name adds a record and may move
// the others, so don't keep the reference across such a call.
SpecialOfferProfileData& SpecialOffersController::GetProfileData(const std::string& name) {
  auto& known = PlayerProfile::Active()->SpecialOfferProfileData;
  const auto found = std::ranges::find(known, name, &SpecialOfferProfileData::Name);
  return found != known.end() ? *found : known.emplace_back(SpecialOfferProfileData{.Name = name});
}

// One that is over never comes back, whatever the clock says.
const SpecialOffer* SpecialOffersController::GetCurrentOffer() {
  // GetProfileData needs a profile, and prices may be asked for before there is one.
  if (!PlayerProfile::Active()) return nullptr;
  const int now = GetCurrentTime();
  for (const SpecialOffer& offer : Offers()) {
    SpecialOfferProfileData& known = GetProfileData(offer.Name);
    if (StartOf(offer) > now) continue;
    // The mark is kept in the profile, so it outlasts a clock that is set back later. An offer
    // whose end is exactly now still runs.
    if (EndOf(offer) < now) known.Expired = true;
    if (!known.Expired) return &offer;
  }
  return nullptr;
}

// ---- What it changes

int SpecialOffersController::GetOffer(OfferType type) {
  // Only the current offer is looked at: while one for fuel comes first, a bonus for daily battles
  // that runs at the same time gives 0.
  const SpecialOffer* offer = GetCurrentOffer();
  return offer && offer->Type == type ? offer->Amount : 0;
}

// The type has to fit first, then the car: an offer for UnlovedCars gives nothing on a loved one,
// even if its Specifics name it. They may hold the manufacturer or the car's key, in upper or
// lower case, and an empty list means each car of that type.
int SpecialOffersController::GetCarDiscount(const CarInfo* car, bool loved) {
  const SpecialOffer* offer = GetCurrentOffer();
  if (!offer || !car) return 0;
  if (offer->Type != OfferType::AllCars &&
      offer->Type != (loved ? OfferType::LovedCars : OfferType::UnlovedCars))
    return 0;
  const bool isMeant = std::ranges::any_of(offer->Specifics, [&](const std::string& name) {
    return EqualsIgnoringCase(name, car->ManufacturerName) || EqualsIgnoringCase(name, car->Key);
  });
  return offer->Specifics.empty() || isMeant ? offer->Amount : 0;
}

// What offers call the kinds of upgrades, by eUpgradeType.
static constexpr const char* kUpgradeNames[] = {"engine", "carb",   "exhaust", "nitrous",
                                                "body",   "wheels", "gearbox"};
static constexpr std::string_view kStage = "stage";

// Either "stage" with a number after it, or a part of one of the names above: "Wheel" is found in
// "wheels", and "stage3" leaves "3" to be parsed.
bool SpecialOffersController::IsKindOfUpgrade(const std::string& specific) {
  const std::string wanted = ToLower(specific);
  if (wanted.starts_with(kStage)) return ParseInt(wanted.substr(kStage.size())).has_value();
  return std::ranges::any_of(kUpgradeNames,
                             [&](std::string_view name) { return name.find(wanted) != name.npos; });
}

// The first specific that fits decides, by stage or by kind. With "stage3" and "engine", a gearbox
// of stage 3 gets the discount through the first, and an engine of stage 1 through the second.
int SpecialOffersController::GetUpgradeDiscount(eUpgradeType upgradeType, int upgradeStage) {
  const SpecialOffer* offer = GetCurrentOffer();
  if (!offer || offer->Type != OfferType::Upgrades) return 0;
  // This comes before the type is checked, so an offer without specifics holds for upgrades that
  // have no name in the table too.
  if (offer->Specifics.empty()) return offer->Amount;
  const auto type = static_cast<size_t>(upgradeType);
  // Guards the table below. A negative type becomes a huge number through the cast and ends here
  // as well.
  if (type >= std::size(kUpgradeNames)) return 0;
  for (const std::string& specific : offer->Specifics) {
    const std::string wanted = ToLower(specific);
    if (wanted.starts_with(kStage)) {
      const std::optional<int> stage = ParseInt(wanted.substr(kStage.size()));
      if (!stage) {
        LogWarning("Special offer {0} is for no stage: {1}", offer->Name, specific);
        // One unreadable stage ends the search: specifics after it are not tried, and this upgrade
        // keeps its full price.
        return 0;
      }
      if (*stage == upgradeStage) return offer->Amount;
    } else if (std::string_view(kUpgradeNames[type]).find(wanted) != std::string_view::npos) {
      return offer->Amount;
    }
  }
  return 0;
}

// ---- Texts

static TextId NameOf(OfferType type) {
  // In the order of OfferType, which is the index and isn't checked. A new type needs its text at
  // the same place; both sorts of daily battle offers share one.
  static constexpr const char* kNames[] = {
      "TEXT_FUEL",          "TEXT_THE_MECHANIC",  "TEXT_LOVED_CARS",
      "TEXT_UNLOVED_CARS",  "TEXT_ALL_CARS",      "TEXT_LICENSE_PLATES",
      "TEXT_DECALS",        "TEXT_DECAL_BONUSES", "TEXT_REGULATION_RACES",
      "TEXT_DAILY_BATTLES", "TEXT_DAILY_BATTLES", "TEXT_UPGRADES"};
  return kNames[static_cast<size_t>(type)];
}

// The one car, manufacturer or kind of upgrade that it is about.
static std::string GetOfferMessageSpecificString(const SpecialOffer& offer) {
  if (offer.Specifics.empty()) return "";
  const std::string& first = offer.Specifics.front();
  if (offer.Type == OfferType::Upgrades) {
    // Its place in the table is the upgrade's type, so the table has to keep the order of
    // eUpgradeType. Here the whole name must match, not just a part of it.
    const auto found = std::ranges::find(kUpgradeNames, ToLower(first));
    if (found == std::end(kUpgradeNames)) return "";
    const auto type = static_cast<eUpgradeType>(found - std::begin(kUpgradeNames));
    return LocalisationManager::Translate(std::string("TEXT_UPGRADES_") +
                                          CarUpgradeData::UpgradeTypeString(type));
  }
  // With several cars or makers no single one can stand in the text, so it gets none.
  if (!offer.IsAboutCars() || offer.Specifics.size() > 1) return "";
  // The data doesn't say whether it names a maker or a car. A maker is known by having a text;
  // otherwise it is looked up as a car.
  const TextId maker = "TEXT_MANUFACTURERS_id_" + ToLower(first);
  if (LocalisationManager::DoesTranslationExist(maker)) return LocalisationManager::Translate(maker);
  const CarInfo* car = CarDatabase::Instance().GetCar(first, true);
  return car ? LocalisationManager::Translate(car->MediumName()) : "";
}

static std::string GetOfferMessageTitle(const SpecialOffer& offer) {
  return LocalisationManager::Format(offer.MessageTitle, GetOfferMessageSpecificString(offer));
}

// Speaks as of timeNow, which for a reminder is the moment when it will appear. The order of the
// arguments is what the translated texts rely on, so a new one belongs at the end.
static std::string GetOfferMessageBody(const SpecialOffer& offer, int timeNow) {
  // The limits are in seconds. The reminder a day before the end has 86400 left, which is within
  // kLastDay, so it takes the closing text and says 24 hours. From 7200 seconds it says 2 hours,
  // but 7199 become 119 minutes, and the last reminder, at 3600, says 60 minutes.
  constexpr int kLastDay = 86459, kLastTwoHours = 7199, kWays = 3;
  const auto inOneOfItsWays = [](const char* id) {
    return LocalisationManager::Translate(id + std::to_string(GameRandom().Range(1, kWays + 1)));
  };
  const int seconds = EndOf(offer) - timeNow;
  const bool inHours = seconds > kLastTwoHours;
  return LocalisationManager::Format(seconds > kLastDay ? offer.MessageBodyNormal : offer.MessageBodyEnd,
                                     inOneOfItsWays("TEXT_SO_INTRO_ADDON_"), offer.Amount,
                                     LocalisationManager::Translate(NameOf(offer.Type)),
                                     seconds / (inHours ? 3600 : 60), inOneOfItsWays("TEXT_SO_OUTRO_ADDON_"),
                                     GetOfferMessageSpecificString(offer),
                                     inOneOfItsWays("TEXT_SO_END_NOTIF_ADDON_"),
                                     LocalisationManager::Translate(inHours ? "TEXT_HOURS" : "TEXT_MINUTES"));
}

// ---- Telling the player

// What he hears of may have had to wait for him, and he may take his time to read it.
static const SpecialOffer* FindUnlessOver(const std::string& name) {
  const SpecialOffer* offer = FindBy(Offers(), &SpecialOffer::Name, name);
  return offer && EndOf(*offer) >= DateTimeUtils::GetUnixTimeStampNow() ? offer : nullptr;
}

// The id is made of the prefix and the offer's name, so it stays the same at each visit to the
// home screen, and the three reminders of one offer stay apart. A moment that has passed gets
// none.
static void UpdateLocalNotification(const SpecialOffer& offer, const char* idPrefix, int alarmTime) {
  const int secondsFromNow = alarmTime - DateTimeUtils::GetUnixTimeStampNow();
  if (secondsFromNow <= 0) return;
  NotificationManager::Active().FindMatchUpdateID(
      secondsFromNow, idPrefix + offer.Name, GetOfferMessageBody(offer, alarmTime),
      LocalisationManager::Translate("TEXT_NOTIFICATIONS_CARARRIVED_ACTION"),
      NotificationGroupType::SPECIAL_OFFERS);
}

// Before the mechanic can be visited, nothing disturbs the player's first steps but the one that leads there.
static bool MayTellPlayer() {
  return PlayerProfile::Active()->MechanicIsUnlocked() ||
         Ask::CurrentObjective() == ObjectiveEnum::IntroduceMechanic;
}

void SpecialOffersController::UpdateAllOffers() {
  constexpr int kHour = 3600, kDay = 24 * kHour, kSoon = 30 * kDay, kWorthTelling = 120;  // seconds
  // A lock left over from buying would freeze the time that all of this is measured by.
  UnlockClock();
  // Without the data the list of offers is empty, and the next step would erase each record, with
  // the marks of what is over and the counts of messages seen.
  if (!SpecialOffersDatabase::Instance().IsInitialised()) return;
  // Records are matched by name alone, so an offer that is renamed in the data starts anew,
  // unexpired and untold.
  std::erase_if(PlayerProfile::Active()->SpecialOfferProfileData, [](const SpecialOfferProfileData& known) {
    return !FindBy(Offers(), &SpecialOffer::Name, known.Name);
  });
  const int now = GetCurrentTime();
  for (const SpecialOffer& offer : Offers()) {
    const int start = StartOf(offer), end = EndOf(offer);
    SpecialOfferProfileData& known = GetProfileData(offer.Name);
    if (end < now) {
      known.Expired = true;
      continue;
    }
    // Known.Expired isn't asked here: an offer that was over and seems to run again is shown too,
    // and the click on its message finds out that the clock was turned back. With less than two
    // minutes left, a message isn't worth it.
    if (now >= start && end - now >= kWorthTelling && known.MessageSeenCount != offer.MessageCount &&
        !mHasSeenOffer && MayTellPlayer())
      ShowOfferWelcomeMessage(offer);
    // Offers that begin in 30 days or later get their reminders at a later visit.
    if (start - now >= kSoon) continue;
    UpdateLocalNotification(offer, "SO_STARTS: ", start);
    // For an offer of a day or less, this moment would fall on its start or before it.
    if (end - start > kDay) UpdateLocalNotification(offer, "SO_ENDS24: ", end - kDay);
    UpdateLocalNotification(offer, "SO_ENDS1: ", end - kHour);
  }
}

void SpecialOffersController::ShowOfferWelcomeMessage(const SpecialOffer& offer) {
  mWelcomeMessageOffer = offer.Name;
  // Set when the message is handed over, not when it is read, so that the loop over the offers
  // hands over just one in each run. What counts towards MessageCount is the click.
  mHasSeenOffer = true;
  PopUp popUp = PopUp::Named("Offers/SpecialOffer");
  popUp.Title = GetOfferMessageTitle(offer);
  popUp.BodyText = GetOfferMessageBody(offer, DateTimeUtils::GetUnixTimeStampNow());
  popUp.TitleAlreadyTranslated = popUp.BodyAlreadyTranslated = true;
  popUp.ConfirmAction = &SpecialOffersController::ClickedOfferWelcomeMessage;
  if (!offer.MessageImage.empty()) popUp.Graphic = PopUpManager::GetAdvisorTexture(offer.MessageImage);
  popUp.ImageCaption = offer.MessageCaption;
  // The offer is looked up anew by its name, as it may end or leave the data while the message
  // waits; a pointer to it could be stale by then.
  Attention::Await({.Says = popUp, .Holds = [] { return FindUnlessOver(mWelcomeMessageOffer) != nullptr; }});
}

void SpecialOffersController::ClickedOfferWelcomeMessage() {
  SpecialOfferProfileData& known = GetProfileData(mWelcomeMessageOffer);
  const SpecialOffer* offer = FindUnlessOver(mWelcomeMessageOffer);
  // Reading the message counts, also when the offer has ended meanwhile. What goes on below was
  // marked as over once, and yet its end lies ahead again.
  if (!known.Expired || !offer) {
    known.MessageSeenCount++;
    return;
  }
  // Somebody has turned the clock back.
  known.MessageSeenCount = offer->MessageCount;
  PopUpManager::Instance()->TryShowPopUp(PopUp::Named("Offers/ClockTurnedBack"));
}
