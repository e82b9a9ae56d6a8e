/*
 * Picks at most one popup for the car being looked at, from the feature in force, the player's
 * progress and his profile. For a discounted car the tier is checked first, then the unlock event,
 * then the next car, so an earlier obstacle hides a later one. The flags in gSeen hold each kind
 * of popup to one showing in a run, whichever car it was for. Counts in the profile further limit
 * two of the kinds.
 */
#include "screens/showroom/feature_car_explanations.h"

#include "career/feature_car_controller.h"
#include "career/race_event_query.h"
#include "profile/player_profile.h"
#include "screens/showroom/showroom_stock.h"
#include "ui/popups/pop_up_manager.h"

namespace {

struct {
  bool Tier = false, Lock = false, NextCar = false, Discount = false;
} gSeen;

std::string NiceName(const FeatureCarConfig& feature) {
  return CarDatabase::Instance().GetCarNiceName(feature.Car);
}
std::string ShortName(const FeatureCarConfig& feature) {
  return CarDatabase::Instance().GetCarShortName(feature.Car);
}

void ShowExplanation(const PopUp& popUp) {
  PopUpManager::Instance()->TryShowPopUp(popUp);
}

void ExplainTier(FeatureCarConfig& feature) {
  int& times = feature.GetProfileData().ShowroomExplanationCount;
  // The count is tested before the exchange, so a feature that has used up its showings doesn't
  // set the flag. With a limit of 2, counts of 0 and 1 still show the popup.
  if (times >= feature.ShowroomExplanationCount || std::exchange(gSeen.Tier, true)) return;
  ++times;
  PopUp popUp = PopUp::Named("Dealer/FeatureTier");
  popUp.Title = LocalisationManager::Format(feature.ShowroomExplanationTitleString, NiceName(feature));
  // The title already has the car's name in it and is no longer a text key.
  popUp.TitleAlreadyTranslated = true;
  popUp.BodyText = feature.ShowroomExplanationBodyString;
  popUp.FillBody(NiceName(feature), feature.FeatureCarTierUnlock);
  ShowExplanation(popUp);
}

void ExplainLock(const FeatureCarConfig& feature) {
  // The flag is tested by the caller and not here, so that once the lock has been explained the
  // choice moves on to PromiseNextCar.
  gSeen.Lock = true;
  PopUp popUp = PopUp::Named("Dealer/FeatureLocked");
  popUp.FillBody(NiceName(feature));
  ShowExplanation(popUp);
}

void PromiseNextCar(FeatureCarConfig& feature) {
  int& times = feature.GetProfileData().ShowroomManufacturerExplanationCount;
  // The exchange stands last here too: a feature without a maker must not use up the one showing.
  if (feature.ManufacturerFeature.empty() || times >= feature.ShowroomExplanationCount ||
      std::exchange(gSeen.NextCar, true))
    return;
  ++times;
  const FeatureCarConfig* next = FeatureCarController::FeatureBeside(feature, 1);
  PopUp popUp = PopUp::Named(next ? "Dealer/FeatureNext" : "Dealer/FeatureLast");
  if (next) {
    // The index counts from 0 and the key from 1, so the maker's first car gets
    // TEXT_FMCAR_CAR1_INCENTIVE_TITLE.
    popUp.Title = Format("TEXT_FMCAR_CAR{0}_INCENTIVE_TITLE",
                         FeatureCarController::GetManufacturerFeatureIndex(&feature) + 1);
    popUp.FillBody(ShortName(feature), ShortName(*next), next->BestDiscount(), NiceName(*next));
  } else {
    popUp.FillBody(NiceName(feature), feature.LocalisedManufacturerName());
  }
  ShowExplanation(popUp);
}

void ExplainWayToDiscount(FeatureCarConfig& feature) {
  // The popup names the car that comes before this one, so the first of a row gets none.
  const FeatureCarConfig* before = FeatureCarController::FeatureBeside(feature, -1);
  if (!before || !feature.StartDateElapsed() || feature.FeatureExpired() || feature.IsBringback ||
      Player().IsCarOwned(feature.Car) || std::exchange(gSeen.Discount, true))
    return;
  PopUp popUp = PopUp::Named("Dealer/FeatureNotYet");
  popUp.FillBody(NiceName(*before), feature.BestDiscount());
  ShowExplanation(popUp);
}

}  // namespace

void FeatureCarExplanations::ShowFeatureCarPopups(const std::string& carKey) {
  FeatureCarConfig* inForce = ShowroomStock::FeatureInForce();
  if (!inForce || PopUpManager::Instance()->isShowingPopUp()) return;
  if (!FeatureCarController::IsDiscountedFeatureCar(carKey, false)) {
    FeatureCarConfig* own = FeatureCarController::GetFeatureCarConfig(carKey);
    if (own && own != inForce && own->ManufacturerFeature == inForce->ManufacturerFeature)
      ExplainWayToDiscount(*own);
  } else if (static_cast<int>(RaceEventQuery::HighestUnlockedClass()) < inForce->FeatureCarTierUnlock - 1) {
    // With a FeatureCarTierUnlock of 3, a highest class of 1 ends up here, while 2 goes on to the
    // lock.
    ExplainTier(*inForce);
  } else if (!inForce->HaveCompletedUnlockEvent() && !gSeen.Lock) {
    ExplainLock(*inForce);
  } else {
    PromiseNextCar(*inForce);
  }
}
