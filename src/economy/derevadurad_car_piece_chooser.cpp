/*
 * Picks the car whose piece a prize card gives, by combining the player's profile, the car
 * database and a count of the pieces dealt so far. Collections of started cars come first, then
 * the slowest car still to be won, tier by tier. The count is shared by the whole file, so
 * BeginDeal has to come before a deal and CountPiece after each piece, or completed cars would be
 * judged wrongly.
 */
#include "economy/derevadurad_car_piece_chooser.h"

#include <algorithm>
#include <map>

#include "cars/car_database.h"
#include "engine/base/random.h"
#include "profile/player_profile.h"

namespace {

using Keys = std::vector<std::string>;

std::map<std::string, int> gDealt;  // pieces, by car

constexpr int kPieces = 10;

bool CanBeWon(const CarInfo* car) {
  return car->IsAvailableToBuyInShowroom() && car->IsAvailableToWinInDerevADurad();
}
// Integer division does the grouping: tier 1 gives 0, tiers 2 and 3 give 1, tiers 4 and 5 give 2.
int LeagueOf(int tier) {
  return tier / 2;
}
int TierOf(const CarInfo& car) {
  return static_cast<int>(car.BaseCarTier) + 1;
}

// Adds the pieces of this deal to those in the profile: 8 won before and 2 dealt make 10, which
// completes the car. A car without a piece in this deal gives false, whatever the profile holds.
bool IsCompletedByThisDeal(const std::string& car) {
  const auto dealt = gDealt.find(car);
  return dealt != gDealt.end() &&
         dealt->second + static_cast<int>(Player().GetPiecesOfMultiplayerCarWon(car).size()) >= kPieces;
}

Keys Collection(int league) {
  Keys cars;
  for (const MultiplayerCarPrize* prize : Player().GetPartiallyWonMultiplayerCars()) {
    // A key that finds no car is skipped by the null check below.
    const CarInfo* car = CarDatabase::Instance().GetCar(prize->CarDBKey, true);
    if (car && CanBeWon(car) && LeagueOf(TierOf(*car)) == league && !IsCompletedByThisDeal(prize->CarDBKey))
      cars.push_back(prize->CarDBKey);
  }
  return cars;
}

// The slowest car first.
Keys Candidates(int tier) {
  // Tiers count from 1 here but from 0 in the enum.
  CarDatabase::Cars cars = CarDatabase::Instance().GetCarsOfTier(static_cast<eCarTier>(tier - 1));
  // Stable, so cars with the same index keep the database's order and the choice stays the same
  // from call to call.
  std::ranges::stable_sort(cars, {}, &CarInfo::BasePerformanceIndex);
  Keys keys;
  for (const CarInfo* car : cars)
    if (CanBeWon(car) && !Player().CarIsAFullyWonMultiplayerCar(car->Key) && !Player().IsCarOwned(car->Key))
      keys.push_back(car->Key);
  return keys;
}

}  // namespace

bool DerevaduradCarPieceChooser::AllCarPiecesCompleted() {
  // Cars that can't be won count as done; otherwise a single one of them would keep this false for
  // good.
  return std::ranges::all_of(CarDatabase::Instance().GetAllCars(), [](const CarInfo* car) {
    return !CanBeWon(car) || Player().CarIsAFullyWonMultiplayerCar(car->Key);
  });
}

bool DerevaduradCarPieceChooser::AreCarsDisallowedYet() {
  // A tier without candidates passes too, since all_of is true for an empty list.
  for (int tier = 1; tier <= 5; tier++)
    if (!std::ranges::all_of(Candidates(tier), IsCompletedByThisDeal)) return false;
  return true;
}

std::string DerevaduradCarPieceChooser::GetCarDBKeyForTier(int tier) {
  if (!OverrideCarKey.empty()) return OverrideCarKey;
  if (tier < 1 || tier > 5) return CarDatabase::DefaultCarAssetName;
  // Tier 3 gives 3, 4, 5, 4, 3, 2, 1. Tiers that come up a second time do no harm, as they had
  // nothing to offer the first time.
  std::vector<int> tiers;  // up from this one, then down
  for (int higher = tier; higher <= 5; higher++) tiers.push_back(higher);
  for (int lower = 4; lower >= 1; lower--) tiers.push_back(lower);
  for (const int next : tiers) {
    const Keys collection = Collection(LeagueOf(next));
    // Chance decides only between two or more collected cars. With one or none the slowest
    // candidate of the tier is taken, which may start a new collection.
    if (collection.size() > 1) return GameRandom().Pick(collection);
    if (AllCarPiecesCompleted() || Player().AllDerevaduradCarsOwned()) return "";
    const Keys candidates = Candidates(next);
    if (!candidates.empty()) return candidates.front();
  }
  // Reached only when no tier had a candidate: what is left is a started bronze car, if there is
  // one.
  const Keys bronze = Collection(0);
  return bronze.empty() ? "" : bronze.front();
}

std::vector<std::pair<std::string, int>> DerevaduradCarPieceChooser::GetCarCollectionForLeague(int league) {
  std::vector<std::pair<std::string, int>> cars;
  for (const std::string& car : Collection(league))
    cars.emplace_back(car, static_cast<int>(Player().GetPiecesOfMultiplayerCarWon(car).size()));
  return cars;
}

void DerevaduradCarPieceChooser::BeginDeal() {
  gDealt.clear();
}
void DerevaduradCarPieceChooser::CountPiece(const std::string& carDBKey) {
  gDealt[carDBKey]++;
}
