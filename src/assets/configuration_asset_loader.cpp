/*
 * Fetches a database's text, checks its signature and passes the body to the derived class.
 * Initialise only starts this; the answer arrives in a callback, which reports bad data and then
 * lets the boot go on.
 */
#include "assets/configuration_asset_loader.h"

#include "assets/asset_texts.h"
#include "assets/corrupted_data.h"
#include "engine/base/log.h"
#include "engine/base/text.h"
#include "platform/signed_text.h"

ConfigurationAssetLoader::ConfigurationAssetLoader(const std::string& assetID, VexaAssetTypes assetType)
    : mAssetType(assetType), mAssetID(ToLower(assetID)) {}

void ConfigurationAssetLoader::Initialise() {
  AssetTexts::Request(mAssetType, mAssetID,
                      [this, alive = std::weak_ptr(mAlive)](const std::optional<std::string>& text) {
                        // Comes before any use of a member: once the loader is destroyed, its this
                        // pointer is dangling.
                        if (alive.expired()) return;
                        if (!text || !Load(*text)) {
                          LogError("The data of {0} is missing or damaged", mAssetID);
                          CorruptedData::Found(mAssetID, CorruptedData::GameGoesOn);
                        }
                        // Set after a failure too, or whoever waits for IsInitialised would wait
                        // for ever.
                        mIsInitialised = true;
                      });
}

bool ConfigurationAssetLoader::Load(const std::string& text) {
  const std::optional<std::string> body = SignedText::Read(text);
  // Without a valid signature the derived class never sees the text, so its record stays as it
  // was.
  if (!body) return false;
  try {
    ProcessEventAssetDataString(*body);
  } catch (const std::exception& error) {  // whatever it is, the boot waits for this database
    LogError("{0}: {1}", mAssetID, error.what());
    return false;
  }
  return true;
}

void ConfigurationAssetLoader::Shutdown() {
  // Cleared first, so OnShutdown already finds IsInitialised false.
  mIsInitialised = false;
  OnShutdown();
}
