// What each share button says, and where it goes.
#include "audio/audio_event.h"
#include "audio/audio_manager.h"
#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "cars/car_database.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "race/race_event_info.h"
#include "social/screenshot_capture.h"
#include "social/services/skarn_replay_kit.h"
#include "social/social_controller.h"
#include "social/social_metrics.h"
#include "social/social_texts.h"
#include "social/vexa_video_capture.h"
#include "ui/popups/pop_up_manager.h"

using namespace SocialMetrics;
using namespace SocialTexts;

namespace {

using Text = const std::string&;

// Set by OnShareButton and read by HandleShareButton. Without native sharing these are two
// separate calls, so the type and its detail have to outlive the first one.
SocialController::MessageType gMessageType{};
std::string gMessageDetail;
// Copies, last in and first out: ShowPopUpFromStack takes one off the back at a time.
std::vector<PopUp> gPopUpStack;     // to be shown again after a share
// One slot, filled by ShareNativeByScreenshot and emptied by ReShowPopup or, when the popup has
// already come back another way, by HandleShareButton.
std::optional<PopUp> gHiddenPopUp;  // while a screenshot is taken

std::string Translate(std::string_view textID) {
  return LocalisationManager::Translate(textID);
}

std::string Store() {
  return BasePlatform::ActivePlatform().GetTargetAppStoreFriendlyName();
}

void Post(std::string_view titleID, Text description, bool useBossIcon = false) {
  SocialController::PostToFacebookStream(Translate(titleID), Translate("TEXT_GAME_TITLE_FULL"), description,
                                         useBossIcon);
}

// A post and a tweet name the device, and a screenshot names the store, after what they are about.
struct Message {
  // Text IDs, not words: they are translated when sent. Text serves both tweets and screenshots.
  // Tag is no text but the name that goes to the metrics.
  const char *FacebookTitle, *FacebookText, *Text, *Tag;
};

// The details come first and the device or store last, so a text must number its values in that
// order: for level 12, "12" is value 0 and the device or store is value 1. NativeVideo takes the
// last branch too, since only a won race has a video to offer.
template <class... Details>
void Send(SharePlatform platform, const Message& message, const Details&... details) {
  if (platform == SharePlatform::Facebook)
    Post(message.FacebookTitle, Compose(message.FacebookText, details..., Device()));
  else if (platform == SharePlatform::Twitter)
    SocialController::TrySendTweet(Compose(message.Text, details..., Device()));
  else
    SocialController::ShareNativeByScreenshot(Compose(message.Text, details..., Store()));
  // TwitterRewardCash takes this name for its log entry and leaves NotSet in its place.
  SocialController::metricsSocialEvent = message.Tag;
}

// A boss outranks a quarter-mile milestone, which outranks a plain win. Only the boss post asks
// for the boss icon. RaceWonText makes the same choice for the other networks, so a change of
// order belongs in both.
void PostRaceWon(Text bossName) {
  if (!bossName.empty())
    Post("TEXT_FACEBOOK_BEATBOSS_TITLE", Compose("TEXT_FACEBOOK_BEATBOSS_NAME", bossName, Device()), true);
  else if (SocialController::CurrentSocialNag() == SocialTriggers::QrtrMileMilestone)
    Post("TEXT_FACEBOOK_QTRMILE_TIME_TITLE",
         Compose("TEXT_FACEBOOK_QTRMILE_TIME", SocialController::CurrentSocialNagValue(), Device()));
  else
    Post("TEXT_FACEBOOK_RACE_WON_TITLE", Compose("TEXT_FACEBOOK_RACE_WON", Device()));
}

// Serves the tweet and the native screenshot alike, so here the screenshot's words name the device
// as well.
std::string RaceWonText(Text bossName) {
  if (!bossName.empty()) return Compose("TEXT_TWITTER_BEATBOSS_NAME", bossName, Device());
  if (SocialController::CurrentSocialNag() == SocialTriggers::QrtrMileMilestone)
    return Compose("TEXT_TWITTER_QTRMILE_TIME", SocialController::CurrentSocialNagValue(), Device());
  return Compose("TEXT_TWITTER_RACE_WON", Device());
}

// The game is silent while the recording is on show.
void ShareRaceVideo() {
  if (!SocialController::IsVideoReplayAvailable()) return;
  // The callbacks are for shown, failed and closed. Both ways out must undo the muting, or the
  // game would stay silent after the recording has gone.
  VexaVideoCapture::Share({nullptr, [] { AudioManager::Instance()->MuteAll(); }},
                          {nullptr, [](Text) { AudioManager::Instance()->UnmuteAll(); }},
                          {nullptr, [] { AudioManager::Instance()->UnmuteAll(); }});
}

// The database holds a text ID, which is translated here. An unknown key gives an empty name.
std::string ShortName(Text carKey) {
  const CarInfo* car = CarDatabase::Instance().GetCar(carKey);
  return car ? Translate(car->ShortName()) : "";
}

// The words depend first on the nag that led to the picture, and only then on the car. A current
// car is a precondition, as its key is read before either is looked at.
std::string SnapshotText() {
  const CarGaragePtr car = Player().GetCurrentCar();
  const std::string name = ShortName(car->CarDBKey);
  switch (SocialController::CurrentSocialNag()) {
    case SocialTriggers::FeatureLivery:
      return LocalisationManager::Format("TEXT_FCAR_PRIZEDECAL_TWEET", name);
    case SocialTriggers::NewNumberPlate:
      return Compose("TEXT_TWITTER_NEWLICENCE_PIC", Device());
    case SocialTriggers::NewDecal:
      return Compose("TEXT_TWITTER_NEWDECAL_PIC", SocialController::CurrentSocialNagValue(), Device());
    default:
      break;
  }
  // A part counts as complete when its fitted level equals the number of levels, not one less.
  const auto isComplete = [](eUpgradeType type) {
    return Player().GetUpgradeLevelFitted(type) == CarUpgradeData::NUM_UPGRADE_LEVELS;
  };
  // Asked before the restoration, so a boss car with complete body and tyres is still announced as
  // a boss car.
  if (CarDatabase::IsBossCar(car->CarDBKey)) return Compose("TEXT_TWITTER_BOSSCAR", name, Device());
  if (isComplete(eUpgradeType::BODY) && isComplete(eUpgradeType::TYRES))
    return Compose("TEXT_TWITTER_FULLYRESTORED", name, Device());
  return Compose("TEXT_TWITTER_SEND_PIC", Device());
}

// True only when a popup was really shown. It leaves the stack before the attempt, so one that is
// refused is not tried again by the next call.
bool ShowPopUpFromStack() {
  if (gPopUpStack.empty()) return false;
  const PopUp popUp = std::move(gPopUpStack.back());
  gPopUpStack.pop_back();
  return PopUpManager::Instance()->TryShowPopUp(popUp, PopUpPriority::Default);
}

// It still waits for its answer; whoever asked hears of it only when it can't come back.
void ReShowPopup() {
  // The slot is emptied before anything is shown or told, so a second call finds nothing to do and
  // a share started by KillAction finds the slot free.
  const std::optional<PopUp> popUp = std::exchange(gHiddenPopUp, std::nullopt);
  if (popUp && !PopUpManager::Instance()->TryShowPopUp(*popUp, PopUpPriority::Default)) popUp->KillAction();
}

}  // namespace

