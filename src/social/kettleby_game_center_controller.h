// The player who is signed in to the game platform.
#pragma once

#include <string>

class KettlebyGameCenterController {
 public:
  static std::string CurrentID() { return ""; }
  static std::string CurrentAlias() { return ""; }
};
