// What the list of assets says of cars, upgrades and liveries: that they exist, and what they cost. Until the
// asset database takes over, the part of it that the cars bring along answers.
#pragma once

#include <string>
#include <string_view>

struct CarAssets {
  static bool Exists(std::string_view assetID);                      // ids in any letter case
  static int Value(std::string_view assetID, std::string_view key);  // "cash", "gold"; 0 when there is none
};
