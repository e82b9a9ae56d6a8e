/*
 * Reduces Facebook's reply to a map from each permission's name to whether its status is exactly
 * "granted", and answers from that. A declined permission and one that isn't listed both count as
 * not granted.
 */
#include "social/services/facebook_permissions.h"

#include <algorithm>

#include "engine/base/json.h"
#include "engine/base/text.h"

FacebookPermissions::FacebookPermissions(const JsonDict& reply) {
  // Entries without a name are skipped, and a later entry replaces an earlier one of the same
  // name.
  for (const JsonDictPtr& entry : reply.FindObjects("data"))
    if (const std::string name = entry->GetString("permission"); !name.empty())
      mPermissions[name] = entry->GetString("status") == "granted";
}

bool FacebookPermissions::Granted(const std::string& name) const {
  const auto found = mPermissions.find(name);
  return found != mPermissions.end() && found->second;
}

bool FacebookPermissions::Granted(const std::vector<std::string>& names) const {
  // An empty list of names gives true.
  return std::ranges::all_of(names, [this](const std::string& name) { return Granted(name); });
}

std::string FacebookPermissions::ToString() const {
  std::string text;
  for (const auto& [name, granted] : mPermissions)
    text += Format("Permission: '{0}' Granted: '{1}'\n", name, granted ? "True" : "False");
  return text;
}
