// Shows the player a video when he wants what it brings. This edition has no videos.
//
// STAND-IN: always idle; no video starts.
#pragma once

#include <optional>

#include "offers/ad_configuration.h"
#include "ui/popups/pop_up.h"

class VideoForRewardsManager {
 public:
  static VideoForRewardsManager& Instance() {
    static VideoForRewardsManager manager;
    return manager;
  }
  bool IsIdle() const { return true; }
  void StartFlow(VideoForRewardConfiguration::eRewardID /*id*/) {}
  bool IsVideoCapHit(VideoForRewardConfiguration::eRewardID /*id*/) const { return false; }
  std::optional<PopUp> GetPreAdPrompt(VideoForRewardConfiguration::eRewardID /*id*/) const { return {}; }
  int GetRewardAmount(
      const VideoForRewardConfiguration& configuration) const;  // by the highest tier that is open
};
