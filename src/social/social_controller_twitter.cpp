// Tweets, and the cash that they earn.
#include "career/social_database.h"
#include "core/metrics_log.h"
#include "core/wait_clock.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "profile/topics/player_sharing.h"
#include "social/services/twitter_listener.h"
#include "social/social_controller.h"
#include "social/social_metrics.h"
#include "social/social_texts.h"

namespace {

// While gSendWaiter is set, a tweet or a follow awaits its answer; IsSendingTweet reads just that,
// so it is true during a follow as well.
Ref<SceneObject> gSendWaiter, gHasFollowedWaiter;

BasePlatform& TwitterPlatform() {
  return BasePlatform::ActivePlatform();
}

// The answer is false in any case, so a caller can alert the player and give up in one statement.
bool Refuse(std::string_view reasonID) {
  TwitterPlatform().Alert(LocalisationManager::Translate(reasonID));
  return false;
}

// Frees gSendWaiter for the next tweet or follow, whether this one succeeded or not.
void TwitterActionDealtWith(bool /*success*/) {
  gSendWaiter = nullptr;
  SocialController::TweetEnded();
}

// The platform has one answer at a time: while somebody waits for it, nobody else hears it.
template <class Listener>
void Await(Ref<SceneObject>& waiter, const char* name, const TwitterSentCallBack& completion) {
  // A second completion is dropped, not queued. If two tweets are sent before an answer comes,
  // both go to the platform, but only the first one's completion is registered.
  if (waiter) return;
  waiter = new SceneObject(name);
  Listener* listener = waiter->Add<Listener>();
  listener->TwitterFinished = &TwitterActionDealtWith;
  listener->TwitterFinished += completion;
}

// Other programs can read it only in local storage. Empty when the game came without it.
std::string InvitationPicture() {
  constexpr std::string_view kName = "vexa_title_screen.jpg";
  const std::string path = FileUtils::GetLocalStorageFilePath(kName);
  // Copied at the first invitation; later ones find the file. The check is repeated afterwards, so
  // a failed copy gives an empty path and the invitation goes without a picture.
  if (!FileExists(path))
    if (const auto bytes = ReadFile(FileUtils::GetStreamingFilePath(kName))) WriteFile(path, *bytes);
  return FileExists(path) ? path : "";
}

}  // namespace

bool SocialController::TrySendTweet(Text contents, Text url, Text image,
                                    const TwitterSentCallBack& completion) {
  // When either check refuses, the completion isn't called: the caller learns it from the false
  // alone.
  if (!TwitterSupported()) return Refuse("TEXT_TWITTER_DISABLED");
  if (!TwitterPlatform().CanSendTweet()) return Refuse("TEXT_TWITTER_LOGIN");
  // The listener must be in place before SendTweet, or a quick answer would reach nobody.
  Await<TwitterListener>(gSendWaiter, "TwitterSendWaiter", completion);
  TweetStarted();
  TwitterPlatform().SendTweet(contents, url, image);
  return true;
}

// The overload for tweets that earn cash. One that shouldn't earn must pass its own completion,
// even an empty one.
bool SocialController::TrySendTweet(Text contents, Text url, Text image) {
  return TrySendTweet(contents, url, image, &TwitterRewardCash);
}

bool SocialController::IsSendingTweet() {
  return static_cast<bool>(gSendWaiter);
}

void SocialController::TwitterRewardCash(bool success) {
  if (!success) return;
  PlayerProfile& player = Player();
  // Read before the reward, so that the log can give the difference. Once the limit is reached
  // that is 0, yet the tweet is still logged and counted.
  const int cash = player.GetCurrentCash(), gold = player.GetCurrentGold();
  HandleSocialCashReward();
  Log::AnEvent(Events::SocialInteraction,
               {{Parameters::Pltfrm, SocialMetrics::TwitterEventName},
                {Parameters::Intfrm, std::exchange(metricsSocialEvent, SocialMetrics::NotSet)},
                {Parameters::DCsh, std::to_string(player.GetCurrentCash() - cash)},
                {Parameters::DGld, std::to_string(player.GetCurrentGold() - gold)}});
  ++player.Sharing().CumulativeTweets;
}

// The hours count from the last tweet that was paid for.
bool SocialController::HandleSocialCashReward() {
  const SocialData& rules = SocialDatabase::SocialData();
  PlayerProfile& player = Player();
  const DateTime now = WaitClock::Now();
  // With 24 hours and 3 allowed, tweets paid at 9:00, 10:00 and 11:00 use up the count. One at
  // 12:00 gets nothing and doesn't move the time, so payment resumes just after 11:00 the next
  // day.
  if (player.Sharing().TwitterCashRewardsTime.AddHours(rules.TwitterCashRewardTimeHours) < now) {
    player.Sharing().TwitterCashRewardsTime = now;
    player.Sharing().TwitterCashRewardsCount = 0;
  }
  if (player.Sharing().TwitterCashRewardsCount >= rules.TwitterCashRewardAllowed) return false;
  player.Sharing().TwitterCashRewardsTime = now;
  ++player.Sharing().TwitterCashRewardsCount;
  player.AddCash(SocialDatabase::GetCashRewardForTwitter());
  OnGivenSocialReward();
  return true;
}

void SocialController::SendInviteTweetAction(const TwitterSentCallBack& completion) {
  // The caller's completion takes the place of TwitterRewardCash, so an invitation earns no cash
  // by itself.
  TrySendTweet(SocialTexts::Compose("TEXT_TWITTER_APP_INVITE", SocialTexts::Device()), "",
               InvitationPicture(), completion);
  metricsSocialEvent = SocialMetrics::InviteSocialEventName;
}

void SocialController::PerformFollowUsOnTwitter(const TwitterSentCallBack& completion) {
  if (!TwitterPlatform().CanSendTweet()) {
    Refuse("TEXT_TWITTER_LOGIN");
    return;
  }
  // Shares its waiter with tweets, so a follow that starts while a tweet is awaited doesn't get
  // its completion registered.
  Await<TwitterListener>(gSendWaiter, "TwitterFollowWaiter", completion);
  TwitterPlatform().FollowUsOnTwitter();
}

void SocialController::CheckHasFollowedUsOnTwitter(const TwitterSentCallBack& completion) {
  Await<TwitterListenerWithResult>(gHasFollowedWaiter, "TwitterHasFollowedWaiter", completion);
  TwitterPlatform().HasFollowedUsOnTwitter();
}
