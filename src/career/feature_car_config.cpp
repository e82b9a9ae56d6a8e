/*
 * Ties a promoted car's races into the career and answers how far the promotion and the player
 * are. PostProcess does nothing until the race database is ready, so it is meant to run again
 * later, and it parses the start date once for the search for the current feature. Progress lives
 * in a profile record found by the car's key and made on first demand, so methods that look like
 * plain questions may write to the profile, and they need an active one.
 */
#include "career/feature_car_config.h"

#include <algorithm>

#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "cars/manufacturer_database.h"
#include "core/date_time_utils.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"
#include "handover/online.h"
#include "profile/player_profile.h"
#include "texts/localisation_manager.h"

void FeatureCarConfig::PostProcess() {
  const RaceEventDatabase& database = RaceEventDatabase::Instance();
  if (!database.Ready()) return;
  EventGroupName = "Feature Car Events";
  GroupPriority = -1;
  mCategory = std::make_shared<RaceEventTopLevelCategory>(eRaceEventKind::FeatureCar);
  mCategory->FeatureCar = Car;
  mCategory->ProcessEvents(database.EventData()->Tier1);
  ProcessEvents(*mCategory);
  // A start date that can't be parsed leaves the former value, which is a default DateTime before
  // the first success.
  mStartDateTime = DateTimeUtils::GetDateTimeFromString(StartDate).value_or(mStartDateTime);
}

std::string FeatureCarConfig::ManufacturerID() const {
  return ToLower("id_" + ManufacturerFeature);
}

std::string FeatureCarConfig::LocalisedManufacturerName() const {
  const Manufacturer* manufacturer = ManufacturerDatabase::Instance().Get(ManufacturerID());
  return manufacturer ? LocalisationManager::Translate(manufacturer->translatedName()) : ManufacturerFeature;
}

// ---- The player's progress

FeatureCarProfileData& FeatureCarConfig::GetProfileData() {
  // The reference points into the profile's own records, so don't keep it across a load of
  // features: CleanProfile may erase the record.
  if (FeatureCarProfileData* data = FeatureCarController::GetProfileDataForCar(Car)) return *data;
  FeatureCarProfileData& data = PlayerProfile::Active()->FeatureCarProfileData.emplace_back();
  data.Car = Car;
  // CleanProfile later compares this end with the start of a newer run of the same car, to tell a
  // new promotion from the one played.
  data.EndDate = DateTimeUtils::GetDateTimeFromString(EndDate).value_or(DateTime());
  return data;
}

bool FeatureCarConfig::HaveCompletedUnlockEvent() const {
  return IsAmong(TutorialUnlockEventID, PlayerProfile::Active()->EventsCompleted);
}

// Compares counts, so a feature without races counts as completed (0 == 0).
bool FeatureCarConfig::IsFeatureCompleted() {
  return RaceEventQuery::GetFeatureCarEventsCompleted(*this) ==
         RaceEventQuery::GetFeatureCarEventCount(*this);
}

void FeatureCarConfig::SetFeatureCompleted() {
  std::vector<int>& completed = GetProfileData().EventsCompleted;
  for (const RaceEventData& event : RaceEvents) AddOnce(completed, event.EventID);
}

// ---- Time

bool FeatureCarConfig::StartDateElapsed() {
  bool& hasStarted = GetProfileData().StartDateElapsed;
  const int now = FeatureCarController::GetServerTime();
  // The reference leads into the profile, so the answer is stored there. While the server's time
  // is unknown (-1), the last stored answer stands.
  if (now != -1 && now >= DateTimeUtils::GetUnixTimeStampFromString(StartDate)) hasStarted = true;
  return hasStarted;
}

bool FeatureCarConfig::FeatureExpired() {
  bool& hasExpired = GetProfileData().FeatureExpired;
  // Zero seconds left is already the end. The flag is stored, so turning the clock back doesn't
  // revive the feature.
  if (FeatureTimeRemainingInSeconds() < 1) hasExpired = true;
  return hasExpired;
}

int FeatureCarConfig::FeatureTimeRemainingInSeconds() const {
  return DateTimeUtils::GetUnixTimeStampFromString(EndDate) - DateTimeUtils::GetUnixTimeStampNow();
}
int FeatureCarConfig::TimeToFeatureStartInSeconds() const {
  return DateTimeUtils::GetUnixTimeStampFromString(StartDate) - DateTimeUtils::GetUnixTimeStampNow();
}

std::string FeatureCarConfig::FeatureTimeRemainingText() const {
  const int seconds = std::max(FeatureTimeRemainingInSeconds(), 0);
  // The short pattern leaves out argument 0, the hours: 3725 seconds give 1:02:05, and 3599 give
  // 59:59.
  return Format(seconds < 3600 ? "{1:D2}:{2:D2}" : "{0}:{1:D2}:{2:D2}", seconds / 3600, seconds / 60 % 60,
                seconds % 60);
}

std::string FeatureCarConfig::TimeUntilCarUnlocksText() const {
  constexpr int kHour = 3600, kDay = 24 * kHour;
  const int now = FeatureCarController::GetServerTime();
  if (now == -1) return LocalisationManager::Translate("TEXT_FMCAR_UNLOCKS_SOON");
  const int seconds = std::max(DateTimeUtils::GetUnixTimeStampFromString(StartDate) - now, 0);
  if (seconds >= 8 * kDay) return LocalisationManager::Translate("TEXT_FMCAR_PIN_NEXT_EVENT_TITLE");
  // Whole days are rounded down: 200000 seconds show as 2 days. Below two days the hours aren't
  // split into days, so 172799 seconds become 47:59:59.
  if (seconds >= 2 * kDay) return LocalisationManager::Format("TEXT_FMCAR_UNLOCKS_IN_DAYS", seconds / kDay);
  const std::string time = seconds >= kHour
                               ? Format("{0}:{1:D2}:{2:D2}", seconds / kHour, seconds / 60 % 60, seconds % 60)
                               : Format("{0:D2}:{1:D2}", seconds / 60, seconds % 60);
  return LocalisationManager::Format("TEXT_FMCAR_UNLOCKS_IN", time);
}

// ---- What the player may do

bool FeatureCarConfig::IsFeatureCarEligbleForIntroductions() {
  return StartDateElapsed() && !FeatureExpired() && HaveCompletedUnlockEvent();
}

bool FeatureCarConfig::ShowEventOnMap() {
  if (!HaveCompletedUnlockEvent()) return false;
  const FeatureCarProfileData& data = GetProfileData();
  if (!FeatureExpired()) return data.SeenTutorial;
  // After the end the pin may stay, but not in the multiplayer garage, and only for a player who
  // has met the feature through its tutorial or the showroom.
  return !Handover::GarageInMultiplayerMode && (data.SeenTutorial || data.ShowroomExplanationCount > 0);
}

bool FeatureCarConfig::PlayerCanRace() {
  // The tier to open counts from 1 and the class from 0: a value of 3 asks for class 2. The
  // default of -1 becomes -2, which the lowest class meets too.
  return static_cast<int>(RaceEventQuery::HighestUnlockedClass()) >= FeatureCarTierUnlock - 1 &&
         PlayerProfile::Active()->IsCarOwned(Car) && !FeatureExpired();
}
