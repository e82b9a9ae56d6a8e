/*
 * Gives the answers that need no device, and chooses the class that answers for this build.
 * ActivePlatform() creates it on first use, and derived classes override what they know better.
 * The device's id and storage key start as random bytes and are read back from where they were
 * stored.
 */
#include "platform/base_platform.h"

#include "engine/base/cipher.h"
#include "engine/base/digest.h"
#include "engine/base/file.h"
#include "engine/base/log.h"
#include "platform/android_platform.h"
#include "platform/android_specific.h"
#include "platform/default_stub_platform.h"
#include "platform/keychain.h"

namespace {

constexpr unsigned char kFirstMask = 0x5b;  // that texts are mixed with; stored files and servers rely on it

std::unique_ptr<BasePlatform>& Active() {
  static auto platform = BasePlatform::Create(VexaPlatform::Target, VexaPlatform::IsEditor);
  return platform;
}

}  // namespace

std::unique_ptr<BasePlatform> BasePlatform::Create(VexaPlatforms target, bool editor) {
  if (editor || target == VexaPlatforms::WINDOWS || target == VexaPlatforms::OSX)
    return std::make_unique<DefaultStubPlatform>();
  if (target == VexaPlatforms::ANDROID) return std::make_unique<AndroidPlatform>();
  return std::make_unique<BasePlatform>();
}
BasePlatform& BasePlatform::ActivePlatform() {
  return *Active();
}
void BasePlatform::SetActivePlatform(std::unique_ptr<BasePlatform> platform) {
  Active() = std::move(platform);
}

BasePlatform::Texts BasePlatform::GetCommandLineArgs() {
  // The kernel ends each argument with a zero byte. The length 1 is needed, as a plain "\0" would
  // make an empty separator.
  return Split(ReadFile("/proc/self/cmdline").value_or(""), std::string_view("\0", 1), true);
}

std::string BasePlatform::GetLanguages(int number) {
  std::string languages = "en";
  // For 3 this gives en,x2,x1, and for 1 or less just en.
  for (int k = number - 1; k > 0; --k) languages += ",x" + std::to_string(k);
  return languages;
}

std::string BasePlatform::GetUUID() {
  std::string id = Keychain::ReadAccount("UUID");
  if (id.empty()) {
    id = ToHex(RandomBytes(16));
    // It works from the back, so that no insertion shifts the places still to come: 32 digits
    // become groups of 8, 4, 4, 4 and 12.
    for (const size_t place : {20u, 16u, 12u, 8u}) id.insert(place, "-");
    Keychain::WriteAccount("UUID", id);
  }
  return id;
}

std::string BasePlatform::HMACSHA1_Hash(std::string_view source, eSigningType type) {
  return Signing::Active().Sign(source, type);
}

// Each byte is mixed with the finished one before it.
std::string BasePlatform::TX(std::string_view inputString) {
  std::string bytes(inputString);
  unsigned char last = kFirstMask;
  // The bytes 41 42 become 5b ^ 41 = 1a and 1a ^ 42 = 58, in hex.
  for (char& byte : bytes) byte = static_cast<char>(last ^= static_cast<unsigned char>(byte));
  return ToBase64(bytes);
}
std::string BasePlatform::FX(std::string_view base64) {
  std::string bytes = FromBase64(base64).value_or("");
  unsigned char last = kFirstMask;
  // The mixed byte is kept before it is overwritten, as it unlocks the next one: 5b ^ 1a = 41,
  // then 1a ^ 58 = 42.
  for (char& byte : bytes)
    byte = static_cast<char>(std::exchange(last, static_cast<unsigned char>(byte)) ^ byte);
  return bytes;
}

std::string BasePlatform::GetStorageKey() {
  const std::string path = DataFolder() + "/storage.key";
  // A file of another length counts as no key and is replaced.
  if (std::optional<std::string> key = ReadFile(path); key && key->size() == kCipherKeySize) return *key;
  std::string key = RandomBytes(kCipherKeySize);
  if (const FileResult result = WriteFile(path, key, FileReaders::Owner); !result) {
    LogError("{0}", result.Error());
    // A key that isn't stored would be gone at the next start, and what it had encrypted would be
    // unreadable.
    key.clear();
  }
  return key;
}

void BasePlatform::Alert(const std::string& message) {
  LogWarning("{0}", message);
}
void BasePlatform::OpenURL(const std::string& url) {
  const std::string start = ToLower(url.substr(0, 8));
  if (start.starts_with("http://") || start.starts_with("https://"))
    AndroidSpecific::Open(url);
  else if (!url.empty())
    LogWarning("This is no page on the web: {0}", url);
}
