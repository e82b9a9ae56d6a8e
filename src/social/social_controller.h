// The player on social networks: what he shares, his sign-in, and the pictures of other players.
//
//   SocialController::OnShareButton(SocialController::MessageType::NEW_CAR, carName, false);
//
// The platform talks to the networks, and answers through iOSEvents. The component hears those, and runs what
// takes time. A source file for each topic stands in networks/.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/draw/pictures/texture.h"
#include "social/services/facebook_permissions.h"

ENUM(SocialTriggers, None, NewDecal, NewNumberPlate, QrtrMileMilestone, FeatureLivery)
ENUM(SharePlatform, Facebook, Twitter, Native, NativeVideo)  // native: the device's own way to share

struct fbFriendInfo {
  std::string id, name, first_name, last_name, email;
};

using TwitterSentCallBack = Callback<bool>;  // has sent

class SocialController : public Singleton<SocialController> {
 public:
  using Text = const std::string&;
  CLASS_ENUM(MessageType, LEVEL_UP, NEW_CAR, UNLOCK_TIER, WIN_RACE, INVITE, SNAPSHOT, WIN_CAR,
             WIN_FEATURE_RACE, WIN_FEATURE_RACE_PRE_RESULTS, SHARE_PROFILE)

  // ---- The switches. They follow the kill switches until somebody sets them.
  static bool FacebookIsDisabled();  // only hides buttons
  static bool TwitterSupported();
  static bool TwitterSupportedAndLoggedIn();
  static void SetFacebookDisabled(bool disabled) { sFacebookIsDisabled = disabled; }
  static void SetTwitterDisabled(bool disabled) { sTwitterIsDisabled = disabled; }
  static void CheckSocialKillswitches();
  static void ShutdownSocialMedia();  // the game platform, too

  // ---- What the player is being asked to share
  static constexpr float NaggableMilestones[] = {8, 9, 10, 12};  // seconds
  static SocialTriggers CurrentSocialNag() { return sNag; }
  static Text CurrentSocialNagValue() { return sNagValue; }
  static void SetNewSocialNagTrigger(SocialTriggers trigger, Text value);
  static void ClearSocialNagTrigger() { SetNewSocialNagTrigger(SocialTriggers::None, ""); }

  // ---- Sharing (social_controller_shares.cpp). The detail is a name or a number, by the type.
  static void OnShareButton(MessageType type, Text detail, bool video);
  static void HandleShareButton(SharePlatform platform);  // what the last button asked for
  static void ShareLevelUp(SharePlatform platform, Text level);
  static void ShareNewCar(SharePlatform platform, Text carName);
  static void ShareTierUp(SharePlatform platform, Text tier);
  static void ShareInvite(SharePlatform platform);
  static void ShareRaceWon(SharePlatform platform, Text bossName);  // empty for any other rival
  static void ShareCarWon(SharePlatform platform, Text carName);
  static void ShareFeatureRaceWon();
  static void ShareProfile(SharePlatform platform);
  static std::string ProfileSnapshotPath();         // where the picture of his card must lie by then
  static void SendLeagueWonTweet(Text leagueName);  // "BRONZE"
  static bool ShareSnapshot(Text message);          // the last screenshot; without a message, one that fits
  static void ShareNativeByScreenshot(Text message);
  static void ShareNativeWithOptionalImage(Text message, Text image);
  static bool TryShareImage(Text contents, Text url, Text image);
  static bool IsVideoReplayAvailable();
  static bool SocialRewardAllowed() { return false; }
  static void OnCloseButton();  // of a popup that took the place of another

  static inline std::string metricsSocialEvent = "NotSet";  // what is being shared
  static inline Event<> OnGivenSocialReward;

