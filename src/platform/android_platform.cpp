#include "platform/android_platform.h"

#include <utility>

#include "engine/base/compress.h"
#include "engine/base/digest.h"
#include "engine/base/log.h"
#include "engine/base/own_file.h"
#include "platform/desktop_activity.h"
#include "platform/ios_events.h"

namespace {

std::string AskForText(const char* method) {
  return DesktopActivity::Call<std::string>(method);
}

}  // namespace

std::string AndroidPlatform::GetBundleIdentifier() {
  return AskForText("getBundleIdentifier");
}
std::string AndroidPlatform::GetApplicationVersion() {
  return AskForText("getApplicationVersion");
}
std::string AndroidPlatform::GetDeviceOSVersion() {
  return AskForText("getDeviceOSVersion");
}
std::string AndroidPlatform::GetDeviceModel() {
  return AskForText("getBuildModel");
}
std::string AndroidPlatform::GetDeviceSerial() {
  return AskForText("getDeviceSerial");
}
std::string AndroidPlatform::GetTelephonyID() {
  return AskForText("getTelephonyID");
}
std::string AndroidPlatform::GetSecureAndroidID() {
  return AskForText("getSecureAndroidID");
}
std::string AndroidPlatform::GetMacAddress() {
  return AskForText("getMacAddress");
}
int AndroidPlatform::GetOSUpTime() {
  return DesktopActivity::Call<int>("getOSUpTime");
}
std::string AndroidPlatform::GetLanguages(int number) {
  return DesktopActivity::Call<std::string>("getLanguages", number);
}

std::string AndroidPlatform::GenerateUDID() {
  constexpr unsigned char kKey[] = {0x3d, 0x71, 0x0a, 0x5c, 0x26, 0x4f, 0x13, 0x68, 0x39, 0x52};
  std::u32string mixed = ToCharacters(GetDeviceSerial());
  for (size_t i = 0; i < mixed.size(); ++i) mixed[i] ^= kKey[i % std::size(kKey)];
  return ToBase64(FromCharacters(mixed));
}

BasePlatform::eReachability AndroidPlatform::GetReachability() {
  const int state = DesktopActivity::Call<int>("getReachability");
  return state == 1 ? eReachability::WWAN : state == 2 ? eReachability::WIFI : eReachability::OFFLINE;
}

bool AndroidPlatform::ZLIBCompressTextToFileX(const std::string& destinationPath, std::string_view text) {
  const FileResult result = OwnFile::Write(destinationPath, Compress(text));
  if (!result) LogError("{0}", result.Error());
  return static_cast<bool>(result);
}
std::optional<std::string> AndroidPlatform::ZLIBDecompressTextFromFileX(const std::string& path) {
  const std::optional<std::string> bytes = OwnFile::Read(path);
  return bytes ? Decompress(*bytes) : std::nullopt;
}

void AndroidPlatform::Alert(const std::string& message) {
  DesktopActivity::Call("alert", message);
}
bool AndroidPlatform::CanSendEmail() {
  return DesktopActivity::Call<bool>("CanSendEmail");
}
bool AndroidPlatform::SendEmail(const std::string& contents, const std::string& subject) {
  mIsEmailSent = DesktopActivity::Call<bool>("SendEmail", contents, subject);
  return true;
}
bool AndroidPlatform::GetSendEmailSuccessful() {
  return std::exchange(mIsEmailSent, false);
}
bool AndroidPlatform::ShareImage(const std::string& contents, const std::string& url,
                                 const std::string& image) {
  return DesktopActivity::Call<bool>("ShareImage", contents, image);
}
bool AndroidPlatform::ShareText(const std::string& caption, const std::string& contents,
                                const std::string& url, const std::string& image) {
  return DesktopActivity::Call<bool>("ShareText", caption, contents, url, image);
}
bool AndroidPlatform::CopyImageToCameraRoll(const std::string& image) {
  if (DesktopActivity::Call<bool>("CopyImageToCameraRoll", image))
    iOSEvents::ApplicationDidFinishCopyingSnapshotToCameraRollEvent();
  else
    iOSEvents::ApplicationDidFailCopyingSnapshotToCameraRollEvent();
  return true;
}

bool AndroidPlatform::PerformFacebookSSO(const Texts& userPermissions) {
  return DesktopActivity::Call<bool>("PerformFacebookSSO", userPermissions);
}
bool AndroidPlatform::TokensAreValid() {
  return DesktopActivity::Call<bool>("TokensAreValid");
}
