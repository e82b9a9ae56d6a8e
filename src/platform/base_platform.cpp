#include "platform/base_platform.h"

#include <cstdlib>

#include "engine/base/cipher.h"
#include "engine/base/compress.h"
#include "engine/base/file.h"
#include "engine/base/log.h"

namespace {

std::unique_ptr<BasePlatform>& Active() {
  static std::unique_ptr<BasePlatform> platform = std::make_unique<BasePlatform>();
  return platform;
}

}  // namespace

BasePlatform& BasePlatform::ActivePlatform() {
  return *Active();
}
void BasePlatform::SetActivePlatform(std::unique_ptr<BasePlatform> platform) {
  Active() = std::move(platform);
}

// The system's settings in the order in which it looks at them itself: a list, or a locale such as
// "de_AT.UTF-8".
std::string BasePlatform::GetLanguages(int number) {
  std::vector<std::string> languages;
  for (const char* name : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    for (std::string language : Split(value ? value : "", ":", true)) {
      language = language.substr(0, language.find_first_of(".@"));
      if (language != "C" && language != "POSIX" && static_cast<int>(languages.size()) < number)
        languages.push_back(language);
    }
    if (!languages.empty()) return Join(languages, ",");
  }
  return "en_GB";
}

bool BasePlatform::ZLIBCompressTextToFileX(const std::string& destinationPath, std::string_view text) {
  const FileResult result = WriteFile(destinationPath, Compress(text));
  if (!result) LogError("{0}", result.Error());
  return static_cast<bool>(result);
}

std::optional<std::string> BasePlatform::ZLIBDecompressTextFromFileX(const std::string& path) {
  const std::optional<std::string> bytes = ReadFile(path);
  return bytes ? Decompress(*bytes) : std::nullopt;
}

std::string BasePlatform::HMACSHA1_Hash(std::string_view source, eSigningType type) {
  return Signing::Active().Sign(source, type);
}

std::string BasePlatform::GetStorageKey() {
  const std::string path = DataFolder() + "/storage.key";
  if (std::optional<std::string> key = ReadFile(path); key && key->size() == kCipherKeySize) return *key;
  std::string key = RandomBytes(kCipherKeySize);
  if (const FileResult result = WriteFile(path, key, FileReaders::Owner); !result) {
    LogError("{0}", result.Error());
    key.clear();
  }
  return key;
}
