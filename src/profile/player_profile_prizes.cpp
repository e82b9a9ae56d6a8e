/*
 * Hands out cars won piece by piece, season prizes and bundles on offer, and keeps record of each.
 * Pieces gather in CarsWonInMultiplayer, and whether they are won or bought, PostAwardPart gives
 * the car once the set is complete. A season prize is recorded before it is given, so the same one
 * isn't given twice. Several methods return pointers or references into the profile's lists, which
 * hold only until the list grows.
 */
#include <algorithm>

#include "assets/asset_database_client.h"
#include "cars/car_database.h"
#include "core/metrics_log.h"
#include "data/season_prize_metadata.h"
#include "engine/base/lists.h"
#include "handover/results.h"
#include "profile/player_profile.h"

// ---- Prize cars

template <class Condition>
static std::vector<MultiplayerCarPrize*> Select(std::vector<MultiplayerCarPrize>& prizes,
                                                Condition condition) {
  // The pointers lead into the profile's own list, so they must not be kept across
  // PrizeCarToAward, which may add to it.
  std::vector<MultiplayerCarPrize*> selected;
  for (MultiplayerCarPrize& prize : prizes)
    if ((prize.*condition)()) selected.push_back(&prize);
  return selected;
}
std::vector<MultiplayerCarPrize*> PlayerProfile::GetFullyWonMultiplayerCars() {
  return Select(CarsWonInMultiplayer, &MultiplayerCarPrize::IsFullyWon);
}
std::vector<MultiplayerCarPrize*> PlayerProfile::GetPartiallyWonMultiplayerCars() {
  return Select(CarsWonInMultiplayer, &MultiplayerCarPrize::IsPartiallyWon);
}

const MultiplayerCarPrize* PlayerProfile::PrizeCar(const std::string& carDBKey) const {
  return FindBy(CarsWonInMultiplayer, &MultiplayerCarPrize::CarDBKey, carDBKey);
}
bool PlayerProfile::CarIsAFullyWonMultiplayerCar(const std::string& carDBKey) const {
  const MultiplayerCarPrize* prize = PrizeCar(carDBKey);
  return prize && prize->IsFullyWon();
}
std::vector<int> PlayerProfile::GetPiecesOfMultiplayerCarWon(const std::string& carDBKey) const {
  const MultiplayerCarPrize* prize = PrizeCar(carDBKey);
  return prize ? prize->PiecesWon : std::vector<int>();
}

MultiplayerCarPrize& PlayerProfile::PrizeCarToAward(const std::string& carDBKey) {
  // Casting away const is allowed because this method isn't const and the entry belongs to this
  // profile.
  if (const MultiplayerCarPrize* prize = PrizeCar(carDBKey)) return const_cast<MultiplayerCarPrize&>(*prize);
  CarsWonInMultiplayer.push_back({.CarDBKey = carDBKey});
  return CarsWonInMultiplayer.back();
}

bool PlayerProfile::AwardDerevaduradCarPart(const std::string& carDBKey, bool skipIfCompleted) {
  MultiplayerCarPrize& prize = PrizeCarToAward(carDBKey);
  // True means that the car is complete. For a set that was complete before, skipIfCompleted
  // decides whether the car is handed over again; the piece that completes a set hands it over
  // either way.
  if (prize.IsFullyWon()) return skipIfCompleted || PostAwardPart(prize);
  prize.AddPiece(prize.NextPiece());
  prize.PiecesAwarded++;
  return PostAwardPart(prize);
}

bool PlayerProfile::PostAwardPart(const MultiplayerCarPrize& prize) {
  if (!prize.IsFullyWon()) return false;
  // Looked up before GiveCar, or a car just given would pass for one he had already.
  const CarGaragePtr owned = GetCarFromID(prize.CarDBKey);
  Handover::Results.CarWonAlreadyOwned = owned != nullptr;
  // Written only for a car he had, so readers must check CarWonAlreadyOwned first.
  if (owned) Handover::Results.CarWonAlreadyOwnedPP = owned->CurrentPPIndex;
  GiveCar(prize.CarDBKey, 0, 0, owned != nullptr, false);
  return true;
}

