// The dealer: a row of cars and a row of paints under the car on show, the way to its other side, and its price.
// What it lists and opens on is in Handover::Dealer.
#pragma once

#include <optional>

#include "cars/car_stats_calculator.h"
#include "offers/purchase.h"
#include "screens/showroom/car_offer.h"
#include "ui/stack/screens/dealer_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

class Arrival;
class BubbleMessage;
class CarIcons;
class CostContainer;
class DummyTextButton;
class TemplatePlaceholder;

class ShowroomScreen : public VexaCarouselScreen {
 public:
  static constexpr int tutorialDeliveryCost = 0;

  static Ref<ShowroomScreen> Active();  // null while another screen is shown

  ScreenKey ID() const override { return ScreenID::Showroom; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void RequestBackup() override;

  HorizontalList* ModelList() const;
  HorizontalList* ColourList() const;
  Ref<CostContainer> CostBox() const;
  const std::vector<const CarInfo*>& CarsInList() const { return mCarsInList; }
  const CarInfo* SelectedCar() const;  // in the row; null when that is empty
  bool AreBuyButtonsPressable() const;

  // ---- For the objectives of the first car. From its payment on the order stands in the profile
  // (FirstCarOrderKey), and the screen opens on it and keeps to it, also after a restart.
  void DisableModelList();
  void DisableColourList();
  void DismissLovedOrUnlovedBubble();
  bool CurrentlySelectedCarWasBoughtWithGold() const;
  void onDeliverNowTutorial();  // hands the car over, and leaves

  Ref<TemplatePlaceholder> CostPlaceholder;

  // ---- Buttons
  void OnUnlovedButton();
  void OnLovedButton() { ChangeSide(true); }
  void OnBuyButton() { Buy(CostType::CASH); }
  void OnBuyButtonGoldChoice() { Buy(CostType::GOLD); }
  void OnDriveCar();
  void onDeliverNowTutorialPane();

 private:
  enum class Sides { Disabled, Loved, Unloved };

  // ---- Cars, paints and sides (showroom_screen.cpp)
  void PopulateItemLists() override;
  void SelectedItemChanged(ListItem* item) override;
  void OnFrame() override;
  void OnLateFrame() override;

  void ChooseWhatToOpenOn(bool alreadyOnStack);
  void AddCars();
  void ShowHints();
  void ShowSwipeHint();
  void UpdateSideHint();
  void KillSwipeHint();
  bool TakesEnter() const;
  void StartModelChoice();
  void UpdateIdleMenuTimer();
  void UpdateCurrentCar();
  void OnCarSwitched();
  void AddCarColourSwatches();
  void RequestColour();
  void OnPainted();
  void UpdateCarStats(bool newCar);
  void ChangeSide(bool loved);
  void UpdateLovedUI();
  void NoteVisitOfSide(bool loved);
  void ShowSideButtons(Sides sides);
  void UnloadFeatureDecoration();
  void FinishLeavingSpecial();
  bool IsHeld() const;    // the car is his, or on its way to him
  bool IsChosen() const;  // what he sees, with its paint: no other choice waits

  // ---- The price box (showroom_screen_cost_box.cpp)
  CarOffer Offer() const;
  void ShowCostContainer(bool show);
  void UpdateStickers();
  void UpdateUI();
  void ShowPrices();
  void UpdateArrivalTicker();
  void WaitForFeatureCar();
  void SetBuyButtonsPressable(bool pressable);

  // ---- Buying (showroom_screen_purchase.cpp)
  void Buy(CostType currency);
  void AskToBuy(const Purchase::Payment& due, Callback<> buy);
  void SnapshotCarAndConfirmPurchase(const Purchase::Payment& due, const Callback<>& buy);
  void WarnIfFeatureEndsSoon(const Callback<>& buy);
  void JumpToCarInPrizesScreen();
  void Give(const Purchase::Payment& payment);
  bool OrderFirstCar(const Purchase::Payment& payment);
  void AmendRecord(Purchase::Record& record);
  void OnBought();
  void OfferDelivery(const Arrival& arrival);
  void OfferToDrive();
  void HoldLevelUp(bool hold);
  void OnPurchaseAnswered();

  Ref<DummyTextButton> DummyUnlovedButton, DummyLovedButton;
  Ref<SceneObject> SaleSticker, SideMarker, SideHintPlace, SwipeHintPlace, PaintBuckleContainer;

  Ref<CarIcons> mIcons;
  std::vector<const CarInfo*> mCarsInList;
  const CarInfo* mCar = nullptr;  // the one that he has settled on; null when there are none
  UpgradeScreenCarStats mUpgradeCarStats;
  float mIdleTimer = 0;  // seconds until a choice counts
  bool mModelChoiceWaits = false, mColourChoiceWaits = false;
  bool mModelChoiceIsPending = false;  // it was made while the camera flew
  bool mSameCar = false;               // as when he was here last, so it gets the same paint
  std::optional<Sides> mSides;         // as the buttons show them
  Ref<BubbleMessage> mSideHint, mSwipeHint;
  bool mSideHintIsDue = false;  // until he has turned to the other side
  bool mHaveVisitedLovedCarInTutorial = false;
  std::string mFeatureCarExitMethod = "None";

  bool mShowingCostContainer = true, mShowingArrivalTimer = false, mIsFutureFeatureCar = false;
  bool mBuyButtonsArePressable = false;
  bool mHoldsLevelUp = false;

  static inline bool HasDismissedSwipeHint = false;  // in this run of the game

  FIELDS(VexaCarouselScreen, CostPlaceholder, DummyUnlovedButton, DummyLovedButton, SaleSticker, SideMarker,
         SideHintPlace, SwipeHintPlace, PaintBuckleContainer)
  METHODS(VexaCarouselScreen, OnUnlovedButton, OnLovedButton, OnBuyButton, OnBuyButtonGoldChoice, OnDriveCar,
          onDeliverNowTutorialPane)
};
