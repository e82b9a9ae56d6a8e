// The livery shop: the player tries liveries on his car, tints those with stripes, and buys them. What he only
// tries is never stored, and comes off again when he leaves.
#pragma once

#include "offers/purchase.h"
#include "screens/customise/repaint_screen.h"
#include "ui/stack/screens/garage_screens.h"

class BasicMenuListItem;
class Buckle;
class CostContainer;
class TemplatePlaceholder;
class TextSprite;

class LiveryCustomiseScreen : public RepaintScreen {
 public:
  ScreenKey ID() const override { return ScreenID::LiveryCustomise; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;

  HorizontalList* LiveryList() const { return GetHorizontalList(); }
  void OnBuyButton() { Buy(CostType::CASH); }
  void OnBuyButtonGoldOnly() { Buy(CostType::GOLD); }

 private:
  void PopulateItemLists() override;
  void MarkLockedAndNew();
  void SelectedItemChanged(ListItem* item) override;
  void OnFrame() override;
  void OnSettled() override;
  bool IsBusy() const override { return mIsLoading || RepaintScreen::IsBusy(); }
  void OnBackup() override;
  void DoBackup();

  const std::string& Selected() const;
  bool Owns(const std::string& livery) const;
  bool MayWear(const std::string& livery) const;  // it is his, and the fitted body is good enough
  BasicMenuListItem* Tile(int index) const;

  void ChangeLivery(const std::string& livery);
  void LiveryReady(const std::string& livery, SceneObject* object);
  void ProcessBakeComplete(const std::string& livery);
  void SwapColourSwatches(bool isTintable);
  void ShowColourRow(bool show);
  void SetTint(int index);  // of what is on the car
  static void Wear(const std::string& livery, int tint);

  void AdjustMenusForSelectedLivery();
  void ShowSticker(bool hasDiscount, int raceBonus);
  CostContainer* PriceBox() const;
  ItemCost PriceOf(const std::string& livery) const;
  void Buy(CostType payWith);
  void OnBought(const std::string& livery);

  Ref<TemplatePlaceholder> CostPlaceholder;
  Ref<SceneObject> CostContainerAnimOffset, BonusInformationBox, ColourRow;
  Ref<TextSprite> LiveryName, BonusBoxTextCash;
  Ref<Buckle> ColourBuckle;
  Asset<Texture> NoneLiveryIcon;

  std::vector<std::string> mLiveries;  // by tile
  std::string mCurrentLivery;          // the last that was tried; a locked one isn't seen on the car
  std::string mForSale;                // whose price is shown; empty without one, and while he chooses
  std::optional<bool> mIsTintable;     // unknown until the car is there
  int mInitialTint = 0;
  int mTint = 0;                            // that is on the car, if only to try it
  int mLastTint = -1;                       // of stripes, while another livery is on the car
  int mOfferDiscount = 0, mOfferBonus = 0;  // per cent
  float mColourRowHeight = 0;
  bool mWaitsForCar = true, mIsLoading = false, mIsTakingOff = false;

  FIELDS(RepaintScreen, CostPlaceholder, CostContainerAnimOffset, BonusInformationBox, ColourRow, LiveryName,
         BonusBoxTextCash, ColourBuckle, NoneLiveryIcon)
  METHODS(RepaintScreen, OnBuyButton, OnBuyButtonGoldOnly)
};
