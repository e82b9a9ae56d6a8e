// The servers that the game calls, from settings/servers.json.
#pragma once

#include "core/vexa_platform.h"

class Endpoint {
 public:
  CLASS_ENUM(eServerTarget, AppleDev, AppleQA, AppleProd, AndroidDev, AndroidQA, AndroidProd)

  static eServerTarget CurrentServerTarget() { return eServerTarget::AndroidProd; }
  static VexaPlatforms ServerTargetToPlatform(eServerTarget target);

  static std::string GetS3ServerURL(std::string_view fileName);  // of content, always the one for players
  static std::string GetAccountsServer(eServerTarget target);
  static std::string GetZizServer(eServerTarget target);  // for races
  static std::string GetScheme();                         // "https", unless the settings say otherwise
  static bool GetServerSecure() { return GetScheme() == "https"; }
};
