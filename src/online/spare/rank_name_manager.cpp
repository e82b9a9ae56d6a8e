/*
 * Looks up a rank's title in a fixed table, after clamping the rank to the table's ends.
 */
#include "online/spare/rank_name_manager.h"

#include <algorithm>
#include <iterator>

const char* RankNameManager::GetRankName(int rank) {
  // The position is the rank, so a title put in between moves each later one up by a rank.
  static constexpr const char* kNames[] = {
      "Burner of Rubber",  "Road Muncher",  "Chassis Monkey",  "UB3R Fettler",   "Car Wax",
      "Car Wash",          "Window Washer", "Car Jack",        "Door Handle",    "Wing Nut",
      "Slippery when wet", "Roadworks",     "Level crossing",  "Bus lane",       "Road Rager",
      "Tyre Iron",         "Skidmark",      "Squealer",        "Oil stain",      "Old Granny",
      "Speed Demon",       "Backfire",      "Special Formula", "Getaway driver", "Cruiser ",
      "Gas Gifter",        "Jet Engine",    "Tacho twister",   "Speedo snapper", "Redliner",
      "Joyrider",          "Leadfoot",      "Slick shifter",   "Granny shifter", "Back seat driver",
      "Gas guzzler",       "Gear grater",   "Pure Awesome",    "Traffic Jammer", "Gushing Gas ",
      "Road Cleaner",      "Oil Spewer",    "Apex Kisser",     "Trip Tuner",     "Def Dragster",
      "Strip King",        "Grease Monkey", "Fender Bender"};
  static_assert(std::size(kNames) == 48);
  // With 48 titles the last index is 47: rank 60 gives "Fender Bender", and -3 gives the first
  // title. The cast is there because std::clamp needs its arguments in one type.
  return kNames[std::clamp(rank, 0, static_cast<int>(std::size(kNames)) - 1)];
}
