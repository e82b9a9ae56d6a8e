// Which liveries there are for a car, what they are called and what they cost. A livery is known by the id of its
// asset, such as "somecar_livery_stripes".
#pragma once

#include <string>
#include <vector>

class CarGarageInstance;

namespace LiveryCatalogue {

// The car's own look first, which may be empty; then the others in the order in which its body opens them.
// `onlyOneForCash`: just the first that has no price in gold.
std::vector<std::string> OfferedFor(const CarGarageInstance& car, bool onlyOneForCash);

// 0 when it is unknown, or has no such price.
int GetCashCostFromAssetID(const std::string& livery);
int GetGoldCostFromAssetID(const std::string& livery);
std::string GetNiceNameFromAssetID(const CarGarageInstance& car, const std::string& livery);

int UnlockLevel(const std::string& livery);  // of the body
bool IsLiveryLocked(const CarGarageInstance& car, const std::string& livery);
bool IsTintable(const std::string& livery);
bool IsFeatureCarPrizeLivery(const CarGarageInstance& car, const std::string& livery);
bool IsSeasonPrizeCarLivery(const std::string& livery);

}  // namespace LiveryCatalogue
