// The hub in the garage, to which every race leads back: the player's car, and the ways to the dealer, the
// upgrades, the customising, his other cars and the map.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "screens/garage/workshop_prompts.h"
#include "ui/popups/bubble_message.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

class BasicMenuListItem;
class GarageModeSwitch;

class WorkshopScreen : public VexaCarouselScreen {
 public:
  CLASS_ENUM(MenuItems, Showroom, Tuning, Customise, CarSelect, Race)

  ScreenKey ID() const override { return ScreenID::Workshop; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  bool IsShow() const override;  // he looks at his car, perhaps to take a picture

  static void ShowCarNow(const std::string& carKey);
  Event<bool> ModeSwitchToMultiplayer;  // after each change of the garage's look

  // ---- Where the objectives point
  void ChooseTile(MenuItems item);  // for Enter
  BubblePlace AboveTile(MenuItems item) const;
  SceneObject* ModeSwitchButton() const;

  // ---- Buttons, and answers to popups
  void OnStartButton() { mMapScreenRequest = true; }
  void OnRacePress() { mMapScreenRequest = true; }
  void OnModeSwitch();
  void OnMultiplayerButton();
  void OnNag_CustomiseCar();
  void OnNag_GoBuyAds();
  void OnPrizesAwardedPopupDismiss();
  void MetricsEvent();

 protected:
  void PopulateItemLists() override;
  void OnItemClick(ListItem* item) override;
  void OnFrame() override;
  void OnDestroy() override;

 private:
  void CoverGarageUntilCarIsThere(bool alreadyOnStack);
  void OnCarLoad();
  void TellOthersOfArrival();
  void ShowBadges();
  static void ReportNewColours();
  void UpdateFeatureCarTooltip();
  void UpdateZoomHint();
  bool AwardFeatureLivery();
  void GoTo(ScreenKey screen);
  void GoToMap();
  Routine FadeToUpgrades();
  Routine SwitchGameMode();
  BasicMenuListItem* Tile(MenuItems item) const;

  std::vector<Asset<Texture>> MenuItemTexturesHit;  // by tile
  Ref<SceneObject> uiTapToZoom;
  Ref<GarageModeSwitch> ModeSwitch;

  WorkshopPrompts mPrompts;
  bool mSwitchingScreen = false, mMapScreenRequest = false;
  Ref<BubbleMessage> mFeatureCarTooltip;

  FIELDS(VexaCarouselScreen, MenuItemTexturesHit, uiTapToZoom, ModeSwitch)
  METHODS(VexaCarouselScreen, OnStartButton, OnRacePress, OnModeSwitch, OnMultiplayerButton)
};
