// When the player may see adverts, and what he gets for watching videos: the asset "AdConfiguration".
#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/vexa_platform.h"

// The occasions on which there could be one.
ENUM(AdSpace, None, Default, MOTD, CrossMultiplayer, CrossTier2, CrossTier5, VideoFuel, VideoFuelPrompted,
     VideoRPBoost, VideoCash, VideoBlogger, VideoSkipDelivery)

struct VideoForRewardConfiguration {
  CLASS_ENUM(eRewardID, Invalid, InterstitialForCash, PressForFuel, WatchForFuelPrompted,
             WatchForBloggerPrompted, WatchToSkipDeliveryTime)
  CLASS_ENUM(eRewardType, Invalid, Fuel, Cash, Gold, Blogger, ReduceDeliveryTime)

  bool Enabled = false;
  eRewardID RewardID = eRewardID::Invalid;
  ::AdSpace AdSpace = ::AdSpace::None;
  eRewardType RewardType = eRewardType::Invalid;
  // By the highest tier that is open: pips, money, or seconds.
  int RewardAmountT1 = 0, RewardAmountT2 = 0, RewardAmountT3 = 0, RewardAmountT4 = 0, RewardAmountT5 = 0;
  int RewardAmountTX = 0;  // carried along, as the next
  bool EnablePreAdPrompt = false;
  bool EnablePostAdPrompt = false;  // tells the player afterwards what he has got
  // What he is asked, what he is told then, and that he has seen enough for today. {0} is the amount.
  TextId PreAdPromptTitleTextID, PreAdPromptBodyTextID, PreAdPromptOkButtonTextID,
      PreAdPromptCancelButtonTextID;
  TextId PostAdPromptTitleTextID, PostAdPromptBodyTextID, PostAdPromptOkButtonTextID;
  TextId VideoCapHitPromptTitleTextID, VideoCapHitPromptBodyTextID, VideoCapHitPromptOkButtonTextID;
  bool EnableVideo24HCap = false;
  int Video24HCap = 0;  // videos a day

  RECORD(Enabled, RewardID, AdSpace, RewardType, RewardAmountT1, RewardAmountT2, RewardAmountT3,
         RewardAmountT4, RewardAmountT5, RewardAmountTX, EnablePreAdPrompt, EnablePostAdPrompt,
         PreAdPromptTitleTextID, PreAdPromptBodyTextID, PreAdPromptOkButtonTextID,
         PreAdPromptCancelButtonTextID, PostAdPromptTitleTextID, PostAdPromptBodyTextID,
         PostAdPromptOkButtonTextID, VideoCapHitPromptTitleTextID, VideoCapHitPromptBodyTextID,
         VideoCapHitPromptOkButtonTextID, EnableVideo24HCap, Video24HCap)
};

// Offers of others that the player may take up. Nobody makes any in this edition.
struct OfferWallConfiguration {
  CLASS_ENUM(eProvider, None)
  VexaAppStore AppStore{};
  eProvider Provider{};
  RECORD(AppStore, Provider)
};

struct PayPerEngagementConfiguration {
  CLASS_ENUM(eProvider, None)
  CLASS_ENUM(eEngagement, PlayDailyBattle, Win5Races, UnlockTier2, UnlockTier3)
  static constexpr int Win5RacesCount = 5;

  struct Engagement {
    eProvider Provider{};
    eEngagement Engagement{};
    std::string ID;  // at the one who pays
    RECORD(Provider, Engagement, ID)
  };

  VexaAppStore AppStore{};
  std::vector<Engagement> Engagements;
  RECORD(AppStore, Engagements)
};

// One service that brings adverts.
struct AdProviderConfiguration {
  struct PerPlatformConfiguration {
    int Priority = 0;                             // the highest comes first; 0 switches it off
    std::map<std::string, std::string> AdSpaces;  // what the service calls them
    RECORD(Priority, AdSpaces)
  };

  PerPlatformConfiguration Android, Apple;  // the second one is carried along
  RECORD(Android, Apple)

  const PerPlatformConfiguration& GetActivePlatformConfiguration() const { return Android; }
  int GetPriority() const { return Android.Priority; }
  std::string GetAdUnitIDForAdSpace(const std::string& space) const {  // empty when it has none
    const auto found = Android.AdSpaces.find(space);
    return found == Android.AdSpaces.end() ? "" : found->second;
  }
};

struct AdConfiguration {
  float VideoForRewardInterstitialFrequency = 0;
  std::vector<::VideoForRewardConfiguration> VideoForRewardConfiguration;
  std::vector<::OfferWallConfiguration> OfferWallConfiguration;
  std::vector<::PayPerEngagementConfiguration> PayPerEngagementConfiguration;
  std::map<std::string, ::AdProviderConfiguration> AdProviderConfiguration;
  int HoursBeforeFirstAdvert = 0;
  int RacesPerAd = 0, RacesPerAdSessionStartCounter = 0;
  int SessionsUntilAd = 0, MaxAdsPerSession = 0;  // carried along
  // Pips, for each question that offers fuel for a video: it comes below the first, and again once there was
  // more than the second.
  std::vector<int> FuelAdPromptShowThreshold = {2, 2, 6}, FuelAdPromptResetThreshold = {9, 9, 9};
  int FuelAdPromptInterstitialRewardAmount = 1;
  int UnlockOfferWallAfterEvent = 0;

  RECORD(VideoForRewardInterstitialFrequency, VideoForRewardConfiguration, OfferWallConfiguration,
         PayPerEngagementConfiguration, AdProviderConfiguration, HoursBeforeFirstAdvert, RacesPerAd,
         RacesPerAdSessionStartCounter, SessionsUntilAd, MaxAdsPerSession, FuelAdPromptShowThreshold,
         FuelAdPromptResetThreshold, FuelAdPromptInterstitialRewardAmount, UnlockOfferWallAfterEvent)
};
