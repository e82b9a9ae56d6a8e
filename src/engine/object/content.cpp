/*
 * Finds game files by path, first in layers held in memory, from the newest to the oldest, then in
 * a folder on disk. Read, ReadHead and Exists share that lookup, so they agree on which copy
 * counts. Layers are listed as weak pointers under a lock; a lookup takes shared ownership of the
 * layer it found, so that its text stays valid once the lock is released.
 */
#include "engine/object/content.h"

#include <filesystem>
#include <fstream>
#include <mutex>
#include <vector>

#include "engine/base/file.h"
#include "engine/base/json.h"
#include "engine/base/log.h"

namespace {

// Programs stand in build/bin, the content beside that folder.
std::string& ChosenFolder() {
  // Worked out once, at the first call: /game/build/bin/app gives /game/build/content. When the
  // link can't be read, the folder is the relative "content".
  static std::string folder = [] {
    std::error_code error;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", error);
    return (program.parent_path().parent_path() / "content").string();
  }();
  return folder;
}

std::mutex gLock;
std::vector<std::weak_ptr<const Content::Files>> gLayers;

// The layer that has the file; null when only the folder may have it.
std::shared_ptr<const Content::Files> LayerWith(std::string_view path) {
  const std::lock_guard lock(gLock);
  for (size_t i = gLayers.size(); i-- > 0;)
    if (std::shared_ptr<const Content::Files> files = gLayers[i].lock(); files && files->contains(path))
      return files;
  return nullptr;
}

// Names may come from a stored career or a server. What leads out of the folder is no content.
std::string PlaceOf(std::string_view path) {
  // With a slash at both ends, one search finds ".." at the start, in the middle or at the end:
  // "../a" becomes "/../a/", while "a..b" passes.
  const std::string way = "/" + std::string(path);
  return (way + "/").find("/../") == std::string::npos ? Content::Folder() + way : "";
}

}  // namespace

void Content::SetFolder(std::string folder) {
  ChosenFolder() = std::move(folder);
}
const std::string& Content::Folder() {
  return ChosenFolder();
}

std::optional<std::string> Content::Read(std::string_view path) {
  if (const std::shared_ptr<const Files> layer = LayerWith(path)) return layer->find(path)->second;
  return ReadFile(PlaceOf(path));
}

std::string Content::ReadHead(std::string_view path, size_t length) {
  if (const std::shared_ptr<const Files> layer = LayerWith(path)) {
    const std::string& file = layer->find(path)->second;
    return file.size() < length ? "" : file.substr(0, length);
  }
  std::string head(length, '\0');
  std::ifstream file(PlaceOf(path), std::ios::binary);
  // Getting fewer bytes than asked fails the stream, so a short file gives "" as it does in a
  // layer; exactly `length` bytes are enough.
  return file.read(head.data(), static_cast<std::streamsize>(length)) ? head : "";
}

bool Content::Exists(std::string_view path) {
  return LayerWith(path) || FileExists(PlaceOf(path));
}

void Content::LayOver(const std::shared_ptr<const Files>& files) {
  const std::lock_guard lock(gLock);
  std::erase_if(gLayers, [](const std::weak_ptr<const Files>& layer) { return layer.expired(); });
  gLayers.push_back(files);
}

std::shared_ptr<JsonDict> Content::ReadObject(std::string_view path) {
  const std::optional<std::string> text = Read(path);
  if (!text) return nullptr;
  try {
    const JsonValue json = ReadJson(*text, true);
    if (const JsonDictPtr* object = json.As<JsonDictPtr>()) return *object;
    LogError("{0}:1: an object is needed here: { ... }", path);
  } catch (const JsonError& error) {
    LogError("{0}:{1}: {2}", path, error.Line(), error.what());
  }
  return nullptr;
}
