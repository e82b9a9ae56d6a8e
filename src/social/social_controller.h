// The player on social networks.
#pragma once

#include <string>

class SocialController {
 public:
  static std::string GetFacebookEmail() { return ""; }  // empty unless he is logged in, as the next
  static std::string GetFacebookNameToDisplay() { return ""; }
  static bool FacebookIsDisabled() { return true; }
  static bool TwitterSupported() { return false; }
};
