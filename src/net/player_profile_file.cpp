/*
 * Writes, reads and recovers the players' profiles. WriteFile queues a profile with the one
 * Writer, which makes and writes it beside the game. Before a newer file takes its place,
 * KeepFormer copies the last known bytes of the present one to local storage. ReadFile and the
 * other look-ups of the player's own files wait for the queue to empty first. A server's copy lies
 * apart until InstallServerCopy puts it through the same steps.
 */
#include "net/player_profile_file.h"

#include <algorithm>
#include <condition_variable>
#include <deque>
#include <filesystem>
#include <mutex>

#include "engine/base/background.h"
#include "engine/base/compress.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/base/own_file.h"
#include "platform/file_utils.h"

namespace {

constexpr FileUtils::Stored kOwn{.Checksum = true, .Documents = true}, kFormer{.Checksum = true};

std::string NameOf(const std::string& username) {
  return "pp/" + username;
}
std::string PathOf(const std::string& username) {
  return FileUtils::GetDocumentsFilePath(NameOf(username));
}
std::string PathOfFormer(const std::string& username) {
  return FileUtils::GetLocalStorageFilePath(NameOf(username));
}

void LogFailure(const FileResult& result) {
  // The error is passed as an argument, so braces in its text aren't taken for places to fill.
  if (!result) LogErrorOnce("{0}", result.Error());
}

// Only a missing newest file beside an existing former one can mean a lost disk. A player without
// either file is simply new, and gets "".
std::string LinkToLost(const std::string& username) {
  if (FileExists(PathOf(username)) || !FileExists(PathOfFormer(username))) return "";
  if (OwnFile::IsUselessLink(PathOf(username))) return "";
  // The disk is there: the game was killed, or the disk was full, before another file took the place of that one.
  if (OwnFile::HasPutAside(PathOf(username))) return "";
  // Climbs from the file towards the data folder and returns the first link it meets. If "pp"
  // itself is the link, its path is the answer. The second condition ends the climb at the root,
  // should the data folder not lie on the way.
  for (std::filesystem::path place = PathOf(username); place != DataFolder() && place.has_relative_path();
       place = place.parent_path())
    if (std::error_code error; std::filesystem::is_symlink(place, error)) return place;
  return "";
}

// When the career that a file holds began; nothing when that can't be read. Nor is more: a whole profile draws random
// numbers, which belong to the game's thread.
std::optional<DateTime> BeginningOf(const std::string& path, const std::optional<std::string>& file) {
  const std::optional<std::string> text = file ? Decompress(*file) : std::nullopt;
  const std::optional<std::string> json = text ? FileUtils::VerifyChecksum(path, *text) : std::nullopt;
  const std::optional<JsonDict> profile = json ? JsonDict::TryRead(*json) : std::nullopt;
  return profile ? std::optional(profile->GetDateTime("uspl")) : std::nullopt;
}

// Who has lost his newest file while this one couldn't be reached has begun a new career. By now it may be back.
void DisownBackupOfAnotherCareer(const std::string& path, const std::string& career) {
  // Only a file that is there but that OwnFile has no known bytes for needs the comparison.
  if (OwnFile::LastKnown(path) || !FileExists(path)) return;
  // Two files that both can't be read compare equal, and the backup is kept as own. When just one
  // of them can be read they differ, and it is disowned.
  if (BeginningOf(path, ::ReadFile(path)) != BeginningOf(path, career)) OwnFile::Disown(path);
}

// Before a newer one takes its place. Never one that has been damaged since, or that somebody else has put there. False
// when the newer one must not be written.
FileResult KeepFormer(const std::string& username) {
  // Tested before anything is written, as the failure returned here is what stops the callers from
  // writing the newer file.
  if (const std::string link = LinkToLost(username); !link.empty())
    return FileResult(link + " leads nowhere");
  if (const std::optional<std::string> former = OwnFile::LastKnown(PathOf(username))) {
    DisownBackupOfAnotherCareer(PathOfFormer(username), *former);
    // A backup that fails is logged and no more: the newer profile is still written.
    LogFailure(OwnFile::Write(PathOfFormer(username), *former));
  }
  return {};
}

// One profile after the other, so that the newest stays.
class Writer {
 public:
  void Add(const std::string& username, std::function<std::string()> json) {
    std::unique_lock lock(mLock);
    // Of one player only the latest waiting profile counts: with A1 and B1 waiting, adding A2
    // leaves B1, A2. One that is being written has already left the queue, and the newer follows
    // it.
    std::erase_if(mWaiting, [&](const Profile& older) { return older.Username == username; });
    mWaiting.push_back({username, std::move(json)});
    // A running writer finds the new entry by itself, since it looks at the queue under the same
    // lock. Only when there was none is one started.
    if (std::exchange(mIsWriting, true)) return;
    lock.unlock();
    RunBeside([this] { WriteAll(); });
  }
  bool IsWriting() {
    const std::lock_guard lock(mLock);
    return mIsWriting;
  }
  void Finish() {
    std::unique_lock lock(mLock);
    // Waits for the whole queue, not just for the profile in hand. The json function must not get
    // here, directly or through ReadFile: the writer would wait for itself.
    mDone.wait(lock, [this] { return !mIsWriting; });
  }

