// Shows the bigger tank, or unlimited fuel, and hands its purchase to the shop.
#pragma once

#include "ui/stack/vexa_screen.h"

// Declares a shop screen for one of two products. The choice is kept in a static value, not in the
// screen object; PushWithProduct takes it as its argument, and IsTank reduces it to a yes or no.
class DummyTextButton;
class Sprite;
class TextSprite;

class FuelUpgradeShopScreen : public VexaScreen {
 public:
  CLASS_ENUM(ProductType, UpgradeTank, UnlimitedFuel)

  static void PushWithProduct(ProductType product);

  ScreenID ID() const override { return ScreenID::FuelUpgradeShop; }
  void OnActivate(bool alreadyOnStack) override;

 private:
  // With two products in the enum, false means UnlimitedFuel.
  static bool IsTank() { return ProductToShow == ProductType::UpgradeTank; }
  static bool IsForSale();
  static std::string ProductCode();
  void ShowProduct();
  void ShowBuyButton();
  void OnButtonTap();

  // Shared by all instances and kept when a screen goes.
  static inline ProductType ProductToShow = ProductType::UpgradeTank;  // the last one that was asked for

  Ref<TextSprite> TitleText, BodyText, PriceText, BuyButtonText, UnlimitedFuelBarText, UpgradedTankBarText;
  Ref<Sprite> BuyButtonIcon;
  Ref<DummyTextButton> BuyButton;
  Ref<SceneObject> UnlimitedFuelBar, UpgradedTankBar, UpgradePortrait, UnlimitedPortrait;

  FIELDS(VexaScreen, TitleText, BodyText, PriceText, BuyButtonText, UnlimitedFuelBarText, UpgradedTankBarText,
         BuyButtonIcon, BuyButton, UnlimitedFuelBar, UpgradedTankBar, UpgradePortrait, UnlimitedPortrait)
  METHODS(VexaScreen, OnButtonTap)
};
