// The player's own pictures: where the desktop keeps what he photographs in the game.
#pragma once

#include <string>

namespace DesktopPictures {

// "Vexa" in his pictures folder; in the data folder for runs that nobody watches.
std::string Folder();
std::string FolderToShow();  // the same, with ~ for his home
// Copies the file there, under a name that none has yet. False when that fails.
bool Keep(const std::string& path);

}  // namespace DesktopPictures
