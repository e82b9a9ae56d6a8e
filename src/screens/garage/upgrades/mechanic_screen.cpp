/*
 * Sells the mechanic's tuning for gold and shows how many tuned races are left. Activation takes
 * the offers for the player's highest tier, lowers their costs if there is a discount, and fills
 * the texts and buttons from them. A purchase writes the number of races to the profile and runs
 * SetButtonsAndText again, which swaps the offers for the OK button.
 */
#include "screens/garage/upgrades/mechanic_screen.h"

#include "audio/audio_event.h"
#include "data/currency_database.h"
#include "economy/currency_utils.h"
#include "economy/special_offers_controller.h"
#include "engine/kit/text_sprite.h"
#include "offers/purchase.h"
#include "screens/garage/camera/garage_camera_manager.h"
#include "social/achievement_checks.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/bars/common_ui.h"

COMPONENT(MechanicScreen)

namespace {

using Texts = LocalisationManager;

}  // namespace

void MechanicScreen::OnActivate(bool) {
  GarageCameraManager::Hold(Holding::FilmAndZoom);
  MechanicName->Text = ToUpper(Texts::Translate("TEXT_NAME_MECHANIC"));
  // Both calls below read the player's profile, so without one only the mechanic's name is filled
  // in.
  if (!PlayerProfile::Active()) return;
  TakeOffers();
  SetButtonsAndText();
}

void MechanicScreen::OnDeactivate() {
  GarageCameraManager::Hold(Holding::Nothing);
  CommonUI::Instance()->HideSpecialOfferSticker();
}

void MechanicScreen::TakeOffers() {
  // The list is replaced at each activation and belongs to this screen, so the discount below
  // isn't applied twice to the same costs.
  mOffers = CurrencyDatabase::CurrentMechanicScreenData(Player().GetHighestCarTierOwned());
  const int discount = SpecialOffersController::GetOffer(SpecialOffer::OfferType::Mechanic);
  if (discount == 0) return;
  for (MechanicData& offer : mOffers)
    offer.Cost = SpecialOffersController::ApplyDiscount(offer.Cost, discount);
  CommonUI::Instance()->ShowDiscountSticker({-1.82f, 0.66f, -0.6f}, discount);
}

void MechanicScreen::SetButtonsAndText() {
  const int racesLeft = Player().MechanicTuningRacesRemaining;
  const bool isTuned = racesLeft > 0;
  bodyTitle->Text = ToUpper(Texts::Translate(isTuned ? "TEXT_MECHANIC_OWNED_TITLE" : "TEXT_MECHANIC_TITLE"));
  bodyText->Text = isTuned ? Texts::Format("TEXT_MECHANIC_DONT_NEED_TUNING", racesLeft)
                           : Texts::Translate("TEXT_MECHANIC_INFO");
  for (size_t i = 0; i < OfferButtons.size(); ++i) {
    // The binding goes by the order of MechanicData's fields. Each button needs an offer and a
    // title at its index, since at throws on a missing one.
    const auto [races, cost] = mOffers.at(i);
    OfferTitles.at(i)->Text = ToUpper(races == 1 ? Texts::Translate("TEXT_MECHANIC_ONE_RACE")
                                                 : Texts::Format("TEXT_MECHANIC_X_RACES", races));
    OfferButtons[i]->SetText(
        CurrencyUtils::GetColouredGoldString(CurrencyUtils::GetGoldStringWithSpace(cost, false)), true,
        false);
  }
  Offers->SetActive(!isTuned);
  ButtonOK->Owner()->SetActive(isTuned);
}

void MechanicScreen::AttemptToPurchaseMechanic(MechanicData offer) {
  // The callbacks below capture this number by value, so they don't depend on the parameter, which
  // is gone when this method returns.
  const int races = offer.AmountOfRaces;
  Purchase purchase{.Item = ItemTypeId("mch", std::to_string(races)),
                    .Cost = {.GoldCost = offer.Cost},
                    .PayWith = CostType::GOLD};
  purchase.NotEnoughGoldText = "TEXT_POPUPS_INSUFFICIENT_GOLD_BODY_MECHANIC";
  purchase.Question = [races](const Purchase::Payment& due) {
    PopUp popUp = PopUp::Named("Upgrades/ConfirmMechanic");
    popUp.FillBody(CurrencyUtils::GetCostStringBrief(0, due.GoldCost), races);
    return popUp;
  };
  // The count is set and not added to. That loses no races, because the offers are hidden while
  // any are left.
  purchase.Give = {nullptr, [races](const Purchase::Payment&) {
                     AchievementChecks::ReportUseMechanicAchievement();
                     Player().MechanicTuningRacesRemaining = races;
                   }};
  purchase.Sound = AudioEvent::Frontend_UseMechanic;
  purchase.OnBought = {this, &MechanicScreen::SetButtonsAndText};
  purchase.Begin();
}

void MechanicScreen::OnButtonOK() {
  VexaScreenManager::Instance()->PopScreen();
}
