// Sells and fits upgrades: seven kinds, of which the player looks at one stage at a time, with its price and
// what it does to the car. Buying, delivery and fitting stand in tuning_screen_purchase.cpp.
#pragma once

#include <optional>
#include <utility>

#include "engine/draw/pictures/texture.h"
#include "offers/purchase.h"
#include "screens/garage/upgrades/car_rocking.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

class Arrival;
class CostContainer;
class DummyTextListButton;
class RuntimeTextListButton;
class Sprite;
class TemplatePlaceholder;
class TextSprite;

class TuningScreen : public VexaCarouselScreen {
 public:
  CLASS_ENUM(BlueButtonPressMode, None, FitPart, BuyPart, DeliverPart)

  ScreenKey ID() const override { return ScreenID::Tuning; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void RequestBackup() override;

  void GoViewUpgrade(eUpgradeType type);
  Vector3 GetBodyUpgradeToolTipPos() const;

  // ---- What the player looks at
  eUpgradeType CurrentType() const;
  int SelectedStage() const;  // 0 is the part from the factory
  BlueButtonPressMode ActionMode() const;

  // ---- For the selector and the price box
  void OnSelectedUpgradeLevelChanged();
  void OnBlueButton() { Act(false); }
  void OnBlueButtonCashOption() { Act(false); }
  void OnBlueButtonGoldOption() { Act(true); }

 protected:
  void PopulateItemLists() override;
  void SelectedItemChanged(ListItem* item) override;
  void OnFrame() override;
  void OnLateFrame() override;

 private:
  static void HoldCamera(bool hold);
  void FillSelector();
  Routine Leave();
  void FollowKeys();

  RuntimeTextListButton* Selector() const;
  Ref<CostContainer> CostBox() const;
  const CarUpgradeStatus& Status() const { return mCar->StatusOf(CurrentType()); }
  const CarUpgradeData* UpgradeOfStage(int stage) const;  // null for 0
  std::pair<eUpgradeType, int> Choice() const { return {CurrentType(), SelectedStage()}; }
  bool IsCurrentPartOwned() const { return SelectedStage() <= Status().levelOwned; }
  bool IsCurrentPartFitted() const { return SelectedStage() == Status().levelFitted; }
  bool CanCurrentPartBePurchased() const { return SelectedStage() == Status().levelOwned + 1; }
  bool CanSelect(int stage) const;
  Arrival* Delivery() const;  // of this kind; null without one

  // ---- Showing it
  void RefreshAllUI();
  void RefreshCostBox();
  void ShowCountdown();
  void RefreshSticker();
  void RefreshFreeUpgrades();
  void RefreshTexts();
  void RefreshPictures();
  void RefreshStats();

  // ---- Buying, delivery and fitting
  void Act(bool withGold);
  bool WarnOfNewTier();
  void Buy(bool withGold);
  void Charge(const Purchase::Payment& payment);
  void Give(const Purchase::Payment& payment);
  void AmendRecord(Purchase::Record& record);
  void OnBought();
  void OfferDelivery();
  void OnDeliverNow();
  void FitInProfile();
  void ShowFitting(bool goOn);
  void UpdateCarRestoration();
  void FlushMetrics();

  Ref<TemplatePlaceholder> CostPlaceholder;
  std::vector<Asset<Texture>> UpgradeIconTexturesSmallHit;  // by kind
  Ref<TextSprite> uiInformationText, uiHeadingText, FreeUpgradesText;
  Ref<Sprite> uiSprOverlay;
  Ref<DummyTextListButton> uiListButton;
  Ref<SceneObject> uiSprImportStickerFitted, uiSprImportStickerLookAt, FreeUpgradeToken;
  float TextWidth = 2;  // longer texts get smaller letters

  CarGaragePtr mCar;
  std::pair<eUpgradeType, int> mDrawn, mDrawnBefore;  // the Choice of the last frame, and of the one before
  int mProposedStage = 0;
  bool mHasMovedSelector = false;  // since the kind was chosen
  bool mShowsCountdown = false, mIsLeaving = false;
  bool mCarHadRust = false;
  float mHeadingSize = 0, mInformationSize = 0;  // as the template has them
  CarRocking mRocking;
  int mPPBeforeUpgrade = 0;
  std::optional<Purchase::Record> mPendingRecord;  // waits for the car's new index

  // In this visit. It outlasts a new level that is shown in between, and begins anew when he comes from elsewhere.
  static inline bool HaveWarnedOfTyres = false;

  FIELDS(VexaCarouselScreen, CostPlaceholder, UpgradeIconTexturesSmallHit, uiInformationText, uiHeadingText,
         FreeUpgradesText, uiSprOverlay, uiListButton, uiSprImportStickerFitted, uiSprImportStickerLookAt,
         FreeUpgradeToken, TextWidth)
  METHODS(VexaCarouselScreen, OnSelectedUpgradeLevelChanged, OnBlueButton, OnBlueButtonCashOption,
          OnBlueButtonGoldOption)
};
