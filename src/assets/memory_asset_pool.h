// Bundles that the game keeps in memory, to have them at hand when they are asked for again.
#pragma once

class MemoryAssetPool {
 public:
  static MemoryAssetPool& Instance() {
    static MemoryAssetPool pool;
    return pool;
  }
  void ClearCache() {}                 // lets go of those that nobody uses
  void DeleteAllAssetsFromMemory() {}  // of those, too, that are in use
};
