/*
 * Looks up prize cars and the terms of their tiers in the multiplayer settings in use. Both
 * searches share one helper, which logs what is missing and returns null.
 */
#include "data/derev_a_durad_data.h"

#include <algorithm>

#include "data/multiplayer_database.h"
#include "engine/base/log.h"

static const DerevADuradData& InUse() {
  return MultiplayerDatabase::Instance().Configuration.OnlineData.DerevaDurad;
}

template <class T, class Key>
static const T* Find(const std::vector<T>& list, const Key& key, Key T::* field, const char* what) {
  // Of two entries with the same key the first counts. The result points into the settings' own
  // list and lasts only as long as that stays unchanged.
  const auto found = std::ranges::find(list, key, field);
  if (found != list.end()) return &*found;
  LogError("{0} {1} is expected among the prize cars, but their settings don't have it", what, key);
  return nullptr;
}

const std::vector<WinnableCar>& DerevADuradData::GetWinnableCars() {
  return InUse().WinnableCars;
}
const WinnableCar* DerevADuradData::GetCarForKey(const std::string& carDBKey) {
  return Find(GetWinnableCars(), carDBKey, &WinnableCar::CarDBKey, "Car");
}
const PrizeDataEntry* DerevADuradData::GetTierData(int tier) {
  return Find(InUse().PrizeRarityData, tier, &PrizeDataEntry::Tier, "Tier");
}