// What detail means depends on the type: a level, a tier, a car's name, or a boss's name that is
// empty for an ordinary race. What an earlier share left on the stack is dropped first, so it
// can't come back after this one.
void SocialController::OnShareButton(MessageType type, Text detail, bool video) {
  gPopUpStack.clear();
  gMessageType = type;
  gMessageDetail = detail;
  // A copy is kept, since the manager's own popup may be gone by the time it is to be shown again.
  if (const PopUp* popUp = PopUpManager::Instance()->GetCurrentPopUp()) gPopUpStack.push_back(*popUp);
  // Without native sharing nothing is sent yet: HandleShareButton still has to be called with the
  // chosen network.
  if (BasePlatform::ActivePlatform().UsesNativeSharing())
    HandleShareButton(video ? SharePlatform::NativeVideo : SharePlatform::Native);
}

void SocialController::HandleShareButton(SharePlatform platform) {
  AudioManager::PlaySound(AudioEvent::Frontend_Forward);
  switch (gMessageType) {
    case MessageType::LEVEL_UP:
      ShareLevelUp(platform, gMessageDetail);
      break;
    case MessageType::NEW_CAR:
      ShareNewCar(platform, gMessageDetail);
      break;
    case MessageType::UNLOCK_TIER:
      ShareTierUp(platform, gMessageDetail);
      break;
    case MessageType::WIN_RACE:
    case MessageType::WIN_FEATURE_RACE:
      ShareRaceWon(platform, gMessageDetail);
      break;
    case MessageType::INVITE:
      ShareInvite(platform);
      break;
    // The platform plays no part here: the picture goes through TryShareImage. The empty message
    // lets SnapshotText choose the words.
    case MessageType::SNAPSHOT:
      ShareSnapshot("");
      break;
    case MessageType::WIN_CAR:
      ShareCarWon(platform, gMessageDetail);
      break;
    case MessageType::WIN_FEATURE_RACE_PRE_RESULTS:
      ShareFeatureRaceWon();
      break;
    case MessageType::SHARE_PROFILE:
      ShareProfile(platform);
      break;
    // Only logs. The popup below is still brought back, so the player isn't left without it.
    default:
      LogError("Twitter message requested but no valid message type set!");
  }
  // The popup may be held twice, on the stack and in gHiddenPopUp, and must come back once. For
  // Native the stack's copy goes and ReShowPopup brings back the other. Otherwise the stack's copy
  // is shown now, and if that works the hidden one is dropped, so that ReShowPopup does nothing.
  // If it fails, the hidden one stays as the second chance.
  if (platform == SharePlatform::Native)
    gPopUpStack.clear();  // the screenshot sees to the popup
  else if (ShowPopUpFromStack())
    gHiddenPopUp.reset();
}

