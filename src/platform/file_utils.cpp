/*
 * Reads and writes files by name in local storage or among the documents, with the data that came
 * with the game as a last source for plain reading. Content is signed first and compressed after
 * that, so reading unpacks it before Verified checks the signature and takes it off. How a file
 * was stored isn't noted anywhere: a reader must pass the same flags as the writer, or the
 * signature line would turn up as content.
 */
#include "platform/file_utils.h"

#include "core/path.h"
#include "core/vexa_debug.h"
#include "engine/base/clock.h"
#include "engine/object/content.h"
#include "platform/base_platform.h"

namespace {

std::string PathOf(std::string_view name, FileUtils::Stored how) {
  return how.Documents ? FileUtils::GetDocumentsFilePath(name) : FileUtils::GetLocalStorageFilePath(name);
}

std::string Sign(std::string_view text) {
  return BasePlatform::ActivePlatform().HMACSHA1_Hash(text, eSigningType::Client_Everything);
}

std::optional<std::string> Verified(std::string_view name, std::optional<std::string> content,
                                    FileUtils::Stored how) {
  return content && how.Checksum ? FileUtils::VerifyChecksum(name, *content) : content;
}

}  // namespace

// ---- Places

std::string FileUtils::TemporaryCachePath() {
  return CacheFolder();
}
std::string FileUtils::GetLocalStorageFilePath(std::string_view name) {
  return Path::Combine(CacheFolder(), name);
}
std::string FileUtils::GetDocumentsFilePath(std::string_view name) {
  return Path::Combine(PersistentFolder(), name);
}
std::string FileUtils::AppDataRootPath(std::string_view name) {
  return Path::Combine(Content::Folder(), name);
}
std::string FileUtils::GetStreamingFilePath(std::string_view name) {
  return AppDataRootPath(name);
}
bool FileUtils::IsFileName(std::string_view name) {
  // The length of 3 makes the null character one of the forbidden ones; without it, the text would
  // end before it.
  return !name.empty() && name != "." && name != ".." &&
         name.find_first_of(std::string_view("/\\\0", 3)) == std::string_view::npos;
}

// ---- Reading and writing

std::optional<std::string> FileUtils::ReadLocalStorage(std::string_view name, Stored how) {
  std::optional<std::string> content;
  if (how.Documents) content = ReadFile(GetDocumentsFilePath(name));
  if (!content) content = ReadFile(GetLocalStorageFilePath(name));
  if (!content) content = Content::Read(name);
  // The first file found decides. When it is damaged, the result is nothing, even if a later place
  // holds a good one.
  return Verified(name, std::move(content), how);
}

FileResult FileUtils::WriteLocalStorage(std::string_view name, std::string_view content, Stored how) {
  const std::string path = PathOf(name, how);
  FileResult result = WriteFile(path, how.Checksum ? ApplyChecksum(content) : content);
  // Only after a successful write, when there is a file to mark.
  if (result) BasePlatform::ActivePlatform().AddSkipBackupAttributeToItem(path);
  return result;
}

std::optional<std::string> FileUtils::DecompressFromLocalStorage(std::string_view name, Stored how) {
  BasePlatform& platform = BasePlatform::ActivePlatform();
  // The plain read is told nothing of the checksum, because Verified below takes the signature
  // off. Doing that twice would take the content's own first line for a signature.
  std::optional<std::string> text = platform.HasZLIB()
                                        ? platform.ZLIBDecompressTextFromFileX(PathOf(name, how))
                                        : ReadLocalStorage(name, {.Documents = how.Documents});
  if (text && text->empty()) return std::nullopt;
  return Verified(name, std::move(text), how);
}

FileResult FileUtils::CompressToLocalStorage(std::string_view name, std::string_view text, Stored how) {
  BasePlatform& platform = BasePlatform::ActivePlatform();
  // Passes the text on unsigned, since WriteLocalStorage signs it itself.
  if (!platform.HasZLIB()) return WriteLocalStorage(name, text, how);
  const std::string path = PathOf(name, how);
  const std::string signedText = how.Checksum ? ApplyChecksum(text) : std::string(text);
  return platform.ZLIBCompressTextToFileX(path, signedText) ? FileResult()
                                                            : FileResult("Can't write " + path);
}

// ---- Checksums

std::string FileUtils::ApplyChecksum(std::string_view content) {
  // Signs the content alone; the newline after the signature isn't part of what is signed.
  return Sign(content).append("\n").append(content);
}

std::optional<std::string> FileUtils::VerifyChecksum(std::string_view path, std::string_view content) {
  // Only the first newline divides, so the content may have lines of its own: "s\na\nb" is the
  // signature "s" and the content "a\nb".
  const size_t lineEnd = content.find('\n');
  if (lineEnd == std::string_view::npos) return std::nullopt;
  const std::string_view stored = content.substr(0, lineEnd), payload = content.substr(lineEnd + 1);
  if (BasePlatform::ChecksumsAreEqual(stored, Sign(payload))) return std::string(payload);
  VexaDebug::LogError(VexaLogChannel::FileUtils, "Checksum mismatch for \"{0}\"", path);
  return std::nullopt;
}

// ---- Files in general

bool FileUtils::LocalStorageFileExists(std::string_view name) {
  return FileExists(GetLocalStorageFilePath(name)) || Content::Exists(name) ||
         FileExists(GetDocumentsFilePath(name));
}
DateTime FileUtils::LocalStorageFileTimestamp(std::string_view name) {
  // The first place with a known time wins, even if the other file is newer. The documents aren't
  // looked at.
  for (const std::string& path : {GetLocalStorageFilePath(name), AppDataRootPath(name)})
    if (const DateTime written = WhenWritten(path); written.IsSet()) return DeviceClock::ToLocal(written);
  return DateTime::Max();
}
std::vector<std::string> FileUtils::LocalStorageDirectoryEntries(std::string_view folder) {
  return ListFiles(GetLocalStorageFilePath(folder));
}
FileResult FileUtils::AppendFile(std::string_view name, std::string_view text) {
  // The leading colons pick the general function; without them this one would call itself for
  // ever.
  return ::AppendFile(GetLocalStorageFilePath(name), text);
}
FileResult FileUtils::CopyLocalStorageFile(std::string_view from, std::string_view to, bool overwrite) {
  const std::string source = GetLocalStorageFilePath(from), target = GetLocalStorageFilePath(to);
  if (!overwrite && FileExists(target)) return FileResult(target + " is there already");
  // Read in full before the target is touched, so a source that can't be read leaves an existing
  // target as it was.
  const std::optional<std::string> content = ReadFile(source);
  return content ? WriteFile(target, *content) : FileResult("Can't read " + source);
}
FileResult FileUtils::EraseLocalStorageFile(std::string_view name) {
  return DeleteFile(GetLocalStorageFilePath(name));
}

std::string FileUtils::FixRedirectURL(std::string url) {
  // Puts "_gp" behind the first occurrence of each key: "ostrel_rate?x" becomes
  // "ostrel_rate_gp?x". A second pass would add it again, so a link should come through here once.
  for (const std::string_view key :
       {"ostrel_rate", "ostrel_update", "ostrel_legal", "ostrel_suggestion", "ostrel_support",
        "ostrel_problem", "ostrel_invite_sms", "ostrel_invite_email"})
    if (const size_t found = url.find(key); found != std::string::npos) url.insert(found + key.size(), "_gp");
  return url;
}
