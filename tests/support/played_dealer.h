// Somebody at the dealer's of the real game.
//
//   PlayedDealer dealer(game);
//   ASSERT_TRUE(dealer.BuyAndDrive("Nissan370Z"));   // from the workshop, and back to it in that car
#pragma once

#include "profile/player_profile.h"
#include "support/played_game.h"

// Each is false when it doesn't come about. Cars are named by their keys.
class PlayedDealer {
 public:
  explicit PlayedDealer(PlayedGame& game) : mGame(game) {}

  // All of the steps below. A car that he would have to wait for is waited for.
  bool BuyAndDrive(const std::string& car, CostType currency = CostType::CASH, bool loved = false);

  bool Enter(
      const std::string& car);  // from the workshop, by its maker, until it stands there with its price
  bool Choose(const std::string& car);         // of those in the row
  bool ChooseMakerOf(const std::string& car);  // the first half of entering
  bool ShowSide(bool loved);
  bool Buy(CostType currency);  // and says yes; what is said after that stays open
  bool AwaitCar();              // the camera is at the front, and the price box is there

 private:
  PlayedGame& mGame;
};
