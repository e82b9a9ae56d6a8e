// For trying the game without any device: sharing seems to work, so that its screens can be walked through.
#pragma once

#include "platform/base_platform.h"

class DefaultStubPlatform : public BasePlatform {
 public:
  std::string GetBundleIdentifier() override { return "com.brenwick.vexaostrel"; }
  std::string GetDeviceType() override { return "skarn"; }
  bool CanSendEmail() override { return true; }
  bool CanSendSMS() override { return true; }
  bool CanSendTweet() override { return true; }
  bool TokensAreValid() override { return false; }
  void FacebookLogout() override;
  void GetFacebookUserInfo() override;
};
