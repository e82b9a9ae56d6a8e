// Digests of texts, files and records, in the two written forms that the game uses.
//
//   std::string name = SHA1::HashObject(replay);     // 40 lower-case hexadecimal digits
//
//   MD5 hasher;                                      // or piece by piece
//   hasher.AddString(title);
//   hasher.AddFile(path);
//   std::string both = hasher.Finalise(HashFormat::Base64);
#pragma once

#include <fstream>
#include <string>
#include <string_view>

#include "engine/base/digest.h"
#include "engine/base/json_record.h"

enum class HashFormat { AsciiHex, Base64 };

template <DigestKind Kind>
class Hasher {
 public:
  void AddString(std::string_view textOrBytes) { mWorker.Add(textOrBytes); }
  // However long it is. Throws when it can't be read to its end.
  void AddFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    char block[32768];
    while (file.read(block, sizeof block) || file.gcount() > 0)
      mWorker.Add({block, static_cast<size_t>(file.gcount())});
    if (!file.eof()) throw std::runtime_error("Can't read " + path);
  }
  std::string Finalise(HashFormat format = HashFormat::AsciiHex) {  // once
    const std::string bytes = mWorker.Finish();
    return format == HashFormat::Base64 ? ToBase64(bytes) : ToHex(bytes);
  }

  static std::string HashString(std::string_view text, HashFormat format = HashFormat::AsciiHex) {
    Hasher hasher;
    hasher.AddString(text);
    return hasher.Finalise(format);
  }
  static std::string HashFile(const std::string& path, HashFormat format = HashFormat::AsciiHex) {
    Hasher hasher;
    hasher.AddFile(path);
    return hasher.Finalise(format);
  }
  // Of the record's JSON text with all its fields.
  template <class T>
  static std::string HashObject(const T& record, HashFormat format = HashFormat::AsciiHex) {
    return HashString(WriteRecord(record).ToString(), format);
  }

 private:
  Digest mWorker{Kind};
};

using MD5 = Hasher<DigestKind::Md5>;
using SHA1 = Hasher<DigestKind::Sha1>;
