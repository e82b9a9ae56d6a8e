/*
 * Runs one rewarded video at a time, from the question to the reward. StartFlow copies the video's
 * settings and asks for an advert; Step, called in every frame by VideoClock, waits for it and
 * goes on to ShowVideo, whose callback pays and tells the player how it ended. mState holds the
 * flow together: a new one begins only from Idle, and one that ends, fails or is stopped returns
 * there. OnResultConfirmed comes last and only writes the metrics.
 */
#include "offers/video_for_rewards_manager.h"

#include "audio/audio_manager.h"
#include "career/race_event_query.h"
#include "core/metrics_log.h"
#include "data/ad_database.h"
#include "economy/arrival_manager.h"
#include "economy/currency_utils.h"
#include "economy/fuel_manager.h"
#include "offers/deliver_now.h"
#include "offers/vexa_ad_manager.h"
#include "profile/player_profile.h"
#include "ui/popups/pop_up_manager.h"

namespace {

using Video = VideoForRewardConfiguration;
using Reward = Video::eRewardType;

// Gives the videos their step in every frame.
class VideoClock : public Component {
  void OnFrame() override { VideoForRewardsManager::Instance().Step(); }
};

void LogVideo(Events event, const Video& video, const std::string& provider) {
  Log::AnEvent(event, {{Parameters::AdCfg, EnumName(video.RewardID)},
                       {Parameters::AdNwk, provider},
                       {Parameters::AdLoc, EnumName(video.RewardType)},
                       {Parameters::AdRwType, EnumName(video.RewardType)},
                       {Parameters::AdRwAmt,
                        std::to_string(VideoForRewardsManager::Instance().GetRewardAmount(video))}});
}

}  // namespace

COMPONENT(VideoClock)

VideoForRewardsManager& VideoForRewardsManager::Instance() {
  static VideoForRewardsManager manager;
  return manager;
}

int VideoForRewardsManager::GetRewardAmount(const Video& video) const {
  const int amounts[] = {video.RewardAmountT1, video.RewardAmountT2, video.RewardAmountT3,
                         video.RewardAmountT4, video.RewardAmountT5};
  // Tier 0 takes the amount T1, tier 4 takes T5. Anything beyond falls back to T1, and so does a
  // negative number, which turns into a huge one as size_t.
  const auto tier = static_cast<size_t>(RaceEventQuery::HighestUnlockedClass());
  return amounts[tier < std::size(amounts) ? tier : 0];
}

bool VideoForRewardsManager::VideoAdCapHit(Video::eRewardID id) const {
  const Video* video = AdDatabase::Instance().GetConfiguration(id);
  // A cap applies only where the configuration exists and enables it. For a video that is switched
  // off the limit passed on is 0 rather than the configured number.
  return video && video->EnableVideo24HCap &&
         !Player().CanWatchVideoForFuel(video->Enabled ? video->Video24HCap : 0);
}

// ---- Asking

PopUp VideoForRewardsManager::Prompt(const Video& video, const TextId& title, const TextId& body,
                                     const TextId& confirm) const {
  const bool isBlogger = video.RewardID == Video::eRewardID::WatchForBloggerPrompted;
  PopUp popUp = PopUp::Named(isBlogger ? "Videos/FromBlogger" : "Videos/FromAgent");
  popUp.Title = title;
  popUp.BodyText = body;
  popUp.ConfirmText = confirm;
  const int amount = GetRewardAmount(video);
  if (video.RewardType == Reward::Fuel) popUp.FillBody(amount);
  if (video.RewardType == Reward::Gold) popUp.FillBody(CurrencyUtils::GetColouredGoldString(amount));
  if (video.RewardType == Reward::Cash) popUp.FillBody(CurrencyUtils::GetColouredCashString(amount));
  return popUp;
}

std::optional<PopUp> VideoForRewardsManager::GetPreAdPromptPopup(Video::eRewardID id) {
  const Video* video = AdDatabase::Instance().GetConfiguration(id);
  if (!video || !video->Enabled) return std::nullopt;
  PopUp popUp = Prompt(*video, video->PreAdPromptTitleTextID, video->PreAdPromptBodyTextID,
                       video->PreAdPromptOkButtonTextID);
  popUp.CancelText = video->PreAdPromptCancelButtonTextID;
  // A yes carries just the id, so StartFlow looks the video up again and repeats the tests; a no
  // starts nothing and goes straight to the metrics.
  popUp.ConfirmAction = {this, &VideoForRewardsManager::StartFlow, id};
  popUp.CancelAction = {this, &VideoForRewardsManager::OnResultConfirmed, *video, Result::NotWatching};
  return popUp;
}

// ---- Fetching and showing

void VideoForRewardsManager::StartFlow(Video::eRewardID id) {
  const Video* video = AdDatabase::Instance().GetConfiguration(id);
  // A second request during a running flow is dropped silently, or it would overwrite mVideo while
  // its advert is being fetched or shown.
  if (!IsIdle() || !video || !video->Enabled) return;
  if (VideoAdCapHit(id)) return DisplayResultPopup(*video, Result::VideoCapHit);
  mVideo = *video;
  mAdProvider.clear();
  mHasRetried = false;
  mState = State::Precaching;
  VexaAdManager::Instance()->Precache(mVideo.AdSpace);
  PopUp fetching = PopUp::Named("Videos/Fetching");
  fetching.ConfirmAction = fetching.KillAction = {this, &VideoForRewardsManager::StopWaiting};
  PopUpManager::Instance()->TryShowPopUp(fetching);
}

