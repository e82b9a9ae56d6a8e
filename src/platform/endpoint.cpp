/*
 * Looks up the servers' addresses in a settings file that is read at the first call and kept until
 * the program ends. A target that isn't listed gives an empty address.
 */
#include "platform/endpoint.h"

#include "engine/base/json.h"
#include "engine/object/content.h"

namespace {

const JsonDict& Settings() {
  static const std::shared_ptr<JsonDict> settings = Content::ReadObject("settings/servers.json");
  static const JsonDict none;
  return settings ? *settings : none;
}

std::string Address(Endpoint::eServerTarget target, std::string_view server) {
  const JsonDictPtr servers = Settings().GetJsonDict(EnumName(target));
  return servers ? servers->GetString(server) : "";
}

}  // namespace

VexaPlatforms Endpoint::ServerTargetToPlatform(eServerTarget target) {
  // Relies on the order of the enum: all Apple targets must stay before the Android ones.
  return target <= eServerTarget::AppleProd ? VexaPlatforms::iOS : VexaPlatforms::ANDROID;
}
std::string Endpoint::GetS3ServerURL(std::string_view fileName) {
  // Nothing is put between the two, so the base must bring its own slash.
  return Address(eServerTarget::AndroidProd, "S3ServerUrlBase").append(fileName);
}
std::string Endpoint::GetAccountsServer(eServerTarget target) {
  return Address(target, "AccountsServer");
}
std::string Endpoint::GetZizServer(eServerTarget target) {
  return Address(target, "ZizServer");
}
std::string Endpoint::GetScheme() {
  return Settings().GetString("Scheme") == "http" ? "http" : "https";
}
