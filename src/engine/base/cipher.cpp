/*
 * Turns a text into one string that holds all that is needed to open it again but the key, and
 * opens such strings. Encrypt takes a fresh nonce from RandomBytes, then joins nonce, ciphertext
 * and tag; Decrypt cuts the same layout apart by its fixed sizes. The calls share no state, and
 * each frees its cipher context when it returns. Encrypt throws on failure, while Decrypt returns
 * nothing.
 */
#include "engine/base/cipher.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

namespace {

constexpr size_t kNonceSize = 12, kTagSize = 16;  // the bytes are nonce, text, tag

using Context = std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)>;

unsigned char* Bytes(std::string& text) {
  return reinterpret_cast<unsigned char*>(text.data());
}
const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

}  // namespace

std::string RandomBytes(size_t count) {
  std::string bytes(count, '\0');
  if (RAND_bytes(Bytes(bytes), static_cast<int>(count)) != 1) throw std::runtime_error("No random bytes");
  return bytes;
}

std::string Encrypt(std::string_view key, std::string_view text) {
  if (key.size() != kCipherKeySize) throw std::invalid_argument("A key needs 32 bytes");
  // GCM breaks down when a nonce comes twice under one key, so each text gets its own.
  const std::string nonce = RandomBytes(kNonceSize);
  std::string cipher(text.size(), '\0'), tag(kTagSize, '\0');
  const Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  int length = 0;
  if (EVP_EncryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce)) != 1 ||
      EVP_EncryptUpdate(context.get(), Bytes(cipher), &length, Bytes(text), static_cast<int>(text.size())) !=
          1 ||
      EVP_EncryptFinal_ex(context.get(), Bytes(tag), &length) != 1 ||
      EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, kTagSize, tag.data()) != 1)
    throw std::runtime_error("The system's cipher library failed");
  // GCM doesn't pad: a text of 5 bytes becomes 12 + 5 + 16 = 33.
  return nonce + cipher + tag;
}

std::optional<std::string> Decrypt(std::string_view key, std::string_view bytes) {
  // An encrypted empty text still has 28 bytes. With fewer, the subtraction in the next step would
  // wrap around.
  if (key.size() != kCipherKeySize || bytes.size() < kNonceSize + kTagSize) return std::nullopt;
  const std::string_view cipher = bytes.substr(kNonceSize, bytes.size() - kNonceSize - kTagSize);
  std::string text(cipher.size(), '\0'), tag(bytes.substr(bytes.size() - kTagSize)), rest(kTagSize, '\0');
  const Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  int length = 0;
  // The nonce is read from the very start of the bytes. The tag has to be set before the final
  // call, which compares it; until that succeeds, what stands in text is unproven and must not be
  // returned.
  if (EVP_DecryptInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(bytes)) != 1 ||
      EVP_DecryptUpdate(context.get(), Bytes(text), &length, Bytes(cipher),
                        static_cast<int>(cipher.size())) != 1 ||
      EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, kTagSize, tag.data()) != 1 ||
      EVP_DecryptFinal_ex(context.get(), Bytes(rest), &length) != 1)
    return std::nullopt;
  return text;
}
