/*
 * Turns the asset's text into a map from lower-cased livery name to level, replacing the whole map
 * with each text, and answers lookups from it.
 */
#include "cars/livery_unlock_database.h"

#include "engine/base/text.h"

namespace {

struct LiveryUnlock {
  std::string Name;
  int UnlockLevel = 0;
  RECORD(Name, UnlockLevel)
};

struct LiveryUnlocks {
  std::vector<LiveryUnlock> UnlockData;
  RECORD(UnlockData)
};

}  // namespace

void LiveryUnlockDatabase::ProcessEventAssetDataString(const std::string& assetDataString) {
  const LiveryUnlocks table = ReadBody<LiveryUnlocks>(assetDataString);
  mLevels.clear();
  // Of names that differ only in case, the later entry wins.
  for (const LiveryUnlock& entry : table.UnlockData) mLevels[ToLower(entry.Name)] = entry.UnlockLevel;
}

int LiveryUnlockDatabase::GetUnlockLevel(std::string_view livery) const {
  const auto found = mLevels.find(ToLower(livery));
  return found == mLevels.end() ? 0 : found->second;
}
