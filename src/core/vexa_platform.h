// Which platform the game was built for, and where its players find help.
#pragma once

#include <string>

#include "engine/base/reflect.h"

ENUM(VexaPlatforms, iOS, OSX, WINDOWS, ANDROID)
ENUM(VexaAppStore, iOS, GooglePlay)

class VexaPlatform {
 public:
  static constexpr VexaPlatforms Target = VexaPlatforms::ANDROID;   // whose rules the game follows
  static constexpr VexaPlatforms Bundles = VexaPlatforms::ANDROID;  // whose data it loads
  static constexpr VexaPlatforms Runtime = VexaPlatforms::OSX;      // any desktop
  static constexpr bool IsEditor = false;

  static std::string RuntimeName() { return EnumName(Runtime); }
  static VexaPlatforms FromString(std::string_view name);  // throws for any other name

  // Addresses from settings/links.json, for BasePlatform::OpenURL.
  static std::string GetPlatformUpdateURL() { return Link("Update"); }
  static std::string GetPlatformSupportURL() { return Link("Support"); }
  static std::string GetPlatformProblemURL() { return Link("Problem"); }
  static std::string GetPlatformLegalURL() { return Link("Legal"); }
  static std::string GetPlatformSuggestionURL() { return Link("Suggestion"); }
  static std::string GetSequelURL() { return Link("Sequel"); }

 private:
  static std::string Link(std::string_view name);
};
