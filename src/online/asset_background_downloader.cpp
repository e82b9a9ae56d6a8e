/*
 * Fetches a newer asset database and the bundles it lacks while play goes on, and leaves the
 * switch to a later start. OnFrame drives it: once the database has arrived it is checked, written
 * to a file of its own and read back to queue the bundles that aren't local. That file is the link
 * between runs, since OnStartup looks at it again and switches only when all its bundles are
 * there.
 */
#include "online/asset_background_downloader.h"

#include "assets/asset_database_client.h"
#include "assets/asset_loader_pool.h"
#include "assets/asset_loader_queue.h"
#include "platform/application_version.h"
#include "platform/endpoint.h"
#include "platform/file_utils.h"
#include "ui/stack/scene_load_manager.h"

COMPONENT(AssetBackgroundDownloader)

static std::string GetDownloadingFilename() {
  return AssetDatabaseClient::GetFilename() + "_downloading";
}

void AssetBackgroundDownloader::OnCreate() {
  mQueue = Add<AssetLoaderQueue>();
}

void AssetBackgroundDownloader::OnStartup() {
  const std::optional<AssetDirectory> directory = TestAssetDatabaseOnDisk();
  if (directory && directory->AllResourcesLocal())
    AssetDatabaseClient::Instance().SwitchAssetDatabase(GetDownloadingFilename());
}

void AssetBackgroundDownloader::Pause() {
  mQueue->SetMaxLoads(0);
}
void AssetBackgroundDownloader::Resume() {
  mQueue->SetMaxLoads(1);
}

void AssetBackgroundDownloader::StopAndClearQueue() {
  mDownload = {};
  mQueue->Clear();
  mState = eState::Idle;
}

void AssetBackgroundDownloader::DownloadAssetDatabase(int serverVersion) {
  // A call during a database download is ignored, even for another version, while one during the
  // bundles starts over. Resume also lifts an earlier Pause.
  if (mState == eState::DownloadingDatabase) return;
  StopAndClearQueue();
  Resume();
  constexpr size_t kMostBytes =
      1 << 20;  // ours has a seventh of it, and it is read while the game stands still
  mDownload =
      HttpRequest(Endpoint::GetS3ServerURL("asset_database." + std::to_string(serverVersion)), kMostBytes);
  mState = eState::DownloadingDatabase;
}

void AssetBackgroundDownloader::OnFrame() {
  if (mState == eState::DownloadingFiles && mQueue->IsEmpty()) mState = eState::Idle;
  if (mState != eState::DownloadingDatabase || !mDownload.IsDone()) return;
  // The finished download stays in mDownload until the frontend is back, and IsBusy stays true
  // meanwhile.
  if (!SceneLoadManager::IsIn(SceneLoadManager::Scene::Frontend)) return;  // a race needs the time for itself
  // Writing has to come first, as DownloadMissingFiles reads the file from disk.
  if (WriteDatabaseToDisk() && DownloadMissingFiles())
    mState = eState::DownloadingFiles;
  else
    StopAndClearQueue();
}

bool AssetBackgroundDownloader::WriteDatabaseToDisk() {
  const HttpRequest download = std::exchange(mDownload, {});
  AssetDatabaseData database;
  if (download.Status() != 200 || !database.ValidateAssetDatabase(download.Content()) ||
      !database.Deserialize(download.Content()))
    return false;
  // A database for a newer game raises the event and is then refused like one for an older game,
  // as only an equal version gets written.
  if (ApplicationVersion::IsGreaterThanCurrent(database.GetAppVersion())) MustUpdateClientEvent();
  return ApplicationVersion::IsEqualToCurrent(database.GetAppVersion()) &&
         FileUtils::WriteLocalStorage(GetDownloadingFilename(), download.Content());
}

// What it fetches has no other user than the cache.
bool AssetBackgroundDownloader::DownloadMissingFiles() {
  const std::optional<AssetDirectory> directory = TestAssetDatabaseOnDisk();
  if (!directory) return false;
  for (const std::string& id : directory->GetNonLocalResources()) {
    const int version = directory->GetAssetDirectoryEntry(id)->version;
    if (!AssetLoaderPool::Instance().Find(id, version)) mQueue->StartLoading(id, version);
  }
  return true;
}

// Where the assets of the database are that was downloaded for this version of the game; nothing without one.
std::optional<AssetDirectory> AssetBackgroundDownloader::TestAssetDatabaseOnDisk() {
  const std::optional<std::string> text = FileUtils::ReadLocalStorage(GetDownloadingFilename());
  // The version is tested again because the game may have been updated since the file was written.
  AssetDatabaseData database;
  if (!text || !database.ValidateAssetDatabase(*text) || !database.Deserialize(*text) ||
      !ApplicationVersion::IsEqualToCurrent(database.GetAppVersion()))
    return std::nullopt;
  AssetDirectory directory;
  directory.BuildDirectory(database);
  return directory;
}
