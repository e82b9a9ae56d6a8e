// Everything that the game asks of the device it runs on. The answers here need no device at all; the platform in use
// knows better ones (android_platform.h). A test that wants another answer derives from that, and makes it active.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/vexa_platform.h"
#include "platform/signing.h"

class RenderTarget;

class BasePlatform {
 public:
  CLASS_ENUM(eReachability, OFFLINE, WWAN, WIFI)
  using Texts = std::vector<std::string>;

  virtual ~BasePlatform() = default;

  static BasePlatform& ActivePlatform();  // the one for this build, made when it is first asked for
  static void SetActivePlatform(std::unique_ptr<BasePlatform> platform);  // tests bring their own
  static std::unique_ptr<BasePlatform> Create(VexaPlatforms target, bool editor);

  // ---- The application
  virtual std::string GetBundleIdentifier() { return "BASE GetAppBundleIdentifier"; }
  virtual std::string GetApplicationName() { return ""; }
  virtual std::string GetApplicationVersion() { return "1.0.0"; }
  virtual Texts GetCommandLineArgs();
  virtual VexaAppStore GetTargetAppStore() { return VexaAppStore::iOS; }
  virtual std::string GetTargetAppStoreFriendlyName() { return ""; }
  virtual std::string GetDefaultBranchName() { return "Default"; }  // of the asset database
  virtual std::string GetSecretName() { return "Placeholder label text 042."; }

  // ---- The device
  virtual std::string GetDeviceOS() { return ""; }
  virtual std::string GetDeviceOSVersion() { return ""; }
  virtual std::string GetDeviceType() { return ""; }
  virtual std::string GetDeviceModel() { return "NOT_IMPLEMENTED"; }
  virtual std::string GetDeviceSerial() { return "NOT_IMPLEMENTED"; }
  virtual std::string GetTelephonyID() { return "NOT_IMPLEMENTED"; }
  virtual std::string GetSecureAndroidID() { return "NOT_IMPLEMENTED"; }
  virtual std::string GetMacAddress() { return ""; }
  virtual std::string GenerateUDID() { return "NOT_IMPLEMENTED"; }
  virtual std::string GetUUID();  // made up once, and kept in the key store
  virtual int GetOSUpTime() { return 0; }
  virtual bool IsRunning64Bit() { return false; }
  virtual bool IsOtherAudioPlaying() { return false; }
  // The game tries once, and plays on without an answer.
  virtual eReachability GetReachability() { return eReachability::WIFI; }
  bool IsOnline() { return GetReachability() != eReachability::OFFLINE; }
  virtual void PrepareRenderTexture(RenderTarget&) {}  // before the game draws into it

  // ---- The player's language and country
  virtual std::string GetLanguages(int number);  // as "en_GB,de", the preferred one first
  virtual std::string GetCurrentLanguageCode() { return "en"; }
  virtual std::string GetCurrentCountryCode() { return "GB"; }
  virtual std::string GetCurrentLocale() { return "en_GB"; }
  virtual std::string GetCurrentCurrencySymbol() { return "£"; }
  virtual std::string GetCurrentCurrencyCode() { return "GBP"; }

  // ---- Stored texts
  // In compressed files, which are replaced whole or not at all. Nothing for one that is missing or damaged.
  virtual bool HasZLIB() { return false; }
  virtual bool ZLIBCompressTextToFileX(const std::string& destinationPath, std::string_view text) {
    return false;
  }
  virtual std::optional<std::string> ZLIBDecompressTextFromFileX(const std::string& path) { return {}; }
  virtual bool AddSkipBackupAttributeToItem(const std::string& filePath) { return true; }
  virtual std::string HMACSHA1_Hash(std::string_view source, eSigningType type);
  static bool ChecksumsAreEqual(std::string_view checksum1, std::string_view checksum2) {
    return checksum1 == checksum2;
  }
  // Makes a text unreadable at a glance, and readable again. It keeps no secrets.
  virtual std::string TX(std::string_view inputString);
  virtual std::string FX(std::string_view base64);
  // The key with which this device encrypts what it keeps secret: made once, and readable only for the
  // player. Empty when it can't be stored.
  virtual std::string GetStorageKey();

  // ---- Showing and sending
  virtual void Alert(const std::string& message);
  virtual void OpenURL(const std::string& url);  // a page on the web: http or https, and nothing else
  virtual bool CanSendEmail() { return false; }
  virtual bool SendEmail(const std::string& contents, const std::string& subject) { return true; }
  virtual bool GetSendEmailSuccessful() { return false; }
  virtual bool CanSendSMS() { return false; }
  virtual bool SendSMS(const std::string& contents) { return true; }
  virtual bool GetSendSMSSuccessful() { return false; }
  virtual bool UsesNativeSharing() { return false; }
  virtual bool ShareImage(const std::string& contents, const std::string& url, const std::string& image) {
    return false;
  }
  virtual bool ShareText(const std::string& caption, const std::string& contents, const std::string& url,
                         const std::string& image) {
    return false;
  }
  virtual bool CopyImageToCameraRoll(const std::string& image) { return true; }

  // ---- Facebook. Answers come as events (ios_events.h).
  virtual bool PerformFacebookSSO(const Texts& userPermissions) { return true; }
  virtual bool TokensAreValid() { return true; }
  virtual void FacebookLogout() {}
  virtual bool PostToFacebook(const std::string& name, const std::string& caption,
                              const std::string& description, const std::string& link,
                              const std::string& picture) {
    return true;
  }
  virtual void GetFacebookUserInfo() {}
  virtual void GetFacebookTokenForBusiness() {}
  virtual void GetFacebookUserPermissions() {}
  virtual void RequestFacebookUserPermissions(const Texts& permissions) {}
  virtual void RequestFacebookUserFriendsPermissions(const Texts& permissions) {}
  virtual void RevokeFacebookUserPermission(const std::string& permission) {}
  virtual void GetFacebookFriendsList(int limit) {}
  virtual void GetFacebookFriendProfilePic(const std::string& friendID) {}
  virtual void SendFacebookAppRequest(const std::string& contents) {}
  virtual void SendInvitationRequestsToFacebook(const std::string& title, const std::string& message) {}
  virtual void GetDoesLikeUsOnFacebook() {}
  virtual void PerformLikeUsOnFacebook() {}

  // ---- Twitter
  virtual bool CanSendTweet() { return false; }
  virtual bool SendTweet(const std::string& contents, const std::string& url, const std::string& image) {
    return true;
  }
  virtual int TweetGetResolution() { return -1; }  // 0 while it is open, above when sent, below when not
  virtual bool TwitterGetResult() { return false; }
  virtual void FollowUsOnTwitter() {}
  virtual void HasFollowedUsOnTwitter() {}
  virtual bool IsFollowingUsOnTwitter() { return false; }
};
