// The mechanic tunes the player's car for a number of races, for gold. Her offers go by his best car.
#pragma once

#include "cars/currency_data.h"
#include "ui/stack/screens/garage_screens.h"
#include "ui/stack/vexa_screen.h"

class DummyTextButton;
class TextSprite;

class MechanicScreen : public VexaScreen {
 public:
  ScreenKey ID() const override { return ScreenID::Mechanic; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;

  // Button numbers start at 1 and offers at 0, so this buys the first offer. It needs TakeOffers
  // to have filled the list, as at throws otherwise.
  void OnButton1() { AttemptToPurchaseMechanic(mOffers.at(0)); }
  void OnButton2() { AttemptToPurchaseMechanic(mOffers.at(1)); }
  void OnButton3() { AttemptToPurchaseMechanic(mOffers.at(2)); }
  void OnButtonOK();

 private:
  void TakeOffers();
  void SetButtonsAndText();
  void AttemptToPurchaseMechanic(MechanicData offer);

  // Index i means the same offer here, in OfferTitles and in mOffers.
  std::vector<Ref<DummyTextButton>> OfferButtons;
  std::vector<Ref<TextSprite>> OfferTitles;
  Ref<SceneObject> Offers;
  Ref<DummyTextButton> ButtonOK;
  Ref<TextSprite> bodyTitle, bodyText, MechanicName;

  // The costs already include the discount. Button texts and purchases both read them from here,
  // so the two agree.
  std::vector<MechanicData> mOffers;

  FIELDS(VexaScreen, OfferButtons, OfferTitles, Offers, ButtonOK, bodyTitle, bodyText, MechanicName)
  METHODS(VexaScreen, OnButton1, OnButton2, OnButton3, OnButtonOK)
};
