// What the screens of the prize cars leave for each other.
#pragma once

#include <string>
#include <vector>

struct PrizesHandover {
  // The cars whose photos the screen of the pieces reveals, one after the other; it takes each off as it
  // begins. The gallery and the dealer add the one that the player has asked for.
  std::vector<std::string> GoToPrizes;
  std::string NewCarID;  // the one that he has just completed, for the sports pack
};

namespace Handover {
inline PrizesHandover Prizes;
}
