/*
 * Chooses what the workshop tells the player unasked. OfferNext runs down a fixed order in each
 * call, and the agent's nag, the Facebook offer and the car deal each end the call when they
 * succeed. Members remember what was tried on this visit, statics what was shown in this run of
 * the game, and the profile what must outlast both. Other screens leave purchases and finished
 * features in Handover, and these are taken out here once they are dealt with.
 */
#include "screens/garage/workshop_prompts.h"

#include <algorithm>

#include "career/feature_car_controller.h"
#include "career/feature_car_database.h"
#include "cars/car_database.h"
#include "core/vexa_platform.h"
#include "economy/currency_utils.h"
#include "engine/base/lists.h"
#include "guidance/feature_car_prompts.h"
#include "handover/frontend.h"
#include "handover/garage.h"
#include "handover/guidance.h"
#include "offers/agent_deals_manager.h"
#include "offers/agent_nagger.h"
#include "offers/bundle_offer_database.h"
#include "offers/vexa_ad_manager.h"
#include "platform/base_platform.h"
#include "profile/player_profile.h"
#include "profile/topics/player_seen.h"
#include "profile/topics/player_sharing.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "screens/shop/get_more_fuel_screen.h"
#include "ui/attention.h"
#include "ui/popups/pop_up_manager.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/screens/home_screens.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"

namespace {

// He knows the game, and looks at the tiles.
bool IsOpenToNews() {
  const Ref camera = GarageCameraManager::Instance();
  return Attention::IsFree() && !camera->IsZoomedIn() &&
         Ask::IsObjectiveComplete(ObjectiveEnum::IntroduceMap);
}

// An objective speaks to him: nobody sells him something on top of it.
bool IsBeingTaught() {
  const Ref popUps = PopUpManager::Instance();
  return popUps->isShowingPopUp() && popUps->CurrentPriority() == PopUpPriority::Objective;
}

// True the first time for each flag, which it sets in passing. Its place in a condition therefore
// matters: what stands to its left must hold before the try is used up.
bool IsFirstTry(bool& tried) {
  return !std::exchange(tried, true);
}

void GoDoFacebookSignin() {
  // Set before the pop, so that it is in place whenever Home loads.
  Handover::TriggerFacebookSignInOnLoad = true;
  VexaScreenManager::Instance()->PopToScreen(ScreenID::Home);
}

}  // namespace

// ---- The agent, and offers

bool WorkshopPrompts::HasJustLeftDealer() {
  static constexpr ScreenKey kDealer[] = {ScreenID::Showroom, ScreenID::Manufacturer};
  return IsAmong(VexaScreenManager::Instance()->PreviousScreen(), kDealer);
}

void WorkshopPrompts::OfferNext() {
  // Uses up the nags, the Facebook offer and the car deal for this visit, so they don't turn up
  // once the objective's popup is closed. Bundle and sequel stay possible.
  if (IsBeingTaught()) DisallowAgent();
  // The nags are only asked for when attention is free, so a busy frame doesn't cost them their
  // try.
  if (!Attention::IsFree() || HandleAgentNags()) return;
  if (IsFirstTry(mTriedFacebook) && AgentNagger::DoFacebookFuelNag(&GoDoFacebookSignin)) {
    // One offer of the agent is enough: the car deal is off for this visit too.
    mTriedDeal = true;
    return;
  }
  if (!HasJustLeftDealer() && IsFirstTry(mTriedDeal) && AgentDealsManager::DoAgentCarDeal()) return;
  if (GetMoreFuelScreen::IsInTutorialMode())
    return VexaScreenManager::Instance()->PushScreen(ScreenID::GetMoreFuel);
  // A bundle that wasn't valid now gets another try on the next visit, but one that was shown
  // doesn't come back while the game runs.
  if (!HaveShownBundleOffer && IsFirstTry(mTriedBundle))
    HaveShownBundleOffer = BundleOfferDatabase::Instance().ShowPopupIfValid();
  PromoteSequel();
  VexaAdManager::TriggerMOTDIfPossible();
}

