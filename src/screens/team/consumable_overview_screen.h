// The race team as a row of cards: each member, and all of them at once.
#pragma once

#include "economy/consumables_manager.h"
#include "guidance/screen_conditionals.h"
#include "ui/stack/screens/online_screens.h"
#include "ui/stack/vexa_screen.h"

class ButtonChooser;
class ConsumableItemBox;
class DummyTextButton;
class Sprite;
class TextSprite;

class ConsumableOverviewScreen : public VexaScreen {
 public:
  // Static, so it keeps its last value between openings; whoever opens the screen sets it each
  // time.
  static inline eCarConsumableMode ConsumableMode = eCarConsumableMode::Timed;  // set by who opens it

  ScreenKey ID() const override { return ScreenID::ConsumableOverview; }
  void OnActivate(bool alreadyOnStack) override;
  void OnDeactivate() override;
  bool HasBackButton() const override { return false; }
  void OnAndroidBackButton() override;
  void RequestBackup() override;

 private:
  void OnFrame() override;

  void SetUpCards();
  void LayOutCards();
  void SlideCardsIn();
  void Introduce();

  void FocusCharacter(eCarConsumables type);
  void FocusAllCharacters();
  // The index counts the cards in their order, with DoneButton following the last one.
  void OfferCards(size_t chosen);
  void Darken(bool darken);
  Routine BackToTheStrip();

  // The order has to match eCarConsumables, because positions are cast to the enum and back.
  std::vector<Ref<ConsumableItemBox>> Cards;  // by the kind
  Ref<TextSprite> SubTitle;
  Ref<Sprite> FadeQuad;
  Ref<DummyTextButton> DoneButton;
  Ref<ButtonChooser> Chooser;

  ConsumableScreenConditional mConditional;
  // Null while no card is turned. FocusAllCharacters reads it before clearing it, so it may only
  // run after FocusCharacter.
  Ref<ConsumableItemBox> mFlipped;

  FIELDS(VexaScreen, Cards, SubTitle, FadeQuad, DoneButton, Chooser)
  METHODS(VexaScreen, OnAndroidBackButton)
};
