/*
 * Chooses the pop-up for a press on the feature car's pin and decides whether its race may be
 * picked. ShowOrAllowRace takes the first case that fits: the cup is over, the next car of the
 * series is due, or the current cup is explained; only the last can allow the race. The pop-ups
 * are filled by Show with finished texts, and the ones that offer the car lead on to the showroom.
 * TimeLeftText and NextCarText turn seconds into the unit that suits them.
 */
#include "screens/map/feature_cup_pop_ups.h"

#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "cars/car_database.h"
#include "core/date_time_utils.h"
#include "handover/dealer.h"
#include "profile/player_profile.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_screen_manager.h"

using Texts = LocalisationManager;

namespace {

void GoToShowroom() {
  // The feature is fetched anew, because the button may be pressed after the cup that offered it
  // has gone.
  const FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature) return;
  if (feature->ManufacturerFeature.empty()) {
    Handover::Dealer.ScreenMode = ShowroomMode::FeatureCar;
    Handover::Dealer.LastColorIndex = feature->PopupCarColorIndex;
  } else {
    Handover::Dealer.ScreenMode = ShowroomMode::ManufacturerFeatureCars;
    Handover::Dealer.LastSelectedCar = feature->Car;
  }
  VexaScreenManager::Instance()->PushScreen(ScreenID::Showroom);
}

void Show(PopUp popUp, std::string title, std::string body) {
  popUp.Title = std::move(title);
  popUp.BodyText = std::move(body);
  // The texts arrive translated and with their values filled in, so the pop-up must not take them
  // for keys.
  popUp.TitleAlreadyTranslated = popUp.BodyAlreadyTranslated = true;
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

// It leads to the dealer's for as long as the car is worth buying.
PopUp CupPopUp(FeatureCarConfig& feature) {
  if (Player().IsCarOwned(feature.Car) || feature.FeatureExpired()) return PopUp::Named("Map/FeatureCup");
  PopUp popUp = PopUp::Named("Map/FeatureCupWithoutCar");
  popUp.ConfirmAction = &GoToShowroom;
  return popUp;
}

void ShowOver(FeatureCarConfig& feature) {
  // Only the last car of a manufacturer's series ends the series; the texts then name the maker
  // instead of the car.
  const bool endsSeries =
      !feature.ManufacturerFeature.empty() && !FeatureCarController::FeatureBeside(feature, 1);
  const std::string name =
      endsSeries ? feature.LocalisedManufacturerName() : CarDatabase::Instance().GetCarShortName(feature.Car);
  Show(endsSeries ? PopUp::Named("Map/FeatureSeries") : CupPopUp(feature),
       Texts::Format(feature.EventOverTitleString, name), Texts::Format(feature.EventOverBodyString, name));
}

void ShowNextCar(const FeatureCarConfig& next) {
  const int now = FeatureCarController::GetServerTime();
  // A server time of -1 counts as unknown and becomes the largest number of seconds, which
  // NextCarText answers with its "soon" text. A start that is already past counts as 0.
  const int seconds = now == -1
                          ? std::numeric_limits<int>::max()
                          : std::max(DateTimeUtils::GetUnixTimeStampFromString(next.StartDate) - now, 0);
  Show(PopUp::Named("Map/FeatureSeries"), Texts::Translate("TEXT_FMCAR_PIN_NEXT_EVENT_TITLE"),
       FeatureCupPopUps::NextCarText(next.LocalisedManufacturerName(), seconds));
}

// Empty when he has all that he needs, and has been told so.
std::string WhatIsNeeded(FeatureCarConfig& feature) {
  const std::string car = Texts::Translate(CarDatabase::Instance().GetCar(feature.Car)->MediumName());
  const int tier = feature.FeatureCarTierUnlock;
  // The unlock tier counts from 1, the enum from 0. For a cup of tier 3, TIER_2 has the value 1,
  // which is below 2, so the tier is lacking; TIER_3 is enough.
  const bool lacksTier = static_cast<int>(RaceEventQuery::HighestUnlockedClass()) < tier - 1;
  if (!Player().IsCarOwned(feature.Car))
    return lacksTier ? Texts::Format("TEXT_FEATURE_CUP_MAIN_BODY_3A", tier, car)
                     : Texts::Format("TEXT_FEATURE_CUP_MAIN_BODY_3B", car);
  if (lacksTier) return Texts::Format("TEXT_FEATURE_CUP_MAIN_BODY_3C", tier);
  // The exchange marks the message as seen and returns what was there before, so he is told once
  // that he may enter; after that the text is empty and ShowCup shows nothing.
  if (std::exchange(feature.GetProfileData().SeenEligiblePopup, true)) return {};
  return Texts::Format("TEXT_FEATURE_CUP_MAIN_BODY_3D", car);
}

void ShowCup(FeatureCarConfig& feature) {
  const std::string needed = WhatIsNeeded(feature);
  if (needed.empty()) return;
  Show(CupPopUp(feature),
       Texts::Format("TEXT_FEATURE_CUP_MAIN_TITLE", CarDatabase::Instance().GetCarShortName(feature.Car)),
       Texts::Translate("TEXT_FEATURE_CUP_MAIN_BODY_1") + "\n\n" +
           FeatureCupPopUps::TimeLeftText(feature.FeatureTimeRemainingInSeconds()) +
           "\n\nRGBA(0.97, 0.31, 0.0, 1.0)" + needed);
}

}  // namespace

