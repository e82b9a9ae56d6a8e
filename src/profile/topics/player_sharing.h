// What the player has shared with friends, and what he was given for it.
#pragma once

#include "profile/topics/topic.h"

// clang-format off
#define PLAYER_SHARING_FIELDS(FIELD) \
  FIELD(int, GPGSignInCancellations, "ggsc") \
  FIELD(bool, HasSignedIntoFacebookBefore, "hsif") \
  FIELD(bool, HasSignedIntoGameCentreBefore, "hsig") \
  FIELD(bool, HasSignedIntoGooglePlayGamesBefore, "hsip") \
  FIELD(bool, FacebookSSORewardAllowed, "fsra", true) \
  FIELD(bool, CanTrySecondFacebookNag, "ct2f", true) \
  FIELD(int, RacesEnteredAtLastFacebookNag, "relf") \
  FIELD(bool, HasLikedOnFacebook, "hlof") \
  FIELD(bool, HasFollowedUsOnTwitter, "hfot") \
  FIELD(int, CumulativeTweets, "ntwe") \
  FIELD(int, CumulativeFBPosts, "nfbp") \
  FIELD(int, LastBodyUpgradeTweetMessage, "lbut", GameRandom().Range(0, 4)) \
  FIELD(int, LastBodyFinishTweetMessage, "lbft", GameRandom().Range(0, 3)) \
  FIELD(int, LastLiveryFitTweetMessage, "llft", GameRandom().Range(0, 3)) \
  FIELD(float, BestTwitterNagTimeQtr, "btnq", 100) \
  FIELD(int, TwitterCashRewardsCount, "tcfc") \
  FIELD(DateTime, TwitterCashRewardsTime, "tcft") \
  FIELD(int, SMSInviteFuelRewardsCount, "sifc") \
  FIELD(DateTime, SMSInviteFuelRewardsTime, "sift", Now()) \
  FIELD(int, EmailInviteFuelRewardsCount, "eifc") \
  FIELD(DateTime, EmailInviteFuelRewardsTime, "eift", Now()) \
  FIELD(int, FacebookInviteFuelRewardsCount, "fifc") \
  FIELD(DateTime, FacebookInviteFuelRewardsTime, "fift", Now()) \
  FIELD(int, TwitterInviteFuelRewardsCount, "tifc") \
  FIELD(DateTime, TwitterInviteFuelRewardsTime, "tift", Now()) \
  FIELD(bool, DoneRateAppTriggerBuyCar, "ratb") \
  FIELD(bool, DoneRateAppTriggerCrewMember, "ratc")
// clang-format on

PROFILE_TOPIC(PlayerSharing, PLAYER_SHARING_FIELDS)
