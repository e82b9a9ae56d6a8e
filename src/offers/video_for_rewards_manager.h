// Shows the player a video when he wants what it brings. This edition has no videos.
//
// STAND-IN: always idle; no video starts.
#pragma once

#include "offers/ad_configuration.h"

class VideoForRewardsManager {
 public:
  static VideoForRewardsManager& Instance() {
    static VideoForRewardsManager manager;
    return manager;
  }
  bool IsIdle() const { return true; }
  void StartFlow(VideoForRewardConfiguration::eRewardID /*id*/) {}
  int GetRewardAmount(
      const VideoForRewardConfiguration& configuration) const;  // by the highest tier that is open
};
