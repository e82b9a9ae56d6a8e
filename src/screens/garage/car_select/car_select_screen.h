// Every car there is, in pages: first those that the player owns or waits for, among which he chooses, then
// those that the dealer has for him.
#pragma once

#include "profile/player_profile.h"
#include "screens/garage/car_select/on_screen_item_pool.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

class CarInfo;
class DummyTextButton;
class PipsElement;
class SingleCarSelectItem;
class TextSprite;

class CarSelectScreen : public VexaCarouselScreen {
 public:
  ScreenKey ID() const override { return ScreenID::CarSelect; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void RequestBackup() override;

  Ref<SceneObject> FirstCarTransform() const;  // for a bubble to point at
  Routine PopBackInABit();
  void ShowCar(const std::string& carKey);  // as the chosen one
  static std::vector<const CarInfo*> SortedCars(GarageSortOrder order);

  void SetSortNameAscending() { SetSortOrder(GarageSortOrder::NameAscending); }
  void SetSortNameDecending() { SetSortOrder(GarageSortOrder::NameDecending); }
  void SetSortTierAscending() { SetSortOrder(GarageSortOrder::TierAscending); }
  void SetSortTierDecending() { SetSortOrder(GarageSortOrder::TierDecending); }

 private:
  void OnFrame() override;
  void PopulateItemLists() override;
  void OnItemClick(ListItem* item) override;
  void SelectedItemChanged(ListItem* item) override;

  void OnScreenResize();
  void OnPlayerGivenCar(const PlayerGivenCarEventArgs&);
  void SetSortOrder(GarageSortOrder order);
  void UpdateSortButtons();
  void SetCarsOwnedText();
  void ChooseCar(const std::string& carKey);
  static void GoToDealer(const std::string& carKey);
  void HighlightTheCorrectCar();

  // Both stay while the dealer is above this screen, or the window changes; a fresh visit sets them.
  static inline std::string CurrentCar;
  static inline int Page = 0;

  Ref<TextSprite> CarsOwnedText;
  Ref<PipsElement> Pips;
  Asset<Template> CarDisplayTemplate;
  Ref<DummyTextButton> SortNameAscendingButton, SortNameDecendingButton, SortTierAscendingButton,
      SortTierDecendingButton;

  OnScreenItemPool mItemPool;
  bool mKeepsPage = false;  // when the pages are made next
  bool mHaveCheckedForLevelUp = false;
  bool mWantsToLeave = false;  // as soon as the picture that is being taken is there

  FIELDS(VexaCarouselScreen, CarsOwnedText, Pips, CarDisplayTemplate, SortNameAscendingButton,
         SortNameDecendingButton, SortTierAscendingButton, SortTierDecendingButton)
  METHODS(VexaCarouselScreen, SetSortNameAscending, SetSortNameDecending, SetSortTierAscending,
          SetSortTierDecending)
};
