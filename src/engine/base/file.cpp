/*
 * Reads, writes, lists and clears files, and settles which folder the game's data lives in. A
 * whole write goes to a hidden file beside the target, which is then renamed over it.
 * DeleteUnfinishedWrites finds what such writes left by the same scheme of names, so the two must
 * change together. The data folder is one shared setting, worked out at the first call of
 * DataFolder unless SetDataFolder came before.
 */
#include "engine/base/file.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <pwd.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <cerrno>
#include <chrono>
#include <cstdlib>
#include <cstring>
#include <filesystem>

#include "engine/base/date_time.h"

namespace fs = std::filesystem;

namespace {

// At the end of the names of files that are yet to be finished. Nobody else would choose it.
constexpr const char* kUnfinished = ".vexa-unfinished";

FileResult Failure(const char* what, const std::string& path, int error) {
  return FileResult(std::string("Can't ") + what + " " + path + ": " + std::strerror(error));
}

// An open file that is closed in any case.
class Descriptor {
 public:
  // O_CLOEXEC keeps the descriptor from programs that this one starts. The mode counts only when a
  // file is made, and the user's umask is taken off it.
  Descriptor(const std::string& path, int flags, mode_t mode = 0666)
      : mFile(open(path.c_str(), flags | O_CLOEXEC, mode)) {}
  ~Descriptor() {
    if (mFile >= 0) close(mFile);
  }
  Descriptor(const Descriptor&) = delete;
  Descriptor& operator=(const Descriptor&) = delete;

  bool Open() const { return mFile >= 0; }
  bool Write(std::string_view content) const {
    while (!content.empty()) {
      // One write may take only part of the content, so the rest goes round again; a signal before
      // the first byte is no failure.
      const ssize_t written = write(mFile, content.data(), content.size());
      if (written < 0 && errno == EINTR) continue;
      if (written <= 0) return false;
      content.remove_prefix(static_cast<size_t>(written));
    }
    return true;
  }
  // False also for what is no file, such as a pipe, for which one might wait for ever; and for one that is far longer than
  // any of the game's: it would take all memory.
  bool Read(std::string& content) const {
    constexpr off_t kMost = 1 << 30;
    struct stat facts{};
    if (fstat(mFile, &facts) != 0 || !S_ISREG(facts.st_mode) || facts.st_size > kMost) return false;
    content.reserve(static_cast<size_t>(facts.st_size));
    char part[16384];
    // Reads until the end rather than for st_size bytes, since the size can change meanwhile and
    // some system files report 0.
    for (;;) {
      const ssize_t length = read(mFile, part, sizeof part);
      if (length < 0 && errno == EINTR) continue;
      if (length <= 0) return length == 0;
      content.append(part, static_cast<size_t>(length));
    }
  }
  bool Flush() const { return fsync(mFile) == 0; }

 private:
  int mFile;
};

FileResult MakeFolderOf(const std::string& path) {
  const std::string folder = fs::path(path).parent_path();
  return folder.empty() ? FileResult() : MakeFolder(folder);
}

std::string& DataFolderSetting() {
  static std::string folder;
  return folder;
}

}  // namespace

std::optional<std::string> ReadFile(const std::string& path) {
  // Without O_NONBLOCK the opening of a pipe would itself wait for a writer, before Read could
  // refuse it.
  const Descriptor file(path, O_RDONLY | O_NONBLOCK);
  std::string content;
  if (!file.Open() || !file.Read(content)) return std::nullopt;
  return content;
}

std::string FollowLinks(const std::string& path) {
  constexpr int kMostLinks = 40;  // as the system has it
  fs::path place(path);
  std::error_code error;
  // symlink_status looks at the link itself, so one that leads nowhere yet is followed too. A
  // relative target counts from the link's folder, while an absolute one replaces the whole path:
  // a/b with the target ../c becomes a/../c.
  for (int links = 0; links < kMostLinks && fs::is_symlink(fs::symlink_status(place, error)); ++links)
    place = place.parent_path() / fs::read_symlink(place, error);
  return place;
}

// A link in place of a file may lead to one, such as /dev/null. Root could replace it, and the system would miss it.
static bool IsDevice(const fs::path& path) {
  std::error_code error;
  return fs::is_character_file(path, error) || fs::is_block_file(path, error);
}

FileResult WriteFile(const std::string& path, std::string_view content, FileReaders readers) {
  // The rename further down would otherwise put a plain file in the link's place.
  const fs::path target(FollowLinks(path));
  if (IsDevice(target)) return Failure("write", path, ENOTSUP);
  if (FileResult folder = MakeFolderOf(target); !folder) return folder;
  static std::atomic<int> number{0};
  // Process and counter keep writers apart: save.json may become
  // .save.json.1234.0.vexa-unfinished. It stands in the target's own folder because rename can't
  // cross file systems.
  const std::string beside =
      target.parent_path() / ("." + target.filename().string() + "." + std::to_string(getpid()) + "." +
                              std::to_string(number++) + kUnfinished);
  int error = 0;
  {
    // The narrower rights hold from the moment the file is made, so nobody else can open it while
    // it is being written.
    const Descriptor file(beside, O_WRONLY | O_CREAT | O_TRUNC, readers == FileReaders::Owner ? 0600 : 0666);
    // The flush has to come before the rename: after a power cut the new name could otherwise lead
    // to missing content.
    if (!file.Open() || !file.Write(content) || !file.Flush()) error = errno;
  }
  if (error == 0 && std::rename(beside.c_str(), target.c_str()) != 0) error = errno;
  if (error != 0) {
    // The error was saved before this, as unlink may set errno anew.
    unlink(beside.c_str());
    return Failure("write", path, error);
  }
  // The new name, too, must outlive a power cut. Some file systems can't flush a folder, and need not.
  const Descriptor folder(target.has_parent_path() ? target.parent_path().string() : ".",
                          O_RDONLY | O_DIRECTORY);
  if (folder.Open()) folder.Flush();
  return {};
}

