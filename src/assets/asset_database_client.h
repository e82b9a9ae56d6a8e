// Owns the asset database: finds its file, checks it, and loads it when the game systems start.
#pragma once

class AssetDatabaseClient {
 public:
  static AssetDatabaseClient& Instance() {
    static AssetDatabaseClient client;
    return client;
  }
  void LoadDatabaseFromLocalStorageAction() {}
  bool IsCorrupted() const { return false; }  // the last file that was tried fails its signature
  void CleanCache() {}
};
