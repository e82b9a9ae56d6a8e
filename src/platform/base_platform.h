// Everything that the game asks of the device it runs on.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "platform/signing.h"

class BasePlatform {
 public:
  virtual ~BasePlatform() = default;

  static BasePlatform& ActivePlatform();
  static void SetActivePlatform(std::unique_ptr<BasePlatform> platform);  // tests bring their own

  // The player's languages, the preferred one first, as "en_GB,de".
  virtual std::string GetLanguages(int number);

  // Texts in compressed files. They are replaced whole or not at all; nothing for one that is missing or
  // damaged.
  virtual bool HasZLIB() { return true; }
  virtual bool ZLIBCompressTextToFileX(const std::string& destinationPath, std::string_view text);
  virtual std::optional<std::string> ZLIBDecompressTextFromFileX(const std::string& path);

  virtual std::string HMACSHA1_Hash(std::string_view source, eSigningType type);
  static bool ChecksumsAreEqual(std::string_view checksum1, std::string_view checksum2) {
    return checksum1 == checksum2;
  }

  // The key with which this device encrypts what it keeps secret: made once, and readable only for the
  // player. Empty when it can't be stored.
  virtual std::string GetStorageKey();
};
