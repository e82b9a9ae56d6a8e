// One member of the race team by himself, with the three times for which he can be hired.
#pragma once

#include "screens/team/race_team_hire.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen.h"

class ButtonChooser;
class GeneralProfileCard;
class TextSprite;
class Texture;

class ConsumableBuyScreen : public VexaScreen {
 public:
  static inline eCarConsumables ConsumableType = eCarConsumables::EngineTune;  // set by who opens it

  ScreenKey ID() const override { return ScreenID::ConsumableBuy; }
  void OnActivate(bool alreadyOnStack) override;

 private:
  void ShowCharacter();
  void OnButton1() { Buy(0); }
  void OnButton2() { Buy(1); }
  void OnButton3() { Buy(2); }
  void Buy(size_t offer);

  std::vector<Ref<DummyTextButton>> OfferButtons;
  std::vector<Ref<TextSprite>> OfferTitles;
  Ref<TextSprite> bodyTitle, bodyText;
  std::vector<Asset<Texture>> CharacterResources;  // by the kind
  Ref<GeneralProfileCard> CharacterBox;
  Ref<ButtonChooser> Chooser;

  std::vector<RaceTeamHire> mOffers;

  FIELDS(VexaScreen, OfferButtons, OfferTitles, bodyTitle, bodyText, CharacterResources, CharacterBox,
         Chooser)
  METHODS(VexaScreen, OnButton1, OnButton2, OnButton3)
};
