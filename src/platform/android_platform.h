// The platform in use: this desktop.
#pragma once

#include "platform/application_version.h"
#include "platform/base_platform.h"

// Presents the desktop to the game as an Android device: the names of application, store and
// system are fixed, while version, uptime and languages are read from the machine. What a desktop
// can't know is answered with an empty text, and what it can't do with false. GenerateUDID builds
// on GetDeviceSerial, and GetCurrentLocale on GetLanguages, so a change to one shows in the other.
class AndroidPlatform : public BasePlatform {
 public:
  std::string GetBundleIdentifier() override { return "com.brenwick.vexaostrel"; }
  std::string GetApplicationName() override { return "com.brenwick.vexaostrel"; }
  std::string GetApplicationVersion() override { return ApplicationVersion::kBuilt; }
  VexaAppStore GetTargetAppStore() override { return VexaAppStore::GooglePlay; }
  std::string GetTargetAppStoreFriendlyName() override { return "Android"; }
  std::string GetDefaultBranchName() override { return "Default_Android"; }

  std::string GetDeviceOS() override { return "Android"; }
  std::string GetDeviceOSVersion() override;
  std::string GetDeviceType() override { return "Android"; }
  // The quality profile doesn't use this one: DeviceFacts asks AndroidSpecific::GetModel.
  std::string GetDeviceModel() override { return "Desktop"; }
  int GetOSUpTime() override;
  // What a phone knows of its owner; a desktop doesn't.
  std::string GetDeviceSerial() override { return ""; }
  std::string GetTelephonyID() override { return ""; }
  std::string GetSecureAndroidID() override { return ""; }
  std::string GenerateUDID() override;  // always the same for one serial

  std::string GetLanguages(int number) override;  // the system's settings
  // One language at most, such as "de_AT", without its encoding; "en_GB" when none is set.
  std::string GetCurrentLocale() override { return GetLanguages(1); }

  bool HasZLIB() override { return true; }
  // False when the file can't be written; the reason is in the log.
  bool ZLIBCompressTextToFileX(const std::string& destinationPath, std::string_view text) override;
  // Empty when the file can't be read.
  std::optional<std::string> ZLIBDecompressTextFromFileX(const std::string& path) override;

  void Alert(const std::string& message) override;
  bool UsesNativeSharing() override { return true; }
  // An empty image is allowed: then only the words are shared.
  bool ShareImage(const std::string& contents, const std::string& url, const std::string& image) override;
  bool ShareText(const std::string& caption, const std::string& contents, const std::string& url,
                 const std::string& image) override;
  bool CopyImageToCameraRoll(const std::string& image) override;  // an event says whether it worked

  bool PerformFacebookSSO(const Texts& userPermissions) override { return false; }
  bool TokensAreValid() override { return false; }
};
