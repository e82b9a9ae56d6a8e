/*
 * Keeps one text for each ident in a file of its own. The file holds a signature, a line break and
 * the stored value, which is the prefix and the Base64 of the encrypted text. WriteAccount
 * encrypts and then signs; ReadAccount checks the signature and then decrypts. Both must agree on
 * FileOf and on compression.
 */
#include "core/keychain.h"

#include "core/path.h"
#include "engine/base/cipher.h"
#include "engine/base/digest.h"
#include "engine/base/file.h"
#include "platform/base_platform.h"

namespace {

constexpr std::string_view kEncrypted = "aes:";  // before the Base64 of an encrypted value

// Serves for file names as well as contents, so a change here makes existing files both impossible
// to find and invalid.
std::string Sign(std::string_view text) {
  return BasePlatform::ActivePlatform().HMACSHA1_Hash(text, eSigningType::Client_Everything);
}

// Values of a platform with compression and of one without don't mix.
std::string FileOf(std::string_view ident) {
  const bool packed = BasePlatform::ActivePlatform().HasZLIB();
  return Path::Combine(PersistentFolder(), packed ? "10522519563750992308" : "15686812045832840729",
                       Sign(ident));
}

}  // namespace

std::string Keychain::ReadAccount(std::string_view ident) {
  BasePlatform& platform = BasePlatform::ActivePlatform();
  const std::string path = FileOf(ident);
  const std::string text =
      (platform.HasZLIB() ? platform.ZLIBDecompressTextFromFileX(path) : ReadFile(path)).value_or("");
  // Only the first line break separates; later ones belong to the value. A file that can't be read
  // counts as empty text and ends here.
  const size_t lineEnd = text.find('\n');
  if (lineEnd == std::string::npos) return {};
  const std::string_view stored = std::string_view(text).substr(lineEnd + 1);
  if (!BasePlatform::ChecksumsAreEqual(text.substr(0, lineEnd), Sign(stored))) return {};
  if (!stored.starts_with(kEncrypted)) return std::string(stored);  // written before values were encrypted
  const std::optional<std::string> bytes = FromBase64(stored.substr(kEncrypted.size()));
  return Decrypt(platform.GetStorageKey(), bytes.value_or("")).value_or("");
}

bool Keychain::WriteAccount(std::string_view ident, std::string_view account) {
  BasePlatform& platform = BasePlatform::ActivePlatform();
  const std::string key = platform.GetStorageKey();
  // Without a key nothing is written, and an earlier file stays as it was.
  if (key.empty()) return false;
  const std::string stored = std::string(kEncrypted) + ToBase64(Encrypt(key, account));
  const std::string text = Sign(stored) + "\n" + stored;
  const std::string path = FileOf(ident);
  return platform.HasZLIB() ? platform.ZLIBCompressTextToFileX(path, text)
                            : static_cast<bool>(WriteFile(path, text));
}
