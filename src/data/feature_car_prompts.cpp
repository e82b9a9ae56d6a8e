// Feature cars: introductions, reminders, and pictures of their races.
#include "core/date_time_utils.h"
#include "core/localisation_manager.h"
#include "data/car_database.h"
#include "data/feature_car_controller.h"
#include "data/feature_car_database.h"
#include "metrics/log.h"
#include "offers/agent_deals_manager.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "screens/garage/showroom_feature_car_cutscene_screen.h"
#include "screens/garage/showroom_screen.h"
#include "social/notification_manager.h"
#include "social/social_controller.h"
#include "ui/pop_up_manager.h"
#include "ui/vexa_screen_manager.h"
#include "visuals/base_device.h"

// Decides when the player hears about a feature car and what happens then. The two introductions
// share a countdown of races in the profile: at 0 a pop-up may be tried, and its confirm action
// opens the showroom, by itself or with a cutscene on top. Apart from that, UpdateLocalNotifs
// turns the dates of the features into notifications on the device, and the last function decides
// whether a race is to be captured as a picture for sharing.
static std::string NameOf(const FeatureCarConfig& feature) {
  return CarDatabase::Instance().GetCarNiceName(feature.Car);
}

// ---- Introductions

bool FeatureCarController::CanShowFeatureCarCutscene() {
  return PlayerProfile::Active()->RacesRemainingUntilNextFeatureCarCutscene == 0;
}

// Starts the countdown again from the configured gap. With a gap of 0 CanShowFeatureCarCutscene is
// true again at once.
void FeatureCarController::ResetRacesUntilNextCutscene() {
  PlayerProfile::Active()->RacesRemainingUntilNextFeatureCarCutscene =
      FeatureCarDatabase::Instance().Data().NumberOfRacesBetweenFeatureCarCutscenes;
}

// The common end of both introductions. The next agent deal is blocked and the countdown restarted
// before the pop-up is tried, so both hold even if TryShowPopUp returns false.
static bool ShowIntroduction(const PopUp& popUp) {
  AgentDealsManager::BlockNextAgentDeal();
  FeatureCarController::ResetRacesUntilNextCutscene();
  return PopUpManager::Instance()->TryShowPopUp(popUp);
}

bool FeatureCarController::ShowFeatureCarPopupAndCutscene() {
  const FeatureCarConfig* feature = GetCurrentFeatureCarConfig();
  if (!feature || !CanShowFeatureCarCutscene()) return false;
  // Place 0 is the first car of a maker's series. Later cars, and those with a negative place
  // because they belong to no series, get the ordinary introduction.
  const bool isFirstOfMaker = GetManufacturerFeatureIndex(feature) == 0;
  PopUp popUp = PopUp::Named(isFirstOfMaker ? "FeatureCars/FirstOfMaker" : "FeatureCars/Introduction");
  popUp.Title = isFirstOfMaker ? feature->IntroPopupTitleString : feature->IntroTitleString;
  popUp.BodyText = feature->IntroBodyString;
  // Replaces the body set just above with the maker's own text: a ManufacturerFeature of "abc"
  // gives the key "TEXT_FMCAR_INTRO_BODY_ABC".
  if (isFirstOfMaker) popUp.BodyText = "TEXT_FMCAR_INTRO_BODY_" + ToUpper(feature->ManufacturerFeature);
  popUp.FillBody(NameOf(*feature));
  popUp.ConfirmAction = isFirstOfMaker ? &OnStartManufacturerFeatureCarTutorial : &OnStartFeatureCarTutorial;
  return ShowIntroduction(popUp);
}

// Gives the car after the current one in its maker's series, or null if its introduction was seen
// or it isn't eligible. In a series of 3, place 1 leads to the car at 2; place 2 gives 3, which is
// past the end, so null.
FeatureCarConfig* FeatureCarController::GetFutureManufacturerFeatureCarForIntro() {
  const FeatureCarConfig* current = GetCurrentFeatureCarConfig();
  const int place = GetManufacturerFeatureIndex(current);
  // This must come before current is dereferenced: when no car is featured, only a negative place
  // keeps the next line from using a null pointer.
  if (place < 0) return nullptr;
  const auto features = GetManufacturerFeatures(current->ManufacturerFeature);
  const auto next = static_cast<size_t>(place) + 1;
  if (next >= features.size() || features[next]->GetProfileData().SeenFutureFeatureIntro) return nullptr;
  return features[next]->IsFeatureCarEligbleForIntroductions() ? features[next] : nullptr;
}

bool FeatureCarController::ShowFutureFeatureCarPopupAndCutscene(FeatureCarConfig* feature) {
  if (!feature || !CanShowFeatureCarCutscene()) return false;
  // The confirm action takes no argument, so the car is left here for both screens. It isn't the
  // current feature, and they couldn't find it that way.
  ShowroomScreen::FeatureCarOverride = ShowroomFeatureCarCutsceneScreen::FeatureCarOverride = feature;
  PopUp popUp = PopUp::Named("FeatureCars/NextOfMaker");
  popUp.FillBody(feature->ManufacturerFeature, NameOf(*feature));
  popUp.ConfirmAction = &OnStartFutureFeatureCarIntro;
  return ShowIntroduction(popUp);
}

static void GoToShowroom() {
  VexaScreenManager& screens = *VexaScreenManager::Instance();
  // Puts the workshop beneath the showroom unless it is on the stack already, so that there is a
  // screen to go back to and no second workshop.
  if (!screens.IsScreenOnStack(ScreenID::Workshop)) screens.PushScreen(ScreenID::Workshop);
  screens.PushScreen(ScreenID::Showroom);
}