void PlayerProfile::BuyDerevaduradCar(const std::string& carDBKey, int gold, int cash) {
  // PrizeCarToAward would create a missing entry, so this check keeps a car without one from being
  // bought.
  if (!PrizeCar(carDBKey)) return;
  MultiplayerCarPrize& prize = PrizeCarToAward(carDBKey);
  if (GetCurrentGold() < gold || GetCurrentCash() < cash) return;
  // One currency is charged: gold if its price is above 0, otherwise cash.
  if (gold > 0) SpendGold(gold);
  if (gold <= 0) SpendCash(cash);
  // Goes through the full set, including pieces he holds, so that PostAwardPart finds it complete.
  for (int piece = 0; piece < prize.NumPiecesTotal; piece++) prize.AddPiece(piece);
  PostAwardPart(prize);
  Log::AnEvent(Events::MultiplayerPurchase,
               {{Parameters::Type, "Puzzle"},
                {Parameters::PieceID, std::to_string(prize.PiecesWon.size() + 1)},
                {Parameters::CostGold, std::to_string(gold)},
                {Parameters::CostCash, std::to_string(cash)}});
}

void PlayerProfile::RemoveAllPiecesOfIncompletePrizeCar(const std::string& carDBKey) {
  for (MultiplayerCarPrize& prize : CarsWonInMultiplayer)
    if (EqualsIgnoringCase(prize.CarDBKey, carDBKey)) {
      // A complete set is left as it is.
      if (prize.IsPartiallyWon()) prize.PiecesWon.clear();
      return;
    }
}

bool PlayerProfile::AllDerevaduradCarsOwned() const {
  // Cars that aren't both sold in the showroom and open to be won here don't count, so without any
  // such car the answer is true.
  return std::ranges::all_of(CarDatabase::Instance().GetAllCars(), [&](const CarInfo* car) {
    return !car->IsAvailableToBuyInShowroom() || !car->IsAvailableToWinInDerevADurad() ||
           IsCarOwned(car->Key);
  });
}

// ---- Season prizes

bool PlayerProfile::HasSeasonPrizeBeenAwarded(const SeasonPrizeIdentifier& prize) const {
  return IsAmong(prize, SeasonPrizesAwarded);
}
bool PlayerProfile::HasSeasonPrizeBeenAwarded(int leaderboardID) const {
  return FindBy(SeasonPrizesAwarded, &SeasonPrizeIdentifier::LeaderboardID, leaderboardID);
}

void PlayerProfile::AwardSeasonPrize(const SeasonPrizeIdentifier& prize,
                                     const SeasonPrizeMetadata& prizeData) {
  if (HasSeasonPrizeBeenAwarded(prize)) return;
  SeasonPrizesAwarded.push_back(prize);
  // Data is an amount for cash and gold but a key for a car. Text that is no number, or a negative
  // one, gives 0.
  const int amount = std::max(0, ParseInt(prizeData.Data).value_or(0));
  switch (prizeData.Type) {
    case SeasonPrizeMetadata::ePrizeType::Cash:
      return AddCash(amount);
    case SeasonPrizeMetadata::ePrizeType::Gold:
      return AddGold(amount);
    case SeasonPrizeMetadata::ePrizeType::Car:
      return AwardSeasonCar(prizeData.Data, prizeData.AwardedCarIsPro);
    default:
      return;
  }
}

void PlayerProfile::AwardSeasonCar(const std::string& carDBKey, bool isPro) {
  if (!IsCarOwned(carDBKey)) {
    GiveCar(carDBKey, 0, 0, false, isPro);
  } else if (isPro) {
    CarUpgradeStatus::UpgradeCarToLoved(GetCarFromID(carDBKey)->UpgradeStatus);
  }
  SetCurrentlySelectedCarDBKey(carDBKey);
  UpdateCurrentPhysicsSetup();  // or races would judge him by his former car, and this one without its upgrades
  const std::string livery = carDBKey + "_Livery_Season";
  if (!AssetDatabaseClient::Instance().Data().AssetExists(livery)) return;
  // This is the car just awarded, as it was selected above; the livery would go to his former car
  // otherwise.
  const CarGaragePtr car = GetCurrentCar();
  car->AddLivery(livery);
  // Others get the livery too, but must put it on themselves.
  if (isPro) car->AppliedLiveryName = livery;
}

// ---- Bundles on offer

BundleOfferProfileData* PlayerProfile::GetBundleOfferWithID(int id) {
  // The member has the same name as its type, so the leading :: is needed to reach the type.
  return FindBy(BundleOfferProfileData, &::BundleOfferProfileData::OfferID, id);
}
BundleOfferProfileData* PlayerProfile::GetOngoingBundleOffer() {
  return FindBy(BundleOfferProfileData, &::BundleOfferProfileData::HasBeenBoughtOrExpired, false);
}
void PlayerProfile::SetBundleOfferProfileData(const ::BundleOfferProfileData& data) {
  // An offer already known keeps its entry, and the new data is dropped.
  if (!GetBundleOfferWithID(data.OfferID)) BundleOfferProfileData.push_back(data);
}
