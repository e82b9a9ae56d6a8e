/*
 * Keeps one asset database for the whole game and settles which file it comes from. The first call
 * of Data() or Directory() starts the load, unless one has run already. A load tries the file of
 * the player's branch, then the one under the default name. Each passes the signature check, the
 * reading and the building of the directory, in that order.
 */
#include "assets/asset_database_client.h"

#include "assets/corrupted_data.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "platform/application_version.h"
#include "platform/base_platform.h"
#include "platform/file_utils.h"

AssetDatabaseClient& AssetDatabaseClient::Instance() {
  static AssetDatabaseClient client;
  return client;
}

const AssetDatabaseData& AssetDatabaseClient::Data() {
  if (!mWasLoaded) LoadDatabaseFromLocalStorage();
  return mData;
}
const AssetDirectory& AssetDatabaseClient::Directory() {
  if (!mWasLoaded) LoadDatabaseFromLocalStorage();
  return mDirectory;
}

// ---- Files

std::string AssetDatabaseClient::GetAssetDatabaseFilename(std::string_view branchName) {
  return "asset_database_" + std::string(branchName);
}

static std::string DefaultFilename() {
  return AssetDatabaseClient::GetAssetDatabaseFilename(BasePlatform::ActivePlatform().GetDefaultBranchName());
}

std::string AssetDatabaseClient::GetFilename() {
  const std::string branch = BranchOfAccount();
  // A server chooses the branch.
  return FileUtils::IsFileName(branch) ? GetAssetDatabaseFilename(branch) : DefaultFilename();
}

void AssetDatabaseClient::SwitchAssetDatabase(const std::string& filename) {
  const std::optional<std::string> text = FileUtils::ReadLocalStorage(filename);
  // The downloaded file is erased only once its text is stored under the branch's name, so a
  // failed write leaves it where it was. What is in memory stays in use until the next load.
  if (text && FileUtils::WriteLocalStorage(GetFilename(), *text)) FileUtils::EraseLocalStorageFile(filename);
}

void AssetDatabaseClient::CleanCache() {
  FileUtils::EraseLocalStorageFile(DefaultFilename());
  AssetDirectory::CleanCache();
}

// ---- Loading

bool AssetDatabaseClient::LoadDatabaseFromLocalStorage() {
  // Set before the work, so that Data() and Directory() don't try a failed load again at each
  // call.
  mWasLoaded = true;
  const std::optional<std::string> text = FileUtils::ReadLocalStorage(GetFilename());
  const bool isLoaded = (text && SerialiseAssetDatabase(*text)) || FallBackToAppDataRootDatabase();
  // This tells of the last text that was checked: a damaged branch file followed by a good default
  // one leaves it false. A file that is absent doesn't change it.
  if (mIsCorrupted) {
    LogError("The asset database that came with the game is damaged");
    CorruptedData::Found(GetFilename(), CorruptedData::GameEnds);
  }
  return isLoaded;
}

bool AssetDatabaseClient::FallBackToAppDataRootDatabase() {
  FileUtils::EraseLocalStorageFile(DefaultFilename());  // only what came with the game is found now
  const std::optional<std::string> text = FileUtils::ReadLocalStorage(DefaultFilename());
  return text && SerialiseAssetDatabase(*text);
}

bool AssetDatabaseClient::SerialiseAssetDatabase(const std::string& text) {
  // The check has to come first, as it empties mData, which Deserialize then fills from the same
  // text.
  mIsCorrupted = !mData.ValidateAssetDatabase(text);
  if (mIsCorrupted || !mData.Deserialize(text)) return false;
  mDirectory.BuildDirectory(mData);
  if (mDirectory.DirectoryEntries().empty()) return false;
  // A well-signed file for another version of the game is refused too. Missing bundles, below, are
  // only logged and don't make the load fail.
  if (!ApplicationVersion::IsEqualToCurrent(mData.GetAppVersion())) return false;
  if (const std::vector<std::string> missing = mDirectory.GetNonLocalResources(); !missing.empty())
    LogInfo("{0} assets of the asset database are not here, such as {1}", missing.size(), missing.front());
  return true;
}
