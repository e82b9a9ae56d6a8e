// The service that knows the player on this platform, with his achievements and scores.
//
// STAND-IN: there is no controller behind it, so nobody can sign in and nothing is shown.
#pragma once

#include <string>

#include "engine/object/callback.h"

class SocialGamePlatformSelector {
 public:
  static SocialGamePlatformSelector& Instance() {
    static SocialGamePlatformSelector selector;
    return selector;
  }
  bool IsPlayerLoggedIn() const { return PlayerAuthenticated; }
  bool IsGamePlatformDisabled() const { return mIsDisabled; }
  void SetGamePlatformDisabled(bool disabled) { mIsDisabled = disabled; }
  bool CanAuthenticatePlayer() const {
    return false;
  }  // there is somebody to sign in with, and the player hasn't
  void AuthenticatePlayer(const Callback<>& /*succeeded*/) {}
  void ShowLeaderboard(const std::string& /*board*/) {}  // all of them when empty
  void ShowAchievements() {}
  void ReportScore(long long /*score*/, const std::string& /*board*/) {}
  bool CanDisplayCurrentAlias() const { return false; }
  std::string GetCurrentAlias() const { return ""; }

  bool PlayerAuthenticated = false;

 private:
  bool mIsDisabled = false;
};
