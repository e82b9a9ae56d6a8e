#include "offers/video_for_rewards_manager.h"

#include "data/events/race_event_query.h"

int VideoForRewardsManager::GetRewardAmount(const VideoForRewardConfiguration& video) const {
  const int amounts[] = {video.RewardAmountT1, video.RewardAmountT2, video.RewardAmountT3,
                         video.RewardAmountT4, video.RewardAmountT5};
  const auto tier = static_cast<size_t>(RaceEventQuery::HighestUnlockedClass());
  return tier < std::size(amounts) ? amounts[tier] : 0;
}
