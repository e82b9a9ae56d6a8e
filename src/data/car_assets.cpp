/*
 * Reads the list of assets once, at the first question, and keeps it by code for all later ones.
 */
#include "data/car_assets.h"

#include <unordered_map>

#include "core/string_utils.h"
#include "engine/base/json.h"
#include "engine/base/text.h"
#include "engine/object/content.h"

static const JsonDict* Find(std::string_view assetID) {
  static const auto assets = [] {
    std::unordered_map<std::string, JsonDictPtr> byCode;
    JsonList list;
    // If the file is missing or can't be read, the table stays empty for good: nothing exists then
    // and each value is 0.
    if (const auto text = Content::Read("data/CarAssets.json"); text && list.Read(*text))
      for (int i = 0; i < list.Count(); i++)
        if (const JsonDictPtr asset = list.GetJsonDict(i)) byCode[asset->GetString("code")] = asset;
    return byCode;
  }();
  // Only the id asked for is lowered, so the list's codes must be in lower case.
  const auto found = assets.find(ToLower(assetID));
  return found == assets.end() ? nullptr : found->second.get();
}

bool CarAssets::Exists(std::string_view assetID) {
  return Find(assetID) != nullptr;
}

int CarAssets::Value(std::string_view assetID, std::string_view key) {
  const JsonDict* asset = Find(assetID);
  return asset ? StringConvert::ToInt(asset->GetString(key)) : 0;
}
