// How databases get the texts that the game is given as assets: the career, prices, translations...
#pragma once

#include <functional>
#include <optional>
#include <string>

#include "assets/vexa_asset_types.h"

struct AssetTexts {
  using Answer = std::function<void(const std::optional<std::string>& text)>;

  // The id in any letter case; an empty one stands for the first asset of the sort. There is one answer,
  // which is nothing when there is no such asset. It comes on a later frame; at once where there is no
  // AssetProviderClient, as in tools and tests.
  static void Request(VexaAssetTypes type, std::string_view id, Answer answer);
};
