// The photos of the prize cars, side by side. Pieces that the player hasn't seen yet fly in, car by car; he
// may buy what is missing, and collects a car that is complete. Handover::Prizes says which come first.
#pragma once

#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_carousel_screen.h"

class Blockeriser;
class DummyTextButton;
class PipsElement;
class Sprite;
class TextSprite;

class PrizePieceGiveScreen : public VexaCarouselScreen {
 public:
  ScreenKey ID() const override { return ScreenID::PrizePieceGive; }
  bool IsShow() const override { return true; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  void OnAndroidBackButton() override;  // also while the bar's own button is hidden

  bool IsBrowsing() const { return mIsBrowsing; }

 private:
  void OnFrame() override;
  void PopulateItemLists() override;
  void SelectedItemChanged(ListItem* item) override;

  void ShowTexts();
  void SetShareButtonString();
  void RandomisePhotoRotations();
  Routine BuildPhotos();
  Blockeriser* SelectedPhoto() const;

  void DoAnimationTimeline();
  void RevealPhoto(Blockeriser& photo);
  Routine RevealCarButtons();
  void ShowRewardText(bool show);
  void SetBrowsing(bool browsing);
  void ExplainPieces();
  void UpdateCarUnlockPane();

  void OnBuyCar();
  void OnCarBought(Blockeriser* photo);
  void OnCollectCar();
  void OnShare();
  void OnContinue();     // out of the prizes altogether
  void OnContinueTap();  // to the map, or without one to the workshop
  void LeftArrowTapped();
  void RightArrowTapped();

  Ref<PipsElement> Pips;
  Ref<TextSprite> CarName, PiecesText, NoCarsText, CongratulationsTitle, CongratulationsSubTitle;
  Ref<SceneObject> CarRevealedButtons, CarRevealedTitles, UnlockNowParent, NoCars, LeftArrow, RightArrow;
  Ref<DummyTextButton> ShareButton, UnlockNowButton;
  Ref<TextSprite> UnlockNowText;
  Ref<Sprite> Background, Overlay;  // the curtain, and the light that falls on it

  std::vector<Ref<Blockeriser>> mPhotos;
  Ref<ListItem> mPreviousSelectedItem;
  bool mIsBrowsing = false;

  FIELDS(VexaCarouselScreen, Pips, CarName, PiecesText, NoCarsText, CongratulationsTitle,
         CongratulationsSubTitle, CarRevealedButtons, CarRevealedTitles, UnlockNowParent, NoCars, LeftArrow,
         RightArrow, ShareButton, UnlockNowButton, UnlockNowText, Background, Overlay)
  METHODS(VexaCarouselScreen, OnBuyCar, OnCollectCar, OnShare, OnContinue, OnContinueTap, LeftArrowTapped,
          RightArrowTapped)
};
