// The large text in the middle of the HUD. It counts down, starts the race, and says who has won. The countdown
// runs in fixed steps, so the green light falls between two steps of the cars.
#pragma once

#include "engine/object/component.h"
#include "race_scene/hud/messages/race_hud_message_color.h"

class Sprite;
class TextSprite;

class RaceCentreMessaging : public Component {
 public:
  CLASS_ENUM(eState, WAITING, LEAD_IN, LIGHTCOUNTDOWN, GREEN, FINISHED, WIN_LOSE)

  void Reset();
  void StartCountdown() { mState = eState::LEAD_IN; }
  void ShowWinLoseText(bool isWinner);
  void HideWinLoseText();

  eState State() const { return mState; }
  bool IsWaiting() const { return mState == eState::WAITING; }
  int CountdownValue() const { return mCountdownValue; }  // the next number

  Event<> FireStartRaceFromTrafficLightsEvent;

 private:
  using eName = RaceHUDMessageColor::eName;

  void OnFixedStep() override;
  void OnLateFrame() override;
  void ShowNumber();
  void ShowGo();
  void ShowText(const std::string& text, eName colour, float holdTime, float height);

  Ref<Sprite> Shade;  // darkens the strip behind the text; it doesn't grow with it
  eName CountdownNumberColor = eName::Amber, CountdownGoColor = eName::Green;
  eName WinColor = eName::Green, LoseColor = eName::Red;
  float LeadInTime = 1, BetweenLightsTime = 1, GreenTime = 1;
  float WinLoseTextTime = 1;                            // 0: until it is hidden
  float CountdownHeight = 0.92f, WinLoseHeight = 0.2f;  // above the car; in the middle of the flag
  int countdownFromNumber = 3;

  eState mState = eState::WAITING;
  float mTimer = 0;  // in this state
  int mCountdownValue = 0;
  Ref<TextSprite> mText;
  float mTextAge = 0, mHoldTime = 0;
  std::string mGo, mWin, mLose;

  FIELDS(Component, Shade, CountdownNumberColor, CountdownGoColor, WinColor, LoseColor, LeadInTime,
         BetweenLightsTime, GreenTime, WinLoseTextTime, CountdownHeight, WinLoseHeight, countdownFromNumber)
};
