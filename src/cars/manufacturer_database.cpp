/*
 * Fills a map of makers from a JSON list requested as an asset text, and hands out pointers into
 * it. Load lowers the ready flag; the request's callback raises it again through SetUp, with an
 * empty list if there was no text. A list that can't be read is logged and still ends in ready.
 */
#include "cars/manufacturer_database.h"

#include "assets/asset_database_client.h"
#include "assets/asset_texts.h"
#include "assets/corrupted_data.h"
#include "engine/base/json.h"
#include "engine/base/log.h"

COMPONENT(ManufacturerDatabase)

void ManufacturerDatabase::Load() {
  mReady = false;
  AssetTexts::Request(VexaAssetTypes::manufacturer_metadata, "",
                      [this](const std::optional<std::string>& text) {
                        if (!text) CorruptedData::Found("Manufacturers", CorruptedData::GameGoesOn);
                        SetUp(text.value_or("[]"));
                      });
}

void ManufacturerDatabase::SetUp(std::string_view json) {
  mManufacturers.clear();
  const AssetDatabaseData& assets = AssetDatabaseClient::Instance().Data();
  JsonList list;
  try {
    list.Read(json);
  } catch (const JsonError& error) {
    LogError("The manufacturers can't be read: {0}", error.what());
  }
  for (const JsonValue& value : list.Values()) {
    const JsonDictPtr* entry = value.As<JsonDictPtr>();
    if (!entry) continue;
    Manufacturer maker;
    maker.id = (*entry)->GetString("id");
    maker.name = (*entry)->GetString("name");
    maker.sorter = (*entry)->GetInt("sort");
    maker.badge = (*entry)->GetString("badge");
    maker.icon = (*entry)->GetString("icon");
    maker.logo = (*entry)->GetString("logo");
    // Looked up once, so the asset data has to be in place before SetUp runs.
    maker.badgeAvailable = assets.AssetExists(maker.badge);
    maker.iconAvailable = assets.AssetExists(maker.icon);
    maker.logoAvailable = assets.AssetExists(maker.logo);
    // The key is read before the assignment moves the id away. A repeated id replaces the earlier
    // maker.
    mManufacturers[maker.id] = std::move(maker);
  }
  mReady = true;
}

void ManufacturerDatabase::Shutdown() {
  mReady = false;
  mManufacturers.clear();
}

// The pointer goes into the map and holds until SetUp or Shutdown clears it.
const Manufacturer* ManufacturerDatabase::Get(const std::string& id) const {
  const auto found = mManufacturers.find(id);
  return found == mManufacturers.end() ? nullptr : &found->second;
}
