// Base of a database whose text comes with the game: it is read at once, before there is an asset system, and
// bears no signature.
#pragma once

#include <string>

class DeviceQualityAssetLoader {
 public:
  explicit DeviceQualityAssetLoader(std::string assetPath) : mAssetPath(std::move(assetPath)) {}
  virtual ~DeviceQualityAssetLoader() = default;

  void Initialise();
  bool IsInitialised() const { return mIsInitialised; }
  void Shutdown();

  // JsonError when it can't be read; nothing has changed then.
  virtual void ProcessEventAssetDataString(const std::string& text) = 0;

 protected:
  virtual void OnShutdown() {}

 private:
  std::string mAssetPath;  // in content/settings, without its ending
  bool mIsInitialised = false;
};