  std::atomic<bool> HasFailed = false;

 private:
  struct Profile {
    std::string Username;
    std::function<std::string()> Json;
  };

  void WriteAll() {
    std::unique_lock lock(mLock);
    while (!mWaiting.empty()) {
      const Profile profile = std::move(mWaiting.front());
      mWaiting.pop_front();
      // Json and the disk may take long, and without the lock the game can go on adding. Json
      // therefore runs beside the game and must not depend on what the game changes meanwhile.
      lock.unlock();
      // An exception that left this loop would keep mIsWriting set, and Finish would wait forever.
      try {
        FileResult written = KeepFormer(profile.Username);
        if (written)
          written = FileUtils::CompressToLocalStorage(NameOf(profile.Username), profile.Json(), kOwn);
        LogFailure(written);
        // Tells of the last profile only, whoever's it was: a later success clears an earlier
        // failure.
        HasFailed = !written;
      } catch (const std::exception& error) {
        HasFailed = true;
        LogError("The profile wasn't written: {0}", error.what());
      }
      lock.lock();
    }
    // Under the same lock that found the queue empty. Add either comes before that and its profile
    // is seen, or comes after and starts a new writer.
    mIsWriting = false;
    mDone.notify_all();
  }

  std::mutex mLock;
  std::condition_variable mDone;
  std::deque<Profile> mWaiting;
  bool mIsWriting = false;
};

Writer& TheWriter() {
  static Writer writer;
  return writer;
}

}  // namespace

bool PlayerProfileFile::IsValidUserName(std::string_view username) {
  constexpr std::string_view kAllowed = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_-";
  // Without dots and slashes, a name can't lead out of the folder.
  return !username.empty() && username.find_first_not_of(kAllowed) == std::string_view::npos;
}

// ---- The player's own

void PlayerProfileFile::WriteFile(const std::string& username, std::function<std::string()> json) {
  TheWriter().Add(username, std::move(json));
}
bool PlayerProfileFile::IsWriting() {
  return TheWriter().IsWriting();
}
bool PlayerProfileFile::HasLastWriteFailed() {
  return TheWriter().HasFailed;
}
void PlayerProfileFile::FinishWriting() {
  TheWriter().Finish();
}

std::optional<std::string> PlayerProfileFile::ReadFile(const std::string& username, Copy copy) {
  FinishWriting();
  return FileUtils::DecompressFromLocalStorage(NameOf(username), copy == Copy::Newest ? kOwn : kFormer);
}
std::string PlayerProfileFile::KeepDamaged(const std::string& username, Copy copy) {
  return OwnFile::KeepDamaged(copy == Copy::Newest ? PathOf(username) : PathOfFormer(username));
}
void PlayerProfileFile::RestoreFormer(const std::string& username) {
  // Does nothing when OwnFile has no known bytes for the former copy.
  if (const std::optional<std::string> former = OwnFile::LastKnown(PathOfFormer(username)))
    LogFailure(OwnFile::Write(PathOf(username), *former));
}
bool PlayerProfileFile::ProfileFileExists(const std::string& username) {
  FinishWriting();
  return FileExists(PathOf(username)) || FileExists(PathOfFormer(username));
}

std::string PlayerProfileFile::LinkToMissing(const std::string& username) {
  FinishWriting();
  return LinkToLost(username);
}

std::optional<std::string> PlayerProfileFile::ReadBinaryFile(const std::string& username) {
  FinishWriting();
  std::optional<std::string> bytes = ::ReadFile(PathOf(username));
  return bytes ? bytes : ::ReadFile(PathOfFormer(username));
}
FileResult PlayerProfileFile::WriteBinaryFile(const std::string& username, std::string_view bytes) {
  FinishWriting();
  const FileResult kept = KeepFormer(username);
  // When KeepFormer refuses, its reason goes to the caller and the present file stays untouched.
  return kept ? OwnFile::Write(PathOf(username), bytes) : kept;
}

// ---- The server's copy

bool PlayerProfileFile::ServerCopyExists(const std::string& username) {
  // The bare name keeps it apart from the former copy in the same storage: "abcd12" against
  // "pp/abcd12".
  return FileExists(FileUtils::GetLocalStorageFilePath(username));
}
std::optional<std::string> PlayerProfileFile::ReadServerCopy(const std::string& username) {
  return FileUtils::DecompressFromLocalStorage(username, kFormer);
}
FileResult PlayerProfileFile::WriteServerCopy(const std::string& username, std::string_view bytes) {
  return FileUtils::WriteLocalStorage(username, bytes);
}
FileResult PlayerProfileFile::InstallServerCopy(const std::string& username) {
  const std::optional<std::string> bytes = ::ReadFile(FileUtils::GetLocalStorageFilePath(username));
  // Through WriteBinaryFile, so the player's own profile becomes the former one. The server's copy
  // remains until DeleteServerCopy.
  return bytes ? WriteBinaryFile(username, *bytes) : FileResult("The server's copy of the profile is gone");
}
void PlayerProfileFile::DeleteServerCopy(const std::string& username) {
  if (ServerCopyExists(username)) LogFailure(DeleteFile(FileUtils::GetLocalStorageFilePath(username)));
}
