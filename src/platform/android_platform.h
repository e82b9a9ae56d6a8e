// The platform in use. Its answers come from the desktop (desktop_activity.h), or are always the same.
#pragma once

#include "platform/base_platform.h"

class AndroidPlatform : public BasePlatform {
 public:
  std::string GetBundleIdentifier() override;
  std::string GetApplicationName() override { return "com.brenwick.vexaostrel"; }
  std::string GetApplicationVersion() override;
  VexaAppStore GetTargetAppStore() override { return VexaAppStore::GooglePlay; }
  std::string GetTargetAppStoreFriendlyName() override { return "Android"; }
  std::string GetDefaultBranchName() override { return "Default_Android"; }

  std::string GetDeviceOS() override { return "Android"; }
  std::string GetDeviceOSVersion() override;
  std::string GetDeviceType() override { return "Android"; }
  std::string GetDeviceModel() override;
  std::string GetDeviceSerial() override;
  std::string GetTelephonyID() override;
  std::string GetSecureAndroidID() override;
  std::string GetMacAddress() override;
  std::string GenerateUDID() override;  // always the same for one device
  int GetOSUpTime() override;
  eReachability GetReachability() override;

  std::string GetLanguages(int number) override;
  std::string GetCurrentLocale() override { return GetLanguages(1); }

  bool HasZLIB() override { return true; }
  bool ZLIBCompressTextToFileX(const std::string& destinationPath, std::string_view text) override;
  std::optional<std::string> ZLIBDecompressTextFromFileX(const std::string& path) override;

  void Alert(const std::string& message) override;
  bool CanSendEmail() override;
  bool SendEmail(const std::string& contents, const std::string& subject) override;
  bool GetSendEmailSuccessful() override;  // once true after an e-mail that was sent
  bool UsesNativeSharing() override { return true; }
  bool ShareImage(const std::string& contents, const std::string& url, const std::string& image) override;
  bool ShareText(const std::string& caption, const std::string& contents, const std::string& url,
                 const std::string& image) override;
  bool CopyImageToCameraRoll(const std::string& image) override;  // an event says whether it worked

  bool PerformFacebookSSO(const Texts& userPermissions) override;
  bool TokensAreValid() override;

 private:
  bool mIsEmailSent = false;
};
