// The files of the players' profiles: one for each user name, signed and compressed, among the documents. The
// one before it stays in the cache folder, for when the newer one is damaged.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/file.h"

class PlayerProfileFile {
 public:
  static bool IsValidUserName(std::string_view username);  // letters, digits, "_" and "-": it names a file

  // Made and written beside the game, so that no frame waits for it. What is read here has been written.
  static void WriteFile(const std::string& username, std::function<std::string()> json);
  static bool IsWriting();
  static void FinishWriting();
  static bool HasLastWriteFailed();
  enum class Copy { Newest, Former };
  static std::optional<std::string> ReadFile(const std::string& username, Copy copy = Copy::Newest);
  // For one that is of no use: nothing is written over it. Returns where it lies now; "" when there is none.
  static std::string KeepDamaged(const std::string& username, Copy copy);
  // In the place of a damaged one that was put aside. Only there: where his disk is missing, nothing may be written.
  static void RestoreFormer(const std::string& username);
  static bool ProfileFileExists(const std::string& username);
  // The link that leads to his career when that isn't there, although the copy of the one before it shows that there was
  // one: its disk is somewhere else. Otherwise "". Then nothing may be written there, or it would be hidden later.
  static std::string LinkToMissing(const std::string& username);

  // The file's bytes as they are, for the copy on the server.
  static std::optional<std::string> ReadBinaryFile(const std::string& username);
  static FileResult WriteBinaryFile(const std::string& username, std::string_view bytes);

  // A profile that the server has sent. It waits until the player has chosen between the two.
  static bool ServerCopyExists(const std::string& username);
  static std::optional<std::string> ReadServerCopy(const std::string& username);  // as ReadFile
  static FileResult WriteServerCopy(const std::string& username, std::string_view bytes);
  static FileResult InstallServerCopy(const std::string& username);  // in place of the player's own
  static void DeleteServerCopy(const std::string& username);
};
