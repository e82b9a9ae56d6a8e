/*
 * Sells one member of the race team for three lengths of time. Activation reads the static
 * ConsumableType, so that has to be set before the screen opens. It shows the member's portrait
 * and texts, then builds one RaceTeamHire for each timed option. The three buttons pass an index
 * into that list, and a purchase that goes through pops the screen.
 */
#include "screens/team/consumable_buy_screen.h"

#include "cars/car_consumable_data.h"
#include "data/currency_database.h"
#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"
#include "ui/controls/button_chooser.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/stack/vexa_screen_manager.h"
#include "widgets/pictures/general_profile_card.h"

COMPONENT(ConsumableBuyScreen)

void ConsumableBuyScreen::OnActivate(bool) {
  ShowCharacter();
  const ConsumableTypeData& prices = CurrencyDatabase::GetConsumableData(ConsumableType);
  // The counter i moves through buttons and titles in step with the options, so both lists need
  // three entries in the order of the options.
  for (size_t i = 0;
       const ConsumableValueData& option : {prices.TimedOption1, prices.TimedOption2, prices.TimedOption3}) {
    const RaceTeamHire& offer = mOffers.emplace_back(RaceTeamHire{ConsumableType, option});
    offer.ShowPriceOn(*OfferButtons[i]);
    OfferTitles[i++]->Text = offer.TimeText();
  }
  Chooser->Offer(OfferButtons);
}

void ConsumableBuyScreen::ShowCharacter() {
  const auto kind = static_cast<size_t>(ConsumableType);
  const std::string id =
      Format("TEXT_MULTI_CONSUMABLES_BUYSCREEN_{0}", CarConsumableData::UpgradeTypeStrings[kind]);
  bodyTitle->Text = LocalisationManager::Translate(id + "_TITLE");
  bodyText->Text = LocalisationManager::Translate(id + "_BODY");
  LocalisationManager::AdjustText(*bodyTitle, bodyText->MaxWidth);
  CharacterBox->LoadPortrait(CharacterResources.at(kind), RaceTeamHire::NameOf(ConsumableType));
}

void ConsumableBuyScreen::Buy(size_t offer) {
  mOffers[offer].AttemptToBuy(+[] { VexaScreenManager::Instance()->PopScreen(); });
}
