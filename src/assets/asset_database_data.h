// The asset database, once read: every asset of the game with its kind, its version, and what it costs.
//
//   [{"version":"1","base_version":0,"branch_name":"Default_Android","product_version":"1.0.0",
//     "cusanu_fy_ass_metel_gloyw":"<signature of the list>"},
//    [{"code":"bmw125i","type":"1","version":"1","cash":"12000","gold":"40"}, ...]]
//
// Ids may be asked for in any letter case.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "assets/vexa_asset_types.h"
#include "engine/base/json.h"

class AssetDatabaseData {
 public:
  using Records = std::vector<JsonDictPtr>;  // in the order of the file

  static constexpr const char* kSignature = "cusanu_fy_ass_metel_gloyw";

  // Whether the text is a database that carries our signature. Nothing is left in here afterwards.
  bool ValidateAssetDatabase(std::string_view text);
  // Takes the text, without a look at its signature. When it can't be read, or an asset has no code, nothing
  // is left in here.
  bool Deserialize(std::string_view text);
  void Clear();
  bool IsValid() const { return mIsValid; }

  int GetVersion() const;
  int GetBaseVersion() const { return mHeader.GetInt("base_version"); }  // from which this one was made
  std::string GetBranch() const { return mHeader.GetString("branch_name"); }
  std::string GetAppVersion() const { return mHeader.GetString("product_version"); }
  std::string ToString() const;

  bool AssetExists(std::string_view assetID) const { return GetAssetAttributes(assetID) != nullptr; }
  const JsonDict* GetAssetAttributes(std::string_view assetID) const;  // null when it isn't listed
  int IntAssetAttributeValue(std::string_view assetID, std::string_view key) const;  // 0 when there is none
  int GetAssetVersion(std::string_view assetID) const { return IntAssetAttributeValue(assetID, "version"); }

  const Records& GetAssetsOfType(VexaAssetTypes type) const;
  std::map<std::string, JsonDictPtr> GetAssetsOfTypeDict(VexaAssetTypes type) const;  // by code

 private:
  bool Read(std::string_view text);

  JsonDict mHeader;
  JsonListPtr mAssets;
  std::unordered_map<std::string, JsonDictPtr> mByCode;  // of two with the same code, the later one
  std::map<VexaAssetTypes, Records> mByType;
  bool mIsValid = false;
};
