// Files that only the game should change, and that must last: a profile, the settings. Somebody else may put another
// one in such a place all the same: a backup that is put back while the game runs, or a synchronised folder. Neither that
// nor a damaged file is ever written over. It stays beside the game's own, under a name that tells.
//
//   std::optional<std::string> text = OwnFile::Read(path);
//   if (!text || !IsOfUse(*text)) OwnFile::KeepDamaged(path);
//   OwnFile::Write(path, newText);
#pragma once

#include "engine/base/file.h"

namespace OwnFile {

std::optional<std::string> Read(const std::string& path);
FileResult Write(const std::string& path, std::string_view content);  // as WriteFile, which it uses

// What this run has read or written there last, whatever lies there now. Nothing when that was of no use.
std::optional<std::string> LastKnown(const std::string& path);
// What an earlier run has left there turns out not to be the game's own: the next Write keeps that, too.
void Disown(const std::string& path);

// Renames it to "name.damaged", or "name.damaged-2" when there is such a file already. Returns where it lies now; ""
// when there is none.
std::string KeepDamaged(const std::string& path);
// Whether one lies beside it that was put aside there, now or earlier, for whatever reason.
bool HasPutAside(const std::string& path);
// A link to a folder, or one in a circle, which no disk that comes back makes lead to a file.
bool IsUselessLink(const std::string& path);

}  // namespace OwnFile
