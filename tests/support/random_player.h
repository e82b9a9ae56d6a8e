// Somebody who presses at random in the real game: on buttons and beside them, keys, drags, the wheel, and he goes
// to other windows. Now and then he does what the game asks, so that he gets on. One seed always plays the same way.
//
//   RandomPlayer somebody(game, seed);
//   somebody.Play(5000);                              // frames; ends with the first failure, and tells what led to it
//
// With VEXA_TRACE set, everything that he does is printed at once: for a crash.
#pragma once

#include <deque>

#include "engine/base/random.h"
#include "support/played_career.h"

class Button;

class RandomPlayer {
 public:
  RandomPlayer(PlayedGame& game, uint64_t seed) : mGame(game), mCareer(game), mRandom(seed) {}

  void Play(int frames);

 private:
  // ---- At random
  void DoAnything();
  void ClickButton();
  void ClickTwoButtons();
  void Hammer();
  void TouchTwoButtons();
  void ClickAnywhere();
  void ClickAndPressKey();
  void PressKey();
  void PressEnter() { Do("key Return"); }
  void PressEscape() { Do("key Escape"); }
  void Drag();
  void TurnWheel();
  void LoseFocus();
  void Minimise();
  void TurnClock();
  void ResizeWindow();
  void Stutter();
  void Watch();
  void StayAway();
  void PlayProperly();
  void HeadForRace();
  void StepTowardsRace();

  // ---- In his senses
  void ComeToSenses();
  void Insist(const char* goal, bool (*isThere)(), void (RandomPlayer::*tryIt)(int));
  void TryWayToRace(int attempt);
  void TryWayOut(int attempt);
  void AnswerPopUp();
  void Drive();

  Vector2 AnyPlace();
  Vector2 AnyButton();
  Key AnyKey();
  void Do(const std::string& script);
  void Note(const std::string& action);
  void ExpectNoDebts() const;

  PlayedGame& mGame;
  PlayedCareer mCareer;
  Random mRandom;
  std::deque<std::string> mLastActions;
};
