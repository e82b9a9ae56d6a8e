/*
 * Keeps a table of asset kinds, each with its loader and the resources it has loaded, by path.
 * Load() answers from there while somebody still holds the resource, and otherwise runs the loader
 * and notes the result. The entries are weak, so the table itself keeps nothing alive. AddKind()
 * must come first: Load(), SetStandIn() and LoadedAssets() throw for an unknown kind, while the
 * other queries answer null or false.
 */
#include "engine/object/asset.h"

#include <map>
#include <stdexcept>
#include <unordered_map>

#include "engine/object/loaded_assets.h"
#include "engine/object/object.h"

namespace {

struct Kind {
  const char* Name;
  Assets::Loader Load;
  std::shared_ptr<Resource> (*StandIn)();
  // std::less<> allows a lookup by string_view without building a string.
  std::map<std::string, std::weak_ptr<Resource>, std::less<>> Loaded;
};

std::unordered_map<TypeKey, Kind>& Kinds() {
  // Made at first use, so kinds can be added even during static initialisation, in whatever order
  // that runs.
  static auto* kinds = new std::unordered_map<TypeKey, Kind>;
  return *kinds;
}

}  // namespace

void AssetBase::ThrowEmpty() {
  throw NullReferenceError("an asset was used that isn't there");
}

bool Assets::AddKind(TypeKey kind, const char* name, Loader loader) {
  // A kind that is already there keeps its first loader, and the answer is false.
  return Kinds().emplace(kind, Kind{name, loader, nullptr, {}}).second;
}

const char* Assets::KindName(TypeKey kind) {
  const auto found = Kinds().find(kind);
  return found == Kinds().end() ? nullptr : found->second.Name;
}

std::shared_ptr<Resource> Assets::StandIn(TypeKey kind) {
  const auto found = Kinds().find(kind);
  return found == Kinds().end() || !found->second.StandIn ? nullptr : found->second.StandIn();
}

bool Assets::SetStandIn(TypeKey kind, std::shared_ptr<Resource> (*standIn)()) {
  Kinds().at(kind).StandIn = standIn;
  return true;
}

std::shared_ptr<Resource> Assets::Load(TypeKey kind, std::string_view path) {
  const auto found = Kinds().find(kind);
  if (found == Kinds().end())
    throw std::logic_error("nothing loads assets of this kind: " + std::string(path));
  // Checked after the kind, so an unknown kind throws even with an empty path.
  if (path.empty()) return nullptr;
  auto& loaded = found->second.Loaded;
  // An expired entry falls through to the loader and is overwritten below.
  if (const auto known = loaded.find(path); known != loaded.end())
    if (std::shared_ptr<Resource> resource = known->second.lock()) return resource;
  const std::string name(path);
  std::shared_ptr<Resource> resource = found->second.Load(name);
  // A failed load isn't noted, so the next call tries again.
  if (resource) {
    resource->mPath = name;
    loaded[name] = resource;
  }
  return resource;
}

bool Assets::IsLoaded(TypeKey kind, std::string_view path) {
  const auto found = Kinds().find(kind);
  if (found == Kinds().end()) return false;
  const auto known = found->second.Loaded.find(path);
  return known != found->second.Loaded.end() && !known->second.expired();
}

std::vector<std::shared_ptr<Resource>> LoadedAssets(TypeKey kind) {
  std::vector<std::shared_ptr<Resource>> all;
  for (const auto& [path, known] : Kinds().at(kind).Loaded)
    if (!known.expired()) all.push_back(known.lock());
  return all;
}

// Takes the path out of every kind. Those who hold the resource keep it, but the next Load() makes
// a new one beside it.
void Assets::Forget(std::string_view path) {
  for (auto& [key, kind] : Kinds())
    if (const auto known = kind.Loaded.find(path); known != kind.Loaded.end()) kind.Loaded.erase(known);
}

void Assets::ForgetAll() {
  // The kinds and their loaders stay, so loading still works afterwards.
  for (auto& [key, kind] : Kinds()) kind.Loaded.clear();
}
