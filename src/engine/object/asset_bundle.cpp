#include "engine/object/asset_bundle.h"

#include <stdexcept>

#include "engine/base/background.h"
#include "engine/base/file.h"
#include "engine/base/http.h"
#include "engine/base/json.h"
#include "engine/object/time.h"

// ---- The file: a line of JSON that lists the assets and the lengths of the files, then the files themselves

namespace {

JsonList ToJson(const std::vector<AssetBundle::Entry>& entries) {
  JsonList assets;
  for (const AssetBundle::Entry& entry : entries) {
    JsonDict asset;
    asset.Set("kind", entry.Kind);
    asset.Set("name", entry.Name);
    assets.Add(std::move(asset));
  }
  return assets;
}

std::vector<AssetBundle::Entry> ReadEntries(const JsonDict& head, const char* list) {
  return head.GetObjectList<AssetBundle::Entry>(list, [](const JsonDict& asset, AssetBundle::Entry& entry) {
    entry = {asset.GetString("kind"), asset.GetString("name")};
  });
}

}  // namespace

std::string AssetBundle::Pack(const std::vector<Entry>& entries, const Content::Files& files,
                              const std::vector<Entry>& ahead) {
  JsonList lengths;
  std::string bytes;
  for (const auto& [path, content] : files) {
    JsonDict file;
    file.Set("path", path);
    file.Set("length", static_cast<int>(content.size()));
    lengths.Add(std::move(file));
    bytes += content;
  }
  JsonDict head;
  head.Set("assets", ToJson(entries));
  if (!ahead.empty()) head.Set("ahead", ToJson(ahead));
  head.Set("files", std::move(lengths));
  return head.ToString() + "\n" + bytes;
}

std::shared_ptr<AssetBundle> AssetBundle::Unpack(std::string_view file) {
  const size_t line = file.find('\n');
  JsonDict head;
  if (line == file.npos || !head.Read(file.substr(0, line)))
    throw std::runtime_error("this is no asset bundle");
  auto bundle = std::make_shared<AssetBundle>();
  bundle->mEntries = ReadEntries(head, "assets");
  file.remove_prefix(line + 1);
  const JsonListPtr lengths = head.GetJsonList("files");
  for (int i = 0; lengths && i < lengths->Count(); ++i) {
    const JsonDictPtr entry = lengths->GetJsonDict(i);
    const int length = entry ? entry->GetInt("length") : -1;
    if (length < 0 || static_cast<size_t>(length) > file.size())
      throw std::runtime_error("the bundle is cut short");
    const std::string path = entry->GetString("path");
    const std::string& content = (*bundle->mFiles)[path] = file.substr(0, static_cast<size_t>(length));
    if (Content::Read(path) != content) bundle->mNews.push_back(path);
    file.remove_prefix(static_cast<size_t>(length));
  }
  // What was decoded from the game's own files must not hide what this bundle brings in their place.
  if (bundle->mNews.empty())
    for (const Entry& entry : ReadEntries(head, "ahead")) bundle->mAhead.Decode(entry.Kind, entry.Name);
  return bundle;
}

// ---- What is inside

void AssetBundle::Open() {
  Content::LayOver(mFiles);
  mAhead.Offer();
  // What was loaded under the same name before is another thing now.
  for (const std::string& path : mNews) {
    const size_t start = path.find('/') + 1, end = path.find('.', path.rfind('/') + 1);
    Assets::Forget(std::string_view(path).substr(start, end - start));
  }
}

std::shared_ptr<Resource> AssetBundle::Load(TypeKey kind, size_t index) const {
  const char* name = Assets::KindName(kind);
  if (index >= mEntries.size() || !name || mEntries[index].Kind != name) return nullptr;
  return Assets::Load(kind, mEntries[index].Name);
}

std::optional<std::string> AssetBundle::Text(size_t index) const {
  if (index >= mEntries.size() || mEntries[index].Kind != "text") return std::nullopt;
  const auto file = mFiles->find(mEntries[index].Name);
  return file == mFiles->end() ? std::nullopt : std::optional(file->second);
}

// ---- The cache

static std::string CacheOfBundles() {
  return DataFolder() + "/bundles";
}

std::string BundleCache::PathOf(std::string_view name, int version) {
  if (name.empty() || name.starts_with('.') || name.find('/') != name.npos) return {};
  return CacheOfBundles() + "/" + std::string(name) + "@" + std::to_string(version) + ".vexa-bundle";
}

bool BundleCache::Has(std::string_view name, int version) {
  const std::string path = PathOf(name, version);
  return !path.empty() && FileExists(path);
}

void BundleCache::Clear() {
  DeleteFiles(CacheOfBundles(), {"*.vexa-bundle"});
}

// ---- Loading

struct BundleLoad::State {
  uint64_t Begun = Time::StepCount();
  std::string Cache;  // where a downloaded bundle is kept
  HttpRequest Download;
  Background<std::shared_ptr<AssetBundle>> Reading;
  bool Done = false;
  std::shared_ptr<AssetBundle> Bundle;
  std::string Error;
};

BundleLoad::BundleLoad(std::string address, int version) : mState(std::make_shared<State>()) {
  const bool isWeb = address.starts_with("http://") || address.starts_with("https://");
  constexpr std::string_view kFile = "jar:file://";
  if (address.starts_with(kFile)) address.erase(0, kFile.size());
  mState->Cache = BundleCache::PathOf(address.substr(isWeb ? address.rfind('/') + 1 : 0), version);
  const bool isCached = !mState->Cache.empty() && FileExists(mState->Cache);
  if (isWeb && !isCached) {
    constexpr size_t kMostBytes = 16 << 20;  // the largest one of the game has a twentieth of it
    mState->Download = HttpRequest(address, kMostBytes);
    return;
  }
  const std::string path = isCached ? mState->Cache : address;
  mState->Reading = Background<std::shared_ptr<AssetBundle>>([path, isCached] {
    const std::optional<std::string> file = ReadFile(path);
    if (!file) throw std::runtime_error("there is no bundle " + path);
    try {
      return AssetBundle::Unpack(*file);
    } catch (...) {
      if (isCached) DeleteFile(path);  // so that the next request downloads it again
      throw;
    }
  });
}

bool BundleLoad::IsDone() const {
  if (!mState || mState->Done) return mState != nullptr;
  State& state = *mState;
  if (Time::StepCount() == state.Begun) return false;
  if (state.Download.IsStarted() && !state.Reading.IsStarted()) {
    if (!state.Download.IsDone()) return false;
    state.Reading =
        Background<std::shared_ptr<AssetBundle>>([download = state.Download, cache = state.Cache] {
          if (!download.Error().empty()) throw std::runtime_error(download.Error());
          if (download.Status() != 200)
            throw std::runtime_error("the server answered " + std::to_string(download.Status()));
          std::shared_ptr<AssetBundle> bundle = AssetBundle::Unpack(download.Content());
          if (!cache.empty())
            WriteFile(cache, download.Content());  // a full disk costs another download, no more
          return bundle;
        });
  }
  if (!state.Reading.IsDone()) return false;
  try {
    state.Bundle = state.Reading.Result();
    state.Bundle->Open();
  } catch (const std::exception& error) {
    state.Error = error.what();
  }
  state.Reading = {};
  state.Download = {};
  return state.Done = true;
}

const std::shared_ptr<AssetBundle>& BundleLoad::Bundle() const {
  return mState->Bundle;
}
const std::string& BundleLoad::Error() const {
  return mState->Error;
}
