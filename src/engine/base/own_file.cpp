#include "engine/base/own_file.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <mutex>

#include "engine/base/log.h"

namespace {

// Why a file was put aside, as its name tells then.
constexpr const char *kFolder = "folder", *kCame = "came-while-playing", *kDamaged = "damaged";

std::mutex gFileLock;
std::map<std::string, std::optional<std::string>> gKnown;  // by path; nothing when that was of no use

void Remember(const std::string& path, std::optional<std::string> content) {
  const std::lock_guard lock(gFileLock);
  gKnown[path] = std::move(content);
}

bool IsAnythingAt(const std::string& path) {
  std::error_code error;
  return std::filesystem::exists(std::filesystem::symlink_status(path, error));
}

// What an earlier run has left is the game's own, until it turns out to be of no use.
bool IsSomebodyElses(const std::string& path) {
  const std::lock_guard lock(gFileLock);
  const auto known = gKnown.find(path);
  if (known == gKnown.end() || !FileExists(path)) return false;
  const std::optional<std::string> content = ReadFile(path);
  return !content || content != known->second;
}

// Answers where it lies then; nothing when it can't be renamed. A link to a file stays, and the file is renamed. A
// folder to which one leads may be anybody's: there it is the link that makes way.
std::optional<std::string> KeepBeside(const std::string& path, const char* reason) {
  const std::string from = OwnFile::IsUselessLink(path) ? path : FollowLinks(path);
  const std::string name = from + "." + reason;
  std::string to = name;
  for (int number = 2; IsAnythingAt(to); ++number) to = name + "-" + std::to_string(number);
  if (const FileResult moved = MoveFile(from, to); !moved) {
    LogErrorOnce("{0}", moved.Error());
    return std::nullopt;
  }
  LogWarning("{0} is kept as {1}", from, to);
  return to;
}

}  // namespace

std::optional<std::string> OwnFile::Read(const std::string& path) {
  std::optional<std::string> content = ReadFile(path);
  Remember(path, content);
  return content;
}

FileResult OwnFile::Write(const std::string& path, std::string_view content) {
  if (FolderExists(path)) KeepBeside(path, kFolder);
  if (IsSomebodyElses(path) && !KeepBeside(path, kCame))
    return FileResult("Another file is in the way: " + path);
  FileResult written = WriteFile(path, content);
  if (written) Remember(path, std::string(content));
  return written;
}

std::optional<std::string> OwnFile::LastKnown(const std::string& path) {
  const std::lock_guard lock(gFileLock);
  const auto known = gKnown.find(path);
  return known == gKnown.end() ? std::nullopt : known->second;
}

void OwnFile::Disown(const std::string& path) {
  Remember(path, std::nullopt);
}

std::string OwnFile::KeepDamaged(const std::string& path) {
  Disown(path);
  const std::string place = FollowLinks(path);
  return IsAnythingAt(place) ? KeepBeside(path, kDamaged).value_or(place) : "";
}

bool OwnFile::HasPutAside(const std::string& path) {
  const std::string place = FollowLinks(path);
  return std::ranges::any_of(std::initializer_list{kFolder, kCame, kDamaged},
                             [&](const char* reason) { return IsAnythingAt(place + "." + reason); });
}

bool OwnFile::IsUselessLink(const std::string& path) {
  std::error_code error, following;
  return std::filesystem::is_symlink(path, error) && (std::filesystem::is_directory(path, following) ||
                                                      following == std::errc::too_many_symbolic_link_levels);
}
