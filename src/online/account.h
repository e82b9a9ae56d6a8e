// One of the player's accounts on the servers.
#pragma once

#include <string>

#include "engine/base/text.h"

class Account {
 public:
  std::string Username;             // four characters and the number of the user
  std::string MPToken;              // goes with each call to the race server
  std::string AssetDatabaseBranch;  // empty for the platform's own

  int UserID() const { return Username.size() < 5 ? 0 : ParseInt(Username.substr(4)).value_or(0); }
};
