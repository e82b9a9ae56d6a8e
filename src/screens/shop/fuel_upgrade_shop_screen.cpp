/*
 * Presents one of two fuel products and passes the purchase on to the shop screen. Which one it is
 * stands in the shared shop handover: PushWithProduct() writes it there before the screen opens,
 * and the texts, pictures, price and product code are all chosen from it. Activation fills in the
 * product first and the buy button second, and a tap asks again whether the product is for sale
 * before it opens the shop.
 */
#include "screens/shop/fuel_upgrade_shop_screen.h"

#include "core/scene/scene_object_helper.h"
#include "economy/iap_database.h"
#include "economy/unlimited_fuel_manager.h"
#include "engine/kit/sprite.h"
#include "engine/kit/text_sprite.h"
#include "handover/shop.h"
#include "offers/product_manager.h"
#include "profile/player_profile.h"
#include "texts/localisation_manager.h"
#include "ui/controls/dummy_text_button.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen_manager.h"

COMPONENT(FuelUpgradeShopScreen)

void FuelUpgradeShopScreen::PushWithProduct(FuelProduct product) {
  // Has to be set before the push, since the screen reads it on activation.
  Handover::Shop.FuelProductToShow = product;
  VexaScreenManager::Instance()->PushScreen(ScreenID::FuelUpgradeShop);
}

bool FuelUpgradeShopScreen::IsForSale() {
  return IsTank() ? !Player().HasUpgradedFuelTank : UnlimitedFuelManager::IsForSale();
}

std::string FuelUpgradeShopScreen::ProductCode() {
  const IAPDatabase& products = IAPDatabase::Instance();
  return IsTank() ? products.GetGasTankProductCode() : products.Configuration.UnlimitedFuelProductCode;
}

void FuelUpgradeShopScreen::OnActivate(bool) {
  ShowProduct();
  // Must come after ShowProduct(), because for the tank it copies the text that method gave to
  // UpgradedTankBarText.
  ShowBuyButton();
}

void FuelUpgradeShopScreen::ShowProduct() {
  const IAPConfiguration& products = IAPDatabase::Instance().Configuration;
  TitleText->Text = LocalisationManager::Translate(IsTank() ? "TEXT_GAS_TANK_SHOP_TITLE"
                                                            : "TEXT_UNLIMITED_FUEL_SHOP_TITLE");
  LocalisationManager::AdjustText(*TitleText, BodyText->MaxWidth);
  BodyText->Text =
      LocalisationManager::Translate(IsTank() ? "TEXT_GAS_TANK_SHOP_BODY" : "TEXT_UNLIMITED_FUEL_SHOP_BODY");
  UpgradedTankBarText->Text = std::to_string(products.UpgradedGasTankSize);
  // Whole hours only, as the division drops the rest: 1440 minutes show as 24, 90 as 1.
  UnlimitedFuelBarText->Text =
      LocalisationManager::Format("TEXT_TEXT_UNITS_TIME_HOURS_SHORT", products.UnlimitedFuelMinutes / 60);
  for (SceneObject* each : {UpgradedTankBar, UpgradePortrait}) each->SetActive(IsTank());
  for (SceneObject* each : {UnlimitedFuelBar, UnlimitedPortrait}) each->SetActive(!IsTank());
}

void FuelUpgradeShopScreen::ShowBuyButton() {
  BuyButtonText->Text = IsTank() ? UpgradedTankBarText->Text
                                 : LocalisationManager::Translate("TEXT_UNLIMITED_FUEL_SHOP_BUTTON");
  // Placed to the left by 0.7 of the text's width, so the text has to be set first. A width of 0.4
  // puts the icon at -0.28.
  SceneObjectHelper::SetLocalX(BuyButtonIcon->Owner(), -0.7f * BuyButtonText->Width());
  const auto onSale = ProductManager::ProductOnSale(ProductCode());
  // Without a listing there is no price to show, and the general word for buying stands in its
  // place.
  PriceText->Text = onSale ? onSale->Listing.Price : LocalisationManager::Translate("TEXT_BUTTON_BUY");
  if (IsForSale()) return;
  BuyButton->SetCurrentState(BaseRuntimeControl::State::Disabled);
  BuyButtonText->Tint = PriceText->Tint = {0.6f, 0.6f, 0.6f};
}

void FuelUpgradeShopScreen::OnButtonTap() {
  // An empty product code would give the shop nothing to sell, so the tap is dropped.
  if (!IsForSale() || ProductCode().empty()) return;
  Handover::Shop.InitialiseForDirectPurchase(
      ProductCode(), +[] { VexaScreenManager::Instance()->PopScreen(); }, nullptr);
  VexaScreenManager::Instance()->PushScreen(ScreenID::Shop);
}