void SocialController::ShareLevelUp(SharePlatform platform, Text level) {
  Send(platform,
       {"TEXT_FACEBOOK_LEVELUP_TITLE", "TEXT_FACEBOOK_LEVELUP_NAME", "TEXT_TWITTER_LEVELUP_NAME",
        LevelUpSocialEventName},
       level);
}

void SocialController::ShareNewCar(SharePlatform platform, Text carName) {
  Send(platform,
       {"TEXT_FACEBOOK_NEWCAR_TITLE", "TEXT_FACEBOOK_NEWCAR_NAME", "TEXT_TWITTER_NEWCAR_NAME",
        NewCarSocialEventName},
       carName);
}

void SocialController::ShareTierUp(SharePlatform platform, Text tier) {
  constexpr Message kMessage{"TEXT_FACEBOOK_NEWTIER_TITLE", "TEXT_FACEBOOK_NEWTIER_NAME",
                             "TEXT_TWITTER_NEWTIER_NAME", TierUpSocialEventName};
  // The number of values differs: in a post the device is value 0, in a tweet the tier is value 0
  // and the device value 1.
  if (platform == SharePlatform::Facebook)
    Send(platform, kMessage);  // a post doesn't say which
  else
    Send(platform, kMessage, tier);
}

// There are no details, so the device or store is the only value of the text.
void SocialController::ShareInvite(SharePlatform platform) {
  Send(platform, {"TEXT_EMAIL_APP_INVITE_P3", "TEXT_FACEBOOK_APP_INVITE", "TEXT_TWITTER_APP_INVITE",
                  InviteSocialEventName});
}

void SocialController::ShareCarWon(SharePlatform platform, Text carName) {
  Send(platform,
       {"TEXT_FACEBOOK_CAR_WON_TITLE", "TEXT_FACEBOOK_CAR_WON", "TEXT_TWITTER_WON_CAR",
        PrizeCarSocialEventName},
       carName);
}

// Doesn't go through Send, because the words depend on the boss and the nag, and because this is
// the one share with a video. The metrics name is set after whichever branch ran.
void SocialController::ShareRaceWon(SharePlatform platform, Text bossName) {
  switch (platform) {
    case SharePlatform::Facebook:
      PostRaceWon(bossName);
      break;
    case SharePlatform::Twitter:
      TrySendTweet(RaceWonText(bossName));
      break;
    case SharePlatform::Native:
      ShareNativeByScreenshot(RaceWonText(bossName));
      break;
    case SharePlatform::NativeVideo:
      ShareRaceVideo();
      break;
  }
  metricsSocialEvent = RaceWonSocialEventName;
}

void SocialController::ShareFeatureRaceWon() {
  const RaceEventInfo& race = RaceEventInfo::Instance();
  FeatureCarConfig* feature =
      race.CurrentEvent ? FeatureCarController::GetFeatureOf(*race.CurrentEvent) : nullptr;
  // Outside a race event, or in one that belongs to no feature car, nothing is shared and the
  // metrics name stays as it was.
  if (!feature) return;
  const int completed = RaceEventQuery::GetFeatureCarEventsCompleted(*feature);
  // The first win is tested before the last. Of five events, 1 completed gives 1ST, 5 gives FINAL
  // and 3 a random numbered text; where there is just one event, 1ST wins over FINAL.
  const std::string textID = completed == 1 ? "TEXT_FCAR_RACEWIN_TWEET_1ST"
                             : completed == RaceEventQuery::GetFeatureCarEventCount(*feature)
                                 ? "TEXT_FCAR_RACEWIN_TWEET_FINAL"
                                 : Format("TEXT_FCAR_RACEWIN_TWEET_V{0}", GameRandom().Range(1, 4));
  metricsSocialEvent = FeatureRaceWonSocialEventName;
  // No screenshot is taken here: the picture is the file that ScreenshotCapture names at this
  // moment.
  TryShareImage(LocalisationManager::Format(textID, ShortName(race.LocalPlayerCarDBKey),
                                            Translate(race.CurrentEvent->EventName)),
                "", ScreenshotCapture::CurrentFilename);
}

