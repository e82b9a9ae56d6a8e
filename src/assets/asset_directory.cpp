/*
 * Works out, for each asset with a bundle of its own, the file name of that bundle and whether the
 * device has it. BuildDirectory does all the looking up, and the other methods answer from the
 * entries it made. The file name joins id, quality and version, so a new version of an asset is a
 * different file, and an old bundle isn't taken for it.
 */
#include "assets/asset_directory.h"

#include "assets/asset_database_data.h"
#include "assets/memory_asset_pool.h"
#include "engine/base/text.h"
#include "engine/object/asset_bundle.h"
#include "platform/base_device.h"
#include "platform/file_utils.h"

namespace {

// The others are no files of their own.
bool HasBundle(VexaAssetTypes type) {
  using enum VexaAssetTypes;
  return type != invalid && type != vehicle_audio && type != engine_audio && type != upgrade && type != font;
}

std::string ShippedPath(const std::string& file, AssetQuality quality) {
  return FileUtils::AppDataRootPath(AssetDirectory::GetAssetBundleSubDir(quality) + file);
}

}  // namespace

void AssetDirectory::BuildDirectory(const AssetDatabaseData& database) {
  mEntries.clear();
  // One quality holds for all entries. If the device's quality changes, the directory has to be
  // built again.
  const AssetQuality quality = BaseDevice::ActiveDevice()->DeviceQuality;
  for (const EnumInfo::Value& value : EnumValues<VexaAssetTypes>()) {
    const auto type = static_cast<VexaAssetTypes>(value.Number);
    if (!HasBundle(type)) continue;
    for (const JsonDictPtr& asset : database.GetAssetsOfType(type)) {
      const std::string code = asset->GetString("code");
      // The code becomes part of a path below, so one that can't be a file name gets no entry.
      if (!FileUtils::IsFileName(code)) continue;
      const auto [place, isNew] = mEntries.try_emplace(code);
      // The first record of a code wins, in the order of the types and then of the file.
      if (!isNew) continue;
      AssetDirectoryEntry& entry = place->second;
      entry.version = ParseInt(asset->GetString("version")).value_or(0);
      entry.quality = quality;
      const std::string file = GetBundleFilename(code, quality, entry.version);
      // Version 1 of "bmw125i" in High is looked for as AssetBundles/High/bmw125i.High.1 among the
      // game's own files. Only when it isn't there is the cache asked for "bmw125i.High.1".
      entry.local = FileExists(ShippedPath(file, quality));
      entry.cached = !entry.local && BundleCache::Has(file, entry.version);
    }
  }
}

const AssetDirectoryEntry* AssetDirectory::GetAssetDirectoryEntry(std::string_view assetID) const {
  const auto found = mEntries.find(ToLower(assetID));
  return found == mEntries.end() ? nullptr : &found->second;
}

std::vector<std::string> AssetDirectory::GetNonLocalResources() const {
  std::vector<std::string> missing;
  for (const auto& [code, entry] : mEntries)
    if (!entry.IsResourceLocal()) missing.push_back(code);
  return missing;
}

std::string AssetDirectory::GetBundlePath(std::string_view assetID) const {
  const AssetDirectoryEntry* entry = GetAssetDirectoryEntry(assetID);
  if (!entry || !entry->IsResourceLocal()) return {};
  // The name is put together from the entry's own quality and version, so it is the same one that
  // BuildDirectory looked up.
  const std::string file = GetBundleFilename(assetID, entry->quality, entry->version);
  return entry->cached ? file : ShippedPath(file, entry->quality);
}

std::string AssetDirectory::GetBundleFilename(std::string_view assetID, AssetQuality quality, int version) {
  return Format("{0}.{1}.{2}", ToLower(assetID), EnumName(quality), version);
}

std::string AssetDirectory::GetAssetBundleSubDir(AssetQuality quality) {
  return Format("AssetBundles/{0}/", EnumName(quality));
}

void AssetDirectory::CleanCache() {
  // This is static and can't reach the entries of a directory: one that exists still lists bundles
  // as cached until it is built again.
  MemoryAssetPool::Instance().DeleteAllAssetsFromMemory();
  BundleCache::Clear();
}
