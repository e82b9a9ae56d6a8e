// The card of somebody whom the player can hire for his race team. Its front says what he does, and for how long he
// still works; its back has his prices by time.
#pragma once

#include "economy/consumables_manager.h"
#include "engine/object/component.h"
#include "screens/team/race_team_hire.h"

class Button;
class Sprite;
class TextSprite;

class ConsumableItemBox : public Component {
 public:
  Event<eCarConsumables> OnSelect;  // it was turned round
  Event<> OnDeselect;               // and back

  void SetConsumableType(eCarConsumables type);
  eCarConsumables ConsumableType() const { return mType; }
  eCarConsumableMode ConsumableMode = eCarConsumableMode::Timed;

  // ---- In the row of the team
  void Focus();
  void Unfocus();
  void OnXButtonPressed();
  Ref<DummyTextButton> GetHireButton() const { return ShowsAPrice() ? TracksideButton : HireButton; }
  const std::vector<Ref<DummyTextButton>>& GetPriceButtons() const { return PriceButtons; }

  // ---- In the story, where it is only his picture and his name
  void SetPassive();
  void SetFrontToFullSize();
  void SetAlpha(float alpha);
  float CharacterWidth() const;

 private:
  struct Standing {
    bool IsActive = false;
    int Seconds = -1, Races = 0;  // that are left

    bool operator==(const Standing&) const = default;
  };

  void OnStart() override;
  void OnFrame() override;
  void SetUpPrices();

  // ---- What the front shows
  bool IsLocked() const;
  bool CanBeRenewed() const;
  bool IsSoldByTheRace() const;
  bool ShowsAPrice() const;
  RaceTeamHire TracksideHire() const;
  void SetButtonOrTime();
  void ShowWhatIsLeft();
  void ShowHireButton();

  // ---- Hiring
  void OnHirePress();
  void On5MinutesPressed() { BuyTime(0); }
  void On15MinutesPressed() { BuyTime(1); }
  void On60MinutesPressed() { BuyTime(2); }
  void BuyTime(size_t offer);
  void OnTimeBought();
  void OnConsumablePurchased();

  // ---- Moves
  Routine TurnRound(bool toTheBack);
  Routine BringInClock();
  void EnableBackButtons(bool enable);

  Ref<SceneObject> FrontSide, BackSide, Portrait, Details, Remaining, Padlock;
  std::vector<Ref<SceneObject>> FrontSideCharacters;  // by the kind
  std::vector<Ref<Sprite>> KindSprites;               // each has a frame for each kind
  Ref<Sprite> Window, OuterGlow, TimerClock, TimerClockHand;
  Ref<TextSprite> FrontSideTitleText, FrontSideBodyText, BackSideTitleText, TimerText, RemainingText;
  Ref<DummyTextButton> HireButton, TracksideButton;
  std::vector<Ref<DummyTextButton>> PriceButtons;
  std::vector<Ref<TextSprite>> PriceTitles;
  Ref<Button> CardTouchDetector, XButton;
  ConsumableValueData FreeConsumableData;  // the first hire beside the strip

  eCarConsumables mType = eCarConsumables::EngineTune;
  std::vector<RaceTeamHire> mOffers;
  Standing mShown;
  bool mIsPassive = false, mIsFocused = true, mShowsItsBack = false;

  FIELDS(Component, FrontSide, BackSide, Portrait, Details, Remaining, Padlock, FrontSideCharacters,
         KindSprites, Window, OuterGlow, TimerClock, TimerClockHand, FrontSideTitleText, FrontSideBodyText,
         BackSideTitleText, TimerText, RemainingText, HireButton, TracksideButton, PriceButtons, PriceTitles,
         CardTouchDetector, XButton, FreeConsumableData)
  METHODS(Component, OnHirePress, On5MinutesPressed, On15MinutesPressed, On60MinutesPressed, OnXButtonPressed)
};