void VideoForRewardsManager::StopWaiting() {
  // Step and ShowVideo leave Precaching before they close the fetching popup, so if its KillAction
  // runs then, it finds another state and doesn't log a cancel.
  if (mState != State::Precaching) return;
  mState = State::Idle;
  OnResultConfirmed(mVideo, Result::NotWatching);
}

void VideoForRewardsManager::Step() {
  const Ref adverts = VexaAdManager::Instance();
  if (mState != State::Precaching || adverts->IsPrecaching(mVideo.AdSpace)) return;
  if (adverts->HasAdvertToDisplay(mVideo.AdSpace)) return ShowVideo();
  // mHasRetried is false the first time, so a failed fetch is asked for once more; the second
  // failure finds it true and gives up. That makes two attempts in a flow.
  if (!std::exchange(mHasRetried, true)) return adverts->Precache(mVideo.AdSpace);
  mState = State::Idle;
  PopUpManager::Instance()->KillPopUp();
  DisplayResultPopup(mVideo, Result::FailedToDisplay);
}

void VideoForRewardsManager::ShowVideo() {
  const Ref adverts = VexaAdManager::Instance();
  mState = State::Showing;
  mAdProvider = adverts->ProviderFor(mVideo.AdSpace);
  AudioManager::Instance()->MuteAll();
  PopUpManager::Instance()->KillPopUp();
  LogVideo(Events::AdUserStartV4R, mVideo, mAdProvider);
  // If the advert can't be triggered, its end is reported from here; without that the sound would
  // stay muted and the state would stay at Showing, which blocks later videos.
  if (!adverts->ForceTriggerAdvert(mVideo.AdSpace, {this, &VideoForRewardsManager::OnVideoFinished}))
    OnVideoFinished(AdStatus::Failed);
}

// ---- Afterwards

// It pays at once: what he is told then is his already.
void VideoForRewardsManager::OnVideoFinished(AdStatus status) {
  AudioManager::Instance()->UnmuteAll();
  mState = State::Idle;
  // Only a video seen to its end pays; a dismissed or failed one just leads to its popup.
  if (status == AdStatus::Succeeded) GiveReward(mVideo);
  DisplayResultPopup(mVideo, status == AdStatus::Succeeded   ? Result::RewardGiven
                             : status == AdStatus::Dismissed ? Result::UserFailedToFinish
                                                             : Result::FailedToDisplay);
}

// The result counts however the popup ends.
void VideoForRewardsManager::DisplayResultPopup(const Video& video, Result result) {
  if (result == Result::RewardGiven && !video.EnablePostAdPrompt) return OnResultConfirmed(video, result);
  PopUp popUp = PopUp::Named("Videos/Failed");
  if (result == Result::RewardGiven)
    popUp = Prompt(video, video.PostAdPromptTitleTextID, video.PostAdPromptBodyTextID,
                   video.PostAdPromptOkButtonTextID);
  else if (result == Result::VideoCapHit)
    popUp = Prompt(video, video.VideoCapHitPromptTitleTextID, video.VideoCapHitPromptBodyTextID,
                   video.VideoCapHitPromptOkButtonTextID);
  else if (result == Result::UserFailedToFinish)
    popUp = Prompt(video, "TEXT_POPUP_TITLE_VIDEO_AD_FAILED_USER_DIDNT_FINISH_TITLE",
                   "TEXT_POPUP_TITLE_VIDEO_AD_FAILED_USER_DIDNT_FINISH_BODY", "TEXT_BUTTON_OK");
  popUp.ConfirmAction = popUp.KillAction = {this, &VideoForRewardsManager::OnResultConfirmed, video, result};
  // For a popup that is turned away the result is logged right away, or it would be lost.
  if (!PopUpManager::Instance()->TryShowPopUp(popUp)) OnResultConfirmed(video, result);
}

// FailedToDisplay and VideoCapHit pass through without an entry.
void VideoForRewardsManager::OnResultConfirmed(const Video& video, Result result) {
  if (result == Result::NotWatching) LogVideo(Events::AdUserCancelV4R, video, mAdProvider);
  if (result == Result::UserFailedToFinish) LogVideo(Events::AdUserV4RStopEarly, video, mAdProvider);
  if (result == Result::RewardGiven) LogVideo(Events::AdUserV4RComplete, video, mAdProvider);
}

void VideoForRewardsManager::GiveReward(const Video& video) const {
  PlayerProfile& player = Player();
  const int amount = GetRewardAmount(video);
  switch (video.RewardType) {
    case Reward::Fuel:
      FuelManager::Instance().AddFuel(amount, FuelReplenishTimeUpdateAction::KEEP,
                                      FuelAnimationLockAction::OBEY);
      // Fuel is the one reward here that also leaves a timestamp in the profile.
      return player.VideoForFuelTimestamp();
    case Reward::Cash:
      return player.AddCash(amount);
    case Reward::Gold:
      return player.AddGold(amount);
    case Reward::Blogger:
      player.AdPromptBloggerConsumableActive = true;
      // Adds a race to those left, so several videos add up: with 2 left it becomes 3. BloggerWon
      // is raised after the profile has changed, so its listeners find the new number.
      player.SetConsumableRacesLeft(eCarConsumables::PRAgent,
                                    player.GetConsumableRacesLeft(eCarConsumables::PRAgent) + 1);
      return BloggerWon();
    case Reward::ReduceDeliveryTime:
      // If the shortening hands back an arrival, that one is delivered at once; otherwise nothing
      // more is done here.
      if (const auto due = ArrivalManager::Instance().ReduceDeliveryTime(amount)) DeliverNow::doDeliver(*due);
      return;
    case Reward::Invalid:
      return;
  }
}
