// The player on social networks.
//
// STAND-IN: both networks are off without asking the kill switch, and nothing is shared.
#pragma once

#include <string>
#include <vector>

#include "engine/base/reflect.h"
#include "engine/object/event.h"

ENUM(SocialTriggers, None, NewDecal, NewNumberPlate, QrtrMileMilestone, FeatureLivery)

class SocialController {
 public:
  CLASS_ENUM(MessageType, LEVEL_UP, NEW_CAR, UNLOCK_TIER, WIN_RACE, INVITE, SNAPSHOT, WIN_CAR,
             WIN_FEATURE_RACE, WIN_FEATURE_RACE_PRE_RESULTS, SHARE_PROFILE)
  // The detail is a name or a number, by the type.
  static void OnShareButton(MessageType /*type*/, const std::string& /*detail*/, bool /*video*/) {}

  static std::string GetFacebookEmail() { return ""; }  // empty unless he is logged in, as the next
  static std::string GetFacebookNameToDisplay() { return ""; }
  static bool FacebookIsDisabled() { return true; }
  static bool IsSendingTweet() { return false; }
  static bool TwitterSupported() { return false; }
  static bool TwitterSupportedAndLoggedIn() { return false; }
  static inline Event<bool> DoesTwitterUserFollowUsEvent;
  static inline Event<> OnGivenSocialReward;
  static void CheckHasFollowedUsOnTwitter(const Callback<bool>& /*answer*/) {}
  static void SendInviteTweet(const Callback<bool>& wasSent) { wasSent(false); }
  static void PerformFollowUsOnTwitter(const Callback<bool>& follows) { follows(false); }
  static inline bool LoggedIntoFacebook = false;
  static std::vector<std::string> GetFacebookPermissions() { return {}; }
  static void ShareLevelUp() {}
  static bool IsVideoReplayAvailable() { return false; }
  // What the player is being asked to share.
  static constexpr float NaggableMilestones[] = {8, 9, 10, 12};  // seconds
  static void ClearSocialNagTrigger() {}
  static SocialTriggers CurrentSocialNag() { return SocialTriggers::None; }
  static void SetNewSocialNagTrigger(SocialTriggers /*trigger*/, const std::string& /*detail*/) {}
  static void ClearCurrentNag() {}
  static void ClearFeatureLiveryNag() {}  // only when it is that one
};