  // ---- Facebook (social_controller_facebook.cpp)
  static inline bool LoggedIntoFacebook = false;
  static void SetLoggedIntoFacebook(bool loggedIn);                               // the profile notes it, too
  static std::vector<std::string> GetFacebookPermissions() { return {"email"}; }  // asked for at a sign-in
  static void PostToFacebookStream(Text name, Text caption, Text description, bool useBossIcon);
  static std::string GetBossImageURL();  // empty unless the race is a boss's last
  // What is sent after the next sign-in: one of them, the request first.
  static void InitiateFacebookAppRequest();
  static void CancelFacebookAppRequest();
  static void InitiateFacebookStreamPost();
  static void CancelFacebookStreamPost();

  static void GetFacebookUserInfo();
  static void GetFacebookUserPermissions();
  static void RequestFacebookUserPermissions(const std::vector<std::string>& permissions);
  static void RevokeFacebookUserPermission(Text permission);

  // Empty until the network has answered.
  static std::string GetFacebookID();
  static std::string GetFacebookTokenForBusiness();
  static std::string GetFacebookEmail();
  static std::string GetFacebookName();  // these three in letters that the game has
  static std::string GetFacebookFirstName();
  static std::string GetFacebookLastName();
  static int GetFacebookFriendsCount() { return 0; }
  static bool CanDisplayFacebookName();
  static std::string GetFacebookNameToDisplay();  // empty unless he is signed in, and it can be shown
  static FacebookPermissions GrantedFacebookPermissions();
  static inline Event<const fbFriendInfo&> fbGotFriendInfoEvent;

  // ---- Twitter (social_controller_twitter.cpp). True when the platform has taken the tweet.
  static bool TrySendTweet(Text contents, Text url, Text image, const TwitterSentCallBack& completion);
  static bool TrySendTweet(Text contents, Text url = "", Text image = "");  // for the cash reward
  static void TwitterRewardCash(bool success);
  static bool HandleSocialCashReward();  // false when the day's rewards are used up
  static void SendInviteTweetAction(const TwitterSentCallBack& completion);
  static void PerformFollowUsOnTwitter(const TwitterSentCallBack& completion);
  static void CheckHasFollowedUsOnTwitter(const TwitterSentCallBack& completion);
  static bool IsSendingTweet();
  static inline Event<bool> DoesTwitterUserFollowUsEvent;
  static inline Event<> TweetStarted, TweetEnded;  // moments to free memory

  // ---- Pictures of players (social_controller_pictures.cpp). Each network answers through its own events, perhaps
  // before the call returns: those below, GameCenterManager's and GooglePlayGamesController's.
  static constexpr int profilePicCachedFilesLimit = 100, FriendPicSize = 256;
  static std::string FriendsPicsPath();
  // Whether any network was asked.
  static bool GetPlayerProfilePic(Text userName, Text facebookID, Text gamecenterID, Text googlePlayGamesID);
  // Whether it was at hand.
  static bool CheckForFacebookProfilePicInCache(Text facebookID);
  static bool CheckForGameCenterProfilePicInCache(Text gamecenterID);
  static bool CheckForGooglePlusProfilePicInCache(Text googlePlayGamesID);
  static bool GetFacebookPic(Text url, Text userID, bool isLarge);
  static void GetFacebookFriendProfilePic(Text user);
  static void CheckAndShrinkProfilePicCache();
  static void ClearProfilePicCache();
  static Asset<Texture> LoadProfilePicFromCache(Text path);  // blank when it can't be read
  static Asset<Texture> LoadFriendPicFromCache(Text userID, bool isGC);
  static inline Event<Text, Text> fbGotProfilePicEvent;  // user, path
  static inline Event<Text> fbGotProfilePicFailedEvent;  // a user, a reason or nothing

 private:
  void OnCreate() override;
  void ListenToFacebook();
  void ListenForPictures();
  static void PutPopUpAside();  // OnCloseButton brings it back
  static void fbRequestFailed(int errorCode);

  static inline std::optional<bool> sFacebookIsDisabled, sTwitterIsDisabled;
  static inline SocialTriggers sNag = SocialTriggers::None;
  static inline std::string sNagValue;
};
