/*
 * Holds the prizes described by the game's asset, finds them by ID and puts them in order. Loading
 * fills mPrizes. LocalJsonContainsPrize checks that a prize can really be handed out here, with
 * its car and its assets. The comparer looks up each identifier in the same database, so its order
 * depends on the prizes loaded at that time, and they should be there before anything is sorted by
 * it.
 */
#include "online/seasons/season_prize_database.h"

#include <algorithm>
#include <climits>

#include "assets/asset_database_client.h"
#include "cars/car_database.h"
#include "engine/base/lists.h"
#include "engine/base/text.h"

SeasonPrizeDatabase& SeasonPrizeDatabase::Instance() {
  static SeasonPrizeDatabase database;
  return database;
}

void SeasonPrizeDatabase::ProcessEventAssetDataString(const std::string& assetDataString) {
  mPrizes = ReadBody<SeasonPrizesMetadata>(assetDataString);
}

const SeasonPrizeMetadata* SeasonPrizeDatabase::GetPrizeMetadata(int prizeID) const {
  return FindBy(mPrizes.Prizes, &SeasonPrizeMetadata::ID, prizeID);
}

bool SeasonPrizeDatabase::LocalJsonContainsPrize(int prizeID) const {
  const SeasonPrizeMetadata* prize = GetPrizeMetadata(prizeID);
  if (!prize) return false;
  // For a car prize, Data is the car's key.
  if (prize->Type == SeasonPrizeMetadata::ePrizeType::Car &&
      !CarDatabase::Instance().GetCar(prize->Data, true))
    return false;
  return std::ranges::all_of(prize->AssetBundleIds, [](const std::string& asset) {
    // Empty names are passed over, and a prize that lists no assets passes.
    return asset.empty() || AssetDatabaseClient::Instance().Data().AssetExists(asset);
  });
}

std::string SeasonPrizeDatabase::DumpPrizeIDsFromJson() const {
  std::string text;
  for (const SeasonPrizeMetadata& prize : mPrizes.Prizes) text += Format(", {0}", prize.ID);
  return text;
}

// Among those of its kind. A car that isn't known comes before all others.
static int Worth(const SeasonPrizeMetadata& prize) {
  // License plates keep this value, so they all tie with one another.
  int worth = INT_MIN;
  if (prize.Type == SeasonPrizeMetadata::ePrizeType::Car) {
    const CarDatabase& cars = CarDatabase::Instance();
    // PeekGetCar is asked first because the result of GetCar is read without a test.
    if (cars.PeekGetCar(prize.Data)) worth = static_cast<int>(cars.GetCar(prize.Data)->BaseCarTier);
  } else if (prize.Type != SeasonPrizeMetadata::ePrizeType::LicensePlate) {
    prize.GetPrizeDataAsInt(worth);
  }
  return worth;
}

bool SeasonPrizeIdentifierComparer::operator()(const SeasonPrizeIdentifier& first,
                                               const SeasonPrizeIdentifier& second) const {
  const auto place = [](const SeasonPrizeIdentifier& id) {
    const SeasonPrizeMetadata* prize = SeasonPrizeDatabase::Instance().GetPrizeMetadata(id);
    // Leaderboards go upwards, then kinds downwards because of the minus sign: kind 3 gives -3 and
    // comes before kind 2 with -2. An unknown prize gets 1, which puts it behind the kinds
    // numbered from 0 up. Within a kind the lower worth comes first, and two that agree in all
    // three parts count as equal.
    return std::tuple(id.LeaderboardID, prize ? -static_cast<int>(prize->Type) : 1,
                      prize ? Worth(*prize) : 0);
  };
  return place(first) < place(second);
}
