// Base of the databases whose data comes as one signed text. Most hold one record, which JSON fills by field
// name:
//
//   class LegalDatabase : public ConfigurationDatabase<LegalConfiguration> {
//    public:
//     LegalDatabase() : ConfigurationDatabase("LegalConfiguration") {}
//     static LegalDatabase& Instance();
//   };
//
// Data that is missing or damaged holds nobody up: the player is told, and what was there before goes on
// counting, which is the record's own values at first.
#pragma once

#include <string>

#include "assets/vexa_asset_types.h"
#include "engine/base/json_record.h"

class ConfigurationAssetLoader {
 public:
  explicit ConfigurationAssetLoader(const std::string& assetID,
                                    VexaAssetTypes assetType = VexaAssetTypes::configuration_file);
  virtual ~ConfigurationAssetLoader() = default;

  void Initialise();
  bool IsInitialised() const { return mIsInitialised; }  // the attempt is over, whatever came of it
  void Shutdown();

  // Takes the text once its signature was checked. JsonError when it can't be read; nothing has changed then.
  virtual void ProcessEventAssetDataString(const std::string& assetDataString) = 0;

 protected:
  virtual void OnShutdown() {}

  template <class Record>
  static Record ReadBody(const std::string& assetDataString) {
    JsonDict dict;
    if (!dict.Read(assetDataString)) throw JsonError("this must be an object");
    Record record;
    ReadRecord(dict, record);
    return record;
  }

 private:
  bool Load(const std::string& text);

  VexaAssetTypes mAssetType;
  std::string mAssetID;  // in lower case
  bool mIsInitialised = false;
  std::shared_ptr<bool> mAlive = std::make_shared<bool>();  // a screen's may go before its text comes
};

template <class Record>
class ConfigurationDatabase : public ConfigurationAssetLoader {
 public:
  using ConfigurationAssetLoader::ConfigurationAssetLoader;

  Record Configuration;  // stays until the next one is read

  void ProcessEventAssetDataString(const std::string& assetDataString) override {
    Configuration = ReadBody<Record>(assetDataString);
  }
};
