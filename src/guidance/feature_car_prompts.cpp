/*
 * Introduces feature cars, schedules reminders of them, and judges whether a race is worth a
 * picture. The introductions share a countdown in the profile: it must stand at zero for one to be
 * shown, and each one that is tried fills it up again. Confirming a popup runs one of the OnStart
 * methods, which put the showroom on the stack and, as a rule, a cutscene on top of it. Those
 * methods take no arguments, so they look the car up again or rely on what was left in
 * Handover::Dealer.
 */
#include "guidance/feature_car_prompts.h"

#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "cars/car_database.h"
#include "core/date_time_utils.h"
#include "core/metrics_log.h"
#include "economy/notification_manager.h"
#include "handover/dealer.h"
#include "offers/agent_deals_manager.h"
#include "platform/base_device.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "social/social_controller.h"
#include "texts/localisation_manager.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen_manager.h"

static std::string NameOf(const FeatureCarConfig& feature) {
  return CarDatabase::Instance().GetCarNiceName(feature.Car);
}

// ---- Introductions

bool FeatureCarPrompts::CanShowFeatureCarCutscene() {
  return Player().RacesRemainingUntilNextFeatureCarCutscene == 0;
}

void FeatureCarPrompts::ResetRacesUntilNextCutscene() {
  Player().RacesRemainingUntilNextFeatureCarCutscene =
      FeatureCarDatabase::Instance().Data().NumberOfRacesBetweenFeatureCarCutscenes;
}

// The agent's deal is held back and the countdown restarted before the popup is tried, so both
// happen even if the manager turns it down.
static bool ShowIntroduction(const PopUp& popUp) {
  AgentDealsManager::BlockNextAgentDeal();
  FeatureCarPrompts::ResetRacesUntilNextCutscene();
  return PopUpManager::Instance()->TryShowPopUp(popUp);
}

bool FeatureCarPrompts::ShowFeatureCarPopupAndCutscene() {
  const FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature || !CanShowFeatureCarCutscene()) return false;
  // Index 0 is the maker's first car. Later ones, and cars outside a maker's series, whose index
  // is negative, get the ordinary introduction.
  const bool isFirstOfMaker = FeatureCarController::GetManufacturerFeatureIndex(feature) == 0;
  PopUp popUp = PopUp::Named(isFirstOfMaker ? "FeatureCars/FirstOfMaker" : "FeatureCars/Introduction");
  popUp.Title = isFirstOfMaker ? feature->IntroPopupTitleString : feature->IntroTitleString;
  popUp.BodyText = feature->IntroBodyString;
  // Replaces the text set above: a maker called "Abc" gives TEXT_FMCAR_INTRO_BODY_ABC.
  if (isFirstOfMaker) popUp.BodyText = "TEXT_FMCAR_INTRO_BODY_" + ToUpper(feature->ManufacturerFeature);
  popUp.FillBody(NameOf(*feature));
  popUp.ConfirmAction = isFirstOfMaker ? &OnStartManufacturerFeatureCarTutorial : &OnStartFeatureCarTutorial;
  return ShowIntroduction(popUp);
}

// The maker's car after the current one, or null if there is no current car, none follows, its
// introduction was seen already, or it isn't eligible. It only reads the mark of having been seen
// and doesn't set it.
FeatureCarConfig* FeatureCarPrompts::GetFutureManufacturerFeatureCarForIntro() {
  const FeatureCarConfig* current = FeatureCarController::GetCurrentFeatureCarConfig();
  FeatureCarConfig* next = current ? FeatureCarController::FeatureBeside(*current, 1) : nullptr;
  if (!next || next->GetProfileData().SeenFutureFeatureIntro) return nullptr;
  return next->IsFeatureCarEligbleForIntroductions() ? next : nullptr;
}

bool FeatureCarPrompts::ShowFutureFeatureCarPopupAndCutscene(FeatureCarConfig* feature) {
  if (!feature || !CanShowFeatureCarCutscene()) return false;
  // Set before the popup, because the confirm action can't be told which car is meant. They stay
  // set if the popup is refused or cancelled.
  Handover::Dealer.FeatureCarOverride = Handover::Dealer.CutsceneFeatureCarOverride = feature;
  PopUp popUp = PopUp::Named("FeatureCars/NextOfMaker");
  popUp.FillBody(feature->ManufacturerFeature, NameOf(*feature));
  popUp.ConfirmAction = &OnStartFutureFeatureCarIntro;
  return ShowIntroduction(popUp);
}

// The workshop goes beneath the showroom, unless it is on the stack already, so that there is a
// screen to go back to.
static void GoToShowroom() {
  VexaScreenManager& screens = *VexaScreenManager::Instance();
  if (!screens.IsScreenOnStack(ScreenID::Workshop)) screens.PushScreen(ScreenID::Workshop);
  screens.PushScreen(ScreenID::Showroom);
}

