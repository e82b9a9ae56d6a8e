/*
 * Reads the car makers from JSON into a table by id. SetUp replaces the whole table, so pointers
 * from Get don't outlast the next SetUp or Shutdown.
 */
#include "data/manufacturer_database.h"

#include "data/car_assets.h"
#include "engine/base/json.h"
#include "engine/base/log.h"
#include "engine/object/content.h"

COMPONENT(ManufacturerDatabase)

void ManufacturerDatabase::Load() {
  // Stays false if the file can't be read, since only SetUp sets it again.
  mReady = false;
  if (const std::optional<std::string> text = Content::Read("data/Manufacturers.json")) SetUp(*text);
}

void ManufacturerDatabase::SetUp(std::string_view json) {
  mManufacturers.clear();
  JsonList list;
  // Broken JSON is logged but doesn't stop the loading: the table is made from whatever the list
  // holds, and mReady still becomes true.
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
    maker.badgeAvailable = CarAssets::Exists(maker.badge);
    maker.iconAvailable = CarAssets::Exists(maker.icon);
    maker.logoAvailable = CarAssets::Exists(maker.logo);
    // A later entry with the same id replaces the earlier one.
    mManufacturers[maker.id] = std::move(maker);
  }
  mReady = true;
}

void ManufacturerDatabase::Shutdown() {
  mReady = false;
  mManufacturers.clear();
}

const Manufacturer* ManufacturerDatabase::Get(const std::string& id) const {
  const auto found = mManufacturers.find(id);
  return found == mManufacturers.end() ? nullptr : &found->second;
}
