// Shows what a streak has paid: respect and cash count up where the bars were, and in the top bar with them. It pays
// nothing itself.
#pragma once

#include "engine/object/component.h"
#include "ui/timelines/tween.h"

struct LeagueFrameRect;
class DummyTextButton;
class ParticleSystem;
class Sprite;
class TextSprite;

class LeagueBank : public Component {
 public:
  struct Winnings {
    bool IsWon = true;  // else it is what the PR agent has saved, and there is no cash
    int PreviousRP = 0, RP = 0, BonusRP = 0, BonusPercent = 0;
    int PreviousCash = 0, Cash = 0;
  };

  static void LockTopBar(bool locked);  // its counters then follow only this

  void Place(const LeagueFrameRect& frame, float middle);
  Routine Present(Winnings winnings);
  Routine Remove();

 private:
  using Steps = std::vector<TimedMove>;

  Routine IntroduceBlogger();
  void AddRespect(Steps& steps);
  void AddBoost(Steps& steps);
  void AddCash(Steps& steps);
  void ShowRP(int rp);
  void ShowCash(int cash);
  void Light(const SceneObject& row, Colour colour);
  void OnBankNext() { mSkip = true; }

  Ref<SceneObject> Blogger, RPRow, BoostRow, CashRow;
  Ref<Sprite> BankRPIcon, BankRPBoostIcon, BankCashIcon, BankGlow;
  Ref<TextSprite> BankRPAmount, BankRPBoostText, BankCashAmount;
  Ref<DummyTextButton> BankNext;
  Ref<ParticleSystem> BankRPParticles, BankCashParticles;

  Winnings mWinnings;
  float mFrameHeight = 0;
  bool mSkip = false;

  FIELDS(Component, Blogger, RPRow, BoostRow, CashRow, BankRPIcon, BankRPBoostIcon, BankCashIcon, BankGlow,
         BankRPAmount, BankRPBoostText, BankCashAmount, BankNext, BankRPParticles, BankCashParticles)
  METHODS(Component, OnBankNext)
};
