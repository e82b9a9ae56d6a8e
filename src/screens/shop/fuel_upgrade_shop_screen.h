// Shows the bigger tank, or unlimited fuel, and hands its purchase to the shop.
#pragma once

#include "handover/shop.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen.h"

class DummyTextButton;
class Sprite;
class TextSprite;

// Keeps no copy of the product it shows; its helpers ask the shared handover each time, so the
// handover must not change while the screen is open.
class FuelUpgradeShopScreen : public VexaScreen {
 public:
  static void PushWithProduct(FuelProduct product);

  ScreenKey ID() const override { return ScreenID::FuelUpgradeShop; }
  void OnActivate(bool alreadyOnStack) override;

 private:
  // Whatever is not UpgradeTank is treated as unlimited fuel, so a third product would need its
  // own case here and in the methods that ask this.
  static bool IsTank() { return Handover::Shop.FuelProductToShow == FuelProduct::UpgradeTank; }
  static bool IsForSale();
  static std::string ProductCode();
  void ShowProduct();
  void ShowBuyButton();
  void OnButtonTap();

  Ref<TextSprite> TitleText, BodyText, PriceText, BuyButtonText, UnlimitedFuelBarText, UpgradedTankBarText;
  Ref<Sprite> BuyButtonIcon;
  Ref<DummyTextButton> BuyButton;
  Ref<SceneObject> UnlimitedFuelBar, UpgradedTankBar, UpgradePortrait, UnlimitedPortrait;

  // Holds the same names as the Refs above and has to be kept in step with them.
  FIELDS(VexaScreen, TitleText, BodyText, PriceText, BuyButtonText, UnlimitedFuelBarText, UpgradedTankBarText,
         BuyButtonIcon, BuyButton, UnlimitedFuelBar, UpgradedTankBar, UpgradePortrait, UnlimitedPortrait)
  METHODS(VexaScreen, OnButtonTap)
};
