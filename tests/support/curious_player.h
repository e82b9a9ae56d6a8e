// Somebody who clicks whatever he comes by, to see what it does. Each click happens in a copy of the game that ends
// with it, so the one that he plays goes on as if he hadn't.
//
//   PlayedGame game(computer);
//   CuriousPlayer somebody(game);
//   ASSERT_TRUE(PlayedRoad(game).Walk());           // he looks around before each press
//
// What a control promises is what happens when its method is called, and nothing else happens then. So in one copy he
// clicks it as a hand does, in another it is called in the same moment, and both must look the same afterwards.
#pragma once

#include <set>

#include "support/played_game.h"

class Button;

class CuriousPlayer {
 public:
  explicit CuriousPlayer(PlayedGame& game);
  ~CuriousPlayer();
  CuriousPlayer(const CuriousPlayer&) = delete;
  CuriousPlayer& operator=(const CuriousPlayer&) = delete;

  void LookAround();

  int Clicked = 0;  // controls so far

 private:
  static constexpr int kHeldFor = 6, kThenWaits = 60;  // frames

  std::vector<Button*> ControlsInSight() const;
  void Try(Button& control);
  std::string AfterClick(const Button& control);
  std::string AfterCall(Button& control);
  std::string InACopy(const std::function<void()>& act);

  PlayedGame& mGame;
  std::set<std::string> mTried;  // with the place at which each stands
};
