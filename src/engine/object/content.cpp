#include "engine/object/content.h"

#include <filesystem>

#include "engine/base/file.h"

namespace {

// Programs stand in build/bin, the content beside that folder.
std::string& ChosenFolder() {
  static std::string folder = [] {
    std::error_code error;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", error);
    return (program.parent_path().parent_path() / "content").string();
  }();
  return folder;
}

}  // namespace

void Content::SetFolder(std::string folder) {
  ChosenFolder() = std::move(folder);
}
const std::string& Content::Folder() {
  return ChosenFolder();
}

std::optional<std::string> Content::Read(std::string_view path) {
  return ReadFile(Folder() + "/" + std::string(path));
}

bool Content::Exists(std::string_view path) {
  return FileExists(Folder() + "/" + std::string(path));
}
