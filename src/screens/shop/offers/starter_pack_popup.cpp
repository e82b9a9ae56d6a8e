// A pack of gold and cash: what it holds, what it saves, and how long it lasts.
#include "economy/currency_utils.h"
#include "engine/draw/shading/material.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "offers/event_offers.h"
#include "offers/product_manager.h"
#include "screens/shop/offers/offer_price_tag.h"
#include "screens/shop/offers/starter_pack_controller.h"
#include "ui/popups/pop_up_dialogue.h"

// Shows a pack of two products with their amounts, the saving and a countdown that it takes from
// StarterPackController. Setup shows the wares only if the price tag finds the pack and both
// products on sale, and keeps the outcome in mAvailable. OnFrame then refreshes the time only for
// an available pack. The last texts are remembered, so labels and the cancel button are touched
// only when something changes.
class StarterPackPopupController : public PopUpDialogue {
 public:
  void Setup(std::shared_ptr<const PopUp> popUp) override;

 private:
  void OnFrame() override;
  void SetupItem(const std::string& code, TextSprite& amount, Sprite& heap) const;
  void SetupTimeRemainingText();

  Ref<TextSprite> StarterPackAmount1, StarterPackAmount2, AvailabilityTimerText, LastChanceText;
  Ref<Sprite> Heap1, Heap2;
  Ref<OfferPriceTag> PriceTag;
  Ref<SceneObject> Wares, AvailabilityParent, LastChanceParent;
  Asset<Material> GoldFontMaterial, SilverFontMaterial;
  Asset<Texture> GoldHeap, CashHeap;

  bool mAvailable = false;
  std::string mLastMessage, mLastCancelText;

  FIELDS(PopUpDialogue, StarterPackAmount1, StarterPackAmount2, AvailabilityTimerText, LastChanceText, Heap1,
         Heap2, PriceTag, Wares, AvailabilityParent, LastChanceParent, GoldFontMaterial, SilverFontMaterial,
         GoldHeap, CashHeap)
};
COMPONENT(StarterPackPopupController)

void StarterPackPopupController::Setup(std::shared_ptr<const PopUp> popUp) {
  PopUpDialogue::Setup(std::move(popUp));
  const StarterPackOfferDetails* offer = popup->StarterPackOfferDetails.get();
  // A missing offer is ruled out before its codes are read. Success also means that both original
  // products are on sale, which SetupItem depends on.
  mAvailable = offer && PriceTag->Show(offer->IAPCode, {offer->OriginalProduct1, offer->OriginalProduct2});
  Wares->SetActive(mAvailable);
  if (!mAvailable) return;
  SetupItem(offer->OriginalProduct1, *StarterPackAmount1, *Heap1);
  SetupItem(offer->OriginalProduct2, *StarterPackAmount2, *Heap2);
  SetupTimeRemainingText();
}

void StarterPackPopupController::SetupItem(const std::string& code, TextSprite& amount, Sprite& heap) const {
  // Dereferenced without a test, so this may be called only after PriceTag->Show has succeeded for
  // the same code.
  const VexaProduct product = ProductManager::ProductOnSale(code)->Product;
  // The kind is read from the code itself: one that contains "gold" is gold, and anything else
  // counts as cash. Amount, font material and heap all follow from this.
  const bool isGold = product.Code.find("gold") != std::string::npos;
  amount.Text = isGold ? CurrencyUtils::GetGoldStringWithSpace(product.TotalGold(), false)
                       : CurrencyUtils::GetCashStringWithSpace(product.TotalCash(), false);
  amount.SetSharedMaterial(isGold ? GoldFontMaterial : SilverFontMaterial);
  heap.Picture = isGold ? GoldHeap : CashHeap;
}

void StarterPackPopupController::OnFrame() {
  if (mAvailable) SetupTimeRemainingText();
  PopUpDialogue::OnFrame();
}

void StarterPackPopupController::SetupTimeRemainingText() {
  const StarterPackController& countdown = StarterPackController::Instance();
  // Both labels get the same text and only one of their parents is shown. Expiry changes the text
  // too, so the switch from countdown to last chance happens inside this branch.
  if (const std::string text = countdown.GetTimeRemainingMessage(); text != mLastMessage) {
    AvailabilityTimerText->Text = LastChanceText->Text = mLastMessage = text;
    AvailabilityParent->SetActive(!countdown.TimerHasExpired());
    LastChanceParent->SetActive(countdown.TimerHasExpired());
  }
  // The id is compared untranslated. It changes when the timer expires, and the button is set up
  // again only then, not each frame.
  if (const std::string id = countdown.GetCancelText(); id != mLastCancelText)
    SetupButton(CancelButton, mLastCancelText = id, false);
}
