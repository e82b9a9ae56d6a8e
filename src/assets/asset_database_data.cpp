/*
 * Turns the text of an asset database into records that can be looked up by code or by type.
 * Checking and taking a text are separate passes, and both go through Read, which parses it from
 * the start. Deserialize then fills both indexes, whose records are shared with the parsed list,
 * not copied.
 */
#include "assets/asset_database_data.h"

#include "engine/base/text.h"
#include "platform/base_platform.h"

// ---- Reading

bool AssetDatabaseData::Read(std::string_view text) {
  // What was held before is dropped even when the new text turns out to be unreadable.
  Clear();
  try {
    JsonList file;
    // The file is a list of at least two values: the header, then the list of assets. Further ones
    // are ignored.
    if (!file.Read(text) || file.Count() < 2) return false;
    const JsonDictPtr* header = file.Values()[0].As<JsonDictPtr>();
    const JsonListPtr* assets = file.Values()[1].As<JsonListPtr>();
    if (!header || !assets) return false;
    mHeader = **header;
    mAssets = *assets;
    return true;
  } catch (const JsonError&) {
    return false;
  }
}

bool AssetDatabaseData::ValidateAssetDatabase(std::string_view text) {
  if (!Read(text)) return false;
  // The signature is that of the list as our writer puts it, however the file is laid out.
  const std::string signature =
      BasePlatform::ActivePlatform().HMACSHA1_Hash(mAssets->ToString(), eSigningType::Client_Everything);
  const bool isOurs = BasePlatform::ChecksumsAreEqual(signature, mHeader.GetString(kSignature));
  Clear();
  return isOurs;
}

bool AssetDatabaseData::Deserialize(std::string_view text) {
  if (!Read(text)) return false;
  for (const JsonValue& value : mAssets->Values()) {
    const JsonDictPtr* asset = value.As<JsonDictPtr>();
    std::string code;
    // One asset without a code spoils the whole file: the indexes filled so far are emptied again,
    // so no half-read database is left.
    if (!asset || !(*asset)->TryGetValue("code", code) || code.empty()) {
      Clear();
      return false;
    }
    // The type is written as text: "1" becomes 1, and what isn't a number becomes 0. It is cast
    // without a check that the enum has such a value.
    const int type = ParseInt((*asset)->GetString("type")).value_or(0);
    mByType[static_cast<VexaAssetTypes>(type)].push_back(*asset);
    mByCode[code] = *asset;
  }
  return mIsValid = true;
}

void AssetDatabaseData::Clear() {
  mAssets = nullptr;
  mByCode.clear();
  mByType.clear();
  mIsValid = false;
}

// ---- Asking

int AssetDatabaseData::GetVersion() const {
  return ParseInt(mHeader.GetString("version")).value_or(0);
}

std::string AssetDatabaseData::ToString() const {
  return Format("v{0}_{1}_{2}", GetAppVersion(), GetVersion(), GetBaseVersion());
}

const JsonDict* AssetDatabaseData::GetAssetAttributes(std::string_view assetID) const {
  // Codes are indexed as the file spells them, so they have to be in lower case there to be found.
  const auto found = mByCode.find(ToLower(assetID));
  return found == mByCode.end() ? nullptr : found->second.get();
}

int AssetDatabaseData::IntAssetAttributeValue(std::string_view assetID, std::string_view key) const {
  const JsonDict* asset = GetAssetAttributes(assetID);
  return asset ? ParseInt(asset->GetString(key)).value_or(0) : 0;
}

const AssetDatabaseData::Records& AssetDatabaseData::GetAssetsOfType(VexaAssetTypes type) const {
  // It is static because a reference to it is returned, which must outlive the call.
  static const Records none;
  const auto found = mByType.find(type);
  return found == mByType.end() ? none : found->second;
}

std::map<std::string, JsonDictPtr> AssetDatabaseData::GetAssetsOfTypeDict(VexaAssetTypes type) const {
  std::map<std::string, JsonDictPtr> assets;
  // When a code occurs twice within the type, the later record replaces the earlier one.
  for (const JsonDictPtr& asset : GetAssetsOfType(type)) assets[asset->GetString("code")] = asset;
  return assets;
}
