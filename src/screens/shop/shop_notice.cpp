/*
 * Fills and shows the panel that stands in for the wares; one flag, whether gold was wanted, picks
 * both the heading over the ways to earn and the list shown under it.
 */
#include "screens/shop/shop_notice.h"

#include "engine/kit/text_sprite.h"
#include "texts/localisation_manager.h"

COMPONENT(ShopNotice)

void ShopNotice::Show(const std::string& title, const std::string& status, ShopItemType wanted) {
  const bool wantsGold = wanted == ShopItemType::Gold;
  Owner()->SetActive(true);
  Title->Text = LocalisationManager::Translate(title);
  LocalisationManager::AdjustText(*Title, Status->MaxWidth);
  Status->Text = LocalisationManager::Translate(status);
  WaysTitle->Text =
      LocalisationManager::Translate(wantsGold ? "TEXT_SHOP_WAYS_TO_GOLD" : "TEXT_SHOP_WAYS_TO_CASH");
  GoldWays->SetActive(wantsGold);
  CashWays->SetActive(!wantsGold);
}
