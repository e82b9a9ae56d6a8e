/*
 * Picks the liveries a car is offered out of the asset database, and answers questions about their
 * price, name and unlock level. OfferedFor puts each livery asset through IsOffered, sorts what is
 * left and sets the car's own look in front. Nothing is kept between calls: the answers come from
 * the databases, the feature car's configuration and the car passed in.
 */
#include "screens/customise/livery_catalogue.h"

#include <algorithm>

#include "assets/asset_database_client.h"
#include "career/feature_car_controller.h"
#include "cars/car_info.h"
#include "cars/livery_unlock_database.h"
#include "engine/base/text.h"
#include "profile/car_garage_instance.h"
#include "texts/localisation_manager.h"

namespace LiveryCatalogue {
namespace {

const AssetDatabaseData& Database() {
  return AssetDatabaseClient::Instance().Data();
}

bool Mentions(const std::string& livery, std::string_view word) {
  // Only the livery is lowered, so `word` has to be in lower case already or it is never found.
  return ToLower(livery).find(word) != std::string::npos;
}

bool CanStillBeWon(const CarGarageInstance& car) {
  const FeatureCarConfig* current = FeatureCarController::GetCurrentFeatureCarConfig();
  FeatureCarConfig* own = FeatureCarController::GetFeatureCarConfig(car.CarDBKey);
  // The car needn't be the current feature car itself: it is enough that both share a
  // ManufacturerFeature and that its own feature hasn't expired.
  return current && own && current->ManufacturerFeature == own->ManufacturerFeature && !own->FeatureExpired();
}

bool IsOffered(const CarGarageInstance& car, const std::string& livery) {
  if (!CarInfo::IsLiveryOf(car.CarDBKey, livery) ||
      livery == ToLower(car.CarInfo()->DefaultLiveryBundleName) || Mentions(livery, "tier") ||
      Mentions(livery, "derevaduradonly"))
    return false;
  // Asked before the prize rules, so a prize he already has stays in the row when it can't be won
  // any more.
  if (car.HasLivery(livery)) return true;
  return !IsSeasonPrizeCarLivery(livery) && (!IsFeatureCarPrizeLivery(car, livery) || CanStillBeWon(car));
}

}  // namespace

std::vector<std::string> OfferedFor(const CarGarageInstance& car, bool onlyOneForCash) {
  std::vector<std::string> liveries;
  for (const JsonDictPtr& asset : Database().GetAssetsOfType(VexaAssetTypes::livery)) {
    const std::string livery = asset->GetString("code");
    if (IsOffered(car, livery) && (!onlyOneForCash || GetGoldCostFromAssetID(livery) == 0))
      liveries.push_back(livery);
  }
  std::ranges::sort(liveries, {},
                    [](const std::string& livery) { return std::pair(UnlockLevel(livery), livery); });
  // Cut only after sorting, so the one left is the first to unlock. The car's own look is put in
  // later and is neither sorted nor cut.
  if (onlyOneForCash && !liveries.empty()) liveries.resize(1);
  liveries.insert(liveries.begin(), ToLower(car.CarInfo()->DefaultLiveryBundleName));
  return liveries;
}

int GetCashCostFromAssetID(const std::string& livery) {
  return Database().IntAssetAttributeValue(livery, "cash");
}

int GetGoldCostFromAssetID(const std::string& livery) {
  return Database().IntAssetAttributeValue(livery, "gold");
}

std::string GetNiceNameFromAssetID(const CarGarageInstance& car, const std::string& livery) {
  // Only the length matters, not the case: for "somecar" it is 7 + 8 = 15, which leaves "stripes"
  // of "somecar_livery_stripes" and asks for TEXT_LIVERYNAME_STRIPES.
  const size_t prefix = (car.CarDBKey + "_Livery_").size();
  if (livery.size() <= prefix) return livery;
  const std::string name = livery.substr(prefix), textID = "TEXT_LIVERYNAME_" + ToUpper(name);
  return LocalisationManager::DoesTranslationExist(textID) ? LocalisationManager::Translate(textID) : name;
}

int UnlockLevel(const std::string& livery) {
  return LiveryUnlockDatabase::Instance().GetUnlockLevel(livery);
}

bool IsLiveryLocked(const CarGarageInstance& car, const std::string& livery) {
  return car.StatusOf(eUpgradeType::BODY).levelFitted < UnlockLevel(livery);
}

bool IsTintable(const std::string& livery) {
  return Mentions(livery, "stripe");
}

bool IsFeatureCarPrizeLivery(const CarGarageInstance& car, const std::string& livery) {
  return ToLower(livery) ==
         ToLower(CarInfo::LiveryAssetName(car.CarDBKey, FeatureCarController::GetFeatureLiveryName()));
}

bool IsSeasonPrizeCarLivery(const std::string& livery) {
  return ToLower(livery).ends_with("_season");
}

}  // namespace LiveryCatalogue
