// The game's small store of secrets: one encrypted value for each name, such as an account slot.
#pragma once

#include <string>
#include <string_view>

class Keychain {
 public:
  static bool IsEnabled() { return true; }

  static std::string ReadAccount(std::string_view ident);  // empty when there is none
  // An empty text clears the slot. False when it could not be stored; what was there is still there then.
  static bool WriteAccount(std::string_view ident, std::string_view account);
};