// Only the path, under one fixed name, so that whoever writes the picture and ShareProfile agree
// on it. The file has to be there before ShareProfile is called.
std::string SocialController::ProfileSnapshotPath() {
  return FileUtils::TemporaryCachePath() + "/ProfileShare.png";
}

void SocialController::ShareProfile(SharePlatform platform) {
  const std::string text = Compose("TEXT_TWITTER_STAT_SHARE", Device());
  // The empty completion picks the overload that doesn't add TwitterRewardCash, so this tweet
  // earns no cash and isn't logged. For Facebook nothing is sent.
  if (platform == SharePlatform::Twitter)
    TrySendTweet(text, "", ProfileSnapshotPath(), {});
  else if (platform != SharePlatform::Facebook)
    TryShareImage(text, "", ProfileSnapshotPath());
}

void SocialController::SendLeagueWonTweet(Text leagueName) {
  // The league's name becomes part of a text ID, so it must be the untranslated form: "X" with the
  // number 2 gives TEXT_POPUPS_MULTIPLAYER_X_LEAGUE_WON_TWEET_2.
  const std::string text = Compose(
      Format("TEXT_POPUPS_MULTIPLAYER_{0}_LEAGUE_WON_TWEET_{1}", leagueName, GameRandom().Range(1, 4)),
      Device());
  if (BasePlatform::ActivePlatform().UsesNativeSharing())
    ShareNativeWithOptionalImage(text + " ", "");  // a link could follow
  else
    TrySendTweet(text);
  metricsSocialEvent = LeagueWonSocialEventName;
}

bool SocialController::ShareSnapshot(Text message) {
  // The words must be ready before the next line clears the nag, because SnapshotText reads it.
  // The nag is cleared for a message of the caller's own, too.
  const std::string text = message.empty() ? SnapshotText() : message;
  ClearSocialNagTrigger();
  metricsSocialEvent = CarSnapshotSocialEventName;
  return TryShareImage(text, "", ScreenshotCapture::CurrentFilename);
}

// The popup is copied, then taken off the screen, and only then is the picture taken, so that it
// isn't in it. ReShowPopup is handed over as the callback that brings it back.
void SocialController::ShareNativeByScreenshot(Text message) {
  const Ref popUps = PopUpManager::Instance();
  if (const PopUp* popUp = popUps->GetCurrentPopUp()) {
    gHiddenPopUp = *popUp;
    popUps->DefaultButtonResponse();  // not its end: nobody is told
  }
  ScreenshotCapture::CaptureAndTweetIfPossible(message, &ReShowPopup);
}

void SocialController::ShareNativeWithOptionalImage(Text message, Text image) {
  BasePlatform::ActivePlatform().ShareText("", message, "", image);
}

bool SocialController::TryShareImage(Text contents, Text url, Text image) {
  return BasePlatform::ActivePlatform().ShareImage(contents, url, image);
}

// Needs a finished recording and a first car that has been bought, besides a device and data that
// allow video.
bool SocialController::IsVideoReplayAvailable() {
  return VexaVideoCapture::IsSupportedAndEnabled() && Player().HasBoughtFirstCar &&
         SkarnReplayKit::Instance().IsPreviewAvailable();
}

void SocialController::PutPopUpAside() {
  const Ref popUps = PopUpManager::Instance();
  if (!popUps->GetCurrentPopUp()) return;
  // Added on top without clearing, so several popups can wait at once. Each call of OnCloseButton
  // brings back the latest of them.
  gPopUpStack.push_back(*popUps->GetCurrentPopUp());
  popUps->DefaultButtonResponse();  // not its end: nobody is told
}

void SocialController::OnCloseButton() {
  AudioManager::PlaySound(AudioEvent::Frontend_Back);
  // The open popup must go before the waiting one is shown, or KillPopUp would hit the one that
  // has just come back.
  if (PopUpManager::Instance()->isShowingPopUp()) PopUpManager::Instance()->KillPopUp();
  ShowPopUpFromStack();
}