// The showroom opens before the feature is looked up, so a player who confirms after the feature
// has ended still gets there, but without a cutscene or a logged event.
void FeatureCarController::OnStartFeatureCarTutorial() {
  GoToShowroom();
  FeatureCarConfig* feature = GetCurrentFeatureCarConfig();
  if (!feature) return;
  FeatureCarProfileData& seen = feature->GetProfileData();
  // A car already introduced as a future feature needs no second cutscene: the showroom is pointed
  // at it directly, and the tutorial is marked as seen here.
  if (seen.SeenFutureFeatureIntro) {  // he knows the car
    ShowroomScreen::ScreenMode = ShowroomScreen::ShowroomMode::FeatureCar;
    ShowroomScreen::FeatureCarOverride = feature;
    ShowroomScreen::SetLastColorIndex(feature->PopupCarColorIndex);
    seen.SeenTutorial = true;
  } else {
    VexaScreenManager::Instance()->PushScreen(ScreenID::ShowroomFeatureCarCutscene);
  }
  Log::AnEvent(Events::FeatureWelcome);
}

void FeatureCarController::OnStartManufacturerFeatureCarTutorial() {
  GoToShowroom();
  VexaScreenManager::Instance()->PushScreen(ScreenID::ShowroomManufacturerFeatureCarCutscene);
  Log::AnEvent(Events::ManufacturerFeatureWelcome);
}

void FeatureCarController::OnStartFutureFeatureCarIntro() {
  GoToShowroom();
  VexaScreenManager::Instance()->PushScreen(ScreenID::ShowroomFeatureCarCutscene);
  Log::AnEvent(Events::FutureFeatureWelcome);
}

// ---- Reminders

static void Remind(const FeatureCarConfig& feature, const std::string& prefix, int alarm,
                   const std::string& name) {
  // The alarm is a Unix time on the device's clock, and the notification is given a delay. An
  // alarm at 1000 with the clock at 400 gives 600 seconds; one that is due now or past is dropped.
  const int secondsAfterNow = alarm - DateTimeUtils::GetUnixTimeStampNow();
  if (secondsAfterNow <= 0) return;
  // The prefix serves twice: with the car's key it forms the ID, which keeps a car's different
  // reminders apart, and "FMCAR_END7_" also leads to the text "TEXT_FMCAR_END7_NOTIF".
  NotificationManager::Active().FindMatchUpdateID(
      secondsAfterNow, prefix + feature.Car, LocalisationManager::Format("TEXT_" + prefix + "NOTIF", name),
      LocalisationManager::Translate("TEXT_BUTTON_SHOW_ME"), NotificationGroupType::FEATURE_EVENT);
}

void FeatureCarController::UpdateLocalNotifs() {
  constexpr int kDay = 24 * 3600;
  const int serverTime = GetServerTime();
  // A server time of -1 means there is none. Used as a time, it would make the shift as large as
  // the whole Unix time.
  if (!CarDatabase::Instantiated() || serverTime == -1) return;
  // How far the device's clock is ahead of the server's. If it is 300 seconds ahead, a start at
  // 10000 is due when the device shows 10300.
  const int shift = DateTimeUtils::GetUnixTimeStampNow() - serverTime;
  for (FeatureCarConfig& feature : FeatureCarDatabase::Instance().Data().FeatureCars) {
    if (feature.FeatureExpired() || feature.TimeToFeatureStartInSeconds() >= 30 * kDay) continue;
    const int start = DateTimeUtils::GetUnixTimeStampFromString(feature.StartDate) + shift;
    const int end = DateTimeUtils::GetUnixTimeStampFromString(feature.EndDate);
    const int place = GetManufacturerFeatureIndex(&feature);
    if (place < 0) {
      Remind(feature, "FCAR_START_", start, NameOf(feature));
      Remind(feature, "FCAR_END1_", end, NameOf(feature));
      continue;
    }
    const std::string maker = feature.LocalisedManufacturerName();
    // The first car opens the maker's series, so its reminder names the maker; later ones name the
    // car that is unlocked.
    if (place == 0)
      Remind(feature, "FMCAR_START_", start, maker);
    else
      Remind(feature, "FMCAR_UNLOCK_", start, NameOf(feature));
    // Only the last car of the series announces its end, or the player would be reminded once for
    // each car.
    if (feature == *GetManufacturerFeatures(feature.ManufacturerFeature).back()) {
      Remind(feature, "FMCAR_END7_", end - 7 * kDay, maker);
      Remind(feature, "FMCAR_END1_", end - kDay, maker);
    }
  }
}

// ---- Pictures of races

bool FeatureCarController::ShouldCaptureFeatureCarRaceScreenshot() {
  const bool sharesNatively = BasePlatform::ActivePlatform().UsesNativeSharing();
  if (!SocialController::TwitterSupported() && !sharesNatively) return false;
  if (BaseDevice::ActiveDevice()->IsLowMemoryDevice()) return false;
  FeatureCarConfig* feature = GetCurrentFeatureCarConfig();
  // Native sharing needs no account. Without it, Twitter must be logged in as well as supported.
  if (!feature || (!sharesNatively && !SocialController::TwitterSupportedAndLoggedIn())) return false;
  return feature->GetProfileData().RaceResultsTweetDeclinedCount <=
         FeatureCarProfileData::MaxFeatureCarEventTweetDeclined;
}
