// The player who is signed in to the game platform.
//
// STAND-IN: his id and his alias are empty.
#pragma once

#include <string>

class KettlebyGameCenterController {
 public:
  static std::string CurrentID() { return ""; }
  static std::string CurrentAlias() { return ""; }
};
