/*
 * Finds platforms by exact name and help addresses by key.
 */
#include "core/vexa_platform.h"

#include <stdexcept>

#include "engine/base/json.h"
#include "engine/object/content.h"

VexaPlatforms VexaPlatform::FromString(std::string_view name) {
  if (const auto platform = EnumFromName<VexaPlatforms>(name)) return *platform;
  throw std::invalid_argument("There is no platform " + std::string(name));
}

std::string VexaPlatform::Link(std::string_view name) {
  // Read once, at the first call; if that gives nothing, each link stays empty for the whole run.
  static const std::shared_ptr<JsonDict> links = Content::ReadObject("settings/links.json");
  return links ? links->GetString(name) : "";
}
