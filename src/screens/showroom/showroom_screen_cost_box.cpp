/*
 * Keeps the price box and the sale stickers in step with the car and the side on show. UpdateUI
 * picks what the box says, and ShowPrices fills it in when the car is simply for sale. UpdateUI
 * also leaves two flags behind, from which UpdateArrivalTicker and WaitForFeatureCar see whether
 * there is a time to follow. A hidden box isn't updated; ShowCostContainer brings it up to date
 * when it comes back. UpdateUI and Offer read mCar without a test, so there must be a car before
 * they are called.
 */
#include "career/feature_car_controller.h"
#include "cars/car_info.h"
#include "core/scene/template_placeholder.h"
#include "economy/arrival_manager.h"
#include "economy/currency_utils.h"
#include "economy/special_offers_controller.h"
#include "engine/kit/text_sprite.h"
#include "handover/dealer.h"
#include "online/seasons/season_utilities.h"
#include "screens/showroom/feature_car_explanations.h"
#include "screens/showroom/room/scene_manager_showroom.h"
#include "screens/showroom/showroom_screen.h"
#include "screens/showroom/showroom_stock.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"
#include "widgets/panels/cost_container.h"
#include "widgets/texts/time_texts.h"

namespace {

using BoxState = CostContainer::State;

// Asked of the scene each time and not stored, so price and stickers follow the side on show.
bool IsLoved() {
  return SceneManagerShowroom::Instance()->ShowingLovedCar();
}

std::string Discount(int perCent) {
  return LocalisationManager::Format("TEXT_STICKER_DISCOUNT", perCent);
}

std::string Countdown(const CarInfo& car) {
  int minutes = 0, seconds = 0;
  ArrivalManager::Instance().GetTimeUntilDelivery(car.Key, minutes, seconds);
  return ArrivesInText(minutes, seconds);
}

// The future is what remains when the car is a prize of neither the current season nor a past one.
const char* SeasonNotice(const CarInfo& car) {
  return SeasonUtilities::IsCarCurrentSeasonPrize(car) ? "TEXT_MULTIPLAYER_SHOWROOM_CURRENT_SEASON"
         : SeasonUtilities::IsCarPastSeasonPrize(car)  ? "TEXT_MULTIPLAYER_SHOWROOM_PAST_SEASON"
                                                       : "TEXT_MULTIPLAYER_SHOWROOM_FUTURE_SEASON";
}

// Its feature, while that hasn't begun; else null.
const FeatureCarConfig* FutureFeatureOf(const CarInfo& car) {
  // A bringback counts as no future feature, so UpdateUI goes on to its later cases for such a
  // car.
  FeatureCarConfig* feature = FeatureCarController::GetFeatureCarConfig(car.Key);
  return feature && !feature->StartDateElapsed() && !feature->IsBringback ? feature : nullptr;
}

}  // namespace

Ref<CostContainer> ShowroomScreen::CostBox() const {
  return CostPlaceholder->GetBehaviourOnTemplate<CostContainer>();
}

CarOffer ShowroomScreen::Offer() const {
  return CarOffer::For(*mCar, IsLoved(), Handover::Dealer.ScreenMode == ShowroomMode::SpecialOffer);
}

// A call that changes nothing ends at the first line. The flag is stored before the updates
// because both read it: UpdateUI would return at once on the old value, and UpdateStickers takes
// the stickers off once it is false.
void ShowroomScreen::ShowCostContainer(bool show) {
  if (std::exchange(mShowingCostContainer, show) == show) return;
  CostBox()->Owner()->SetActive(show);
  show ? UpdateUI() : UpdateStickers();
}

void ShowroomScreen::UpdateStickers() {
  const bool isForSale = mShowingCostContainer && !IsHeld();
  const FeatureCarConfig* feature = FeatureCarController::GetCurrentFeatureCarConfig();
  const bool isFeatureSale = isForSale && FeatureCarController::IsDiscountedFeatureCar(mCar->Key, false) &&
                             feature->FeatureCarPriceDiscount != 0;
  SaleSticker->SetActive(isFeatureSale);

  // Only one of the two stickers can show: with a feature sale the offer counts as 0, which hides
  // the other.
  const int offer =
      isForSale && !isFeatureSale ? SpecialOffersController::GetCarDiscount(mCar, IsLoved()) : 0;
  if (offer == 0) return CommonUI::Instance()->HideSpecialOfferSticker();
  // SaleSticker is switched off by now, but still gives the place and the scale for this one.
  CommonUI::Instance()->ShowDiscountSticker(Vector3(Vector2(SaleSticker->Position()), -0.02f), offer,
                                            SaleSticker->LocalScale().x);
}