// The showroom is pushed before the car is looked up. If the feature has ended while the popup was
// open, the player just arrives there, and no event is logged.
void FeatureCarPrompts::OnStartFeatureCarTutorial() {
  GoToShowroom();
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature) return;
  FeatureCarProfileData& seen = feature->GetProfileData();
  if (seen.SeenFutureFeatureIntro) {  // he knows the car
    Handover::Dealer.ScreenMode = ShowroomMode::FeatureCar;
    Handover::Dealer.FeatureCarOverride = feature;
    Handover::Dealer.LastColorIndex = feature->PopupCarColorIndex;
    // The cutscene is skipped on this path, so the tutorial is marked as seen right here.
    seen.SeenTutorial = true;
  } else {
    VexaScreenManager::Instance()->PushScreen(ScreenID::ShowroomFeatureCarCutscene);
  }
  Log::AnEvent(Events::FeatureWelcome);
}

void FeatureCarPrompts::OnStartManufacturerFeatureCarTutorial() {
  GoToShowroom();
  VexaScreenManager::Instance()->PushScreen(ScreenID::ShowroomManufacturerFeatureCarCutscene);
  Log::AnEvent(Events::ManufacturerFeatureWelcome);
}

void FeatureCarPrompts::OnStartFutureFeatureCarIntro() {
  GoToShowroom();
  VexaScreenManager::Instance()->PushScreen(ScreenID::ShowroomFeatureCarCutscene);
  Log::AnEvent(Events::FutureFeatureWelcome);
}

// ---- Reminders

static void Remind(const FeatureCarConfig& feature, const std::string& prefix, int alarm,
                   const std::string& name) {
  // The alarm is in Unix seconds, and one that is due now or has passed is dropped, so callers
  // needn't check. The prefix serves twice: FCAR_START_ with the car's key makes the id, which
  // keeps each kind of reminder for each car apart, and TEXT_FCAR_START_NOTIF is its text.
  const int secondsAfterNow = alarm - DateTimeUtils::GetUnixTimeStampNow();
  if (secondsAfterNow <= 0) return;
  NotificationManager::Active().FindMatchUpdateID(
      secondsAfterNow, prefix + feature.Car, LocalisationManager::Format("TEXT_" + prefix + "NOTIF", name),
      LocalisationManager::Translate("TEXT_BUTTON_SHOW_ME"), NotificationGroupType::FEATURE_EVENT);
}

void FeatureCarPrompts::UpdateLocalNotifs() {
  constexpr int kDay = 24 * 3600;
  const int serverTime = FeatureCarController::GetServerTime();
  // A server time of -1 means that it isn't known, and without it the dates can't be compared with
  // this device's clock.
  if (!CarDatabase::IfThere() || serverTime == -1) return;
  // How far the device's clock is ahead of the server's. If the device says 1000 and the server
  // 400, the shift is 600, and a start at 5000 is due when the device says 5600.
  const int shift = DateTimeUtils::GetUnixTimeStampNow() - serverTime;
  for (FeatureCarConfig& feature : FeatureCarDatabase::Instance().Data().FeatureCars) {
    // Leaves out features that are over and those that begin in 30 days or later.
    if (feature.FeatureExpired() || feature.TimeToFeatureStartInSeconds() >= 30 * kDay) continue;
    const int start = DateTimeUtils::GetUnixTimeStampFromString(feature.StartDate) + shift;
    const int end = DateTimeUtils::GetUnixTimeStampFromString(feature.EndDate);
    const int place = FeatureCarController::GetManufacturerFeatureIndex(&feature);
    // Not part of a maker's series: it has a beginning and an end of its own, and both reminders
    // name the car.
    if (place < 0) {
      Remind(feature, "FCAR_START_", start, NameOf(feature));
      Remind(feature, "FCAR_END1_", end, NameOf(feature));
      continue;
    }
    const std::string maker = feature.LocalisedManufacturerName();
    // The first car opens the maker's whole event, so the maker is named; each later one is
    // announced as a car that is unlocked.
    if (place == 0)
      Remind(feature, "FMCAR_START_", start, maker);
    else
      Remind(feature, "FMCAR_UNLOCK_", start, NameOf(feature));
    // Only the last car of the series speaks of the end, or the player would hear of it once for
    // every car. With the end 10 days away, the reminders come in 3 and in 9 days; with 5 days
    // left, the first would lie in the past, and Remind drops it.
    if (feature == *FeatureCarController::GetManufacturerFeatures(feature.ManufacturerFeature).back()) {
      Remind(feature, "FMCAR_END7_", end - 7 * kDay, maker);
      Remind(feature, "FMCAR_END1_", end - kDay, maker);
    }
  }
}

// ---- Pictures of races

bool FeatureCarPrompts::ShouldCaptureFeatureCarRaceScreenshot() {
  // Native sharing does instead of Twitter, and then nobody has to be logged in.
  const bool sharesNatively = BasePlatform::ActivePlatform().UsesNativeSharing();
  if (!SocialController::TwitterSupported() && !sharesNatively) return false;
  if (BaseDevice::ActiveDevice()->IsLowMemoryDevice()) return false;
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  if (!feature || (!sharesNatively && !SocialController::TwitterSupportedAndLoggedIn())) return false;
  // The limit itself still passes: if it were 3, a player who declined three times would still get
  // a picture, and after the fourth he wouldn't.
  return feature->GetProfileData().RaceResultsTweetDeclinedCount <=
         FeatureCarProfileData::MaxFeatureCarEventTweetDeclined;
}