FileResult AppendFile(const std::string& path, std::string_view text) {
  if (FileResult folder = MakeFolderOf(path); !folder) return folder;
  const Descriptor file(path, O_WRONLY | O_CREAT | O_APPEND);
  return file.Open() && file.Write(text) ? FileResult() : Failure("write to the end of", path, errno);
}

FileResult MoveFile(const std::string& from, const std::string& to) {
  if (IsDevice(from)) return Failure("move", from, ENOTSUP);
  // Between two file systems this fails; nothing is copied instead.
  return std::rename(from.c_str(), to.c_str()) == 0 ? FileResult() : Failure("move", from, errno);
}

FileResult DeleteFile(const std::string& path) {
  return unlink(path.c_str()) == 0 ? FileResult() : Failure("delete", path, errno);
}

FileResult MakeFolder(const std::string& path) {
  std::error_code error;
  fs::create_directories(path, error);
  // Only the error counts: create_directories also returns false when the folder was there
  // already.
  return error ? FileResult("Can't make the folder " + path + ": " + error.message()) : FileResult();
}

bool FileExists(const std::string& path) {
  std::error_code error;
  return fs::is_regular_file(path, error);
}

bool FolderExists(const std::string& path) {
  std::error_code error;
  return fs::is_directory(path, error);
}

DateTime WhenWritten(const std::string& path) {
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::kTicksPerSecond>>;
  std::error_code error;
  const fs::file_time_type time = fs::last_write_time(path, error);
  if (error) return {};
  // The file clock may count from another year than 1970, so its time is converted first.
  const auto since1970 = std::chrono::file_clock::to_sys(time).time_since_epoch();
  return DateTime::FromUnixSeconds(0) + TimeSpan(std::chrono::duration_cast<Ticks>(since1970).count());
}

namespace {

template <class Iterator>
std::vector<std::string> List(const std::string& folder) {
  std::vector<std::string> names;
  std::error_code error;
  // A folder that is missing or can't be read gives an empty list, and an error on the way ends
  // the list there without throwing. The recursive iterator doesn't go into linked folders.
  for (Iterator entry(folder, error), end; !error && entry != end; entry.increment(error))
    if (std::error_code unreadable; entry->is_regular_file(unreadable))
      names.push_back(entry->path().lexically_relative(folder));
  std::sort(names.begin(), names.end());
  return names;
}

}  // namespace

std::vector<std::string> ListFiles(const std::string& folder, bool withFoldersBelow) {
  return withFoldersBelow ? List<fs::recursive_directory_iterator>(folder)
                          : List<fs::directory_iterator>(folder);
}

std::vector<std::string> FindFiles(const std::string& folder, const std::vector<std::string>& patterns) {
  std::vector<std::string> names = ListFiles(folder);
  std::erase_if(names, [&](const std::string& name) {
    return std::ranges::none_of(patterns, [&](const std::string& pattern) {
      // With FNM_PERIOD a star doesn't stand for a dot at the start: *.png leaves .a.png alone.
      // Without patterns nothing is found, so DeleteFiles deletes nothing.
      return fnmatch(pattern.c_str(), name.c_str(), FNM_PERIOD) == 0;
    });
  });
  return names;
}

void DeleteFiles(const std::string& folder, const std::vector<std::string>& patterns) {
  for (const std::string& name : FindFiles(folder, patterns)) DeleteFile(folder + "/" + name);
}

// Run it while nobody writes in the folder, since a name doesn't tell a leftover from a write
// under way.
void DeleteUnfinishedWrites(const std::string& folder) {
  for (const std::string& file : ListFiles(folder, true)) {
    const std::string path = folder + "/" + file;
    // Worked out before the deletion, after which a link could no longer be followed.
    const fs::path written(FollowLinks(path));
    if (file.ends_with(kUnfinished)) DeleteFile(path);
    if (written != path)
      DeleteFiles(written.parent_path(), {"." + written.filename().string() + ".*" + kUnfinished});
  }
}

// A file system without locks keeps nobody off.
FolderLock::FolderLock(const std::string& folder)
    : mFile(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)),
      mIsTaken(mFile >= 0 && flock(mFile, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {}

FolderLock::~FolderLock() {
  if (mFile >= 0) close(mFile);
}

std::string HomeFolder() {
  const char* home = std::getenv("HOME");
  // A relative HOME is passed over, as it would depend on the current folder.
  if (home && home[0] == '/') return home;
  const passwd* user = getpwuid(getuid());
  return user ? user->pw_dir : "/";
}

const std::string& DataFolder() {
  std::string& folder = DataFolderSetting();
  if (folder.empty()) {
    const char* data = std::getenv("XDG_DATA_HOME");
    folder = (data && data[0] == '/' ? data : HomeFolder() + "/.local/share") + "/vexa";
  }
  return folder;
}

// Whole, since players are told where it is.
void SetDataFolder(std::string folder) {
  std::error_code error;
  // Made absolute now, so that a later change of the current folder doesn't move the data.
  if (const fs::path whole = fs::absolute(folder, error); !error) folder = whole;
  while (folder.size() > 1 && folder.ends_with('/')) folder.pop_back();
  DataFolderSetting() = std::move(folder);
}

std::string PersistentFolder() {
  return DataFolder() + "/documents";
}
std::string CacheFolder() {
  return DataFolder() + "/cache";
}