bool FeatureCupPopUps::ShowOrAllowRace(FeatureCarConfig& feature) {
  const FeatureCarConfig* next = FeatureCarController::FeatureBeside(feature, 1);
  // Expiry is tested first, so a cup that is both completed and over is reported as over.
  if (feature.FeatureExpired()) {
    ShowOver(feature);
    return false;
  }
  // A completed cup without a successor is not caught here; it goes on to ShowCup, and
  // PlayerCanRace decides.
  if (next && feature.IsFeatureCompleted()) {
    ShowNextCar(*next);
    return false;
  }
  ShowCup(feature);
  // A pop-up does not rule out the race: he may be told that he is eligible and be allowed to
  // choose it with the same press.
  return feature.PlayerCanRace();
}

std::string FeatureCupPopUps::TimeLeftText(int seconds) {
  // Rounded up to whole minutes, so that 61 seconds are 2 minutes and a last second still counts
  // as one. From 49 hours on, the text names no time.
  const int minutes = (seconds + 59) / 60;
  if (minutes >= 49 * 60) return Texts::Translate("TEXT_FEATURE_CUP_MAIN_BODY_2");
  // Sixty minutes are still told in minutes. Hours are rounded down, so 119 minutes read as 1
  // hour.
  const std::string left = minutes > 60 ? Format("{0} {1}", minutes / 60, Texts::Translate("TEXT_HOURS"))
                                        : Format("{0} {1}", minutes, Texts::Translate("TEXT_MINUTES"));
  return Texts::Format("TEXT_FEATURE_CUP_MAIN_BODY_2_HURRY", left);
}

std::string FeatureCupPopUps::NextCarText(const std::string& maker, int seconds) {
  constexpr int kHour = 3600, kDay = 24 * kHour;
  // Each unit is used from two upwards, so the number is never 1: 47 and a half hours read as 47
  // hours, 90 minutes as 90, and the last 30 seconds as 2 minutes.
  if (seconds >= 8 * kDay) return Texts::Format("TEXT_FMCAR_PIN_NEXT_EVENT_SOON", maker);
  if (seconds >= 2 * kDay) return Texts::Format("TEXT_FMCAR_PIN_NEXT_EVENT_DAYS", maker, seconds / kDay);
  if (seconds >= 2 * kHour) return Texts::Format("TEXT_FMCAR_PIN_NEXT_EVENT_HOURS", maker, seconds / kHour);
  return Texts::Format("TEXT_FMCAR_PIN_NEXT_EVENT_MINS", maker, std::max(seconds / 60, 2));
}
