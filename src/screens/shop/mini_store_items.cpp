/*
 * Fills the tile that pays with the player's gold, and runs the glow as a routine that walks its
 * curve once, a step each frame.
 */
#include "screens/shop/mini_store_items.h"

#include "economy/currency_utils.h"
#include "engine/kit/sprite.h"
#include "engine/object/time.h"
#include "texts/localisation_manager.h"

COMPONENT(MiniStoreUseGoldItem)
COMPONENT(MiniStoreItemGlow)

void MiniStoreUseGoldItem::Create(int goldValue) {
  SetCorrectAnim(ShopItemType::Gold, 0);
  SetTitle(LocalisationManager::Translate("TEXT_MINI_STORE_USE_YOUR_GOLD"));
  WakeButton(CurrencyUtils::GetColouredGoldString(goldValue));
}

Routine MiniStoreItemGlow::Glow() {
  for (float time = 0; time <= glowDuration; time += Time::Delta()) {
    UpdateColor(time / glowDuration);
    co_await NextFrame();
  }
}

void MiniStoreItemGlow::UpdateColor(float placeOnCurve) {
  // The clamp keeps a curve that overshoots between the two colours: 1.2 counts as 1.
  glowRenderer->Tint = Lerp(startColor, endColor, Clamp01(glowCurve.At(placeOnCurve)));
}
