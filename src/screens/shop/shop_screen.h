// Where the player buys for real money: packs on pages, super nitrous, the race team, or one product at once,
// as Handover::Shop says. Without a store it says that nothing is on sale.
#pragma once

#include "handover/shop.h"
#include "offers/product_manager.h"
#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

class PipsElement;
class ShopListItem;
class ShopNotice;
class TextSprite;

class ShopScreen : public VexaCarouselScreen {
 public:
  CLASS_ENUM(State, None, Initialisation, ChooseAProduct, Purchasing, NoNetwork, ThereAreNoProducts)

  static std::vector<ProductData> FilterProductList(ShopItemType type);  // in the order of the shelves
  static std::string GetLocalisedTime(int minutes);

  ScreenKey ID() const override { return ScreenID::Shop; }
  State CurrentState() const { return mState; }
  void OnActivate(bool alreadyOnStack) override;

  void OnBuyOnlyProduct();  // of the panels of super nitrous and of the race team
  void OnLeave();           // past the overview, to where he came from

 private:
  void OnFrame() override;
  void OnItemClick(ListItem* item) override;
  void SelectedItemChanged(ListItem* item) override;
  void OnScreenResize();

  void FollowStore();
  void SetState(State state);
  void RebuildScreen();
  void SetUpProductMenuForCurrentRes();
  void RebuildNormalProductListMenu();
  void RebuildPanel();

  void FollowKeys();
  void Choose(std::optional<int> pack);
  void Buy(const ProductData& product);
  void OnPurchaseEnded(Store::Result result);
  void DisplayErrorPopup();

  Ref<SceneObject> Shelves, PleaseWait, SuperNitrousUI, RaceCrewUI;
  Ref<ShopNotice> Notice;
  Ref<PipsElement> Pips;
  Ref<TextSprite> Heading, NitrousButtonText, RaceCrewDescription, RaceCrewButtonTitle, RaceCrewButtonText;

  State mState = State::None;
  std::string mActivePurchaseTitle;
  std::vector<Ref<ShopListItem>> mPacks;  // of all pages
  std::optional<int> mChosen;             // by the keys

  FIELDS(VexaCarouselScreen, Shelves, PleaseWait, SuperNitrousUI, RaceCrewUI, Notice, Pips, Heading,
         NitrousButtonText, RaceCrewDescription, RaceCrewButtonTitle, RaceCrewButtonText)
  METHODS(VexaCarouselScreen, OnBuyOnlyProduct, OnLeave)
};
