// All bundles that are on their way, whoever loads them.
#pragma once

class AssetLoaderPool {
 public:
  static AssetLoaderPool& Instance() {
    static AssetLoaderPool pool;
    return pool;
  }
  void Clear() {}  // those who wait are told that it failed
};
