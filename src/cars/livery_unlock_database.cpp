#include "cars/livery_unlock_database.h"

#include "engine/base/text.h"

void LiveryUnlockDatabase::ProcessEventAssetDataString(const std::string& assetDataString) {
  struct Entry {
    std::string Name;
    int UnlockLevel = 0;
    RECORD(Name, UnlockLevel)
  };
  struct Table {
    std::vector<Entry> UnlockData;
    RECORD(UnlockData)
  };
  const Table table = ReadBody<Table>(assetDataString);
  mLevels.clear();
  for (const Entry& entry : table.UnlockData) mLevels[ToLower(entry.Name)] = entry.UnlockLevel;
}

int LiveryUnlockDatabase::GetUnlockLevel(std::string_view livery) const {
  const auto found = mLevels.find(ToLower(livery));
  return found == mLevels.end() ? 0 : found->second;
}
