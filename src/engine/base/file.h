// Files: read whole, and written so that a reader finds the old content or the new one, never half of it.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

class DateTime;

// What became of a change to the disk: true when it worked, otherwise a sentence that says what went wrong.
class FileResult {
 public:
  FileResult() = default;
  explicit FileResult(std::string error) : mError(std::move(error)) {}

  explicit operator bool() const { return mError.empty(); }
  const std::string& Error() const { return mError; }

 private:
  std::string mError;
};

std::optional<std::string> ReadFile(const std::string& path);  // text or bytes; nothing when it can't be read
// Writes beside the file, flushes, and renames. When it fails, the old file is as it was. Makes missing
// folders. A link stays one, and the file that it leads to is written.
enum class FileReaders { Everybody, Owner };  // who may read it, as far as the user's own settings allow
FileResult WriteFile(const std::string& path, std::string_view content,
                     FileReaders readers = FileReaders::Everybody);
FileResult AppendFile(const std::string& path, std::string_view text);  // to its end; makes a missing file
FileResult MoveFile(const std::string& from, const std::string& to);    // replaces what is there
FileResult DeleteFile(const std::string& path);                         // an error when there is none
FileResult MakeFolder(const std::string& path);  // with those above it; fine when it exists

std::string FollowLinks(const std::string& path);  // where a link leads to, also when nothing is there yet
bool FileExists(const std::string& path);
bool FolderExists(const std::string& path);
DateTime WhenWritten(const std::string& path);  // the last time, UTC; unset when there is no such file
// Names in a folder, sorted. With those below, too, each is the path from the folder on.
std::vector<std::string> ListFiles(const std::string& folder, bool withFoldersBelow = false);
// Those that fit one of the patterns, such as "*_fb.png". The player may keep things of his own in any folder: what
// clears one goes by the names that only the game gives.
std::vector<std::string> FindFiles(const std::string& folder, const std::vector<std::string>& patterns);
void DeleteFiles(const std::string& folder, const std::vector<std::string>& patterns);

std::string HomeFolder();  // the user's own, also where the environment doesn't name it

// The folder for everything that the game stores, without a slash at its end. The command line and tests set
// it; otherwise it is the user's own data folder.
const std::string& DataFolder();
void SetDataFolder(std::string folder);
std::string PersistentFolder();  // in it: what must last
std::string CacheFolder();       // in it: what can be made or fetched again

// Deletes what writes left behind when the program was killed in the middle of them: here and below, and where links
// lead from there.
void DeleteUnfinishedWrites(const std::string& folder);

// Keeps other programs that ask for it off a folder, for as long as it lives or the program runs.
class FolderLock {
 public:
  explicit FolderLock(const std::string& folder);
  ~FolderLock();
  FolderLock(const FolderLock&) = delete;
  FolderLock& operator=(const FolderLock&) = delete;

  bool IsTakenByAnother() const { return mIsTaken; }

 private:
  int mFile;
  bool mIsTaken;
};
