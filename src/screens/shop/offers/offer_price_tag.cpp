/*
 * Compares an offer's price with the sum of its parts' prices, all read from the price strings of
 * the products on sale. The tag appears only after every product has been found.
 */
#include "screens/shop/offers/offer_price_tag.h"

#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "offers/product_manager.h"
#include "texts/currency_conversion.h"
#include "texts/localisation_manager.h"

COMPONENT(OfferPriceTag)

int OfferPriceTag::SavingPercent(double before, double now) {
  // From 10 down to 7.5 is 25. A zero sum gives 0 instead of a division by zero.
  return before > 0 ? RoundToInt((before - now) / before * 100) : 0;
}

bool OfferPriceTag::Show(const std::string& offer, const std::vector<std::string>& parts) {
  // Hidden first, so that either early return leaves it hidden.
  Owner()->SetActive(false);
  const std::optional<ProductData> product = ProductManager::ProductOnSale(offer);
  if (!product) return false;
  const CurrencyStringInfo price = CurrencyConversion::ParseCurrencyString(product->Listing.Price);
  double before = 0;
  for (const std::string& code : parts) {
    const std::optional<ProductData> part = ProductManager::ProductOnSale(code);
    if (!part) return false;
    before += CurrencyConversion::ParseCurrencyString(part->Listing.Price).currencyValue;
  }
  Owner()->SetActive(true);

  const int saving = SavingPercent(before, price.currencyValue);
  NewPrice->Text = product->Listing.Price;
  OldPrice->Text = CurrencyConversion::FormatCurrencyValue(before, price);
  DiscountPercent->Text = LocalisationManager::Format("TEXT_STICKER_DISCOUNT", saving);
  for (TextSprite* text : {NewPrice, OldPrice}) LocalisationManager::AdjustText(*text, PriceWidth);
  // Measured after AdjustText, which may change the width.
  CrossOut->SetWidth(OldPrice->Width() + 0.06f);
  // A saving that rounds to 0, such as 0.4 per cent, hides the seal and the old price.
  Seal->SetActive(saving > 0);
  OldPrice->Owner()->SetActive(saving > 0);
  return true;
}
