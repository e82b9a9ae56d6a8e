/*
 * Reads the settings once, at the first question, and answers from them afterwards; an empty
 * dictionary stands in when they can't be read.
 */
#include "social/social_settings.h"

#include "engine/base/json.h"
#include "engine/object/content.h"

static const JsonDict& Settings() {
  static const std::shared_ptr<JsonDict> settings = Content::ReadObject("settings/social.json");
  static const JsonDict none;
  return settings ? *settings : none;
}

std::string SocialSettings::Get(std::string_view name) {
  return Settings().GetString(name);
}

std::string SocialSettings::ServiceID(std::string_view name) {
  const JsonDictPtr ids = Settings().GetJsonDict("ServiceIDs");
  // A name without an entry serves as its own ID.
  return ids && ids->ContainsKey(name) ? ids->GetString(name) : std::string(name);
}
