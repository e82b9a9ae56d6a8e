/*
 * Finds a reward's video rules by a linear search; the pointer leads into the configuration's own
 * list, and a reward without an entry counts as disabled.
 */
#include "offers/ad_database.h"

#include <algorithm>

using Video = VideoForRewardConfiguration;

const Video* AdDatabase::GetConfiguration(Video::eRewardID id) const {
  const auto& videos = Configuration.VideoForRewardConfiguration;
  const auto found = std::ranges::find(videos, id, &Video::RewardID);
  return found == videos.end() ? nullptr : &*found;
}
bool AdDatabase::IsEnabled(Video::eRewardID id) const {
  const Video* video = GetConfiguration(id);
  return video && video->Enabled;
}
