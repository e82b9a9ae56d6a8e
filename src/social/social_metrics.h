// What measurements call the networks, and the things that are shared there.
#pragma once

namespace SocialMetrics {

// The networks' names go to the log as the platform of a social event. The values themselves are
// logged, so changing one changes what is recorded.
constexpr const char* TwitterEventName = "Twitter";
constexpr const char* FacebookEventName = "Facebook";
constexpr const char* SMSEventName = "SMS";
constexpr const char* EmailEventName = "Email";

// What metricsSocialEvent goes back to once a rewarded tweet has been logged.
constexpr const char* NotSet = "NotSet";
constexpr const char* FeatureRaceWonSocialEventName = "FeatureRaceWon";
constexpr const char* FeatureLiveryWonSocialEventName = "FeatureLiveryWon";
constexpr const char* RaceWonSocialEventName = "RaceWon";
constexpr const char* LevelUpSocialEventName = "LevelUp";
constexpr const char* TierUpSocialEventName = "TierUp";
constexpr const char* NewCarSocialEventName = "NewCar";
constexpr const char* PrizeCarSocialEventName = "PrizeCar";
// ShareSnapshot reports this one for a fully restored car as well, though the words differ.
constexpr const char* CarSnapshotSocialEventName = "CarSnapshot";
constexpr const char* InviteSocialEventName = "Invite";
constexpr const char* FBLoginSocialEventName = "FB Login";
constexpr const char* FullyRestoredCarSnapshotSocialEventName = "FullyRestoredCarSnapshot";
constexpr const char* FBLikeSocialEventName = "LikeForFuel";
// The logged value speaks of the fuel, not of Twitter, so it can't be derived from the constant's
// name.
constexpr const char* TwitterFollowSocialEventName = "FollowForFuel";
constexpr const char* LeagueWonSocialEventName = "LeagueWon";

}  // namespace SocialMetrics
