/*
 * Reads a derived database's JSON file and hands its text to that class; a JsonError on the way is
 * logged and goes no further.
 */
#include "platform/device_quality_asset_loader.h"

#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/object/content.h"

void DeviceQualityAssetLoader::Initialise() {
  const std::string path = "settings/" + mAssetPath + ".json";
  try {
    const JsonDictPtr file = Content::ReadObject(path);
    if (!file) throw JsonError("it is missing");
    ProcessEventAssetDataString(file->ToString());
  } catch (const JsonError& error) {
    LogError("{0} can't be read: {1}", path, error.what());
  }
  // Set after a failure, too.
  mIsInitialised = true;
}

void DeviceQualityAssetLoader::Shutdown() {
  mIsInitialised = false;
  OnShutdown();
}
