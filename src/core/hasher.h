// Digests of texts and records, in the two written forms that the game uses.
//
//   std::string name = SHA1::HashObject(replay);     // 40 lower-case hexadecimal digits
#pragma once

#include <string>
#include <string_view>

#include "engine/base/digest.h"
#include "engine/base/json_record.h"

enum class HashFormat { AsciiHex, Base64 };

template <DigestKind Kind>
class Hasher {
 public:
  static std::string HashString(std::string_view text, HashFormat format = HashFormat::AsciiHex) {
    const std::string bytes = Kind == DigestKind::Sha1 ? Sha1(text) : Md5(text);
    return format == HashFormat::Base64 ? ToBase64(bytes) : ToHex(bytes);
  }
  // Of the record's JSON text with all its fields.
  template <class T>
  static std::string HashObject(const T& record, HashFormat format = HashFormat::AsciiHex) {
    return HashString(WriteRecord(record).ToString(), format);
  }
};

using MD5 = Hasher<DigestKind::Md5>;
using SHA1 = Hasher<DigestKind::Sha1>;