void ShowroomScreen::UpdateUI() {
  if (!mShowingCostContainer) return;
  // Cleared before the cases, so that a flag is set only by the case that is taken now.
  mIsFutureFeatureCar = mShowingArrivalTimer = false;
  CostBox()->ShowDiscountLabel(false);
  // The order of the cases matters, as the first that fits wins: a car that he has bought can be
  // driven, whatever else is true of it.
  if (Player().IsCarBought(mCar->Key)) {
    CostBox()->SetForAction("TEXT_COST_BOX_HEADING_OWNED", false, "TEXT_BUTTON_DRIVE", false,
                            BoxState::Active, this, "OnDriveCar");
  } else if (Handover::Dealer.ScreenMode == ShowroomMode::Tutorial_DeliverCar ||
             !Player().FirstCarOrderKey.empty()) {
    CostBox()->SetForAction("TEXT_COST_BOX_HEADING_OWNED", false, "TEXT_BUTTON_DELIVER", false,
                            BoxState::Active, this, "onDeliverNowTutorialPane");
  } else if (ArrivalManager::Instance().isCarOnOrder(mCar->Key)) {
    // The button is wired to OnBuyButton, but Buy finds the arrival and offers the delivery
    // instead of a second sale.
    mShowingArrivalTimer = true;
    CostBox()->SetForAction(Countdown(*mCar), true, "TEXT_BUTTON_DELIVER", false, BoxState::Active, this,
                            "OnBuyButton");
  } else if (const FeatureCarConfig* feature = FutureFeatureOf(*mCar)) {
    mIsFutureFeatureCar = true;
    const std::string soon = LocalisationManager::Translate("TEXT_FMCAR_UNLOCKS_SOON");
    const std::string when = feature->TimeUntilCarUnlocksText();
    // When the time text is itself the "soon" text, it is shown once and not twice.
    CostBox()->SetForText(when == soon ? soon : soon + "\n" + when, true);
  } else if (!SeasonUtilities::CanCarBeUnlockedBySeason(*mCar)) {
    CostBox()->SetForText(SeasonNotice(*mCar), false);
  } else {
    ShowPrices();
  }
  // The cases above ask for an active button, so the real state has to be put back after them.
  CostBox()->SetCostButtonState(mBuyButtonsArePressable ? BoxState::Active : BoxState::Disabled);
  UpdateStickers();
}

void ShowroomScreen::ShowPrices() {
  const CarOffer offer = Offer();
  const Ref box = CostBox();
  box->SetDiscountLabelText(Discount(offer.AgentDiscount), true);
  box->ShowDiscountLabel(offer.AgentDiscount != 0);
  box->SetForCost(offer.Price.CashCost, offer.Price.GoldCost, "TEXT_BUTTON_BUY", this, "OnBuyButton",
                  "OnBuyButtonGoldChoice", true);
  // Gold goes first: a saving of 20 gold and 5000 cash is shown as 20 gold.
  if (offer.Saving.GoldCost <= 0 && offer.Saving.CashCost <= 0) return;
  const std::string saved = offer.Saving.GoldCost > 0
                                ? CurrencyUtils::GetColouredGoldString(offer.Saving.GoldCost)
                                : CurrencyUtils::GetColouredCashString(offer.Saving.CashCost);
  const std::string title = LocalisationManager::Format("TEXT_GOLD_SAVED", saved);
  // Above a single price's heading; or in the place of that of two, where a long one makes room for the sticker.
  constexpr float kUpToSticker = 0.28f;
  // A title 0.8 wide moves by 0.4 - 0.28 = 0.12; one of 0.5 has a half of 0.25 and stays where it
  // is.
  const float aside = std::max(0.0f, box->uiTxtTitle->WidthOf(title) / 2 - kUpToSticker);
  const bool isHigh = box->Size() == CostContainer::SizeMode::Big;
  box->SetTitleText(title, isHigh ? Vector3(-aside, 0, 0) : Vector3(0, -0.22f, 0));
}

// The buttons are as the last frame left them, and a press is heard a frame late: he may have chosen since.
bool ShowroomScreen::AreBuyButtonsPressable() const {
  return mShowingCostContainer && mBuyButtonsArePressable && IsChosen();
}

// The state is stored even while the box is hidden, and UpdateUI applies it when the box returns.
void ShowroomScreen::SetBuyButtonsPressable(bool pressable) {
  if (std::exchange(mBuyButtonsArePressable, pressable) != pressable && mShowingCostContainer)
    CostBox()->SetCostButtonState(pressable ? BoxState::Active : BoxState::Disabled);
}

// Only the text changes: he may be holding the button down.
void ShowroomScreen::UpdateArrivalTicker() {
  if (!mShowingCostContainer || !mShowingArrivalTimer) return;
  // Once the car is no longer on order the whole box is chosen anew, which also clears the flag
  // and so stops the ticker.
  if (ArrivalManager::Instance().isCarOnOrder(mCar->Key))
    CostBox()->uiTxtCentre->Text = ToUpper(Countdown(*mCar));
  else
    UpdateUI();
}

void ShowroomScreen::WaitForFeatureCar() {
  if (!mIsFutureFeatureCar || !mShowingCostContainer) return;
  // This renews the time left and decides again whether the car still waits. If it does, the flag
  // is set again; if not, it stays false, so what follows happens once.
  UpdateUI();
  if (mIsFutureFeatureCar) return;
  if (FeatureCarController::IsDiscountedFeatureCar(mCar->Key, false))
    VexaScreenManager::Instance()->PushScreen(ScreenID::ShowroomFeatureCarCutscene);
  else
    FeatureCarExplanations::ShowFeatureCarPopups(mCar->Key);
}
