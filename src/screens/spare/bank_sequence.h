// What a streak has put in the bank: the cash, which is counted out, and the prize cards. Template: "Streak/Bank".
// Would be used by a screen for the end of a streak.
#pragma once

#include "engine/base/colour.h"
#include "engine/object/component.h"

class ParticleSystem;
class PrizeCards;
class Sprite;
class TextSprite;

class BankSequence : public Component {
 public:
  void Setup(int cashTotal, int cards, bool streakComplete);
  void ShowEverything(bool show);  // at rest, with all the cash
  void SetCashText(int cash);
  void StartCountdown();
  void RevealBankedCards();

 private:
  void OnFrame() override;
  void OnChanged() override;
  void CountDown();
  void FadeCashGlow();

  Colour BankedTextColor = Colours::White, BankedTotalTextColor = Colours::White;  // its clips move them
  Ref<TextSprite> BankedText, BankedTotalText;
  Ref<Sprite> FullScreenFadeQuad, CashGlow, BankedGlow;
  Ref<ParticleSystem> BankedTextParticles, BankedTotalTextParticles;
  Ref<::PrizeCards> PrizeCards;

  int mCashTotal = 0;
  float mCountdownLength = 1, mTimeLeft = 0;
  bool mIsCountingDown = false;

  FIELDS(Component, BankedTextColor, BankedTotalTextColor, BankedText, BankedTotalText, FullScreenFadeQuad,
         CashGlow, BankedGlow, BankedTextParticles, BankedTotalTextParticles, PrizeCards)
  METHODS(Component, StartCountdown, RevealBankedCards)
};
