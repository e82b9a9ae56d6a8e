// Packs built files into an asset bundle, for kinds that know by themselves what belongs together.
#pragma once

#include "assets/vexa_asset_types.h"
#include "content/kind.h"
#include "engine/object/asset_bundle.h"

struct BundleDescription {
  VexaAssetTypes type = VexaAssetTypes::invalid;  // what the asset database says it is
  int version = 1;
  Strings
      assets;    // in the order in which the game finds them: "template Cars/Falcon", "text data/Falcon.json"
  Strings with;  // patterns of built files that those need besides
  std::vector<AssetBundle::Entry> ahead;  // what the game has already, to be decoded while this is read

  RECORD(type, version, assets, with)
};

// For each quality a file: AssetBundles/High/car_falcon.High.3. The kind has to be one that packs built
// files.
void WriteBundle(Item& item, const std::string& id, const BundleDescription& description);
