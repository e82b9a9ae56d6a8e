// What the player allows the game to do with his Facebook account.
#pragma once

#include <map>
#include <string>
#include <vector>

class JsonDict;

class FacebookPermissions {
 public:
  FacebookPermissions() = default;
  explicit FacebookPermissions(const JsonDict& reply);

  std::map<std::string, bool> GetPermissions() const { return mPermissions; }
  bool Granted(const std::string& name) const;
  bool Granted(const std::vector<std::string>& names) const;  // all of them
  std::string ToString() const;

 private:
  std::map<std::string, bool> mPermissions;
};
