// The game's own files by their names: in local storage (what can be made or fetched again), among the
// documents (what must last), or with the data that came with the game. For other files, see
// engine/base/file.h.
//
//   FileUtils::CompressToLocalStorage("pp/ann", text, {.Checksum = true, .Documents = true});
#pragma once

#include <optional>

#include "engine/base/file.h"

namespace FileUtils {

// How a file is stored.
struct Stored {
  bool Checksum = false;   // a signature in its first line, which says whether the rest is as it was written
  bool Documents = false;  // among the documents, not in local storage
};

std::string TemporaryCachePath();  // the folder of local storage
std::string GetLocalStorageFilePath(std::string_view name);
std::string GetDocumentsFilePath(std::string_view name);
std::string AppDataRootPath(std::string_view name);  // of the data that came with the game
std::string GetStreamingFilePath(std::string_view name);
// Whether a name from outside, such as a user's or a server's, can be a file's: it leads to no other folder.
bool IsFileName(std::string_view name);

// A file that is missing or damaged reads as nothing. It is looked for among the documents when it belongs
// there, then in local storage, then in the data that came with the game.
std::optional<std::string> ReadLocalStorage(std::string_view name, Stored how = {});
FileResult WriteLocalStorage(std::string_view name, std::string_view content, Stored how = {});
// Compressed, where the platform can; then only in the one place. An empty text reads as nothing, too.
std::optional<std::string> DecompressFromLocalStorage(std::string_view name, Stored how = {});
FileResult CompressToLocalStorage(std::string_view name, std::string_view text, Stored how = {});

bool LocalStorageFileExists(std::string_view name);  // in any of the places
// When it was last written, in local time: the one in local storage, else the one that came with the game.
// DateTime::Max() when there is neither.
DateTime LocalStorageFileTimestamp(std::string_view name);
std::vector<std::string> LocalStorageDirectoryEntries(std::string_view folder);  // names of files
FileResult AppendFile(std::string_view name, std::string_view text);             // makes a missing one
FileResult CopyLocalStorageFile(std::string_view from, std::string_view to, bool overwrite);
FileResult EraseLocalStorageFile(std::string_view name);

std::string ApplyChecksum(std::string_view content);
// What follows the first line, when that is its signature.
std::optional<std::string> VerifyChecksum(std::string_view path, std::string_view content);

// The links of the game lead to pages for each store.
std::string FixRedirectURL(std::string url);

}  // namespace FileUtils
