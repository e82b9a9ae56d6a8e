// The service that knows the player on this platform, with his achievements and scores.
//
// STAND-IN: nobody is or can be signed in, yet the platform isn't called disabled.
#pragma once

#include <string>

#include "engine/object/callback.h"

class SocialGamePlatformSelector {
 public:
  static SocialGamePlatformSelector& Instance() {
    static SocialGamePlatformSelector selector;
    return selector;
  }
  bool IsPlayerLoggedIn() const { return false; }
  bool IsGamePlatformDisabled() const { return false; }
  bool CanAuthenticatePlayer() const {
    return false;
  }  // there is somebody to sign in with, and the player hasn't
  void AuthenticatePlayer(const Callback<>& /*succeeded*/) {}
  void ShowLeaderboard(const std::string& /*board*/) {}  // all of them when empty
  void ShowAchievements() {}
  void ReportScore(long long /*score*/, const std::string& /*board*/) {}
  bool CanDisplayCurrentAlias() const { return false; }
  std::string GetCurrentAlias() const { return ""; }
};
