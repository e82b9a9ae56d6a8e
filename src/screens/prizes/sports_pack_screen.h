// The car that the player has just completed, twice: as it was found, for nothing, and restored, for less gold
// than the dealer asks. It stands in his garage already. Handover::Prizes says which it is.
#pragma once

#include "engine/draw/pictures/texture.h"
#include "ui/stack/screens/prizes_screens.h"
#include "ui/stack/vexa_screen.h"

class CarInfo;
class CarInfoUI;
class CarStatsElem;
class DummyTextButton;
class Sprite;
class TextSprite;

// One of the two, as the screen shows it. Template: "Prizes/SportsPackSide".
class SportsPackSide : public Component {
 public:
  void ShowPicture(Asset<Texture> picture, bool isMirrored);

  Ref<Sprite> CarSnapshot, CarBackground, Highlight;
  Ref<TextSprite> Title;
  Ref<CarInfoUI> CarStats;
  Ref<CarStatsElem> PPElement;
  Ref<DummyTextButton> TakeButton;

  FIELDS(Component, CarSnapshot, CarBackground, Highlight, Title, CarStats, PPElement, TakeButton)
};

class SportsPackScreen : public VexaScreen {
 public:
  struct Offer {
    int Cost = 0, Saving = 0;  // in gold
  };
  static Offer OfferFor(int lovedPrice, int normalPrice);

  ScreenKey ID() const override { return ScreenID::SportsPack; }
  bool HasBackButton() const override { return false; }
  bool IsShow() const override { return true; }
  void OnActivate(bool alreadyOnStack) override;

 private:
  void OnFrame() override;

  void ShowTierColours();
  void ShowOffer();
  void SetupPPAndStats();
  void GenerateCarSnapshots();
  void Anim_PlayLeft();
  void Anim_PlayRight();

  void OnPlainButton();
  void OnGoodButton();
  void OnNextButton();  // the disc between the two, which shows them again
  void ConfirmGetUnlovedVersion();
  void GiveLovedVersion();
  void SendMetricsEvents(bool loved) const;
  void CheckForAdditionalEarnedCars();

  Ref<SportsPackSide> LeftPack, RightPack;
  Ref<TextSprite> CarName, ORText, LovedCarSpecialOfferTitle, LovedCarSpecialOfferGoldSaving;

  const CarInfo* mCar = nullptr;
  Offer mOffer;
  int mLovedPP = 0;
  Ref<SportsPackSide> mChosen;  // by the keys

  FIELDS(VexaScreen, LeftPack, RightPack, CarName, ORText, LovedCarSpecialOfferTitle,
         LovedCarSpecialOfferGoldSaving)
  METHODS(VexaScreen, Anim_PlayLeft, Anim_PlayRight, OnPlainButton, OnGoodButton, OnNextButton)
};
