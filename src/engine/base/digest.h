// Digests, signatures and Base64. Digests are raw bytes; ToHex writes them in lower case.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

enum class DigestKind { Sha1, Md5 };

// Taken piece by piece, for what is too long to hold at once.
class Digest {
 public:
  explicit Digest(DigestKind kind);
  void Add(std::string_view bytes);
  std::string Finish();  // once

 private:
  std::shared_ptr<void> mContext;
};

std::string Sha1(std::string_view bytes);
std::string Md5(std::string_view bytes);
std::string HmacSha1(std::string_view key, std::string_view bytes);

std::string ToHex(std::string_view bytes);
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);  // nothing when it isn't Base64
