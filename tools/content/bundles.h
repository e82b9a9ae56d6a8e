// Packs built files into an asset bundle, for kinds that know by themselves what belongs together.
#pragma once

#include "content/kind.h"

struct BundleDescription {
  int version = 1;
  Strings
      assets;    // in the order in which the game finds them: "template Cars/Falcon", "text data/Falcon.json"
  Strings with;  // patterns of built files that those need besides
  RECORD(version, assets, with)
};

// For each quality a file, such as AssetBundles/High/car_falcon.High.3. The kind has to say PacksBuiltFiles().
void WriteBundle(Item& item, const std::string& id, const BundleDescription& description);
