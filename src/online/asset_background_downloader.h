// Brings a newer asset database while the game runs, with all bundles that it needs, and installs it when
// the game systems start the next time.
#pragma once

#include <optional>

#include "core/singleton.h"
#include "engine/base/http.h"

class AssetDirectory;
class AssetLoaderQueue;

class AssetBackgroundDownloader : public Singleton<AssetBackgroundDownloader> {
 public:
  static inline Event<> MustUpdateClientEvent;  // the newest data needs a newer version of the game

  void OnStartup();  // installs what is complete
  void DownloadAssetDatabase(int serverVersion);
  void StopAndClearQueue();

  void Pause();  // begins no new download of a bundle
  void Resume();
  bool IsBusy() const { return mState != eState::Idle; }

 private:
  CLASS_ENUM(eState, Idle, DownloadingDatabase, DownloadingFiles)

  void OnCreate() override;
  void OnFrame() override;
  bool WriteDatabaseToDisk();
  bool DownloadMissingFiles();
  static std::optional<AssetDirectory> TestAssetDatabaseOnDisk();

  eState mState = eState::Idle;
  Ref<AssetLoaderQueue> mQueue;
  HttpRequest mDownload;
};
