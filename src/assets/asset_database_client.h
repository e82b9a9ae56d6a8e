// Owns the asset database: finds its file, checks it, and reads it when the game systems start. Whoever asks
// earlier has it read then.
#pragma once

#include "assets/asset_database_data.h"
#include "assets/asset_directory.h"
#include "core/question.h"

class AssetDatabaseClient {
 public:
  static QUESTION(BranchOfAccount, std::string());  // empty while nobody plays

  static AssetDatabaseClient& Instance();

  const AssetDatabaseData& Data();
  const AssetDirectory& Directory();
  bool IsReadyToUse() const { return mData.IsValid(); }
  // The last file that was tried isn't ours, or damaged, and there is no other: the player is told, and the
  // game ends.
  bool IsCorrupted() const { return mIsCorrupted; }

  void LoadDatabaseFromLocalStorageAction() { LoadDatabaseFromLocalStorage(); }
  // The file of the player's branch; when that isn't good, the one that came with the game.
  bool LoadDatabaseFromLocalStorage();
  // Puts a downloaded file in the place of the branch's.
  void SwitchAssetDatabase(const std::string& filename);
  void CleanCache();  // for another server or branch: forgets all that came from the old one

  static std::string GetAssetDatabaseFilename(std::string_view branchName);
  static std::string GetFilename();  // of the player's branch

 private:
  bool SerialiseAssetDatabase(const std::string& text);
  bool FallBackToAppDataRootDatabase();

  AssetDatabaseData mData;
  AssetDirectory mDirectory;
  bool mWasLoaded = false, mIsCorrupted = false;
};
