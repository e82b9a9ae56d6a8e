/*
 * Reads and writes the JSON that stands beside a picture, and keeps what it has read by path. Find
 * hands out references into a map that is never torn down, so they stay valid.
 */
#include "engine/draw/pictures/picture_info.h"

#include <map>
#include <string>

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/object/content.h"

namespace {

// In the order of PictureEdge, whose values are the indices into Clear.
constexpr const char* kClear[] = {"clearTop", "clearRight", "clearBottom", "clearLeft"};

}  // namespace

int PictureInfo::CountClear(PictureEdge edge, int line) const {
  const std::vector<int>& counts = Clear[static_cast<size_t>(edge)];
  // Of 5 counts the middle one is 2. With no counts the index 0 is already out of range, which
  // gives -1.
  const size_t index = line < 0 ? counts.size() / 2 : static_cast<size_t>(line);
  return index < counts.size() ? counts[index] : -1;
}

const PictureInfo& PictureInfo::Find(std::string_view path) {
  static auto* known = new std::map<std::string, PictureInfo, std::less<>>;
  if (const auto found = known->find(path); found != known->end()) return found->second;
  static const PictureInfo none;
  const JsonDictPtr json = Content::ReadObject("textures/" + std::string(path) + ".json");
  // Not remembered, so the file is looked for again next time.
  if (!json) return none;
  // Entered before it is read: a damaged file is reported once, and what was read before the error
  // stays.
  PictureInfo& info = (*known)[std::string(path)];
  try {
    info.Read(*json);
  } catch (const JsonError& error) {
    LogError("textures/{0}.json: {1}", path, error.what());
  }
  return info;
}

void PictureInfo::Read(const JsonDict& json) {
  Width = json.GetInt("width");
  Height = json.GetInt("height");
  for (size_t edge = 0; edge < Clear.size(); ++edge) json.TryGetValue(kClear[edge], Clear[edge]);
}

void PictureInfo::Write(JsonDict& json) const {
  json.Set("width", Width);
  json.Set("height", Height);
  for (size_t edge = 0; edge < Clear.size(); ++edge)
    if (!Clear[edge].empty()) json.Set(kClear[edge], Clear[edge]);
}