// On every second return.
bool WorkshopPrompts::HandleAgentNags() {
  if (!mCameBack || !IsFirstTry(mTriedNags)) return false;
  // Starts as false, so the first return checks, the second is silent and the third checks again.
  // It flips even if the check finds nothing to say.
  JustNagged = !JustNagged;
  return JustNagged && AgentNagger::CheckUpgradeNowAffordable();
}

// Twice in a career: when the map is known, and after the last boss.
void WorkshopPrompts::PromoteSequel() {
  if (mTriedSequel || HaveShownSequel || !IsOpenToNews()) return;
  int& timesSeen = Player().Seen().Vexa2PromoPopupCount;
  // Never seen passes, seen once passes only with exactly five bosses beaten, and a count of 2 or
  // more ends it.
  if (timesSeen != 0 && (timesSeen != 1 || Player().GetNumBossesBeaten() != 5)) return;
  mTriedSequel = true;
  if (VexaPlatform::GetSequelURL().empty()) return;
  PopUp popUp = PopUp::Named("Workshop/Sequel");
  popUp.ConfirmAction = +[] { BasePlatform::ActivePlatform().OpenURL(VexaPlatform::GetSequelURL()); };
  HaveShownSequel = PopUpManager::Instance()->TryShowPopUp(popUp);
  // Only a popup that was really shown counts, so a refused one may come on a later visit.
  if (HaveShownSequel) ++timesSeen;
}

// ---- Feature cars

void WorkshopPrompts::TellOfFeatureCars() {
  if (mHaveSeenFeatureCarPopup || !IsOpenToNews()) return;
  FeatureCarConfig* finished = Handover::Garage.PendingPopupManufacturerFeatureCar;
  if (!finished) return IntroduceFeatureCar();
  // Set before the popup is tried. If that is refused, the pending feature stays in Handover for
  // the next visit.
  mHaveSeenFeatureCarPopup = true;
  TellOfFinishedFeature(*finished);
}

void WorkshopPrompts::IntroduceFeatureCar() {
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  // The first feature of a maker is introduced even to someone who owns the car, a later one only
  // if he doesn't. Otherwise a future feature may take its place.
  if (feature && !feature->GetProfileData().SeenTutorial && feature->IsFeatureCarEligbleForIntroductions() &&
      (FeatureCarController::GetManufacturerFeatureIndex(feature) == 0 ||
       !Player().IsCarOwned(feature->Car))) {
    // JustNagged makes the next return a silent one, so the agent doesn't follow right after this.
    JustNagged = mHaveSeenFeatureCarPopup = true;
    FeatureCarPrompts::ShowFeatureCarPopupAndCutscene();
  } else if (FeatureCarConfig* next = FeatureCarPrompts::GetFutureManufacturerFeatureCarForIntro()) {
    JustNagged = mHaveSeenFeatureCarPopup = true;
    FeatureCarPrompts::ShowFutureFeatureCarPopupAndCutscene(next);
  }
}

static PopUp MakerCompletedPopUp(const FeatureCarConfig& last) {
  PopUp popUp = PopUp::Named("Workshop/MakerCompleted");
  popUp.BodyText = FeatureCarDatabase::Instance().Data().FinalEventCompletedPopupBody;
  popUp.FillBody(last.LocalisedManufacturerName(),
                 CurrencyUtils::GetColouredGoldString(last.ManufacturerCompletionGoldReward));
  return popUp;
}

static PopUp NextOfMakerPopUp(FeatureCarConfig& next) {
  const std::string name = CarDatabase::Instance().GetCarNiceName(next.Car);
  const int discount = next.BestDiscount();
  PopUp popUp = PopUp::Named("Workshop/NextOfMaker");
  // Format makes finished text below, which the popup mustn't look up as a key.
  popUp.BodyAlreadyTranslated = true;
  if (FeatureCarController::IsDiscountedFeatureCar(next.Car, false)) {
    popUp.BodyText = LocalisationManager::Format("TEXT_FMCAR_NEXT_EVENT_UNLOCKED_BODY", name, discount, name);
    if (!next.GetProfileData().SeenTutorial)
      popUp.ConfirmAction = +[] {
        // The showroom goes first, so that it lies under the cutscene when that ends.
        VexaScreenManager::Instance()->PushScreen(ScreenID::Showroom);
        VexaScreenManager::Instance()->PushScreen(ScreenID::ShowroomFeatureCarCutscene);
      };
  } else if (Player().IsCarOwned(next.Car)) {
    popUp.BodyText = LocalisationManager::Format("TEXT_FMCAR_NEXT_EVENT_UNLOCKED_BODY2", name);
  } else {
    popUp.BodyText =
        LocalisationManager::Format("TEXT_FMCAR_NEXT_EVENT_UNLOCKED_BODY3", discount, name, name);
  }
  return popUp;
}

