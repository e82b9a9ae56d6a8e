/*
 * Signs texts with HMAC-SHA1, using one key for each signing type; the settings name the keys as
 * the enum does.
 */
#include "platform/signing.h"

#include <stdexcept>

#include "engine/base/digest.h"
#include "engine/base/json.h"
#include "engine/object/content.h"

Signing::Signing(std::string_view settings) {
  const JsonValue json = ReadJson(settings, true);
  const JsonDictPtr* keys = json.As<JsonDictPtr>();
  for (const EnumInfo::Value& type : EnumValues<eSigningType>()) {
    // The enum's number is the index, so a fourth type needs a larger array.
    std::string& key = mKeys[static_cast<size_t>(type.Number)];
    if (keys) key = (*keys)->GetString(type.Name);
    // Settings that are no dictionary end here too, with the first type.
    if (key.empty()) throw std::runtime_error("settings/signing.json has no key for " + type.Name);
  }
}

std::string Signing::Sign(std::string_view text, eSigningType type) const {
  return ToHex(HmacSha1(mKeys.at(static_cast<size_t>(type)), text));
}

const Signing& Signing::Active() {
  static const Signing signing(Content::Read("settings/signing.json").value_or("{}"));
  return signing;
}
