#include "platform/keychain.h"

#include "core/path.h"
#include "engine/base/cipher.h"
#include "engine/base/digest.h"
#include "platform/base_platform.h"
#include "platform/file_utils.h"

namespace {

constexpr std::string_view kEncrypted = "aes:";  // before the Base64 of an encrypted value

// Signed, so that a changed value reads as none.
constexpr FileUtils::Stored kHow{.Checksum = true, .Documents = true};

// Values of a platform with compression and of one without don't mix.
std::string FileOf(std::string_view ident) {
  BasePlatform& platform = BasePlatform::ActivePlatform();
  return Path::Combine(platform.HasZLIB() ? "10522519563750992308" : "15686812045832840729",
                       platform.HMACSHA1_Hash(ident, eSigningType::Client_Everything));
}

}  // namespace

std::string Keychain::ReadAccount(std::string_view ident) {
  const std::string stored = FileUtils::DecompressFromLocalStorage(FileOf(ident), kHow).value_or("");
  if (!stored.starts_with(kEncrypted)) return stored;  // written before values were encrypted
  const std::optional<std::string> bytes = FromBase64(stored.substr(kEncrypted.size()));
  return Decrypt(BasePlatform::ActivePlatform().GetStorageKey(), bytes.value_or("")).value_or("");
}

bool Keychain::WriteAccount(std::string_view ident, std::string_view account) {
  const std::string key = BasePlatform::ActivePlatform().GetStorageKey();
  if (key.empty()) return false;
  const std::string stored = std::string(kEncrypted) + ToBase64(Encrypt(key, account));
  return static_cast<bool>(FileUtils::CompressToLocalStorage(FileOf(ident), stored, kHow));
}
