// The service that knows the player on this platform, with his achievements and scores.
#pragma once

#include <string>

class SocialGamePlatformSelector {
 public:
  static SocialGamePlatformSelector& Instance() {
    static SocialGamePlatformSelector selector;
    return selector;
  }
  bool IsPlayerLoggedIn() const { return false; }
  bool CanDisplayCurrentAlias() const { return false; }
  std::string GetCurrentAlias() const { return ""; }
};
