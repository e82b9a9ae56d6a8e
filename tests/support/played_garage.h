// Somebody in the garage of the real game.
//
//   Computer computer;
//   PlayedGarage::StorePlayer(computer, [](PlayerProfile& player) { player.AddGold(100); });
//   PlayedGame game(computer);
//   PlayedGarage garage(game);
//   ASSERT_TRUE(garage.Enter());                      // from the start of the game to the workshop
//   garage.PressTile(WorkshopScreen::MenuItems::Customise);
#pragma once

#include "cars/car_upgrade_data.h"
#include "screens/garage/workshop_screen.h"
#include "support/played_game.h"

class PlayedGarage {
 public:
  explicit PlayedGarage(PlayedGame& game) : mGame(game) {}

  // One who has just bought his first car, as the function leaves him.
  static Computer& StorePlayer(Computer& computer, const std::function<void(PlayerProfile&)>& change = {});

  // ---- False when it doesn't come about
  bool Enter();
  bool ReachWorkshop();                   // the car is there, and nothing is in the way
  bool EnterUpgrades(eUpgradeType type);  // from the workshop
  bool TurnTo(eUpgradeType type);         // there

  void PressTile(WorkshopScreen::MenuItems tile);

 private:
  PlayedGame& mGame;
};
