// The shop's front page: the ways to cash and to gold, and its sign, or the offer of the moment in its place.
#pragma once

#include "ui/stack/screens/shop_screens.h"
#include "ui/stack/vexa_screen.h"

class ButtonChooser;
class ShopOverviewButton;
class TextSprite;

class ShopOverviewScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::ShopOverview; }
  void OnActivate(bool alreadyOnStack) override;
  void SetStarterPackButtonAndLogo(bool offerAvailable);

 private:
  void SayWhatIsOnSale();
  void LineUpForCurrentRes();
  void OnGold();
  void OnCash();
  void OnBundleOffer();

  Ref<ShopOverviewButton> GoldButton, CashButton, StarterPackButton;
  Ref<SceneObject> Logo, Note;
  Ref<TextSprite> NoteText;
  Ref<ButtonChooser> Chooser;

  FIELDS(VexaScreen, GoldButton, CashButton, StarterPackButton, Logo, Note, NoteText, Chooser)
};
