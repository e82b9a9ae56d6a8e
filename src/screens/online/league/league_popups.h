// The league screen's own popups. They are part of its template, and it waits for their routines.
#pragma once

#include "data/league_type.h"
#include "engine/base/curve.h"
#include "engine/object/component.h"

class ButtonChooser;
class DummyTextButton;
class ParticleSystem;
class Sprite;
class TextSprite;

class LeagueScreenPopup : public Component {
 protected:
  void Open(std::vector<Ref<DummyTextButton>> buttons, size_t chosen = 0);  // at its full size
  Routine PopIn();
  Routine CloseWhenAnswered();
  bool TakeAnswer();  // false for all but the first

  // Three cards of a league slam down and fan out, and the words bounce.
  Routine IntroduceCards(LeagueType league, bool showConfetti, Ref<SceneObject> words);

 private:
  void OnImpact(bool showConfetti);

  Ref<SceneObject> Window;
  Ref<ButtonChooser> Chooser;
  std::vector<Ref<Sprite>> Cards;  // fanned out; the last is where they land
  Ref<ParticleSystem> Confetti, Sparks;
  Curve CameraShakeCurve;

  bool mIsAnswered = false;

  FIELDS(Component, Window, Chooser, Cards, Confetti, Sparks, CameraShakeCurve)
};

class LeagueWonPopup : public LeagueScreenPopup {
 public:
  Routine Show(LeagueType league);

 private:
  void OnContinue() { TakeAnswer(); }

  Ref<TextSprite> CongratsTitle, CongratsBody;
  Ref<DummyTextButton> ContinueButton;

  FIELDS(LeagueScreenPopup, CongratsTitle, CongratsBody, ContinueButton)
  METHODS(LeagueScreenPopup, OnContinue)
};

// Offers the league above the one that was won, for two of its cards.
class NextLeaguePopup : public LeagueScreenPopup {
 public:
  Routine Show(LeagueType won);
  bool StartNextLeague() const { return mStartLeague; }

 private:
  void OnStartLeague() { mStartLeague |= TakeAnswer(); }
  void OnSkipLeague() { TakeAnswer(); }

  Ref<TextSprite> LeagueText, UnlockedText, BonusText;
  Ref<Sprite> SmallCard1, SmallCard2;
  Ref<DummyTextButton> SkipLeagueButton, StartLeagueButton;

  bool mStartLeague = false;

  FIELDS(LeagueScreenPopup, LeagueText, UnlockedText, BonusText, SmallCard1, SmallCard2, SkipLeagueButton,
         StartLeagueButton)
  METHODS(LeagueScreenPopup, OnStartLeague, OnSkipLeague)
};

// Offers every league up to the one that was just played.
class PlayLeagueAgainPopup : public LeagueScreenPopup {
 public:
  Routine Show(LeagueType played);
  LeagueType Choice() const { return mChoice; }  // NONE: he has had enough

 private:
  void OnSkip() { Choose(LeagueType::NONE); }
  void OnPlayBronze() { Choose(LeagueType::BRONZE); }
  void OnPlaySilver() { Choose(LeagueType::SILVER); }
  void OnPlayGold() { Choose(LeagueType::GOLD); }
  void Choose(LeagueType league);
  void LayOutOffers(size_t count);

  Ref<SceneObject> OnlyBronze, Several;
  std::vector<Ref<SceneObject>> Offers;  // by the league
  std::vector<Ref<DummyTextButton>> PlayButtons;
  Ref<DummyTextButton> SkipButton, BronzePlayAgainYesButton, BronzePlayAgainNoButton;

  LeagueType mChoice = LeagueType::NONE;

  FIELDS(LeagueScreenPopup, OnlyBronze, Several, Offers, PlayButtons, SkipButton, BronzePlayAgainYesButton,
         BronzePlayAgainNoButton)
  METHODS(LeagueScreenPopup, OnSkip, OnPlayBronze, OnPlaySilver, OnPlayGold)
};
