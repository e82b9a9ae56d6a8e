/*
 * Computes SHA-1 and MD5 digests and SHA-1 HMACs with OpenSSL, and writes bytes as hex or base64
 * text. A Digest takes its input in pieces: any number of Adds, then one Finish; Sha1 and Md5 do
 * that in one go through DigestOf. Digests and HMACs come out as raw bytes, so a caller that needs
 * text passes them on to ToHex or ToBase64. A library call that fails throws, but FromBase64
 * answers bad input with nothing.
 */
#include "engine/base/digest.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <stdexcept>

namespace {

const unsigned char* Unsigned(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

void Check(int result) {
  if (result != 1) throw std::runtime_error("The system's digest library failed");
}

std::string DigestOf(DigestKind kind, std::string_view bytes) {
  Digest digest(kind);
  digest.Add(bytes);
  return digest.Finish();
}

}  // namespace

// mContext holds the library's context as a void pointer, so the deleter and each use cast it
// back.
Digest::Digest(DigestKind kind)
    : mContext(EVP_MD_CTX_new(), [](void* context) { EVP_MD_CTX_free(static_cast<EVP_MD_CTX*>(context)); }) {
  // Whatever isn't Sha1 is computed as MD5: a further kind needs a branch of its own here.
  Check(EVP_DigestInit_ex(static_cast<EVP_MD_CTX*>(mContext.get()),
                          kind == DigestKind::Sha1 ? EVP_sha1() : EVP_md5(), nullptr));
}

void Digest::Add(std::string_view bytes) {
  Check(EVP_DigestUpdate(static_cast<EVP_MD_CTX*>(mContext.get()), bytes.data(), bytes.size()));
}

// Gives 20 bytes for SHA-1 and 16 for MD5. It closes the context, so nothing can be added
// afterwards.
std::string Digest::Finish() {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  Check(EVP_DigestFinal_ex(static_cast<EVP_MD_CTX*>(mContext.get()), digest, &length));
  return {reinterpret_cast<const char*>(digest), length};
}

std::string Sha1(std::string_view bytes) {
  return DigestOf(DigestKind::Sha1, bytes);
}
std::string Md5(std::string_view bytes) {
  return DigestOf(DigestKind::Md5, bytes);
}

std::string HmacSha1(std::string_view key, std::string_view bytes) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned length = 0;
  if (!HMAC(EVP_sha1(), key.data(), static_cast<int>(key.size()), Unsigned(bytes), bytes.size(), digest,
            &length))
    throw std::runtime_error("The system's digest library failed");
  return {reinterpret_cast<const char*>(digest), length};
}

std::string ToHex(std::string_view bytes) {
  std::string text;
  for (const char byte : bytes) {
    constexpr char kDigits[] = "0123456789abcdef";
    // A char may be signed; without the cast, a byte from 0x80 on would give a negative index.
    // 0xE9 becomes e, then 9.
    text += kDigits[static_cast<unsigned char>(byte) >> 4];
    text += kDigits[byte & 15];
  }
  return text;
}

std::string ToBase64(std::string_view bytes) {
  // Each begun group of three bytes takes four letters: 5 bytes make 8.
  std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');  // with the zero that is written after it
  const int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()), Unsigned(bytes),
                                     static_cast<int>(bytes.size()));
  text.resize(static_cast<size_t>(length));
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  constexpr std::string_view kLetters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  // When nothing but = is there, or nothing at all, npos + 1 wraps to 0 letters.
  const size_t letters = text.find_last_not_of('=') + 1;
  const size_t padding = text.size() - letters;
  // Checked here because the decoder tolerates white space around the text. A = in the middle
  // fails as well, since it isn't among the letters.
  if (text.size() % 4 != 0 || padding > 2 || text.substr(0, letters).find_first_not_of(kLetters) != text.npos)
    return std::nullopt;
  std::string bytes(text.size() / 4 * 3, '\0');
  if (!text.empty() && EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()), Unsigned(text),
                                       static_cast<int>(text.size())) < 0)
    return std::nullopt;
  // The decoder writes three bytes for every four letters and counts padding as zeros, which are
  // cut off here: TQ== gives three bytes, of which only M stays.
  bytes.resize(bytes.size() - padding);
  return bytes;
}