void WorkshopPrompts::TellOfFinishedFeature(FeatureCarConfig& finished) {
  // Null if this was the last feature of its maker, which then earns the closing popup.
  FeatureCarConfig* next = FeatureCarController::FeatureBeside(finished, 1);
  if (PopUpManager::Instance()->TryShowPopUp(next ? NextOfMakerPopUp(*next) : MakerCompletedPopUp(finished)))
    Handover::Garage.PendingPopupManufacturerFeatureCar = nullptr;
}

// ---- Pictures to share

// The texts of one occasion take turns.
static void TakeNextText(PopUp& popUp, const std::string& occasion, int& last, int count) {
  // With three texts and last at 2, the sum wraps to 0 and the name ends in 1, so the first text
  // follows the third.
  last = (last + 1) % count;
  const std::string name = occasion + std::to_string(last + 1);
  popUp.Title = name + "_TITLE";
  popUp.BodyText = "TEXT_" + name;
}

static void PraiseFeatureCar(PopUp& popUp, const CarGarageInstance& car) {
  FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  // The exchange comes last, so the flag is only set when the praise is really given, once for
  // each feature.
  if (!feature || feature->FeatureExpired() || feature->Car != car.CarDBKey ||
      feature->IsFeatureCompleted() || std::exchange(feature->GetProfileData().SeenWorkshopTweetNag, true))
    return;
  popUp.Title = "TEXT_FCAR_OWNED_TWEET_TITLE";
  popUp.BodyText = "TEXT_FCAR_OWNED_TWEET_BODY";
  popUp.FillBody(LocalisationManager::Translate(car.CarInfo()->MediumName()));
}

void WorkshopPrompts::ShowTutorialTweetPopups() {
  PlayerProfile& player = Player();
  const CarGaragePtr car = player.GetCurrentCar();
  const bool isTooEarly = Ask::CurrentObjective() < ObjectiveEnum::IntroduceMap;
  // A boss car leaves before the lists are emptied, so the purchases wait for another car. When it
  // is too early, they are emptied and forgotten, and don't come up later.
  if (!isTooEarly && car->IsBossCar()) return;
  const std::vector<int> bodies = std::exchange(Handover::Garage.NewBodyPurchases, {});
  const std::vector<std::string> liveries = std::exchange(Handover::Garage.NewLiveryPurchases, {});
  if (isTooEarly) return;

  PopUp popUp = PopUp::Named("Workshop/TakePicture");
  const int body = car->StatusOf(eUpgradeType::BODY).levelFitted;
  if (std::ranges::count(bodies, body))
    body == CarUpgradeData::NUM_UPGRADE_LEVELS
        ? TakeNextText(popUp, "BODY_UPGRADE_FULL_", player.Sharing().LastBodyFinishTweetMessage, 3)
        : TakeNextText(popUp, "BODY_UPGRADE_APPLIED_", player.Sharing().LastBodyUpgradeTweetMessage, 4);
  if (std::ranges::count(liveries, car->AppliedLiveryName))
    TakeNextText(popUp, "NEW_LIVERY_APPLIED_", player.Sharing().LastLiveryFitTweetMessage, 3);
  // Each occasion overwrites the one before: a livery wins over a body, and the feature car over
  // both. A title that is still empty means there is nothing to ask for.
  PraiseFeatureCar(popUp, *car);
  if (popUp.Title.empty()) return;
  popUp.ConfirmAction = +[] { GarageCameraManager::Instance()->SwitchToZoomed(); };
  Attention::Await({.Says = popUp, .At = ScreenID::Workshop});
}
