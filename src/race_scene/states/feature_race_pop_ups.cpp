/*
 * Leads the player through a chain of popups after a feature car's race. A win brings the praise;
 * if a picture was captured, confirming it brings the offer to share, whose two buttons call back
 * into this object. The steps share mVariant and the picture held by ScreenshotCapture, which is
 * let go as soon as the chain ends without sharing. The current event has to stay the race just
 * run throughout, since the feature and the names are looked up from it each time.
 */
#include "race_scene/states/feature_race_pop_ups.h"

#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "cars/car_database.h"
#include "engine/app/screen.h"
#include "engine/base/random.h"
#include "platform/base_platform.h"
#include "race/race_event_info.h"
#include "social/screenshot_capture.h"
#include "social/social_controller.h"
#include "social/vexa_video_capture.h"
#include "ui/cameras/resolution_manager.h"
#include "ui/popups/pop_up_manager.h"

namespace {

// After its last race, another one may be current.
FeatureCarConfig& Feature() {
  // Both pointers are followed unchecked, so there has to be a current event and it has to belong
  // to a feature car.
  return *FeatureCarController::GetFeatureOf(*RaceEventInfo::Instance().CurrentEvent);
}

void Show(PopUp popUp, const std::string& title, const std::string& body) {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  popUp.Title = title;
  popUp.BodyText = body;
  // Comes after BodyText is set, as it is that body which takes the names of the car and the
  // event.
  popUp.FillBody(
      LocalisationManager::Translate(CarDatabase::Instance().GetCar(race.LocalPlayerCarDBKey)->MediumName()),
      LocalisationManager::Translate(race.CurrentEvent->EventName));
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

}  // namespace

void FeatureRacePopUps::AfterRace(bool won) {
  // A loss, or a win while a video is being recorded, brings no popup, so the picture is freed at
  // once.
  if (won && !VexaVideoCapture::IsRecording())
    ShowFeatureEventWonPopup();
  else
    ScreenshotCapture::FreeScreenGrabber();
}

void FeatureRacePopUps::ShowFeatureEventWonPopup() {
  const int races = RaceEventQuery::GetFeatureCarEventsCompleted(Feature());  // with this one
  // The last race has its own words: after TEXT_FCAR_RACEWIN_2_TITLE may come
  // TEXT_FCAR_RACEWIN_FINAL_TITLE.
  const std::string race = Feature().IsFeatureCompleted() ? "FINAL" : std::to_string(races);
  PopUp popUp = PopUp::Named("Race/FeatureWon");
  // Without a picture there is nothing to share, and the chain ends with the praise.
  if (ScreenshotCapture::GetScreenGrabberTexture())
    popUp.ConfirmAction = {this, &FeatureRacePopUps::ShowFeatureEventTweetPopup};
  Show(popUp, Format("TEXT_FCAR_RACEWIN_{0}_TITLE", race), Format("TEXT_FCAR_RACEWIN_{0}_BODY", race));
}

void FeatureRacePopUps::ShowFeatureEventTweetPopup() {
  // Drawn only while it is 0, so an offer that returns after the login alert keeps its words.
  if (mVariant == 0) mVariant = GameRandom().Range(1, 4);
  const std::string variant = Feature().IsFeatureCompleted() ? "FINAL" : Format("V{0}", mVariant);
  // Both sides shrink by the same factor, which keeps the screen's proportions. The fraction is
  // cut off: 1010 pixels become 353 before they are turned into world units.
  const auto shownSize = [](int pixels) {
    return ResolutionManager::PixelSizeToWorldSpaceSize(TruncateToInt(static_cast<float>(pixels) * 0.35f));
  };
  PopUp popUp = PopUp::Named("Race/FeatureShare");
  popUp.Graphic = ScreenshotCapture::GetScreenGrabberTexture();
  popUp.ImageWidth = shownSize(Screen::Width());
  popUp.ImageHeight = shownSize(Screen::Height());
  popUp.CancelAction = {this, &FeatureRacePopUps::FeatureEventDontTweet};
  popUp.ConfirmAction = {this, &FeatureRacePopUps::FeatureEventTweet};
  Show(popUp, Format("TEXT_FCAR_TWEETOFFER_TITLE_{0}", variant),
       Format("TEXT_FCAR_TWEETOFFER_BODY_{0}", variant));
}

void FeatureRacePopUps::FeatureEventDontTweet() {
  ScreenshotCapture::FreeScreenGrabber();
  // Refusals in a row are counted in the profile; agreeing to share sets the count back to 0.
  ++Feature().GetProfileData().RaceResultsTweetDeclinedCount;
  mVariant = 0;
}

void FeatureRacePopUps::FeatureEventTweet() {
  Feature().GetProfileData().RaceResultsTweetDeclinedCount = 0;
  BasePlatform& platform = BasePlatform::ActivePlatform();
  // Sharing through the platform needs no Twitter login, so either one is enough.
  if (platform.UsesNativeSharing() || SocialController::TwitterSupportedAndLoggedIn()) {
    mVariant = 0;
    // The picture is not freed here, unlike after a refusal, since it is what gets saved and
    // shared.
    return ScreenshotCapture::SaveAndTweetFeatureRaceScreenshot();
  }
  platform.Alert(LocalisationManager::Translate("TEXT_TWITTER_LOGIN"));
  // The offer returns, so the player can log in and try again, or decline. The variant and the
  // picture are left alone for it.
  ShowFeatureEventTweetPopup();
}
